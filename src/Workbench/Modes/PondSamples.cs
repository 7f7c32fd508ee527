/*
 * Shows the pages of the Pond of Moon in different stages of play. SetUp writes the shared pond
 * data and selects a deck, and it runs before a page is shown, so the page finds the values in
 * place. It overwrites the same fields each time, which is why these samples set no CleanUp.
 */
using Game;

namespace Workbench;

sealed class PondSamples : Samples
{
    public PondSamples()
    {
        AddPage<UIPondOfMoonMain>(static _ => SetUp(deck: 1, battlesLeft: 2));
        AddPage<UIPondOfMoonMain>(static _ =>
        {
            // SetUp comes first because it writes both the winner's score and the mission key,
            // which this variant then replaces.
            var pond = SetUp(deck: 0, battlesLeft: 0);
            pond.nWinnerScore = 0;
            pond.nMissionKey = PondRules.NoMissionLeft;
        }, variant: "spent");
        AddPage<UIPondMoonReady>(static _ => SetUp(deck: 2, battlesLeft: 1));
        // Runs without SetUp, so it uses the pond data as it stands.
        AddPage<UIPopupPondMatchList>(after: static page => page.Open(ERorazDeckType.PondMoon));
        AddPage<UIPondMoonResult>(static page =>
        {
            SetUp(deck: 2, battlesLeft: 2);
            page.SetResult(true, UsesMaxValues ? 999 : 3, 2, false);
        });
        AddPage<UIPondMoonResult>(static page =>
        {
            SetUp(deck: 3, battlesLeft: 0);
            page.SetResult(false, 7, 3, false);
        }, variant: "lost");
    }

    static CPondOfMoon SetUp(int deck, int battlesLeft)
    {
        Screens.SetGuideOpened(EGuideType.PondMoon, true);
        Data.SetCurrentDeck(ERorazDeckType.PondMoon, deck);
        var pond = Data.GetPondInfo();
        pond.nCurChallengeCount = battlesLeft;
        pond.nMyMaxHighScore = UsesMaxValues ? 999 : 7;
        pond.nWinnerScore = UsesMaxValues ? 999 : 9;
        // Takes the key of the last mission reward in the table.
        pond.nMissionKey = SystemValues.PondMissionRewards[^1].Key;
        pond.nMissionSuccessCount = 3;
        if (UsesMaxValues) pond.strWinnerNickname = GameHarness.LongestName;
        return pond;
    }
}
