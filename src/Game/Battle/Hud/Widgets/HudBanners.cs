using Engine;
using EventSystem;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Announces rounds, bosses, set bonuses and the attack bonus of the pond.</summary>
public sealed class HudBanners : HudPart, Listener
{
    [Text] const int MoonGrows = 428, Territory = 81144;
    const float SetDelay = 3, SetStay = 1.91f, SetHeight = 190;
    /// <summary>For a set banner with a note, which takes longer to read.</summary>
    const float NotedSetStay = 3.4f, NotedSetHeight = 256;

    [Linked] Banner _round = null!, fightSprite = null!, boss_warning = null!, setDeck = null!, oppSetDeck = null!;
    [Linked] Banner pondOfMoonDamageUp = null!;
    [Linked] UI_RoundMsg ui_RoundMsg = null!;

    List<Banner> allBanners = [];

    /// <summary>True while a set banner is visible. It takes the place of the item slots.</summary>
    public bool AreSetsVisible => setDeck.Node.Active || oppSetDeck.Node.Active;

    protected override void OnCreate()
    {
        base.OnCreate();
        _round.Stay = BattleState_RoundStarting.RoundBanner;
        fightSprite.Stay = BattleState_RoundStarting.FightBanner;
        Handler.RegListner(OnEvent, eType.RoundReady);
        allBanners = Node.GetAllInChildren<Banner>(inactive: true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Handler.RemoveListner(OnEvent);
    }

    public void OnEvent(EventSystem.Msg.Base msg)
    {
        if (Battle.IsSurrender) return; // the player gave up on the way to this round
        int round = ((EventSystem.Msg.RoundReady)msg).pRoundNum;
        // the castle counts its rooms from 1
        int number = Battle.stageData.eType == EWorldType.Croud ? Math.Max(1, round) : round + 1;
        boss_warning.Hide();
        if (Battle.IsShowRound) _round.Show($"{number}");
        else fightSprite.Show();
        ui_RoundMsg.SetRoundText(Battle, number);
    }

    protected override void OnShown(BattleEvent e, UnitView? unitView)
    {
        if (e.Kind == BossComes && !Battle.IsSurrender) StartRoutine(WarnOfBoss());
        if (e.Kind == PondBonus) pondOfMoonDamageUp.Show(CommonUtil.Format(MoonGrows, e.Amount / 100f));
        if (e is { Kind: SetBonus, Unit: { } leader }) StartRoutine(ShowSetDeckBuff(leader.Side, e.Amount));
    }

    /// <summary>
    /// Shows the boss warning after the banner of the stage, which has the same position. In the first round it
    /// replaces the number of the round.
    /// </summary>
    IEnumerator<Wait> WarnOfBoss()
    {
        while (Battle.CurrentStateID == eFSM_Battle_State.ReadyToGame) yield return Wait.Frame;
        _round.Node.SetActive(false);
        boss_warning.Show();
    }

    protected override void OnLateUpdate()
    {
        foreach (var banner in allBanners) if (banner.Node.Active) View.Camera.KeepClearOf(banner);
    }

    /// <summary>Shows a set bonus, after the leader skills and after the earlier sets of the same side.</summary>
    IEnumerator<Wait> ShowSetDeckBuff(Summoner side, int key)
    {
        var banner = side == Battle.Mine ? setDeck : oppSetDeck;
        yield return Wait.Seconds(SetDelay);
        while (!Battle.IsRoundStarted || banner.Node.Active) yield return Wait.Frame;
        var row = table_setdeck.Data.GetItem(key)!;
        var text = CommonUtil.Format(row._desc_key, row._use_value_1 / 100f);
        ShowSet(banner, TableManager.GetString(row._name_key), text,
            LastingBonus.GetWarning(LastingBonus.OfSet(key), FindLaterBonuses(side, key), onNavy: true));
    }

    /// <param name="note">Says that another bonus replaces the set's; empty if none does.</param>
    public static void ShowSet(Banner banner, string name, string text, string note)
    {
        banner.Stay = note == "" ? SetStay : NotedSetStay;
        var box = banner.Get<Widget>()!;
        box.Resize(new(box.Width, note == "" ? SetHeight : NotedSetHeight));
        banner.Show(name, text + note);
    }

    /// <summary>The bonuses that a side's units get after this set and that replace those of the same kind.</summary>
    static IEnumerable<LastingBonus> FindLaterBonuses(Summoner side, int key) =>
    [
        .. side.Team.SetEffects.SkipWhile(set => set.nTblKey != key).Skip(1)
            .SelectMany(static set => LastingBonus.OfSet(set.nTblKey)),
        .. side.Team.DecoBonuses.Concat(side.Team.DeckBonuses)
            .Select(static bonus => new LastingBonus(bonus.Key, ForAll: true, TableManager.GetString(Territory))),
        .. side.LeaderSkillOwners.SelectMany(static unit =>
            unit.IsFriend ? LastingBonus.OfHelper(unit.RorazData) : LastingBonus.OfLeader(unit.RorazData)),
    ];
}
