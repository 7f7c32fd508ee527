/*
 * Opens pages and fills panels and slots with fixed example values, so that they can be looked at
 * without playing up to them. Show takes a page's own opener from the table if it has one, and
 * otherwise just shows the page; Panel and Slot fill whichever known components they find on a
 * node. All of it works on the shared UIManager, DataManager and TableManager, so their data must
 * be loaded first, and changes to the account stay after the page is closed.
 */
using Engine;
using Game;

namespace Desktop;

/// <summary>How the gallery opens what needs more than to be shown.</summary>
static class Samples
{
    /// <summary>Seconds after which a page has shown all it has.</summary>
    public static float Length(EUIPage page) => page == EUIPage.UIPopupLevelUp ? 5 : 0.8f;

    /// <summary>
    /// Each action both shows and fills its page, because Show does nothing more once it has found
    /// one here.
    /// </summary>
    static readonly Dictionary<EUIPage, Action> pages = new()
    {
        [EUIPage.UIPopupCharSetting] = () =>
        {
            // Comes before showing, so that the page finds these skills in the account if it reads
            // them as it opens.
            LearnSkills();
            UIManager.Instance.GetUI(EUIPage.UIPopupCharSetting)!.Show(true);
        },
        [EUIPage.UIPopupCharSkillUp] = () =>
        {
            LearnSkills();
            Page<UIPopupCharSkillUp>(EUIPage.UIPopupCharSkillUp, page => page.Open(1, QZO.TBL.table_character.Data.GetItem(1)!._skill_key_2, 5));
        },
        [EUIPage.UIPopup] = () => UIManager.Instance.LoadPopupLackGoods(EGoodsType.Coin),
        [EUIPage.UIAlarm] = () => UIManager.Instance.ShowActionMessage(TableManager.GetString(80038)),
        [EUIPage.UILoading] = () => UIManager.Instance.ShowLoading(true),
        [EUIPage.UICharSelectDetail] = () =>
        {
            UIManager.Instance.ShowUIPage(EUIPage.UICharSelectDetail, true);
            // Unlike the Page helper, which skips a page that doesn't exist, this fails if there
            // is none.
            UIManager.Instance.GetUI<UICharSelectDetail>(EUIPage.UICharSelectDetail)!.SetInfo(2);
        },
        [EUIPage.UIPopupNickname] = () => Page<UIPopupNickname>(EUIPage.UIPopupNickname, page => page.SetData(3)),
        [EUIPage.UIPopupGuide] = () => UIManager.Instance.ShowGuidePopup(EGuideType.PondMoon),
        [EUIPage.UIPopupMessage] = () => UIManager.Instance.ShowMessagePopup(9140),
        [EUIPage.UIPopupToast] = () => Page<UIPopupToast>(EUIPage.UIPopupToast, page => page.SetMessage(TableManager.GetString(81124), null), first: true),
        [EUIPage.UIPopupGoodsConfirm] = () =>
            Page<UIPopupGoodsConfirm>(EUIPage.UIPopupGoodsConfirm, page => page.Open(TableManager.GetString(60), EGoodsType.Kolva, 1200)),
        [EUIPage.UIPopupConfirm] = () => Page<UIPopupConfirm>(EUIPage.UIPopupConfirm, page =>
        {
            // The popup is already visible when these values arrive, as Page shows it before
            // filling it unless told otherwise.
            page.SetTitle(TableManager.GetString(575));
            page.SetSpriteIcon("Kolva");
            page.SetValue(30);
            page.SetMessage(TableManager.GetString(60));
            page.SetConfirmName(TableManager.GetString(128));
        }),
        [EUIPage.UIPopupLevelUp] = () => Page<UIPopupLevelUp>(EUIPage.UIPopupLevelUp, page => page.SetData(4, 5)),
        [EUIPage.UIPopupNoticing] = () => Page<UIPopupNoticing>(EUIPage.UIPopupNoticing, page => page.SetNoticing(575, 60), first: true),
        [EUIPage.UIPopupNotice] = () =>
            Page<UIPopupNotice>(EUIPage.UIPopupNotice, page => page.Url = ResourceManager.AssetBundleServerURL + "notice.html", first: true),
        [EUIPage.UIPopupRavarudeGuide] = () => Page<UIPopupRavarudeGuide>(EUIPage.UIPopupRavarudeGuide, page => page.Open(WebAgent.url)),
    };

