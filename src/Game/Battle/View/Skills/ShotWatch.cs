using System.Numerics;

namespace Game;

/// <summary>
/// Watches one of the rules' shots for its picture, and keeps those whom it has hit waiting until the picture is there
/// too.
/// </summary>
sealed class ShotWatch(Projectile shot, UnitPicture thrower, bool falls)
{
    readonly int number = shot.Number;
    readonly Queue<UnitPicture> struck = [];
    /// <summary>Hit only because they stood close by.</summary>
    readonly List<UnitPicture> splashed = [];
    float x = shot.Node.Position.X;
    int hits;

    static BattleView View => BattleView.Instance;

    public UnitPicture Thrower => thrower;
    public bool IsFlying => shot.Flies(number) || shot.Number == number && hits < shot.Beaten.Count;
    public bool WasErased => shot.Number == number && shot.WasErased;
    /// <summary>The next one who waits for the picture.</summary>
    public UnitPicture? Struck => struck.TryPeek(out var first) ? first : null;
    /// <summary>The thrower's friends to whom its hit has given health.</summary>
    public List<UnitPicture> Gainers { get; } = [];
    /// <summary>Where the picture is bound: the next whom it has hit or will hit, or else the edge of the field.</summary>
    public Vector3 Goal => (Struck ?? Ahead) is { } target ? falls ? target.Breast : target.Front
        : thrower.Hand with { X = thrower.Facing * (Edge + 3) };

    static float Edge => BattleManager.Instance.Terrain.fRight + 1;
    UnitPicture? Ahead => ShotPictures.Ahead(shot, thrower, x);

    /// <summary>To be called in every frame.</summary>
    /// <param name="hold">For so many seconds more the struck keep their news back.</param>
    /// <returns>The share of what was left of its way that the shot has gone since the last look.</returns>
    public float Look(float hold)
    {
        if (shot.Number == number && hits < shot.Beaten.Count) NoteHits();
        foreach (var picture in struck) picture.LandIn(hold);
        foreach (var picture in splashed) picture.LandIn(hold);
        foreach (var picture in Gainers) picture.LandIn(hold);
        if (!shot.Flies(number)) return 0;

        float gone = Math.Abs(shot.Node.Position.X - x);
        x = shot.Node.Position.X;
        return ShotPictures.Share(gone, Ahead is { } target ? ShotPictures.Gap(target, x) : Math.Abs(thrower.Facing * Edge - x));
    }

    void NoteHits()
    {
        while (hits < shot.Beaten.Count) struck.Enqueue(View.Of(shot.Beaten[hits++]));
        foreach (var picture in View.Pictures)
            if (picture.Facing == thrower.Facing && picture.Unit.Hp > picture.Health) Gainers.Add(picture);
            else if (picture.Facing != thrower.Facing && picture.Unit.Hp < picture.Health && !struck.Contains(picture))
                splashed.Add(picture);
    }

    /// <summary>The picture has reached the first of the struck.</summary>
    public void Land()
    {
        struck.Dequeue().LandIn(0);
        foreach (var picture in splashed) picture.LandIn(SkillCast.NextBlow);
        splashed.Clear();
        Gainers.Clear();
    }
}
