using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Shows the buffs of every unit, in step with the view.</summary>
public sealed class Signs : Component
{
    /// <summary>
    /// Seconds for which a band from the start of a round is shown, otherwise every unit would always have one, and
    /// seconds that count as the start.
    /// </summary>
    const float StartBandTime = 2.5f, StartTime = 0.3f;

    sealed class Bearer(UnitView unitView)
    {
        public readonly UnitView UnitView = unitView;
        /// <summary>The unit's buffs, oldest first, each with the seconds for which it is still shown.</summary>
        public readonly List<(string Buff, Sign Sign, float SecondsLeft)> Carried = [];
        public readonly (Sign? Sign, BattleEffect? Effect)[] Places =
            new (Sign?, BattleEffect?)[Enum.GetValues<SignPlace>().Length];
    }

    readonly List<Bearer> bearers = [];
    readonly Dictionary<string, Sign?> byBuff = [];
    List<Sign>? all;
    /// <summary>Seconds since the round began; 0 between rounds.</summary>
    float roundTime;

    static BattleView View => BattleView.Instance;

    public Sign? Of(string buff)
    {
        all ??= View.Effects.Sample(Sign.File)?.GetAllInChildren<Sign>(inactive: true) ?? [];
        return byBuff.TryGetValue(buff, out var known) ? known : byBuff[buff] = Find(all, buff);

        static Sign? Find(List<Sign> signs, string buff) => signs.Find(sign => sign.Matches(buff));
    }

    /// <summary>The signs that a unit currently shows.</summary>
    public IEnumerable<Sign> On(UnitView unit) =>
        BearerOf(unit).Places.Select(static shown => shown.Sign).OfType<Sign>();

    protected override void OnCreate()
    {
        View.Shown += OnShown;
        View.Begins += bearers.Clear;
    }

    Bearer BearerOf(UnitView unit)
    {
        foreach (var bearer in bearers) if (bearer.UnitView == unit) return bearer;
        bearers.Add(new(unit));
        return bearers[^1];
    }

    void OnShown(BattleEvent e, UnitView? unit)
    {
        if (e.Kind is not (BuffOn or BuffOff) || unit is null || unit.Unit.IsFriend) return;
        if (Of(e.Name) is not { Place: not null } sign) return;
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
        bool isNew = roundTime > StartTime && unit.IsStanding;
        carried.Add((e.Name, sign, isNew || sign.At != SignPlace.Band ? float.PositiveInfinity : StartBandTime));
        if (isNew && BearerOf(unit).Places[(int)sign.At].Sign != sign) BattleSounds.Play(sign.Sound);
    }

    protected override void OnLateUpdate()
    {
        roundTime = BattleManager.Existing is { IsRoundStarted: true } ? roundTime + View.Delta : 0;
        foreach (var bearer in bearers) UpdateSigns(bearer);
        bearers.RemoveAll(static bearer => bearer.UnitView.Node == null);
    }

    static void UpdateSigns(Bearer bearer)
    {
        var unit = bearer.UnitView;
        var carried = bearer.Carried;
        bool isStanding = unit.Node != null && unit.IsStanding;
        unit.Skin = Colour.Clear;
        unit.Scale = 1;
        unit.LoopSpeed = 1;
        for (int i = 0; isStanding && i < carried.Count; i++)
        {
            var (buff, sign, remaining) = carried[i];
            carried[i] = (buff, sign, remaining - View.Delta);
            if (sign.Skin.A >= unit.Skin.A) unit.Skin = sign.Skin;
            unit.Scale = Math.Min(unit.Scale, sign.Shrinks);
            unit.LoopSpeed = Math.Min(unit.LoopSpeed, sign.Pace);
        }
        // signs are bright: on the other units, they would distract from a close-up
        bool isVisible = isStanding && (View.CloseUp is null || View.CloseUp == unit || View.Camera.Closeness == 0);
        for (int index = 0; index < bearer.Places.Length; index++)
        {
            Sign? newest = null;
            foreach (var (_, sign, remaining) in carried)
                if (isVisible && remaining > 0 && (int)sign.At == index) newest = sign;
            ref var shown = ref bearer.Places[index];
            if (shown.Sign != newest)
            {
                shown.Effect?.Stop();
                var effect = newest is null
                    ? null
                    : View.Effects.Play(newest.Effect, newest.PositionOn(unit), newest.SizeOn(unit), unit.Facing);
                shown = (newest, effect);
            }
            shown.Effect?.Position = newest!.PositionOn(unit);
        }
    }
}
