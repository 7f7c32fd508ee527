/*
 * Checks that settings survive a restart, that bad files and values end in usable settings, and
 * when a tutorial counts as pending. Each test has its own data folder, and the first use of
 * Container reads the setting file from there, or creates it. Stage.Reset stands for the restart:
 * the next use of Container loads the file again.
 */
using Engine;
using Game;
using Tests.Engine;

namespace Tests.Core;

public sealed class SettingTests : StageTest
{
    readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;
    static GameManagerContainer Container => GameManagerContainer.Instance;
    static string SettingFile => CommonUtil.GetSettingFilePath();

    /// <summary>
    /// Has to be set before a test touches Container, which would otherwise look for its file
    /// elsewhere.
    /// </summary>
    public SettingTests() => Device.DataFolder = folder;

    public override void Dispose()
    {
        base.Dispose();
        // The options are static, so they are read again for the tests that follow.
        GameOption.Load();
        Directory.Delete(folder, true);
    }

    [Fact]
    public void Settings_are_loaded_as_they_were_saved()
    {
        Assert.Null(Container.m_SettingInfo.m_arrMagicScrOrder);
        Assert.True(File.Exists(SettingFile));

        Container.m_SettingInfo.SetAutoMagicScroll([3, 0]);
        Container.m_SettingInfo.SetPotionHPRate(0.1f);
        Container.m_SettingInfo.SetLastDeck(ERorazDeckType.Altar, 2);
        Container.m_SettingInfo.SetToggleOption(EOptionToggle.SFX, false);
        // This setting is a number, not a bool: turned on, it is expected back as 0.
        Container.m_SettingInfo.SetToggleOption(EOptionToggle.IsAttackDailyMissionHide, true);
        Container.m_SettingInfo.SetAgreeTerms(true);
        Stage.Reset();

        var read = Container.m_SettingInfo;
        Assert.Equal([3, 0], read.m_arrMagicScrOrder!);
        Assert.Equal((0.1f, 2, false, 0, true),
            (read.PotionHPRate, DataManager.LastDeckIndex(ERorazDeckType.Altar), GameSoundManager.Options().IsSFX,
                read.IsAttackDailyMissionHide, read.IsAgreeTerms));

        // An empty order is not kept as an empty array; it loads as null, as if it had not been
        // set.
        read.SetAutoMagicScroll([]);
        CommonUtil.SaveSettingFile();
        CommonUtil.LoadSettingFile();
        Assert.Null(Container.m_SettingInfo.m_arrMagicScrOrder);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"IsBGM\": fal")]
    [InlineData("{\"IsBGM\": 7}")]
    public void A_damaged_file_is_replaced_by_the_default_settings(string damaged)
    {
        // Written before the first use of Container, because that is when the file is read.
        File.WriteAllText(SettingFile, damaged);
        Assert.True(Container.m_SettingInfo.IsBGM);
        Assert.Contains("\"IsBGM\": true", File.ReadAllText(SettingFile));
    }

    [Theory]
    [InlineData(null, null, 30, 50)]
    [InlineData(45, -5, 30, 0)]
    [InlineData(0, 20, 0, 20)]
    public void Volumes_stay_within_their_range(int? music, int? sound, int musicVolume, int soundVolume)
    {
        if (music is { } m) Prefs.Set("MusicVolume", m);
        if (sound is { } s) Prefs.Set("SoundVolume", s);
        GameOption.Load();
        Assert.Equal((musicVolume, soundVolume, "English"),
            (GameOption.musicVolume, GameOption.soundVolume, GameOption.gameLanguage));
    }

    [Fact]
    public void A_tutorial_is_pending_until_its_last_step()
    {
        // Step 15 is still pending and step 16 is done, so the limit for this tutorial lies
        // between them.
        Container.m_nTutorialStep[(int)ETutorialType.Adventure] = 15;
        Assert.True(Container.IsCheckTutorial(ETutorialType.Adventure));
        Container.m_nTutorialStep[(int)ETutorialType.Adventure] = 16;
        Assert.False(Container.IsCheckTutorial(ETutorialType.Adventure));
        Assert.False(Container.IsCheckTutorial(ETutorialType.SHOP)); // never counts as pending
        Assert.False(Container.IsCheckTutorial(ETutorialType.MAX));

        // Completes only some tutorials: the two checked last stay pending.
        Container.CompulsionTutorialComplete();
        Assert.False(Container.IsCheckTutorial(ETutorialType.NewBrakkaGo_1));
        Assert.True(Container.IsCheckTutorial(ETutorialType.Preview_1));
        Assert.True(Container.IsCheckTutorial(ETutorialType.Altar));
    }
}
