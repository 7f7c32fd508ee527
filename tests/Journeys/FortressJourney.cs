using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>The clans' fortresses. The journeys begin on a Wednesday at noon.</summary>
public sealed class FortressJourney : BattleJourney
{
    public FortressJourney()
    {
        Press("Maha Clans");
        Press("Close");
    }

    void PressRow(string clan) => Press(widget => widget.Node.GetInParents<MahaClanMainSlot>() is { } row
        && row.Node.GetInChildren<global::Engine.Label>()!.Text == clan, clan);

    [Fact]
    public void A_fortress_is_fought_wave_by_wave_and_counts_the_entry()
    {
        PressRow("Ember Clan");
        See("60%"); // so often a harder battle brings its treasure
        Press("Choose");
        Press("Start");
        Press("Set out"); // alone
        Decide(win: false);
        Answer(yes: true);
        for (int wave = 0; wave <= Account.cMahaStage!.nLastWaveIndex; wave++) Decide(win: true);
        Press("Clans");
        UntilPage(EUIPage.UIMahaClanMain);
        Assert.Equal(("revival finish", true, 2), (Asked, Last<ReqMahaFinish>().win, Data.GetMahaClan(101)!.m_nCount));
    }

    [Fact]
    public void After_the_last_entry_of_the_day_the_way_back_in_is_grey_and_says_why()
    {
        Arrange(static player => player.AddItem(9100001, 9));
        var stage = Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(101)!)[0];
        for (int entry = 0; entry < 3; entry++) Done(Net.RequestMahaClanStart(stage.nKey, stage.eDifficulty, 0));
        for (int wave = 0; wave <= stage.nLastWaveIndex; wave++) Decide(win: true);
        Press("Again");
        See("You can't enter again today.");
        Press("OK");
        Press("Clans");
        UntilPage(EUIPage.UIMahaClanMain);
        Assert.Equal((0, eResult.MahaNoEntryLeft),
            (Data.GetMahaClan(101)!.m_nCount,
                Player.Ask(new ReqMahaStart { maha_key = 101, ipjang_key = 1 }).data.result));
    }

    [Fact]
    public void Who_loses_where_only_one_grade_may_enter_is_not_told_to_outgrow_it()
    {
        const int DawnClan = 105, Grade = 3;
        Arrange(static player =>
        {
            foreach (var monster in player.Monsters.List)
                monster.roraz_key += Grade - new CBaseRoraz(monster.roraz_key).m_nGrade;
        });
        Restart();
        var stage = Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(DawnClan)!)[0];
        Done(Net.RequestMahaClanStart(stage.nKey, stage.eDifficulty, 0));
        Decide(win: false);
        See("Try again!");
    }

    [Fact]
    public void A_locked_fortress_opens_for_hearts_and_closes_at_its_hour()
    {
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        PressRow("Veil Clan");
        Press("Open");
        Until(static () => Data.GetMahaClan(104)!.m_bOpen, "the open gate");
        Assert.Equal(hearts - 100, Data.GetGoodsCount(EGoodsType.Heart));
        See("Closes in 09:5");

        Player.ServerClock.Now += TimeSpan.FromHours(10);
        Restart();
        Press("Maha Clans");
        See("Ember Clan");
        Assert.False(Shows("Veil Clan"));
    }

    [Fact]
    public void Who_leads_somebody_whom_a_clan_does_not_admit_reads_its_rule_at_the_gate()
    {
        PressRow("Bark Clan");
        Press("Open");
        Until(static () => Data.GetMahaClan(103)!.m_bOpen, "the open gate");
        PressRow("Bark Clan");
        Press("Choose");
        Press("Start");
        See("breaks the entry rule");
        See("No supporters in the deck.");
    }

    [Fact]
    public void Nobody_pays_for_a_gate_that_has_shut_during_the_question()
    {
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        PressRow("Veil Clan");
        See("You pay only once.");
        Player.ServerClock.Now += TimeSpan.FromHours(10);
        Player.Ask(new ReqShopGetItemList()); // tells the time
        Press("Open");
        See("This fortress is closed for now.");
        Assert.Equal(hearts, Data.GetGoodsCount(EGoodsType.Heart));
    }

    [Fact]
    public void Only_a_gate_that_shuts_has_a_closing_time()
    {
        // open from Saturday to Monday, every day until ten, and for good
        Player.ServerClock.Now += TimeSpan.FromDays(3);
        Restart();
        static int HoursLeft(int clan) => (Data.GetMahaClan(clan)!.SecondsToShut + 3599) / 3600;
        Assert.Equal((60, 10, 0), (HoursLeft(101), HoursLeft(104), HoursLeft(103)));
    }

    [Fact]
    public void Who_fights_over_midnight_may_go_again_where_the_gate_stays_open()
    {
        Player.ServerClock.Now += TimeSpan.FromDays(2.5) - TimeSpan.FromSeconds(20); // Friday's last
        Restart();
        var stage = Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(101)!)[0];
        Done(Net.RequestMahaClanStart(stage.nKey, stage.eDifficulty, 0));
        UntilFighting();
        Player.ServerClock.Now += TimeSpan.FromMinutes(1);
        for (int wave = 0; wave <= stage.nLastWaveIndex; wave++) Decide(win: true);
        Press("Again");
        Until(() => Asked.EndsWith("start"), "the next battle");
    }

    [Fact]
    public void A_clan_is_listed_only_on_its_day_and_lets_nobody_in_on_others()
    {
        string ember = Data.GetMahaClan(101)!.Title;
        string tide = Data.GetMahaClan(102)!.Title;
        Assert.Equal((true, false), (Shows(ember), Shows(tide)));
        Assert.Equal(eResult.MahaClosed, Player.Ask(new ReqMahaStart { maha_key = 102, ipjang_key = 1 }).data.result);
        Player.ServerClock.Now += TimeSpan.FromHours(13);
        Restart();
        Press("Maha Clans");
        See(tide);
        Assert.False(Shows(ember));
    }
}
