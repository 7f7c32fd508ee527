/*
 * Checks that the option page and the banner popup write the player's choices to the settings
 * file. The constructor points the device at a temporary folder, loads the settings from there and
 * shows the option page, and Dispose removes the folder again. The tests call the click handlers
 * directly and then read the file from disk, so a choice kept only in memory fails.
 */
using Engine;
using Game;

namespace Tests.App;

public sealed class OptionTests : ScreenTest
{
    readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;
    readonly UIOption page;

    public OptionTests()
    {
        // Must come before the manager is touched, or the settings would be read from another
        // folder.
        Device.DataFolder = folder;
        _ = GameManagerContainer.Instance; // loads the settings from that folder and applies them to the sound
        page = Screens.GetUI<UIOption>()!;
        page.Show(true);
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, true);
    }

    static SettingInfo ReadSettingFile() =>
        CommonUtil.LoadSerializableObject<SettingInfo>(CommonUtil.GetSettingFilePath())!;

    /// <summary>
    /// BGM and PUSH have been toggled once and are off, while the sound effects were left alone and
    /// stay on.
    /// </summary>
    static void AssertOnlySoundsAreOnInFile()
    {
        var saved = ReadSettingFile();
        Assert.Equal((false, true, false), (saved.IsBGM, saved.IsSFX, saved.IsAllowPushNotify));
    }

    [Fact]
    public void Switches_take_effect_and_are_saved_immediately_and_again_when_the_page_closes()
    {
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_title, 1);
        Frames(200);
        Assert.True(GameSoundManager.Instance.GetMusicVolume() > 0);
        page.OnClickToggle((int)EOptionToggle.BGM);
        page.OnClickToggle((int)EOptionToggle.PUSH);
        Assert.Equal(0, GameSoundManager.Instance.GetMusicVolume());
        AssertOnlySoundsAreOnInFile();

        // With the first file gone, the second check can pass only if closing the page writes a
        // new one.
        File.Delete(CommonUtil.GetSettingFilePath());
        page.OnClickClose();
        AssertOnlySoundsAreOnInFile();
    }

    [Theory]
    [InlineData(ELoginType.None, false)]
    [InlineData(ELoginType.Guest, true)]
    public void Only_a_guest_sees_the_button_to_link_an_account(ELoginType type, bool isVisible)
    {
        page.Show(false);
        GamePlayer.LoginType = type;
        page.Show(true);
        Assert.Equal(isVisible, page.Node.FindBelow("Link")!.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Closing_the_banner_saves_the_day_for_which_it_is_hidden(bool hidesForToday)
    {
        var banner = Screens.GetUI<UIPopupBanner>()!;
        banner.Show(true);
        if (hidesForToday) banner.OnClickHideToday();
        banner.OnClickClose();
        // Days of the month start at 1, so 0 can mean that no day is stored.
        Assert.Equal(hidesForToday ? DateTime.Now.Day : 0, ReadSettingFile().BannerHideDay);
    }
}
