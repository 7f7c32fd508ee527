/*
 * Rotates a banner through the packages on offer and leads to the other shop pages. Refresh
 * rebuilds the package list from the running events, and ShowPackage draws the one at
 * m_nPackageIndex. The index is moved by a routine every few seconds and by the arrows, and it
 * also decides which package the buy button opens.
 */
using Engine;

namespace Game;

/// <summary>The main page of the shop: today's packages on a rotating banner, and links to other pages.</summary>
public class UIShop : UIBase
{
    public enum LinkTarget { Eggs, Hearts, Offers, Coins, Kolva }

    [Text] const int HowToPrint = 107106;
    const float RotationInterval = 6;

    [Linked] Node m_goPackage = null!, m_goArrows = null!, m_goNoPackage = null!;
    [Linked] Node m_goHeartEvent = null!, m_goKolvaEvent = null!, m_goCoinEvent = null!;
    [Linked] Picture m_texPackage = null!;
    [Linked] Label m_txtPackage1 = null!, m_txtPackage2 = null!, m_txtPackage3 = null!;
    [Linked] PriceButton m_btnPackage = null!;
    [Linked] Layout m_gridPackSlot = null!;
    [Linked] Countdown m_NextDay = null!;

    List<(CShopItemData Offer, string Banner)> m_listPackage = [];
    int m_nPackageIndex;

    public override void Show(bool show)
    {
        // Reset before base.Show, so that a refresh during that call already starts with the first
        // package.
        m_nPackageIndex = 0;
        base.Show(show);
        if (!show) return;
        RestartRotation();
        // sold-out packages are available again on a new day
        if (m_DataManager.GetShopDisablePackage().Count > 0) m_NetManager.RequestShopDisablePackage();
    }

    protected override EData Shows => EData.Shop | EData.Events;

    protected override void Refresh()
    {
        var events = m_DataManager.GetGameEvent();
        // A package needs a banner image and a running event, and must not be among the disabled
        // ones. Offers whose key comes out as 0 are dropped last, since the key is only known once
        // the offer has been created.
        m_listPackage = [.. events.GetShopPackage()
            .Where(gameEvent =>
                gameEvent.strURL != ""
                    && events.IsEventStart(gameEvent)
                    && !m_DataManager.GetShopDisablePackage().ContainsKey(gameEvent.nTblKey))
            .Select(static gameEvent => (Offer: new CShopItemData(gameEvent.nTblKey), gameEvent.texture))
            .Where(static package => package.Offer.nKey != 0)];
        m_goPackage.SetActive(m_listPackage.Count > 0);
        m_goArrows.SetActive(m_listPackage.Count > 1);
        m_goNoPackage.SetActive(m_listPackage.Count == 0);
        m_NextDay.Show(ESeason.Day.SecondsLeft());
        m_goHeartEvent.SetActive(events.IsAddingTo(EGoodsType.Heart));
        m_goKolvaEvent.SetActive(events.IsAddingTo(EGoodsType.Kolva));
        m_goCoinEvent.SetActive(events.IsAddingTo(EGoodsType.Coin));
        // A step of 0 keeps the selected place but wraps it into the new list, which may be
        // shorter: place 3 in a list of 2 becomes (3 + 0 + 2) % 2 = 1.
        ShowPackage(step: 0);
    }

    /// <summary>Moves the banner by the given number of packages, and shows the one that is then selected.</summary>
    void ShowPackage(int step)
    {
        if (m_listPackage.Count == 0) return;
        // Adding the count keeps the remainder from being negative: one step back from place 0 of
        // 3 gives (0 - 1 + 3) % 3 = 2. This holds for steps back of up to the length of the list.
        m_nPackageIndex = (m_nPackageIndex + step + m_listPackage.Count) % m_listPackage.Count;
        var (offer, banner) = m_listPackage[m_nPackageIndex];
        m_texPackage.Image = banner;
        m_txtPackage1.Text = offer.strDesc_2;
        m_txtPackage2.Text = offer.strName;
        m_txtPackage3.Text = offer.strDesc;
        m_btnPackage.Show(offer.eCvtPriceType, offer.nPriceValue);
        // One dot for each package, with the selected one opaque and the others faint.
        m_gridPackSlot.Fill(Enumerable.Range(0, m_listPackage.Count),
            (Sprite dot, int i) => dot.Alpha = i == m_nPackageIndex ? 1 : 0.4f);
    }

    void RestartRotation()
    {
        // The old routine must end first, or two would run side by side and move the banner too
        // often. This stops the other routines of this page as well.
        StopAllRoutines();
        StartRoutine(Rotate());
    }

    IEnumerator<Wait> Rotate()
    {
        while (true)
        {
            yield return Wait.Seconds(RotationInterval);
            // Skips its turn while the purchase popup is open, so the banner does not move on
            // behind it. The loop keeps waiting and tries again after the next interval.
            if (!m_UIManager.IsOpen(EUIPage.UIPopupItemBuy)) ShowPackage(step: 1);
        }
    }

    void OnClickPackageMove(int step)
    {
        ShowPackage(step);
        // Starts the wait afresh, so that the package the player has chosen stays for a full
        // interval.
        RestartRotation();
    }

    void OnClickPurchasePackage() => UIPopupItemBuy.Open(m_listPackage[m_nPackageIndex].Offer, isUnlimited: false);

    /// <summary>Opens the folder with the cards to print.</summary>
    void OnClickCardBuy() =>
        Scene_SummonCard.OpenFolder(Path.GetFullPath(Path.Combine(Templates.Folder, "cards")), HowToPrint);

    void OnClickContents(LinkTarget target)
    {
        switch (target)
        {
            case LinkTarget.Eggs: m_UIManager.ShowUIPage(EUIPage.UIShopRoraz, stack: true); break;
            // Hearts, coins and Kolva share one page, so Open is given the kind of goods instead
            // of showing the page directly.
            case LinkTarget.Hearts: UIShopGoods.Open(EGoodsType.Heart); break;
            case LinkTarget.Offers: m_UIManager.ShowUIPage(EUIPage.UIShopItem, stack: true); break;
            case LinkTarget.Coins: UIShopGoods.Open(EGoodsType.Coin); break;
            case LinkTarget.Kolva: UIShopGoods.Open(EGoodsType.Kolva); break;
        }
    }
}
