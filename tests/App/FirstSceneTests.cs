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
    public void The_game_opens_at_the_lesson_that_waits(eSCENE_TYPE scene, ETutorialType one = ETutorialType.MAX,
        int oneAt = 0, ETutorialType other = ETutorialType.MAX, int otherAt = 0)
    {
        var progress = GameManagerContainer.Instance;
        progress.CompulsionTutorialComplete();
        if (one != ETutorialType.MAX) progress.m_nTutorialStep[(int)one] = oneAt;
        if (other != ETutorialType.MAX) progress.m_nTutorialStep[(int)other] = otherAt;
        Assert.Equal(scene, FirstScene.Choose(progress));
    }
}
