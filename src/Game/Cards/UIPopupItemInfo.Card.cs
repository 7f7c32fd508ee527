using Engine;

namespace Game;

// A card that was reached from a monster can be put on, swapped or taken off.
public partial class UIPopupItemInfo
{
    [Text] const int AskSwap = 582, Swap = 548, AskRelease = 583, Release = 547, NoTweezers = 627, StaysOn = 586;
    [Text] const int LaterCounts = 7062;

    [Linked] Node m_goBtnEquip = null!, m_goBtnChange = null!;
    [Linked] PriceButton m_goBtnRelease = null!;

    CardPlace m_Place;

    public override void OnClickClose()
    {
        Show(false);
        if (m_goBtnChange.Active) UIPopupRorazInfo.ComeBack();
    }

    public override void EscapeProc() => OnClickClose();

    // ---- a card that could go into a slot

    public void ShowCardEquip(CBaseItem card, CardPlace place)
    {
        Open(card);
        m_Place = place;
        if (place.RivalOf(card.nKey) is { } rival)
            m_txtDesc.Text += $"\n\n{TextTint.Of(CommonUtil.Format(LaterCounts, rival.strName), "warning")}";
        m_txtDesc.Text += $"\n\n{TextTint.Of(TableManager.GetString(StaysOn), "soft")}";
        ShowButtons(m_goBtnEquip);
    }

    public void OnClickCardEquip()
    {
        if (m_Place.Card is null) Equip(); else Ask(AskSwap, Swap, Equip);
    }

    void Equip() => m_NetManager.RequestEquipCard(m_Place.Roraz.m_nSID, m_Place.Slot, m_cItem.nKey).Then(this, _ =>
    {
        Show(false);
        m_UIManager.HideUI(EUIPage.UIPopupOptCardList);
        UIPopupRorazInfo.ShowNewCard(m_Place.Slot);
    });

    // ---- the card in a slot

    public void ShowCardChange(CardPlace place)
    {
        Open(place.Card!);
        m_Place = place;
        ShowButtons(m_goBtnRelease.Node, m_goBtnChange);
        Need(m_goBtnRelease, CRorazData.CardTweezers, 1, NoTweezers);
    }

    public void OnClickCardChange()
    {
        Show(false);
        m_UIManager.GetUI<UIPopupOptCardList>()!.SetInfo(m_Place);
    }

    void OnClickCardRelease() =>
        Ask(AskRelease, Release, () => m_NetManager.RequestUnequipCard(m_Place.Roraz.m_nSID, m_Place.Slot).Then(this, _ => OnClickClose()));

    void Ask(int question, int button, Action yes) => m_UIManager.Confirm(question, yes, button);
}
