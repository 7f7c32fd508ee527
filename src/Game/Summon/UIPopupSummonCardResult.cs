/*
 * Fills the result popup in two independent steps: SetUserInfo writes the player, creature and
 * level labels, SetCoins the coin labels. Neither calls the other, so a complete panel needs both.
 * Click_Close ends the popup.
 */
using Engine;

namespace Game;

/// <summary>Shows how far a summoned creature has got, and what it has earned.</summary>
public sealed class UIPopupSummonCardResult : Panel_Base
{
    /// <summary>
    /// Both level labels use this text, so a change to row 5006 alters the achieved and the best
    /// level alike.
    /// </summary>
    [Text] const int Level = 5006;

    [Linked] Label _txtAchieveLevel = null!, _txtAchieveCoin = null!, _txtRockyComment = null!, _txtBestLevel = null!;
    [Linked] Label _txtLevel = null!, _txtName = null!, _txtToday = null!;
    [Linked] Standee creature = null!;
    [Linked] FaceTile face = null!;

    public Action? eventClick_Close;

    protected override void OnStart() => Show(true, autoDestroy: false);

    public void SetUserInfo(CPlayerAccount account, string model, int level, int bestLevel, string comment)
    {
        face.Show(account.ePlayerType);
        creature.Show(model);
        _txtLevel.Text = NumberFormat.Level(account.nLevel);
        _txtName.Text = account.strNickname;
        _txtAchieveLevel.Text = CommonUtil.Format(Level, level);
        _txtBestLevel.Text = CommonUtil.Format(Level, bestLevel);
        _txtRockyComment.Text = comment;
    }

    public void SetCoins(int won, int today, int dailyLimit)
    {
        _txtAchieveCoin.Text = $"+{won:N0}";
        _txtToday.Text = NumberFormat.OutOf(today, dailyLimit);
    }

    public void Click_Close()
    {
        // Runs before the node is destroyed, so handlers still find the panel; an exception in one
        // would leave it open.
        eventClick_Close?.Invoke();
        Node.Destroy();
    }
}
