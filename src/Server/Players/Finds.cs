using Game;
using static Game.DeployVO;

namespace Server;

/// <summary>The player's zone in the field, when they entered it, and when they last reset its finds.</summary>
[Stored("walk", IsExpendable = true)]
sealed class Walk
{
    public int X = -1, Y = -1;
    public bool IsPrivate;
    public DateTime Entered, Reset;

    /// <summary>The Kolva paid for a visit to a distant zone, refunded unless the player gets there.</summary>
    public int Fare;

    /// <summary>The day on which the player last caught a unique guest.</summary>
    public DateTime MetUnique;

    /// <summary>
    /// The zone's rare monster, as last sent to the client; null if none. It can still be caught after midnight.
    /// </summary>
    public DeployVO? Guest;
}

[Stored("field-day")]
sealed class FieldDay : Daily
{
    /// <summary>The ids of all markers that were used up today: caught, opened or chased away.</summary>
    public List<string> Taken = [];
    /// <summary>The number of boxes and traps opened today, by type of marker.</summary>
    public Dictionary<int, int> Opened = [];
    /// <summary>The progress in the field's three daily missions.</summary>
    public int Catches, Boxes, Trees;
    /// <summary>The missions that the client was told are done, as flags.</summary>
    public int Told;
    public bool IsPaid;
}

/// <summary>
/// What a player can find in the field today. The client places most markers itself, so the server checks each claim
/// by the same rules: zone, type and monster must fit, each id counts once, and boxes have a daily limit.
/// </summary>
sealed class Finds(Player player)
{
    const int MaxIdLength = 40;

    static readonly Dictionary<eType, SystemValue> dailyLimits = new()
    {
        [eType.Trap] = SystemValues.TrapsADay, [eType.ItemHeart] = SystemValues.HeartBoxesADay,
        [eType.ItemRecovery] = SystemValues.WaterBoxesADay,
    };

    readonly FieldDay day = player.EditDaily<FieldDay>();
    readonly Walk walk = player.Edit<Walk>();

    public void Enter(int x, int y, bool isPrivate)
    {
        if ((x, y) != (walk.X, walk.Y)) walk.Entered = player.Now;
        walk.Fare = 0; // the player has got there, so the fare is spent
        walk.X = x;
        walk.Y = y;
        walk.IsPrivate = isPrivate;
    }

    /// <summary>
    /// Returns the rare monster that is in the zone today, unless the player has caught it. It is a unique one, unless
    /// the player has caught one of those within a week, in any zone.
    /// </summary>
    public List<DeployVO> RareMonsters()
    {
        int date = (player.Today - DateTime.UnixEpoch).Days;
        var random = new Random(unchecked((walk.X * 32771 + walk.Y) * 1009 + date));
        int group = HasCaughtUnique ? SystemValues.OtherRareMonsterGroup : SystemValues.UniqueMonsterGroup;
        string id = $"{walk.X}.{walk.Y}.{date}";
        var monster = Scatter.CreateMarker(id, eType.Roraz, Scatter.CreaturesOfGroup(group), (walk.X, walk.Y), random);
        walk.Guest = monster is null || day.Taken.Contains(monster.uuid) ? null : monster;
        return walk.Guest is { } visible ? [visible] : [];
    }

    /// <summary>True if the player has caught a unique monster in the past week.</summary>
    bool HasCaughtUnique => player.Today < walk.MetUnique.AddDays(7) && !player.IsFarAhead(walk.MetUnique);

    /// <summary>
    /// Returns how many boxes and traps can still be opened today. Their type is that of the rules in
    /// table_deploy_info, whose numbers are higher by one.
    /// </summary>
    public List<DeployInfoVO> Remaining() =>
        [.. dailyLimits.Keys.Select(
            kind => new DeployInfoVO { deploy_type = (int)kind + 1, deploy_count = Remaining(kind) })];

    int Remaining(eType kind) =>
        dailyLimits.TryGetValue(kind, out var limit)
            ? Math.Max(0, limit - day.Opened.GetValueOrDefault((int)kind))
            : int.MaxValue;

    /// <summary>Returns a claimed marker with its real values, or refuses if it cannot exist.</summary>
    public DeployVO CheckMarker(DeployVO? claimed, params eType[] kinds)
    {
        if (claimed is not { uuid.Length: > 0 and <= MaxIdLength } || !kinds.Contains(claimed.type))
            throw new RefusedException(eResult.Failed);
        var position = new Coordinates(claimed.latitude, claimed.longitude);
        bool isHere = position.IsOnEarth && LocationManager.ZoneOf(position) == (walk.X, walk.Y);
        RefusedException.ThrowIf(!isHere || day.Taken.Contains(claimed.uuid) || Remaining(claimed.type) == 0,
            eResult.NotExist);
        bool isRareMonster = claimed.type == eType.Roraz && walk.Guest is { } guest
            && (guest.uuid, guest.deploy_key) == (claimed.uuid, claimed.deploy_key);
        RefusedException.ThrowIf(!isRareMonster
            && !Scatter.Rules(walk.IsPrivate).Any(rule =>
                Scatter.KindOf(rule) == claimed.type && Scatter.Choices(rule).Contains(claimed.deploy_key)),
            eResult.NotExist);
        return Scatter.SetStrength(claimed);
    }

    /// <summary>Marks a marker as used up, and counts it towards the daily limit.</summary>
    public void Take(DeployVO marker)
    {
        if (marker.uuid == walk.Guest?.uuid)
        {
            walk.Guest = null;
            if (Scatter.CreaturesOfGroup(SystemValues.UniqueMonsterGroup).Contains(marker.deploy_key))
                walk.MetUnique = player.Today;
        }
        day.Taken.Add(marker.uuid);
        if (dailyLimits.ContainsKey(marker.type))
            day.Opened[(int)marker.type] = day.Opened.GetValueOrDefault((int)marker.type) + 1;
    }
}
