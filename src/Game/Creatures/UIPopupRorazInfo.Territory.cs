using Engine;

namespace Game;

// Guards, and monsters opened from a territory deck. These cannot grow here, only in the bag of the lobby.
public partial class UIPopupRorazInfo
{
    [Text] const int AskRecall = 81014, RoomInDeck = 105051, NoRoomInDeck = 105052;

    [Linked] Node m_goArea = null!, m_goRecall = null!, m_goToBag = null!;
    [Linked] Label m_txtArea = null!;
    [Linked] Amount m_RecallPrice = null!;

    void ShowTerritory()
    {
        bool inTerritoryDeck = m_Slot is { Deck.bTerritory: true };
        m_goButtons.SetActive(!m_bButtonHide && !inTerritoryDeck);
        m_goBtnLock.SetActive(m_goButtons.Active);
        m_goToBag.SetActive(inTerritoryDeck);
        m_goArea.SetActive(m_cData.m_bInGuardDeck);
        m_txtArea.Text = m_DataManager.GetBrakkaDeck(m_cData.m_nBrakkaDeckIndex)?.strDeckName ?? "";
        m_goRecall.SetActive(m_Slot is { Deck.bGuard: true });
        if (!inTerritoryDeck || m_Slot is not { } slot) return;

        // guards can only be recalled, their leader not at all; no buttons while the picker is open
        m_goEntryRoot.SetActive(slot.Member == m_cData
            && slot is not { Deck.bGuard: true, Index: 0 }
            && !m_UIManager.IsOpen(EUIPage.UIPopupRorazEntry));
        m_goEntryChange.SetActive(!slot.Deck.bGuard);
        m_RecallPrice.Show(EGoodsType.Coin, SystemValues.RecallGuardCoins);
    }

    void AskToRecall()
    {
        int price = SystemValues.RecallGuardCoins;
        if (!m_DataManager.IsCheckGoods(EGoodsType.Coin, price)) m_UIManager.LoadPopupLackGoods(EGoodsType.Coin);
        else
            UIPopupBrakkaConfirm.Open(
                CommonUtil.Format(AskRecall, price) + DescribeFreeCost(), ButtonWords.CallBack, Release);
    }

    /// <summary>Returns a line with the deck cost left for a replacement: as guards grow, it may be none.</summary>
    string DescribeFreeCost()
    {
        if (m_Slot is not { Deck: { HasCostLimit: true } deck }) return "";
        int room = deck.CostLimit - deck.Cost + m_cData.GetDeckCost();
        return "\n" + CommonUtil.Format(room > 0 ? RoomInDeck : NoRoomInDeck, room);
    }

    void OnClickInvenDetail()
    {
        if (m_Slot is not { } slot) return;
        m_UIManager.LeaveForBag(new()
        {
            nSID = m_cData.m_nSID, fModelAngle = m_texRender.Angle, bPageChange = m_Details.Node.Active,
            nDeckIndex = slot.Deck.nIndex, nSlotIndex = slot.Index,
        });
    }

    /// <summary>Restores the model's rotation and the details as they were in the scene that was left.</summary>
    public void Resume(CSceneReturn cReturn)
    {
        m_texRender.Angle = cReturn.fModelAngle;
        ShowDetails(cReturn.bPageChange);
    }
}
