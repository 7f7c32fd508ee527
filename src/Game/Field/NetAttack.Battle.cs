/*
 * Applies the server's replies at both ends of a deck battle: the start takes over the water count
 * and opens the start effect, the finish grants rewards for a win and fills the result page.
 */
namespace Game;

// A battle of the field deck against another player's.
public partial class NetAttack
{
    static void OnRecvBattleStart(CResAttackBattleStart reply)
    {
        if (!Succeeded(reply.data)) return;
        Field.WaterCountChange(reply.data.stamina);
        // While this is set, Scene_BrakkaAttack leaves these handlers registered when it closes.
        Field.isDeckBatteStart = true;
        Field.isFieldState = false;
        UIPopupAltarStartEff.Open(EBattleType.BrakkaGo, ERorazDeckType.Attack, 0);
    }

    static void OnRecvBattleFinish(CResAttackBattleFinish reply)
    {
        if (!Succeeded(reply.data)) return;
        var data = reply.data;
        var won = reply.request.win;
        if (won) Data.AddReward(new() { roraz_list = data.update_roraz_list, item_list = data.update_item_list });
        var page = Screens.GetUI<UIAttackResult>()!;
        page.Show(true);
        page.SetResult(won ? UIAttackResult.EAttackResult.Win : UIAttackResult.EAttackResult.Lose, data);
    }
}
