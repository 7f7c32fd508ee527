using Engine;
using EventSystem;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Announces rounds, bosses and the bonuses of sets and of the moon.</summary>
public sealed class HudBanners : HudPart, Listener
{
    [Text] const int MoonGrows = 428;
    const float SetDelay = 3;

    [Linked] Banner _round = null!, fightSprite = null!, boss_warning = null!, setDeck = null!, oppSetDeck = null!;
    [Linked] Banner pondOfMoonDamageUp = null!;
    [Linked] UI_RoundMsg ui_RoundMsg = null!;

    List<Banner> all = [];

    /// <summary>The sets speak where the pouches are.</summary>
    public bool AreSetsTold => setDeck.Node.Active || oppSetDeck.Node.Active;

    protected override void OnCreate()
    {
        base.OnCreate();
        _round.Stay = BattleState_RoundStarting.RoundBanner;
        fightSprite.Stay = BattleState_RoundStarting.FightBanner;
        Handler.RegListner(OnEvent, eType.RoundReady);
        all = Node.GetAllInChildren<Banner>(inactive: true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Handler.RemoveListner(OnEvent);
    }

    public void OnEvent(EventSystem.Msg.Base msg)
    {
        int round = ((EventSystem.Msg.RoundReady)msg).pRoundNum;
        // the castle counts its rooms from 1
        int shown = Battle.stageData.eType == EWorldType.Croud ? Math.Max(1, round) : round + 1;
        boss_warning.Hide();
        if (Battle.IsShowRound) _round.Show($"{shown}");
        else fightSprite.Show();
        ui_RoundMsg.SetRoundText(Battle, shown);
    }

    protected override void Show(BattleEvent e, UnitPicture? picture)
    {
        if (e.Kind == BossComes) StartRoutine(WarnOfBoss());
        if (e.Kind == PondBonus) pondOfMoonDamageUp.Show(CommonUtil.Format(MoonGrows, e.Amount / 100f));
        if (e is { Kind: SetBonus, Unit: { } leader }) StartRoutine(ShowSetDeckBuff(leader.IsMyTeam ? setDeck : oppSetDeck, e.Amount));
    }

    /// <summary>In the sky, above all hats: the sign of the stage and the number of the round have that place first.</summary>
    IEnumerator<Wait> WarnOfBoss()
    {
        while (Battle.CurrentStateID == eFSM_Battle_State.ReadyToGame || _round.Node.Active) yield return Wait.Frame;
        boss_warning.Show();
    }

    protected override void OnLateUpdate()
    {
        foreach (var banner in all) if (banner.Node.Active) View.Camera.KeepClearOf(banner);
    }

    /// <summary>Once the leaders have spoken, the sets of one side take turns.</summary>
    IEnumerator<Wait> ShowSetDeckBuff(Banner banner, int key)
    {
        yield return Wait.Seconds(SetDelay);
        while (!Battle.IsRoundStarted || banner.Node.Active) yield return Wait.Frame;
        var row = table_setdeck.Data.GetItem(key)!;
        banner.Show(TableManager.GetString(row._name_key), CommonUtil.Format(row._desc_key, row._use_value_1 / 100f));
    }
}
