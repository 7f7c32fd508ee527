using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Shows on every unit what it carries, as far as the picture has come.</summary>
public sealed class Signs : Component
{
    /// <summary>What a team brings into a round is shown only so long, or everybody would stand in a band all the time.</summary>
    const float BroughtAlong = 2.5f, FirstMoment = 0.3f;

    sealed class Bearer(UnitPicture picture)
    {
        public readonly UnitPicture Picture = picture;
        /// <summary>Oldest first, with the seconds for which each is still shown.</summary>
        public readonly List<(string Buff, Sign Sign, float Left)> Carried = [];
        public readonly (Sign? Sign, BattleEffect? Effect)[] Places = new (Sign?, BattleEffect?)[Enum.GetValues<SignPlace>().Length];
    }

    readonly List<Bearer> bearers = [];
    readonly Dictionary<string, Sign?> byBuff = [];
    List<Sign>? all;
    /// <summary>Seconds of this round.</summary>
    float fought;

    static BattleView View => BattleView.Instance;

    public Sign? Of(string buff)
    {
        all ??= View.Effects.Sample(Sign.File)?.GetAllInChildren<Sign>(inactive: true) ?? [];
        return byBuff.TryGetValue(buff, out var known) ? known : byBuff[buff] = Find(all, buff);

        static Sign? Find(List<Sign> signs, string buff) => signs.Find(sign => sign.Tells(buff));
    }

    /// <summary>The signs that a unit shows now.</summary>
    public IEnumerable<Sign> On(UnitPicture unit) => BearerOf(unit).Places.Select(static place => place.Sign).OfType<Sign>();

    protected override void OnCreate()
    {
        View.Shown += Show;
        View.Begins += bearers.Clear;
    }

    Bearer BearerOf(UnitPicture unit)
    {
        foreach (var bearer in bearers) if (bearer.Picture == unit) return bearer;
        bearers.Add(new(unit));
        return bearers[^1];
    }

    void Show(BattleEvent e, UnitPicture? unit)
    {
        if (e.Kind is not (BuffOn or BuffOff) || unit is null || unit.Unit.IsFriend || Of(e.Name) is not { Place: not null } sign) return;
        var carried = BearerOf(unit).Carried;
        if (e.Kind == BuffOff)
        {
            for (int i = 0; i < carried.Count; i++)
                if (carried[i].Buff == e.Name)
                {
                    carried.RemoveAt(i);
                    break;
                }
            return;
        }
        bool isNews = fought > FirstMoment && unit.IsStanding;
        carried.Add((e.Name, sign, isNews || sign.At != SignPlace.Band ? float.PositiveInfinity : BroughtAlong));
        if (isNews && BearerOf(unit).Places[(int)sign.At].Sign != sign) BattleSounds.Play(sign.Sound);
    }

    protected override void OnLateUpdate()
    {
        fought = BattleManager.Existing is { IsRoundStarted: true } ? fought + View.Delta : 0;
        foreach (var bearer in bearers) Dress(bearer);
        bearers.RemoveAll(static bearer => bearer.Picture.Node == null);
    }

    static void Dress(Bearer bearer)
    {
        var unit = bearer.Picture;
        var carried = bearer.Carried;
        bool stands = unit.Node != null && unit.IsStanding;
        unit.Skin = Colour.Clear;
        unit.Scale = 1;
        unit.Pace = 1;
        for (int i = 0; stands && i < carried.Count; i++)
        {
            var (buff, sign, left) = carried[i];
            carried[i] = (buff, sign, left - View.Delta);
            if (sign.Skin.A >= unit.Skin.A) unit.Skin = sign.Skin;
            unit.Scale = Math.Min(unit.Scale, sign.Shrinks);
            unit.Pace = Math.Min(unit.Pace, sign.Pace);
        }
        // signs are bright, and would outshine the star of a close-up
        bool shows = stands && (View.CloseUp is null || View.CloseUp == unit || View.Camera.Closeness == 0);
        for (int place = 0; place < bearer.Places.Length; place++)
        {
            Sign? newest = null;
            foreach (var (_, sign, left) in carried) if (shows && left > 0 && (int)sign.At == place) newest = sign;
            ref var shown = ref bearer.Places[place];
            if (shown.Sign != newest)
            {
                shown.Effect?.Stop();
                var effect = newest is null
                    ? null
                    : View.Effects.Play(newest.Effect, newest.On(unit), newest.SizeOn(unit), unit.Facing);
                shown = (newest, effect);
            }
            shown.Effect?.Place = newest!.On(unit);
        }
    }
}
