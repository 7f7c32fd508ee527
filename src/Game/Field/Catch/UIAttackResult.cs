/*
 * SetResult fills the page from the battle's outcome and rewards, then starts a countdown that is
 * handed OnClickOK, the method that hides the page and loads the field scene.
 */
using Engine;

namespace Game;

/// <summary>Shows the result of a battle between two field decks, then returns to the field automatically.</summary>
public class UIAttackResult : ResultPageBase
{
    public enum EAttackResult { Lose, Win, Draw, MAX }

    [Text] const int FieldBattle = 102005;
    const int MinRewardTiles = 4;

    [Linked] Sprite fuse = null!;
    [Linked] Layout m_GridReward = null!;

    /// <param name="cResult">Null after a battle of a territory deck, which brings no rewards.</param>
    public void SetResult(EAttackResult result, ResAttackBattleFinish? cResult)
    {
        var deck = cResult is null
            ? m_DataManager.GetBrakkaDeck()
            : m_DataManager.GetCurrentDeck(ERorazDeckType.Attack);
        // A draw passes false here just as a defeat does; only the ShowDraw call below tells them
        // apart. A missing deck becomes an empty list.
        ShowOutcome(result == EAttackResult.Win, TableManager.GetString(FieldBattle), deck?.Slots ?? []);
        var reward = new ResReward
        {
            item_list = cResult?.update_item_list ?? [], roraz_list = cResult?.update_roraz_list ?? [],
        };
        var icons = CItemIcon.Of(reward).ToList();
        // Two icons give two prizes and two missed tiles, six icons give six tiles, and a null
        // result gives four missed ones.
        m_GridReward.Fill(Enumerable.Range(0, Math.Max(MinRewardTiles, icons.Count)),
            (PrizeTile tile, int i) => { if (i < icons.Count) tile.Show(icons[i]); else tile.ShowMissed(); });
        if (result == EAttackResult.Draw) ShowDraw();
        StartRoutine(LeaveAfterTimeout(fuse, OnClickOK));
    }

    public void OnClickOK()
    {
        Show(false);
        m_UIManager.ChangeScene(eSCENE_TYPE.ATTACK);
    }

    public void OnClickReplay()
    {
        // Without a current match player, nothing is requested.
        if (m_DataManager.GetMatchPlayer() is { } rival) m_NetManager.RequestAltarReplay(rival.nSid, rival.bAIBot);
    }
}
