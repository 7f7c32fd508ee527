using Engine;
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>
/// A stage that cannot start says why, and costs nothing. Also battles that are lost, or whose result has no reply.
/// </summary>
public sealed class RoadBlockJourney : InTheLobby
{
    /// <summary>
    /// Closes the message with the reason, and checks that no stage has started and no Bananas were paid.
    /// </summary>
    void SeeRefusal(string reason, string button = "OK")
    {
        int bananas = Bananas;
        CloseMessage(reason, button);
        RunFor(0.5f);
        Assert.Equal(("Scene_Lobby", bananas), (Stage.SceneName, Bananas));
    }

    [Fact]
    public void Locked_chapters_worlds_and_rewards_say_how_to_unlock_them()
    {
        Press("Adventure");
        Press("2");
        CloseMessage("Clear Clover Hill 1-1 first");
        Press("Normal");
        Press("Hard");
        CloseMessage("Clear every Normal stage first");
        Press("Present");
        CloseMessage($"Collect {SystemValues.StarsForReward.Value} more stars");
        Assert.True(Shows("Clover Hill 1-1") && Shows("Normal"));
    }

    [Fact]
    public void Once_all_of_Normal_is_cleared_the_hardest_world_can_be_viewed()
    {
        foreach (var stage in Data.GetStageList().Where(static stage => stage.eType == EWorldType.Normal))
            stage.UpdateClear(1, 60);
        Account.SetClearAdventure(Data.GetStageList().Last(static stage => stage.eType == EWorldType.Normal).nKey);
        Press("Adventure");
        Press("Hard");
        Press("Maniac");
        See("Clear Clover Hill 1-1 · Hard first");
        Assert.True(Shows("Maniac") && !Shows("Normal"));
        Press("2");
        CloseMessage("Clear Clover Hill 1-1 · Hard first");
        Enter("1-1");
        CloseMessage("Clear Clover Hill 1-1 · Hard first");
    }

    [Fact]
    public void A_deck_that_cannot_set_out_is_refused_with_the_first_reason()
    {
        OpenFirstStage();
        int maxCost = Account.nMaxDeckCost;
        Account.nMaxDeckCost = Deck.Cost - 1;
        Data.UpdateInvenSlot(EItemCategory.Roraz, 0, Data.GetInvenCount(EItemCategory.Roraz));
        Press("Start!");
        SeeRefusal("costs too much");
        Account.nMaxDeckCost = Deck.Cost;
        Press("Start!");
        See("no room for more");
        Back();
        Data.UpdateInvenSlot(EItemCategory.Roraz, 0, 100);

        Account.nMaxDeckCost = maxCost;
        Press("2");
        PressSlot(1);
        Pick(Data.GetInvenRorazList()[0]);
        Press("Start!");
        SeeRefusal("leader slot");

        Press("1");
        OnServer(static player => player.Set(GOODS_TYPE_BANANA, 2));
        StartAlone(); // the server refuses, and its reply contains the real number
        See("Not enough Bananas");
        Back();
        Press("Start!");
        See("Not enough Bananas");
        Assert.Equal((2, true), (Bananas, CanPress("Refill")));
    }

