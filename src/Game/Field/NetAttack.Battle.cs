namespace Game;

// A battle of the field deck against another player's.
public partial class NetAttack
{
    static void OnRecvBattleStart(CResAttackBattleStart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Field.WaterCountChange(cEvent.data.stamina);
        (Field.isDeckBatteStart, Field.isFieldState) = (true, false);
        UIPopupAltarStartEff.Open(EBattleType.BrakkaGo, ERorazDeckType.Attack, 0);
    }

    static void OnRecvBattleFinish(CResAttackBattleFinish cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var (data, bWon) = (cEvent.data, cEvent.request.win);
        if (bWon) Data.AddReward(new() { roraz_list = data.update_roraz_list, item_list = data.update_item_list });
        var page = Screens.GetUI<UIAttackResult>(EUIPage.UIAttackResult)!;
        page.Show(true);
        page.SetResult(bWon ? UIAttackResult.EAttackResult.Win : UIAttackResult.EAttackResult.Lose, data);
    }
}
