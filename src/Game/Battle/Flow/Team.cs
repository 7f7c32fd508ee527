using Engine;

namespace Game;

/// <summary>A side as it enters a battle, leader first. Empty slots hold null or a monster without a key.</summary>
public sealed record Team(IReadOnlyList<CRorazData?> Slots)
{
    public static readonly Team Empty = new([]);

    /// <summary>The position of each slot in the automatic skill order, 0 for none.</summary>
    public IReadOnlyList<int> SkillOrder { get; init; } = [];
    public bool RepeatsOrder { get; init; }
    public IReadOnlyList<SDeckSetEffect> SetEffects { get; init; } = [];
    /// <summary>Bonuses for every unit from the decorations of an area: values by the name of a buff.</summary>
    public IReadOnlyList<KeyValuePair<string, int>> DecoBonuses { get; init; } = [];
    /// <summary>Bonuses for every unit from a territory deck: values by the name of a buff.</summary>
    public IReadOnlyList<KeyValuePair<string, int>> DeckBonuses { get; init; } = [];

    /// <summary>The server's id: of the deck for the player's team, of the account for another player's.</summary>
    public long Sid { get; init; }
    public string Name { get; init; } = "";

    public int MaxSP => SystemValues.MaxSP + Slots.Sum(static one => one?.m_nAddMP ?? 0);
    /// <summary>The seconds in which one SP regenerates.</summary>
    public float SPInterval =>
        SystemValues.SPRegeneration + Slots.Sum(static one => one?.m_nRecoveryMP ?? 0) * 0.0001f;

    /// <summary>Creates a team of newly hatched monsters from their keys.</summary>
    public static Team Of(params IEnumerable<int> keys) => new([.. keys.Select(static key => new CRorazData(key, 0))]);

    public static Team Of(CRorazDeckData deck)
    {
        deck.CheckSetEffect();
        return new([.. deck.listRorazSid.Select(DataManager.Instance.GetInvenRoraz)])
        {
            SkillOrder = [.. deck.listSkillOrder],
            RepeatsOrder = deck.bOrderRepeat,
            SetEffects = [.. deck.listSetDeckEffect],
            Sid = deck.nSID,
            Name = DataManager.Instance.GetAccount().strNickname,
        };
    }

    public static Team Of(CUserAccount user) => new([.. user.listRoraz])
    {
        SkillOrder = [.. user.listSkillOrder],
        RepeatsOrder = user.bOrderRepeat,
        SetEffects = [.. user.listSetDeckEffect],
        Sid = user.nSid,
        Name = user.strNickname,
    };

    public static Team Of(CStageData stage, int nWave)
    {
        if (stage.GetWaveRoraz(nWave) is { } wave)
            return new([.. wave]) { SetEffects = [.. stage.GetSetDeckEffect(nWave) ?? []] };
        Logger.Error($"stage {stage.nKey} has no wave {nWave}");
        return Empty;
    }

    /// <summary>Returns the same team with the set bonuses that its monsters get in that type of deck.</summary>
    public Team WithSets(ERorazDeckType deckType = ERorazDeckType.Stage)
    {
        List<SDeckSetEffect> effects = [];
        SDeckSetEffect.Find(Slots, deckType, effects);
        return this with { SetEffects = effects };
    }
}
