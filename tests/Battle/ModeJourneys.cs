/*
 * Plays land battles, the pond, the first lesson and a battle without an opponent from their entry
 * to the last request, and compares what was sent with what the server then knows. Because no map
 * or menu leads into these battles, the tests first fill the shared state that the scene reads:
 * the opponent in Data, the land in BrakkaAttackContainer, and the steps of the tutorial.
 * Scene_Game.Enter or a request for a match then starts the battle.
 */
using Engine;
using Game;

namespace Tests.Battle;

/// <summary>
/// End-to-end tests of the types of battle other than adventures: the game plays them in their scene, with a real
/// server, until their last request.
/// </summary>
public sealed class ModeJourneys : BattleJourney
{
    /// <summary>
    /// Registers the opponent that the next scene picks up, so it has to be called before the scene
    /// is entered. The caller fills the deck through setDeck.
    /// </summary>
    static void SetOpponent(long sid, Action<CUserAccount> setDeck, EPlayerType appearance = EPlayerType.Kai)
    {
        var user = new CUserAccount { nSid = sid, ePlayerType = appearance };
        setDeck(user);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar);
    }

    [Theory]
    [InlineData(true, "get_stagelist king_battle_finish")]
    [InlineData(false, "get_stagelist")]
    public void A_battle_for_land_has_its_bonuses_and_is_reported_only_if_its_owner_was_the_opponent(
        bool isAgainstOwner, string expectedRequests)
    {
        // the first area that the player enters becomes their home: it must not be the land of the battle
        Player.Ask(new ReqAttackGetList { user_latitude = 10, user_longitude = 10 });
        // Searches a strip of 40 areas for private land with a tree. First throws if there is
        // none, so the test depends on the server's data for this strip.
        var land = Enumerable.Range(27930, 40)
            .Select(x => Player.Ask(new ReqKingInfo { king_area_x = x, king_area_y = 12690 }).data)
            .First(static info => info.kingArea is { owner_tree_sid: > 0, area_condition: (int)EAreaType.Private });
        var area = land.kingArea;
        var field = BrakkaAttackContainer.Instance;
        // Moves the player into the area of the battle before the battle is requested there.
        var (lat, lon) = new MapCell(area.area_x, area.area_y).Middle;
        Player.Ask(new ReqAttackGetList { user_latitude = (float)lat, user_longitude = (float)lon });
        Player.Ask(new ReqKingBattleStart
        {
            king_area_x = area.area_x, king_area_y = area.area_y, zoneobj_sid = area.owner_tree_sid,
        });
        // These fields describe the land to the battle. They have to agree with the request above,
        // since the report at the end names the same land.
        field.fieldZoneCondition = (int)EAreaType.Private;
        field.kingFieldZoneInfo = area;
        field.battleTreeSid = area.owner_tree_sid;
        // Gives the same bonus to both sides, so that the check of all units covers the opponent's
        // bonuses as well as the player's.
        field.battleBuffs.oppDecoBuffDict["roraz_mspd_r"] =
            field.battleBrakkaDeckBuffs.brakkaDeckBuffDict["roraz_mspd_r"] = 5000;
        Data.SetBrakkaDeckIndex(1);
        // any player may look like Diri, the keeper of free land: only the sid tells them apart
        SetOpponent(isAgainstOwner ? area.owner_account_sid : -1, user =>
            user.SetDeck([land.deck_vo.voRoraz1, land.deck_vo.voRoraz2]), EPlayerType.Diri);
        Scene_Game.Enter(EBattleType.BrakkaGo);
        UntilFighting();
        Assert.All(Battle.Mine.Lineup.Concat(Battle.Opponent.Lineup), static unit =>
            Assert.True(unit.fAddedMoveSpeed > 0));
        DecideRound(win: true);
        Until(static () => Screens.IsOpen(EUIPage.UIBrakkaResult), "the result page");
        Assert.Equal((expectedRequests, true), (SentRequestNames, field._isBattleWin));
        // The server names the player as next owner only if the win was reported. In the other
        // case it stays at 0, although the battle itself was won.
        Assert.Equal(isAgainstOwner ? Account.nSid : 0,
            Player.Ask(new ReqKingInfo
            {
                king_area_x = area.area_x, king_area_y = area.area_y,
            }).data.kingArea.next_owner_account_sid);
    }

    [Fact]
    public void Winning_a_round_at_the_pond_by_timeout_extends_the_chain_of_wins()
    {
        // The request for a match leads into the first round by itself.
        WaitForSuccess(Net.RequestPondFindMatchList(0, 0));
        DecideRound(win: true);
        UntilFighting();
        // With one opponent fewer, the timeout counts as a win for the player.
        Battle.Opponent.Lineup[1].Die(force: true);
        Battle.Clock.Step(9999); // the time runs out while the opponent has fewer units
        Player.ServerClock.Now += TimeSpan.FromMinutes(3); // otherwise the server would not believe it
        Until(static () => !Battle.IsFighting, "the end of the round");
        Press("Continue");
        UntilFighting();
        Assert.Equal((2, 3), (Battle.nCurrWave, Battle.Mine.Lineup.Count)); // the third deck has three members
        DecideRound(win: false);
        Press("Stop");
        UntilLobby();
        // The defeat in the third round ends the run but does not take away the two wins before
        // it.
        Assert.Equal(2, Last<ReqMoonPondBattleFinish>().Reply.data.moonpond_chainPoint);
    }

    [Fact]
    public void The_first_battle_replaces_any_other_and_completes_its_lesson()
    {
        // Step 0 means that the lesson is still to be done, so entering an adventure has to lead
        // to the altar with the lesson's own team.
        GameManagerContainer.Instance.m_nTutorialStep[(int)ETutorialType.NewRenew] = 0;
        Scene_Game.Enter(EBattleType.Adventure);
        UntilFighting();
        Assert.Equal((EBattleType.Altar, SystemValues.LessonTeam[0].Value),
            (Screens.m_eCurrBattleType, Battle.Mine.leaderRoraz!.RorazData.m_nKey));
        // Hides the running tutorial, so that the round can be decided without following its
        // instructions.
        UILobbyTutorial.Running!.Show(false);
        DecideRound(win: true);
        Until(() => Sent.Count > 0, "the report of the lesson");
        Assert.Equal(("set_tutorial", ReqTutorial.TUTORIAL_TYPE_NEW_RENEW, 1),
            (SentRequestNames, Last<ReqTutorial>().tutorial_type, Last<ReqTutorial>().complete_tutorial));
    }

    [Fact]
    public void A_cancelled_menu_resumes_the_battle_which_ends_with_an_error_if_it_has_no_opponent()
    {
        Scene_Game.Enter(EBattleType.CroudCastle); // without a deck, an opponent or a start request
        Until(static () => BattleManager.Existing is { IsUnderWay: true }, "the battle");
        Back();
        // Opens a second question on top of the menu. Cancelling it must lead back to the first
        // one with the clock still at 0, and only the second cancel lets the battle go on.
        Dialog.OnClickSaveBtn();
        See("Save your run and quit");
        Dialog.Click_Cancel();
        See("Leave this battle?");
        Assert.Equal(0, Clock.Scale);
        Dialog.Click_Cancel();
        // The missing opponent is noticed only after the battle resumes, so the error must not
        // appear while the menu is open.
        Until(static () => Screens.IsOpen(EUIPage.UIPopup), "the error message");
        Screens.GetUI<UIPopup>()!.OnButtonPress(0);
        UntilLobby();
        // Compares only the beginning, because the entry goes on after the bracket.
        Assert.StartsWith("crowd_battle_nextStart(", SentRequestNames);
    }
}
