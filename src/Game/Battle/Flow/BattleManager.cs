using Engine;

namespace Game;

/// <summary>One battle: its two sides, its field and what holds for all units.</summary>
public sealed class BattleManager : SingletonBehaviour<BattleManager>
{
    static readonly HashSet<string> preCalcOptionCardMap =
    [
        "account_card_copy", "roraz_atk_def_hp_r", "account_mp_recovery_spd_r", "account_max_mp", "account_skill_lv", "account_deck_cost_down",
        "roraz_atk_range_r", "account_spirit_spd_r", "roraz_cooldown_r", "roraz_mana_cost_r", "roraz_atk_spd", "roraz_mspd_r", "roraz_da_r",
        "roraz_eva_r", "roraz_cri_atk_r", "roraz_cri_r", "roraz_max_hp_r", "roraz_def_r", "roraz_atk_r", "account_stage_coin_up",
        "account_altar_coin_up",
    ];

    readonly Summoner[] sides = [new(), new()];

    public readonly Terrain Terrain = new();
    public readonly ProjectileManager ProjectileManager = new();
    public RorazPool rorazPoolMgr => Node.GetOrAdd<RorazPool>();
    public CStageData? stageData;
    public int nBossSetKey, nSpiritCombo;
    public float fGameSpeed = 1;
    public bool IsRoundStarted, IsTimeStop, bUsableSkill = true;
    /// <summary>The unit in the close-up.</summary>
    public Roraz? SkillTarget { get; private set; }

    public Summoner GetSummoner(ePlayerType side) => sides[(int)side];
    public float GetComboMap() => Math.Min(nSpiritCombo, 5) * 0.05f;
    /// <summary>Cards of that kind are in a monster's stats before the battle.</summary>
    public bool IsContinedPreCalcOptionCard(string strName) => preCalcOptionCardMap.Contains(strName);
    public void FocusOnSkillTarget(Roraz? unit) => SkillTarget = unit;

    public void OnUnitDown(Roraz unit)
    {
        if (ReferenceEquals(SkillTarget, unit)) FocusOnSkillTarget(null);
    }
}
