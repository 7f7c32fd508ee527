using Engine;
using Game;

namespace Tests.App;

public sealed class OptionTests : ScreenTest
{
    readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;
    readonly UIOption page;

    public OptionTests()
    {
        Device.DataFolder = folder;
        _ = GameManagerContainer.Instance;
        page = Screens.GetUI<UIOption>()!;
        page.Show(true);
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, true);
    }

    static SettingInfo Saved => CommonUtil.LoadSerializableObject<SettingInfo>(CommonUtil.GetSettingFilePath())!;

    [Fact]
    public void Switches_take_effect_and_are_saved_immediately()
    {
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_title, 1);
        Frames(200);
        Assert.True(GameSoundManager.Instance.GetMusicVolume() > 0);
        page.OnClickToggle(0);
        page.OnClickToggle(2);
        Assert.Equal(0, GameSoundManager.Instance.GetMusicVolume());
        Assert.Equal((false, true, false), (Saved.IsBGM, Saved.IsSFX, Saved.IsAllowPushNotify));

        File.Delete(CommonUtil.GetSettingFilePath());
        page.OnClickClose();
        Assert.Equal((false, true, false), (Saved.IsBGM, Saved.IsSFX, Saved.IsAllowPushNotify));
    }

    [Theory]
    [InlineData(ELoginType.None, false)]
    [InlineData(ELoginType.Guest, true)]
    public void Only_a_guest_can_link_an_account(ELoginType type, bool canLink)
    {
        page.Show(false);
        GamePlayer.LoginType = type;
        page.Show(true);
        Assert.Equal(canLink, page.Node.FindBelow("Link")!.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_banner_is_hidden_for_the_day_if_the_player_wants(bool hidesForToday)
    {
        var banner = Screens.GetUI<UIPopupBanner>()!;
        banner.Show(true);
        if (hidesForToday) banner.OnClickHideToday();
        banner.OnClickClose();
        Assert.Equal(hidesForToday ? DateTime.Now.Day : 0, Saved.BannerHideDay);
    }
}
