/*
 * Asks before a building is removed and offers one of two ways on, depending on the hammers in the
 * inventory. With at least one, OnClickDestroy sends the removal request; with none,
 * OnClickMoveLobby leaves for the crafting page in the lobby.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Removes a building, which takes a hammer. A player without one is sent to the workshop.</summary>
public class UIPopupBrakkaObjectDestroy : TerritoryPopup
{
    [KeyOf<table_item>] const int m_cnHammerKey = 2200023;
    [Text] const int UseOne = 81059, UseOneOnOthers = 105057, HaveNone = 81174;

    [Linked] Label m_txtStock = null!, m_txtNotice = null!;
    [Linked] PriceButton m_btnDestroy = null!;
    [Linked] Node m_goCraft = null!;

    AccountZoneObjVO building = new();

    public static void Open(AccountZoneObjVO building)
    {
        var popup = UIManager.Instance.GetUI<UIPopupBrakkaObjectDestroy>()!;
        popup.building = building;
        popup.Show(true);
    }

    protected override EData Shows => EData.Items;

    protected override void Refresh()
    {
        int hammers = m_DataManager.GetInvenItemVolume(EItemCategory.Item, m_cnHammerKey);
        m_txtStock.Text = NumberFormat.Times(hammers);
        bool isMine = building.account_sid == m_DataManager.GetAccount().nSid;
        // The lack of a hammer comes before ownership: 0 hammers give HaveNone even for the
        // player's own building, 2 hammers at another player's give UseOneOnOthers.
        int words = hammers == 0 ? HaveNone : isMine ? UseOne : UseOneOnOthers;
        string notice = CommonUtil.Format(words, building.Title(), building.account_name);
        // Only the way to the workshop leaves this scene, so only that notice carries the warning.
        m_txtNotice.Text = hammers == 0 ? BrakkaAttackContainer.Instance.WithLeaveWarning(notice) : notice;
        m_btnDestroy.Show("hammer", 1, () => hammers, OnClickMoveLobby);
        m_btnDestroy.Node.SetActive(hammers > 0);
        m_goCraft.SetActive(hammers == 0);
    }

    public void OnClickDestroy()
    {
        Show(false);
        m_NetManager.RequestBrakkaDestroyObject(building.sid, m_cnHammerKey);
    }

    public void OnClickMoveLobby()
    {
        Show(false);
        // Reserved before the scene change, so that the page is already set when the lobby opens.
        m_UIManager.SetReservePage(EUIPage.UICraft);
        m_UIManager.ChangeScene(eSCENE_TYPE.LOBBY);
    }
}
