/*
 * Checks which scene FirstScene.Choose picks for given tutorial progress. The progress lives in
 * the shared GameManagerContainer, so each case first calls CompulsionTutorialComplete for a
 * common start and then overwrites the steps of at most two lessons. The first case overwrites
 * none and expects the lobby.
 */
using Game;

namespace Tests.App;

public sealed class FirstSceneTests : ScreenTest
{
    [Theory]
    [InlineData(eSCENE_TYPE.LOBBY)]
    [InlineData(eSCENE_TYPE.GAME, ETutorialType.Renew, 0, ETutorialType.NewRenew, 0)]
    [InlineData(eSCENE_TYPE.TUTORIALBRAKKAGO, ETutorialType.Renew, 0, ETutorialType.NewRenew, 3)]
    [InlineData(eSCENE_TYPE.LOBBY, ETutorialType.Renew, 0, ETutorialType.NewRenew, 4)]
    [InlineData(eSCENE_TYPE.ATTACK, ETutorialType.Renew, 0)]
    [InlineData(eSCENE_TYPE.ATTACK, ETutorialType.Renew, 0, ETutorialType.BrakkaKing_1, 0)]
    [InlineData(eSCENE_TYPE.LOBBY, ETutorialType.BrakkaKing_1, 0, ETutorialType.BrakkaKing_2, 0)]
    [InlineData(eSCENE_TYPE.GOOGLEMAP, ETutorialType.BrakkaKing_2, 0, ETutorialType.NewBrakkaGo_1, 0)]
    [InlineData(eSCENE_TYPE.TUTORIALBRAKKAGO, ETutorialType.NewBrakkaGo_1, 5, ETutorialType.BrakkaKing_3, 0)]
    [InlineData(eSCENE_TYPE.GOOGLEMAP, ETutorialType.BrakkaKing_3, 0, ETutorialType.NewBrakkaGo_2, 0)]
    [InlineData(eSCENE_TYPE.TUTORIALBRAKKAGO, ETutorialType.NewBrakkaGo_2, 0)]
    public void The_game_opens_the_scene_of_the_pending_lesson(eSCENE_TYPE scene,
        ETutorialType first = ETutorialType.MAX, int firstStep = 0,
        ETutorialType second = ETutorialType.MAX, int secondStep = 0)
    {
        var progress = GameManagerContainer.Instance;
        progress.CompulsionTutorialComplete();
        // MAX marks an unused argument and is never used as an index. The step matters as well as
        // the lesson: NewRenew at step 3 leads to TUTORIALBRAKKAGO, but at step 4 to the lobby.
        if (first != ETutorialType.MAX) progress.m_nTutorialStep[(int)first] = firstStep;
        if (second != ETutorialType.MAX) progress.m_nTutorialStep[(int)second] = secondStep;
        Assert.Equal(scene, FirstScene.Choose(progress));
    }
}
