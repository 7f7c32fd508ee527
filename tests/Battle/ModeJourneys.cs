using Engine;
using Game;

namespace Tests.Battle;

/// <summary>The types of battle other than adventures, from their start to their last request.</summary>
public sealed class ModeJourneys : BattleJourney
{
    static void SetOpponent(long sid, Action<CUserAccount> setDeck, EPlayerType appearance = EPlayerType.Kai)
    {
        var user = new CUserAccount { nSid = sid, ePlayerType = appearance };
        setDeck(user);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar);
    }

    [Theory]
    [InlineData(true, "get_stagelist king_battle_finish")]
    [InlineData(false, "get_stagelist")]
    public void A_battle_for_land_has_its_bonuses_and_is_reported_if_the_land_had_an_owner(
        bool hasOwner, string requests)
    {
        // far from the land of the battle, as the player's home is always free
        Player.Ask(new ReqAttackGetList { user_latitude = 10, user_longitude = 10 });
        var land = Enumerable.Range(27930, 40)
            .Select(x => Player.Ask(new ReqKingInfo { king_area_x = x, king_area_y = 12690 }).data)
            .First(static info => info.kingArea is { owner_tree_sid: > 0, area_condition: 2 });
        var area = land.kingArea;
        var field = BrakkaAttackContainer.Instance;
        var (lat, lon) = new MapCell(area.area_x, area.area_y).Middle;
        Player.Ask(new ReqAttackGetList { user_latitude = (float)lat, user_longitude = (float)lon });
        Player.Ask(new ReqKingBattleStart
        {
            king_area_x = area.area_x, king_area_y = area.area_y, zoneobj_sid = area.owner_tree_sid,
        });
        field.fieldZoneCondition = 2;
        field.kingFieldZoneInfo = area;
        field.battleTreeSid = area.owner_tree_sid;
        field.battleBuffs.oppDecoBuffDict["roraz_mspd_r"] =
            field.battleBrakkaDeckBuffs.brakkaDeckBuffDict["roraz_mspd_r"] = 5000;
        Data.SetBrakkaDeckIndex(1);
        // a player may have chosen to look like Diri
        SetOpponent(hasOwner ? area.owner_account_sid : -1, user =>
            user.SetDeck([land.deck_vo.voRoraz1, land.deck_vo.voRoraz2]), EPlayerType.Diri);
        Scene_Game.Enter(EBattleType.BrakkaGo);
        UntilFighting();
        Assert.All(Battle.Mine.Lineup.Concat(Battle.Opponent.Lineup), static unit =>
            Assert.True(unit.fAddedMoveSpeed > 0));
        DecideRound(win: true);
        Until(static () => Screens.IsOpen(EUIPage.UIBrakkaResult), "the end");
        Assert.Equal((requests, true), (SentRequestNames, field._isBattleWin));
        Assert.Equal(hasOwner ? Account.nSid : 0,
            Player.Ask(new ReqKingInfo
            {
                king_area_x = area.area_x, king_area_y = area.area_y,
            }).data.kingArea.next_owner_account_sid);
    }

    [Fact]
    public void A_round_at_the_pond_that_is_won_by_timeout_counts_as_a_win()
    {
        WaitForSuccess(Net.RequestPondFindMatchList(0, 0));
        DecideRound(win: true);
        UntilFighting();
        Battle.Opponent.Lineup[1].Die(force: true);
        Battle.Clock.Step(9999);
        Player.ServerClock.Now += TimeSpan.FromMinutes(3);
        Until(static () => !Battle.IsFighting, "the end of the round");
        Press("Continue");
        UntilFighting();
        Assert.Equal((2, 3), (Battle.nCurrWave, Battle.Mine.Lineup.Count));
        DecideRound(win: false);
        Press("Stop");
        UntilLobby();
        Assert.Equal(2, Last<ReqMoonPondBattleFinish>().Reply.data.moonpond_chainPoint);
    }

    [Fact]
    public void The_first_battle_replaces_any_other_and_completes_its_lesson()
    {
        GameManagerContainer.Instance.m_nTutorialStep[(int)ETutorialType.NewRenew] = 0;
        Scene_Game.Enter(EBattleType.Adventure);
        UntilFighting();
        Assert.Equal((EBattleType.Altar, SystemValues.LessonTeam[0].Value),
            (Screens.m_eCurrBattleType, Battle.Mine.leaderRoraz!.RorazData.m_nKey));
        UILobbyTutorial.Running!.Show(false);
        DecideRound(win: true);
        Until(() => Sent.Count > 0, "the report");
        Assert.Equal(("set_tutorial", 6, 1),
            (SentRequestNames, Last<ReqTutorial>().tutorial_type, Last<ReqTutorial>().complete_tutorial));
    }

    [Fact]
    public void Cancelling_the_save_dialog_and_the_menu_resumes_the_battle_and_a_missing_opponent_ends_it()
    {
        Scene_Game.Enter(EBattleType.CroudCastle); // without a deck, an opponent or a start request
        Until(static () => BattleManager.Existing is { IsUnderWay: true }, "the battle");
        Back();
        Dialog.OnClickSaveBtn();
        See("Save your run and quit");
        Dialog.Click_Cancel();
        See("Leave this battle?");
        Assert.Equal(0, Clock.Scale);
        Dialog.Click_Cancel();
        Until(static () => Screens.IsOpen(EUIPage.UIPopup), "the failure");
        Screens.GetUI<UIPopup>()!.OnButtonPress(0);
        UntilLobby();
        Assert.StartsWith("crowd_battle_nextStart(", SentRequestNames);
    }
}