    /// <summary>
    /// Overwrites the account's skill points and levels. The list is cleared first, so two calls
    /// leave three levels, not six.
    /// </summary>
    static void LearnSkills()
    {
        var account = DataManager.Instance.GetAccount();
        account.nSkillPoint = 4;
        account.listSkillLevel.Clear();
        account.listSkillLevel.AddRange([3, 1, 5]);
    }

    /// <summary>
    /// An opener in the table takes precedence over the range check. Both ends of the range are
    /// exclusive, so BOTTOM_START and UILobbyDim themselves go to the last branch, which silently
    /// ignores a page that doesn't exist.
    /// </summary>
    public static void Show(EUIPage page)
    {
        if (pages.TryGetValue(page, out var open)) open();
        else if (page is > EUIPage.BOTTOM_START and < EUIPage.UILobbyDim) UIManager.Instance.ShowUIPage(page, true);
        else UIManager.Instance.GetUI(page)?.Show(true);
    }

    /// <param name="first">Fills the page before it is shown.</param>
    static void Page<T>(EUIPage number, Action<T> fill, bool first = false) where T : UIBase
    {
        // Without such a page nothing happens. Otherwise fill runs exactly once: the level-up
        // popup is shown and then gets its levels 4 and 5, while the notice popup gets its address
        // before it is shown.
        if (UIManager.Instance.GetUI<T>(number) is not { } page) return;
        if (first) fill(page);
        page.Show(true);
        if (!first) fill(page);
    }

    /// <summary>
    /// Only fills the panel and doesn't show it. The three checks are independent, and a panel with
    /// none of these components stays as it is.
    /// </summary>
    public static void Panel(Node panel)
    {
        if (panel.Get<Panel_MessageDialog>() is { } dialog)
        {
            // Picks the text number and the buttons by the node's exact name, including "(Clone)".
            // "Panel_SaveMsgBox" without that ending would get the default text 80038 and a single
            // OK.
            var (text, type) = panel.Name switch
            {
                "Panel_ExterminatedMsgBox(Clone)" => (167, MessageType.YESNO),
                "Panel_MenuMsgBox(Clone)" => (499, MessageType.YESNO),
                "Panel_SaveMsgBox(Clone)" => (709, MessageType.YESNO),
                _ => (80038, MessageType.OK),
            };
            dialog.SetMessage(TableManager.GetString(text), type);
            dialog.SetGoodsSprite("Kolva");
            dialog.SetValueData(1500);
        }
        // The first stage is only looked up if the panel has this component; the list must then
        // not be empty.
        panel.Get<UI_StageLoading>()?.SetLoadingLabel(DataManager.Instance.GetStageList()[0]);
        if (panel.Get<Panel_OnlyMessageDialog>() is { } only) only.SetMessage(TableManager.GetString(80038), null);
    }

    /// <summary>Slots stand on a card, filled from the player's own things.</summary>
    public static void Slot(Node slot)
    {
        // The card becomes a sibling of the slot, not its child, so it needs a parent of its own
        // to go to and isn't found by the searches below.
        var card = new Node("Card", slot.Parent).Add<Sprite>();
        (card.Image, card.Size) = ("card", new(1060, 700));
        // Puts the card ahead of its siblings, so that the slot lies on top of it.
        card.Node.SiblingIndex = 0;
        var monsters = DataManager.Instance.GetInvenRorazList();
        // Starts again from the first monster when there are more slots than monsters: with 3
        // monsters, places 0 to 4 get 0, 1, 2, 0, 1. Empty slots are left alone but still count as
        // a place. A slot that isn't empty needs at least one monster, as the remainder by 0 would
        // throw.
        foreach (var (place, one) in slot.GetAllInChildren<RorazSlot>(inactive: true).Index())
            if (!one.m_bEmpty) one.SetData(monsters[place % monsters.Count]);
        if (slot.Get<AlarmSlot>() is { } alarm) alarm.Init(TableManager.GetString(81124), false);
        if (slot.Get<LevelUpMessage>() is { } message) message.SetMessage(TableManager.GetString(149));
        if (slot.Get<CharSkillUpSlot>() is { } skill) skill.Init(QZO.TBL.table_character.Data.GetItem(1)!._skill_key_1, 2, 5);
    }
}