    [Fact]
    public void A_fortress_refuses_monsters_that_break_its_entry_rule()
    {
        var clan = table_mahatribe.Data._list[0];
        clan._Ipjang_type = $"{(int)Deck.Members.Last().m_eAttribute}00";
        clan._Ipjang_type_value = $"{(int)EEnterLimitType.Impossible}00";
        (Account.cMahaStage = new()).InitMahaClan(clan._key, EDifficulty.Easy, "");
        Screens.m_eCurrBattleType = EBattleType.MahaClan;
        Screens.ShowUIPage(EUIPage.UIAdventureReady, stack: true);
        Press("Start!");
        See(TableManager.GetString(clan._desc_key_3));
        SeeRefusal("breaks the entry rule");

        var refused = table_roraz.Data._list.FindLast(row => row._attribute == (int)Deck.Members.Last().m_eAttribute)!;
        var admitted = table_roraz.Data._list.Find(row => row._attribute != refused._attribute && row._grade == 1)!;
        EditAccount(player =>
        {
            foreach (var row in (table_roraz.Data.Values[])[admitted, refused]) player.AddMonster(row._key);
        });
        PressSlot(0);
        Press("Swap");
        RunFor(0.3f);
        var listed = Stage.Find<UIPopupRorazEntry>()!.Node.GetAllInChildren<RorazSlot>()
            .Select(static tile => tile.Node.GetInChildren<Picture>()!.Image)
            .ToList();
        int IndexOf(table_roraz.Data.Values row) =>
            listed.LastIndexOf(CommonUtil.GetPortrait(new CBaseRoraz(row._key).m_strIconName));
        Assert.InRange(IndexOf(refused), Deck.Members.Count(), IndexOf(admitted) - 1); // the newest come first
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_helper_who_is_no_longer_available_is_removed_from_the_list(bool isChosen)
    {
        long lora = Join("Lora");
        OnServer(player => player.Befriend(player.FindRequired(lora)));
        var request = NetManager.Instance.RequestHelperList();
        Until(() => request.Done, "the helpers");
        OpenFirstStage();
        var helper = Data.GetHelperList().Single(one => one.strNickname == "Lora");
        if (isChosen) Press(helper.strNickname);
        RunFor(0.2f);
        OnServer(player => player.Other(helper.nSid).Monsters.Representative = 0);
        Press(isChosen ? "Start!" : helper.strNickname);
        SeeRefusal("can't come along now");
        Assert.Equal((null, false), (Data.GetHelper(), Shows(helper.strNickname)));
    }

    [Fact]
    public void A_battle_that_runs_out_of_time_brings_nothing_and_can_be_fought_again()
    {
        OpenFirstStage();
        StartAlone();
        UntilFighting();
        BattleManager.Instance.Clock.Step(1000);
        SeeResult("1-1 FAIL");
        Assert.True(Shows("Nothing this time") && !Shows("Next stage"));
        int bananas = Bananas;
        Press("Again");
        UntilFighting();
        Assert.Equal((bananas - 3, false), (Bananas, Shows("FAIL")));
    }

    [Fact]
    public void A_double_tap_that_skips_a_result_does_not_start_the_stage_again()
    {
        var page = Screens.GetUI<UIAdventureResult>()!;
        void ShowResult() => page.SetResult(new(true, 3, 500, 0), Data.GetStageList()[0]);
        ShowResult();
        Press("Skip");
        Until(() => CanPress("Again"), "the buttons");
        var again = Middle(Pressable().First(widget => HasTextOrName(widget, "Again")));
        int bananas = Bananas;
        ShowResult();
        RunFor(0.5f);
        foreach (bool down in (bool[])[true, false, true, false])
        {
            Pointer.Report(again, down);
            RunFor(0.07f);
        }
        RunFor(1);
        Assert.Equal((bananas, true), (Bananas, CanPress("Again")));
        Press("Again");
        Until(() => Bananas < bananas, "the price");
    }

    /// <summary>The first accounts of all servers have the same sid.</summary>
    [Fact]
    public void A_victory_without_a_reply_is_kept_while_the_player_is_on_another_server()
    {
        ResAccountLogin LoginReply(string created) =>
            new() { sid = Account.nSid, account_level = 1, account_create_date = created };
        Data.InitAccount(LoginReply("2026-01-01 12:00:00"));
        PendingBattleReport.Save(new ReqAdventureStageFinish());
        Data.InitAccount(LoginReply("2026-02-02 12:00:00"));
        PendingBattleReport.Clear();
        Data.InitAccount(LoginReply("2026-01-01 12:00:00"));
        Assert.True(Prefs.Has(PendingBattleReport.PrefsKey));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_victory_without_a_reply_counts_once_after_the_next_login(bool serverReceivedIt)
    {
        OpenFirstStage();
        StartAlone();
        UntilFighting();
        LoseConnection(serverReceivedIt,
            () => Until(static () => Prefs.Has(PendingBattleReport.PrefsKey), "the report", timeout: 300));

        CloseMessage("Your last victory still counts");
        var stage = QZO.TBL.table_world.Data._list[0];
        Assert.Equal((stage._clear_exp, true, false),
            (Account.nCurrExp, Data.GetStageData(stage._key)!.IsClear, Prefs.Has(PendingBattleReport.PrefsKey)));
        AssertSameAsServer();
    }
}
