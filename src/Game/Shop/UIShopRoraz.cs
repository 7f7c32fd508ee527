using Engine;

namespace Game;

/// <summary>The page that sells premium and normal eggs, one or five at a time, with their chances.</summary>
public class UIShopRoraz : UIBase
{
    [Text] const int PremiumEggs = 5, NormalEggs = 6, AskBuy = 205, Rating = 331, NoRoom = 107005, ToTheBag = 577;
    [Text] const int Grade = 107006, Grades = 107007;
    [Text] const int AskAcceptFreeEggs = 109002, Accept = 109003;
    /// <summary>The offers: one premium egg, five premium eggs, one normal egg, five normal eggs.</summary>
    [KeyOf<QZO.TBL.table_shop>] static readonly int[] eggOffers = [2001, 2002, 2003, 2004];
    [KeyOf<QZO.TBL.table_item>] const int SpeckledEgg = 3100001;

    [Linked] PriceButton[] m_btnDraw = [];
    [Linked] Label[] m_txtDraw = [], m_txtChances = [], m_txtGrade = [];
    [Linked] Label m_txtIncrease = null!;

    static bool IsPremium(int index) => index < 2;

    /// <summary>
    /// Returns the egg that is shown hatching: the speckled one for normal offers. For premium offers it is null, as
    /// their shells show how far each monster can grow.
    /// </summary>
    public static CBaseItem? EggOf(int offer) =>
        IsPremium(eggOffers.IndexOf(offer)) ? null : DataManager.Instance.GetBaseItem(SpeckledEgg);

    /// <summary>True for the five premium eggs while the player can still get them for free, once.</summary>
    static bool IsFree(int index) => index == 1 && LessonPlans.HasFreeEggs;

    protected override EData Shows => EData.Shop;

    protected override void Refresh()
    {
        foreach (var (i, offer) in eggOffers.Select(static key => new CShopItemData(key)).Index())
        {
            m_btnDraw[i].Show(offer.eCvtPriceType, IsFree(i) ? 0 : offer.nPriceValue);
            m_txtDraw[i].Text = CommonUtil.Format(IsPremium(i) ? PremiumEggs : NormalEggs, offer.nRewardValue);
            if (i % 2 == 0) ShowChances(i / 2, TableManager.GetReward(offer.nTblTypeKey)!.Entries());
        }
        int rating = m_DataManager.GetAccount().nShopRating;
        m_txtIncrease.Text = rating > 0 ? CommonUtil.Format(Rating, rating) : "";
    }

    /// <summary>Shows the chances for one kind of egg. In an entry with a monster, the amount is its grade.</summary>
    void ShowChances(int kind, QZO.TBL.RewardEntry[] entries)
    {
        m_txtChances[kind].Text = string.Join('\n', DropOdds.ListOdds(entries));
        var lowest = entries.Min(static entry => entry.Amount);
        var highest = entries.Max(static entry => entry.Amount);
        m_txtGrade[kind].Text = CommonUtil.Format(lowest == highest ? Grade : Grades, lowest, highest);
    }

    public void OnClickGacha(int index)
    {
        var offer = new CShopItemData(eggOffers[index]);
        if (IsFree(index))
            Purchase.Ask(TableManager.GetString(AskAcceptFreeEggs),
                () => m_NetManager.RequestEventTutorial(ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5), Accept);
        else if (m_DataManager.IsCheckInventoryFull(EItemCategory.Roraz, offer.nRewardValue - 1))
            m_UIManager.Confirm(NoRoom, () => m_UIManager.ShowUIPage(EUIPage.UIInven, stack: true), ToTheBag);
        else Purchase.Ask(offer, Purchase.Question(AskBuy, offer, offer.strName));
    }
}
