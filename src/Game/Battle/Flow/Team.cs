using Engine;

namespace Game;

/// <summary>One side as it enters a battle. The first monster leads; an empty slot holds null or a monster without a key.</summary>
public sealed record Team(IReadOnlyList<CRorazData?> Slots)
{
    public static readonly Team Nobody = new([]);

    /// <summary>Each slot's turn in the automatic skill order, 0 for none.</summary>
    public IReadOnlyList<int> SkillOrder { get; init; } = [];
    public bool RepeatsOrder { get; init; }
    public IReadOnlyList<SDeckSetEffect> SetEffects { get; init; } = [];
    /// <summary>What the decorations of an area and a territory deck give every member: values by the name of a buff.</summary>
    public IReadOnlyList<KeyValuePair<string, int>> DecoBonuses { get; init; } = [];
    public IReadOnlyList<KeyValuePair<string, int>> DeckBonuses { get; init; } = [];

    /// <summary>What the server knows it by: the own team by its deck, another by its account.</summary>
    public long Sid { get; init; }
    public string Name { get; init; } = "";

    public int MaxSP => SystemValues.MaxSP + Slots.Sum(static one => one?.m_nAddMP ?? 0);
    /// <summary>Seconds until one SP comes back.</summary>
    public float SPInterval => SystemValues.SPRegeneration + Slots.Sum(static one => one?.m_nRecoveryMP ?? 0) * 0.0001f;

    /// <summary>A team of monsters as they hatch, by their keys.</summary>
    public static Team Of(params IEnumerable<int> keys) => new([.. keys.Select(static key => new CRorazData(key, 0))]);

    public static Team Of(CRorazDeckData deck)
    {
        deck.CheckSetEffect();
        return new([.. deck.listRorazSid.Select(DataManager.Instance.GetInvenRoraz)])
        {
            SkillOrder = [.. deck.listSkillOrder], RepeatsOrder = deck.bOrderRepeat, SetEffects = [.. deck.listSetDeckEffect],
            Sid = deck.nSID, Name = DataManager.Instance.GetAccount().strNickname,
        };
    }

    public static Team Of(CUserAccount user) => new([.. user.listRoraz])
    {
        SkillOrder = [.. user.listSkillOrder], RepeatsOrder = user.bOrderRepeat, SetEffects = [.. user.listSetDeckEffect],
        Sid = user.nSid, Name = user.strNickname,
    };

    public static Team Of(CStageData stage, int nWave)
    {
        if (stage.GetWaveRoraz(nWave) is { } wave) return new([.. wave]) { SetEffects = [.. stage.GetSetDeckEffect(nWave) ?? []] };
        Journal.Error($"stage {stage.nKey} has no wave {nWave}");
        return Nobody;
    }

    /// <summary>The same team with the set bonuses that its monsters earn in that kind of deck.</summary>
    public Team WithSets(ERorazDeckType deckType = ERorazDeckType.Stage)
    {
        List<SDeckSetEffect> effects = [];
        SDeckSetEffect.Find(Slots, deckType, effects);
        return this with { SetEffects = effects };
    }
}
