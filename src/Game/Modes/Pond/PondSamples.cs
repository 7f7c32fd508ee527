/*
 * Sets up sample views of the main page and the result page. Stand fills the shared pond record
 * before each view, so a sample must make its own changes after calling it.
 */
using Game;

namespace Desktop;

sealed class PondSamples : Samples
{
    public PondSamples()
    {
        Page<UIPondOfMoonMain>(static _ => Stand(nDeck: 1, nLeft: 2));
        Page<UIPondOfMoonMain>(static _ =>
        {
            // Overrides two values that Stand has just set, to show no winner and no mission.
            var pond = Stand(nDeck: 0, nLeft: 0);
            (pond.nWinnerScore, pond.nMissionKey) = (0, PondRules.NoMissionLeft);
        }, variant: "spent");
        Page<UIPondMoonResult>(static page =>
        {
            Stand(nDeck: 2, nLeft: 2);
            page.SetResult(true, Overfull ? 999 : 3, 2, false);
        });
        Page<UIPondMoonResult>(static page =>
        {
            Stand(nDeck: 3, nLeft: 0);
            // After 7 wins the lost battle is the eighth, past the sixth, so saved wins pay.
            page.SetResult(false, 7, 3, false);
        }, variant: "lost");
    }

    static CPondOfMoon Stand(int nDeck, int nLeft)
    {
        Screens.SetGuideOpened(EGuideType.PondMoon, true);
        Data.SetCurrentDeck(ERorazDeckType.PondMoon, nDeck);
        var pond = Data.GetPondInfo();
        (pond.nCurChallengeCount, pond.nMyMaxHighScore, pond.nWinnerScore) = (nLeft, Overfull ? 999 : 7, Overfull ? 999 : 9);
        (pond.nMissionKey, pond.nMissionSuccessCount) = (SystemValues.PondPresents[^1].Key, 3);
        if (Overfull) pond.strWinnerNickname = Visitor.LongestName;
        return pond;
    }
}
