using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Shows the buffs of every unit, in step with the view.</summary>
public sealed class Signs : Component
{
    /// <summary>
    /// Seconds for which the band of a buff from the start of a round is shown. Otherwise all units would have a band
    /// all the time.
    /// </summary>
    const float StartBandTime = 2.5f;
    /// <summary>Seconds that count as the start of a round.</summary>
    const float StartTime = 0.3f;

    sealed class UnitSigns(UnitView unitView)
    {
        public readonly UnitView UnitView = unitView;
        /// <summary>The unit's buffs, oldest first, each with the seconds for which it is still shown.</summary>
        public readonly List<(string Buff, Sign Sign, float SecondsLeft)> Buffs = [];
        public readonly (Sign? Sign, BattleEffect? Effect)[] Places =
            new (Sign?, BattleEffect?)[Enum.GetValues<SignPlace>().Length];
    }

    readonly List<UnitSigns> allUnits = [];
    readonly Dictionary<string, Sign?> signsByBuff = [];
    List<Sign>? allSigns;
    /// <summary>Seconds since the round began; 0 between rounds.</summary>
    float roundTime;

    static BattleView View => BattleView.Instance;

    public Sign? Of(string buff)
    {
        allSigns ??= View.Effects.InstantiateHidden(Sign.File)?.GetAllInChildren<Sign>(inactive: true) ?? [];
        return signsByBuff.TryGetValue(buff, out var known) ? known : signsByBuff[buff] = Find(allSigns, buff);

        static Sign? Find(List<Sign> signs, string buff) => signs.Find(sign => sign.Matches(buff));
    }

    /// <summary>The signs that a unit currently shows.</summary>
    public IEnumerable<Sign> On(UnitView unit) =>
        FindOrAdd(unit).Places.Select(static shown => shown.Sign).OfType<Sign>();

    protected override void OnCreate()
    {
        View.Shown += OnShown;
        View.Begins += allUnits.Clear;
    }

    UnitSigns FindOrAdd(UnitView unit)
    {
        foreach (var unitSigns in allUnits) if (unitSigns.UnitView == unit) return unitSigns;
        allUnits.Add(new(unit));
        return allUnits[^1];
    }

    void OnShown(BattleEvent e, UnitView? unit)
    {
        if (e.Kind is not (BuffOn or BuffOff) || unit is null || unit.Unit.IsFriend) return;
        if (Of(e.Name) is not { At: not SignPlace.None } sign) return;
        var buffs = FindOrAdd(unit).Buffs;
        if (e.Kind == BuffOff)
        {
            for (int i = 0; i < buffs.Count; i++)
                if (buffs[i].Buff == e.Name)
                {
                    buffs.RemoveAt(i);
                    break;
                }
            return;
        }
        bool isNew = roundTime > StartTime && unit.IsStanding;
        buffs.Add((e.Name, sign, isNew || sign.At != SignPlace.Band ? float.PositiveInfinity : StartBandTime));
        if (isNew && FindOrAdd(unit).Places[(int)sign.At].Sign != sign) BattleSounds.Play(sign.Sound);
    }

    protected override void OnLateUpdate()
    {
        roundTime = BattleManager.Existing is { IsRoundStarted: true } ? roundTime + View.Delta : 0;
        foreach (var unitSigns in allUnits) UpdateSigns(unitSigns);
        allUnits.RemoveAll(static unitSigns => unitSigns.UnitView.Node == null);
    }

    static void UpdateSigns(UnitSigns unitSigns)
    {
        var unit = unitSigns.UnitView;
        var buffs = unitSigns.Buffs;
        bool isStanding = unit.Node != null && unit.IsStanding;
        unit.Tint = Colour.Clear;
        unit.Scale = 1;
        unit.LoopSpeed = 1;
        for (int i = 0; isStanding && i < buffs.Count; i++)
        {
            var (buff, sign, remaining) = buffs[i];
            buffs[i] = (buff, sign, remaining - View.Delta);
            if (sign.Skin.A >= unit.Tint.A) unit.Tint = sign.Skin;
            unit.Scale = Math.Min(unit.Scale, sign.Shrinks);
            unit.LoopSpeed = Math.Min(unit.LoopSpeed, sign.Pace);
        }
        // signs are bright: on the other units, they would distract from a close-up
        bool isVisible = isStanding && (View.CloseUp is null || View.CloseUp == unit || View.Camera.Closeness == 0);
        for (int index = 0; index < unitSigns.Places.Length; index++)
        {
            Sign? newest = null;
            foreach (var (_, sign, remaining) in buffs)
                if (isVisible && remaining > 0 && (int)sign.At == index) newest = sign;
            ref var shown = ref unitSigns.Places[index];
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
