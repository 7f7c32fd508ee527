/*
 * Checks which banner the loading screen shows for a stage. Each row sets the current battle type,
 * passes a stage 2-7 to SetLoadingLabel and compares the visible banners, described by name and
 * label, with the expected text.
 */
using Engine;
using Game;
using Tests.App;

namespace Tests.Battle;

public sealed class StageBannerTests : ScreenTest
{
    [Theory]
    [InlineData(EWorldType.Normal, "enterStage 2-7")]
    [InlineData(EWorldType.Croud, "enterCastle")]
    [InlineData(EWorldType.None, "")]
    [InlineData(EWorldType.None, "enterMaha", EStageDataType.MahaClan)]
    [InlineData(EWorldType.Normal, "", EStageDataType.MahaClan)]
    [InlineData(EWorldType.Altar, "enterAltar", EStageDataType.Adventure, EBattleType.Altar)]
    [InlineData(EWorldType.Altar, "enterAltarRank", EStageDataType.Adventure, EBattleType.RankBattle)]
    [InlineData(EWorldType.Altar, "enterBrakkaGo", EStageDataType.Adventure, EBattleType.BrakkaGo)]
    [InlineData(EWorldType.BrakkaGo, "enterBrakkaGo")]
    [InlineData(EWorldType.Friendly, "")]
    [InlineData(EWorldType.PondMoon, "enterMoon")]
    [InlineData(EWorldType.RankBattle, "enterAltarRank")]
    public void The_banner_matches_the_stage_and_the_type_of_battle(
        EWorldType world, string shown, EStageDataType data = default, EBattleType type = default)
    {
        // Static state that the banner depends on besides the stage, so it is set for each row, or
        // the value of an earlier test would remain.
        Screens.m_eCurrBattleType = type;
        var banner = PrefabLoader.GetPrefab("UI_StageLoading")!.Instantiate().Get<UI_StageLoading>()!;
        banner.SetLoadingLabel(new() { eType = world, eDataType = data, nChapter = 2, nStage = 7 });
        var banners = banner.Node.Children.Where(child => child.ActiveInTree && child.Name.StartsWith("enter"));
        // Joining all visible banners makes a second one fail the test. A banner without a label
        // gives null and so only its name, as with "enterCastle".
        Assert.Equal(shown,
            string.Join(' ',
                banners.Select(child =>
                    child.Name + child.Child("Body")!.Child("Label")?.Get<Label>()!.Text.Insert(0, " "))));
    }
}
