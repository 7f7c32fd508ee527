/*
 * Lets the player pick a recipe for a free crafting slot. Open stores the slot and the selection,
 * Refresh draws everything from them, and a tap on a recipe changes the selection and refreshes.
 * OnPressCraft checks the materials, then AskToCraft closes the page and raises an event. UICraft
 * handles that event: it asks for confirmation and sends the request.
 */
using Engine;
using GalderEvent;
using Recipe = QZO.TBL.table_recipe.Data.Values;

namespace Game;

/// <summary>
/// All recipes, with the product, materials and price of the selected one. Recipes without enough materials are pale.
/// </summary>
public class UIPopupCraftItem : UIBase
{
    /// <summary>
    /// NeedMore is filled with the name of the missing material, Owned with the number in the
    /// inventory.
    /// </summary>
    [Text] const int NeedMore = 107100, Owned = 107103;
    /// <summary>
    /// Limits only the owned count on material tiles: 1500 shows as 999. The check for missing
    /// materials uses the full count.
    /// </summary>
    const int MaxDisplayedCount = 999;

    [Linked] ItemTile m_Product = null!;
    [Linked] Label m_txtCraftItem = null!, m_txtItemDesc = null!, m_txtOwned = null!;
    [Linked] Layout m_GridMaterials = null!;
    [Linked] UIScrollViewReuse m_Grid = null!;
    [Linked] Amount m_CraftTime = null!;
    [Linked] PriceButton m_btnCraft = null!;

    /// <summary>
    /// Both are positions in lists: the first in Recipes, the second in the player's slots. The
    /// second is not the slot's nIndex, which UICraft looks up when it sends the request.
    /// </summary>
    int m_nSelectIndex, m_nCraftSlotIndex;

    /// <summary>
    /// Must hold at least one recipe, because Chosen reads an entry even when nothing was found.
    /// </summary>
    static List<Recipe> Recipes => QZO.TBL.table_recipe.Data._list;
    Recipe Chosen => Recipes[m_nSelectIndex];
    EGoodsType CostGoods => CommonUtil.GetRewardGoods(Chosen._cost_type);
    /// <summary>
    /// A price of 0 also makes UICraft ask the question for free crafting.
    /// </summary>
    int Price => IsLesson ? 0 : Chosen._cost_value;
    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    /// <summary>True in the first step of the workshop's lesson, in which crafting needs nothing.</summary>
    bool IsLesson =>
        m_UIManager.m_bTutorial && GameManagerContainer.Instance.m_nTutorialStep[(int)ETutorialType.Craft] == 0;

    /// <summary>Opens the page and selects the recipe that was used last.</summary>
    /// <param name="index">The index of the free slot.</param>
    public void Open(int index)
    {
        m_nCraftSlotIndex = index;
        // FindIndex gives -1 if the last recipe is unknown, and Max turns that into the first
        // recipe.
        m_nSelectIndex = Math.Max(0, Recipes.FindIndex(static recipe => recipe._key == Settings.LastRecipe));
        Show(true);
        m_Grid.Reveal(m_nSelectIndex);
    }

    protected override EData Shows => EData.Items | EData.Goods;

    protected override void Refresh()
    {
        m_Grid.Fill(Recipes.Index(), (ItemTile tile, (int Index, Recipe Recipe) entry) =>
        {
            tile.SetData(GetItem(entry.Recipe._make_item), entry.Recipe._make_count,
                () => OnEventItemSelect(entry.Index));
            if (FirstMissing(entry.Recipe) is not null) tile.SetPale();
            tile.SetFocus(entry.Index == m_nSelectIndex);
        });
        var product = GetItem(Chosen._make_item);
        m_Product.SetData(product, Chosen._make_count);
        m_txtCraftItem.Text = product.strName;
        m_txtItemDesc.Text = product.strDesc;
        m_txtOwned.Text = CommonUtil.Format(Owned, OwnedCount(product.nKey));
        m_GridMaterials.Fill(Chosen.Materials(), (ItemTile tile, (int Key, int Count) material) =>
            tile.ShowRequirement(GetItem(material.Key), Math.Min(OwnedCount(material.Key), MaxDisplayedCount), material.Count,
                () => UIPopupBasicOptionCard.Open(material.Key)));
        // A negative boost time would lengthen the job, hence the Max. With 600 seconds of work, a
        // boost of 100 leaves 500, and one of 400 leaves 300, since at most half is saved.
        int seconds = Crafting.Duration(Chosen._make_time,
            Math.Max(0, m_DataManager.GetAccount().CheckBoostRemainTime(EBoostType.Making)));
        m_CraftTime.Show("icon-hourglass", Countdown.InDigits(seconds));
        // The button keeps its collider even when materials are missing, so that a tap can still
        // tell the player which one.
        m_btnCraft.SetEnable(enableCollider: true, IsLesson || FirstMissing(Chosen) is null);
        m_btnCraft.Show(CostGoods, Price);
    }

    /// <summary>
    /// Expects a known key: the callers use the item without a check for null.
    /// </summary>
    CBaseItem GetItem(int key) => m_DataManager.GetBaseItem(key)!;
    int OwnedCount(int key) => m_DataManager.GetInvenItemVolume(GetItem(key).eCategory, key);

    /// <summary>
    /// Returns the first material, in the recipe's order, of which the player owns too few, or null
    /// if there are enough of all.
    /// </summary>
    CBaseItem? FirstMissing(Recipe recipe) =>
        recipe
            .Materials()
            .Where(material => OwnedCount(material.Key) < material.Count)
            .Select(material => GetItem(material.Key))
            .FirstOrDefault();

    void OnEventItemSelect(int index)
    {
        m_nSelectIndex = index;
        Refresh();
    }

    void OnPressCraft()
    {
        if (!IsLesson && FirstMissing(Chosen) is { } material)
            m_UIManager.Notice(CommonUtil.Format(NeedMore, material.strName));
        else AskToCraft();
    }

    /// <summary>Asks the player to confirm the selected recipe, without checking the materials.</summary>
    public void AskToCraft()
    {
        Show(false);
        // The lesson's choice is not remembered, so the player's last recipe stays.
        if (!IsLesson) Settings.LastRecipe = Chosen._key;
        EventManager.Instance.ExcuteEvent(new CUIEventCraftConfirm
        {
            nIndex = m_nCraftSlotIndex, nItemID = Chosen._key, nMakeVolume = Chosen._make_count,
            nType = (int)CostGoods, nCostValue = Price,
        });
    }

    // ---- for lessons

    public void SetDriectSelectItem(int key)
    {
        // Selects before scrolling, which relies on the new index. An unknown key selects the
        // first recipe.
        OnEventItemSelect(Math.Max(0, Recipes.FindIndex(recipe => recipe._key == key)));
        m_Grid.ScrollTo(m_nSelectIndex);
    }

    /// <summary>Scrolls to the tile of a recipe and returns it.</summary>
    public Node? RevealRecipe(int key) => m_Grid.Reveal(Recipes.FindIndex(recipe => recipe._key == key));
}
