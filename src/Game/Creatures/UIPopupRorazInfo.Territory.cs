using Engine;

namespace Game;

// A monster that guards land, and one that is looked at away from the lobby, where it cannot grow.
public partial class UIPopupRorazInfo
{
    [Text] const int AskRecall = 81014, RoomInDeck = 105051, NoRoomInDeck = 105052;

    [Linked] Node m_goArea = null!, m_goRecall = null!, m_goToBag = null!;
    [Linked] Label m_txtArea = null!;
    [Linked] Amount m_RecallPrice = null!;

    void ShowTerritory()
    {
        bool outdoors = m_Place is { Deck.bTerritory: true };
        m_goButtons.SetActive(!m_bButtonHide && !outdoors);
        m_goBtnLock.SetActive(m_goButtons.Active);
        m_goToBag.SetActive(outdoors);
        m_goArea.SetActive(m_cData.m_bInGuardDeck);
        m_txtArea.Text = m_DataManager.GetBrakkaDeck(m_cData.m_nBrakkaDeckIndex)?.strDeckName ?? "";
        m_goRecall.SetActive(m_Place is { Deck.bGuard: true });
        if (!outdoors || m_Place is not { } place) return;

        // a guard can only be called back, their leader not even that; from the picker a monster is only looked at
        m_goEntryRoot.SetActive(place.Holder == m_cData
            && place is not { Deck.bGuard: true, Slot: 0 }
            && !m_UIManager.IsOpen(EUIPage.UIPopupRorazEntry));
        m_goEntryChange.SetActive(!place.Deck.bGuard);
        m_RecallPrice.Show(EGoodsType.Coin, SystemValues.RecallGuardCoins);
    }

    void AskToRecall()
    {
        int price = SystemValues.RecallGuardCoins;
        if (!m_DataManager.IsCheckGoods(EGoodsType.Coin, price)) m_UIManager.LoadPopupLackGoods(EGoodsType.Coin);
        else UIPopupBrakkaConfirm.Open(CommonUtil.Format(AskRecall, price) + WhoMayFollow(), ButtonWords.CallBack, Release);
    }

    /// <summary>Guards grow, and may leave no room for anybody in the place of the one who is called back.</summary>
    string WhoMayFollow()
    {
        if (m_Place is not { Deck: { HasCostLimit: true } deck }) return "";
        int room = deck.CostLimit - deck.Cost + m_cData.GetDeckCost();
        return "\n" + CommonUtil.Format(room > 0 ? RoomInDeck : NoRoomInDeck, room);
    }

    void OnClickInvenDetail()
    {
        if (m_Place is not { } place) return;
        m_UIManager.LeaveForBag(new()
        {
            nSID = m_cData.m_nSID, fModelAngle = m_texRender.Angle, bPageChange = m_Details.Node.Active,
            nDeckIndex = place.Deck.nIndex, nSlotIndex = place.Slot,
        });
    }

    /// <summary>Turns the monster and the page as they were left.</summary>
    public void Resume(CSceneReturn cReturn)
    {
        m_texRender.Angle = cReturn.fModelAngle;
        ShowDetails(cReturn.bPageChange);
    }
}
