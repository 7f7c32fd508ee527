/*
 * Tests the small dialogs: message boxes, guide, confirmation, toast, screen transition and
 * ticker. Each test opens one, lets time pass with RunFor, and compares the texts that Texts
 * collects from its labels. The constructor gives each test an empty data folder, so that saved
 * settings can be checked as files, and adds the strings that the guide walks through.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests.App;

public sealed class DialogTests : ScreenTest
{
    readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;
    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;

    public DialogTests()
    {
        Device.DataFolder = folder;
        // The doubled braces leave {0} in the text, where the player's name goes: "41 for {0}"
        // becomes "41 for Momo".
        foreach (int key in (int[])[41, 42, 44]) // a guide ends at the first missing one
            table_string.Data.Add(new() { _key = key, _en_US = $"{key} for {{0}}" });
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// Time is counted in frames of 1/64 s and rounded down: 1.55 s is 99 frames.
    /// </summary>
    static void RunFor(float seconds) => Frames((int)(seconds * 64));
    /// <summary>
    /// Labels without text are left out, and the rest keep their order in the node tree, on which
    /// the expected lists depend.
    /// </summary>
    static string[] Texts(Component page) =>
        [.. page.Node.GetAllInChildren<Label>().Select(label => label.Text).Where(text => text != "")];

    // ---- message boxes

    static Panel_MessageDialog OpenBox(string name = "Panel_MessageDialog") =>
        PrefabLoader.GetPrefab(name)!.Instantiate(SceneBase.GetInstantPanel()).Get<Panel_MessageDialog>()!;

    [Theory]
    [InlineData(MessageType.OK, "Really?|OK|Notice")]
    [InlineData(MessageType.YESNO, "Really?|No|Yes|Notice")]
    [InlineData(MessageType.WAIT, "Really?|Notice")]
    public void A_message_box_shows_the_buttons_of_its_type_before_texts_are_loaded(MessageType type, string shown)
    {
        var box = OpenBox();
        box.SetMessage("Really?", type);
        Frames();
        Assert.Equal(shown, string.Join('|', Texts(box)));
    }

    [Fact]
    public void Texts_that_a_message_box_has_when_it_starts_are_kept()
    {
        var box = OpenBox();
        box.SetMessage("Really?", MessageType.YESNO, msgWarning: "No way back", yes: "Aye", no: "Nay");
        // Set directly on the label after SetMessage but before the first frame: the box's start
        // must not put "Aye" or a default back.
        box.labelYes.Text = "Revive";
        Frames();
        Assert.Equal(["Really?\n\n[E63C21]No way back", "Nay", "Revive", "Notice"], Texts(box));
    }

    [Fact]
    public void Only_the_menu_box_saves_the_settings()
    {
        var normal = OpenBox();
        var menu = OpenBox("Panel_MenuMsgBox");
        Frames();
        Settings.IsSFX = true;
        // The toggle must write the file at once, so it is read from disk and not from Settings.
        menu.OnClickToggle((int)EOptionToggle.SFX);
        Assert.False(CommonUtil.LoadSerializableObject<SettingInfo>(CommonUtil.GetSettingFilePath())!.IsSFX);
        // With the file gone, its absence after Click_OK proves that the normal box saves nothing,
        // while cancelling the menu box writes it anew.
        File.Delete(CommonUtil.GetSettingFilePath());
        normal.Click_OK();
        Assert.False(File.Exists(CommonUtil.GetSettingFilePath()));
        menu.Click_Cancel();
        CommonUtil.LoadSettingFile();
        Assert.False(Settings.IsSFX);
    }

    [Fact]
    public void A_panel_dims_everything_behind_it_until_it_is_hidden()
    {
        Panel_Base panel = OpenBox();
        panel.showPopupAnimaiton = true;
        // The clock is stopped before the panel opens, so its animation must run on real time to
        // reach full scale.
        Clock.RequestScale("pause", 0);
        panel.Show(true, autoDestroy: false);
        RunFor(0.5f);
        var dim = SceneBase.GetInstantPanel().Child("UIBackground(Clone)")!.Get<Panel>()!;
        var own = panel.Get<Panel>()!;
        Assert.Equal((1, true), (panel.Node.LocalScale.X, dim.Depth < own.Depth));
        panel.Show(false, autoDestroy: true);
        // The variable still holds its object; the comparison is true because the engine counts a
        // destroyed one as null. The dim goes at once, the panel only after its closing animation.
        Assert.True(dim == null);
        RunFor(0.3f);
        Assert.True(panel == null);
    }

    // ---- popups

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guide_ends_after_its_last_text_and_is_hidden_from_then_on_if_the_player_wants(bool hidden)
    {
        var guide = Screens.GetUI<UIPopupMessage>(EUIPage.UIPopupGuide)!;
        DataManager.Instance.GetAccount().strNickname = "Momo";
        guide.Open(41, EGuideType.Croud);
        Assert.Contains("41 for Momo", Texts(guide));
        // Only marks the wish; the guide stays open and is still read to its end.
        if (hidden) guide.OnClickHide();
        guide.OnClickNext();
        Assert.Contains("42 for Momo", Texts(guide));
        // There is no text 43, so this step closes the guide.
        guide.OnClickNext();
        Assert.False(guide.IsActivate);
        Assert.Equal(hidden, Settings.IsGuideCroudHide);
    }

    [Fact]
    public void The_back_key_closes_a_guide_as_its_button_does()
    {
        var guide = Screens.GetUI<UIPopupMessage>(EUIPage.UIPopupGuide)!;
        guide.Open(41, EGuideType.PondMoon);
        guide.OnClickHide();
        // Escape has to store the wish as well, not merely close the page.
        Screens.ProcEscape();
        Assert.True(Settings.IsGuidePondMoonHide);
    }

    [Fact]
    public void A_confirmation_opens_empty_and_can_ask_another_question()
    {
        var popup = Screens.GetUI<UIPopupConfirm>()!;
        int received = 0;
        // Show comes before the setters, because opening empties the popup.
        popup.Show(true);
        popup.SetTitle("Slots");
        popup.SetMessage("More?");
        popup.SetValue(10);
        popup.SetConfirmState(false);
        // The callback opens the popup again from within the click, so the click must not close it
        // or clear the new question afterwards.
        popup.SetCallbackFunc(5, data =>
        {
            received = data;
            popup.Show(true);
            popup.SetMessage("Even more?");
        });
        Assert.Equal(["×10", "More?", "Slots"], Texts(popup));
        // A dimmed button still answers, and Single also checks that just one is dimmed.
        popup.Node.GetAllInChildren<UICustomButton>().Single(static button => button.IsButtonDim()).Click();
        Assert.Equal(5, received);
        Assert.Equal(["Even more?"], Texts(popup));
        Assert.DoesNotContain(popup.Node.GetAllInChildren<UICustomButton>(), static button => button.IsButtonDim());
    }

    [Fact]
    public void A_toast_fades_while_the_game_is_paused()
    {
        var toast = Screens.GetUI<UIPopupToast>()!;
        bool isDismissed = false;
        toast.SetMessage("Saved", () => isDismissed = true);
        toast.Show(true);
        // By 1.55 s the toast is fading. The clock then stops, yet within another 0.6 s it must
        // vanish and call back.
        RunFor(1.55f);
        Assert.InRange(toast.Get<Panel>()!.Alpha, 0.5f, 0.99f);
        Clock.RequestScale("pause", 0);
        RunFor(0.6f);
        Assert.True(isDismissed);
        Assert.False(toast.IsActivate);
    }

    [Fact]
    public void The_screen_transition_opens_once_and_counts_as_a_popup_of_the_field()
    {
        int opened = 0;
        var transition = BrakkaAttackContainer.Instance.ShowDim(true, UIPopupDim.StartType.TO_OPEN)!;
        // The callback is set before the animation is played. Hiding the page after it has run
        // must not call it a second time.
        transition.SetMessage(UIPopupDim.StartType.TO_OPEN, () => opened++, null);
        transition.PlayOpenAnim();
        Assert.True(BrakkaAttackContainer.Instance.IsPopupOpen());
        RunFor(1.1f);
        transition.Show(false);
        Assert.Equal(1, opened);
        Assert.False(BrakkaAttackContainer.Instance.IsPopupOpen());
    }

    // ---- the ticker

    [Fact]
    public void Ticker_messages_appear_one_after_another()
    {
        Screens.ShowActionMessage("first");
        Screens.ShowActionMessage("second");
        var ticker = Screens.GetUI<UIAlarm>()!;
        RunFor(0.5f);
        Assert.Equal(["first"], Texts(ticker));
        // At 3.1 s the first message has given way to the second, and by 7.1 s the ticker has
        // closed itself.
        RunFor(2.6f);
        Assert.Equal(["second"], Texts(ticker));
        RunFor(4);
        Assert.False(ticker.IsActivate);
    }

    [Fact]
    public void A_ticker_message_waits_until_the_loading_screen_is_closed()
    {
        Screens.ShowLoading(true);
        Screens.ShowActionMessage("first");
        // Longer than a message stays up, so one that ran unseen behind the loading screen would
        // be gone by now.
        RunFor(5);
        Screens.ShowLoading(false);
        RunFor(0.5f);
        Assert.Equal(["first"], Texts(Screens.GetUI<UIAlarm>()!));
    }

    [Fact]
    public void Hiding_the_ticker_drops_the_waiting_messages()
    {
        Screens.ShowActionMessage("first");
        Screens.ShowActionMessage("second");
        var ticker = Screens.GetUI<UIAlarm>()!;
        RunFor(0.5f);
        // Drops both the message on show and the one in the queue; otherwise "second" would come
        // before "third".
        ticker.Show(false);
        Screens.ShowActionMessage("third");
        RunFor(0.5f);
        Assert.Equal(["third"], Texts(ticker));
    }
}
