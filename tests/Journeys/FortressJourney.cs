/*
 * Checks entries, waves, entry rules and opening hours of the clans' fortresses. The constructor
 * opens the list of clans, from which tests either press a row or, where the menus don't matter,
 * set Account.cMahaStage and request the start themselves. Time is controlled by moving the
 * server's clock; the client learns of it through a restart or any reply. Expected hours and days
 * are therefore all counted from Wednesday noon.
 */
using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>Battles for the clans' fortresses. The server's clock starts on a Wednesday at noon.</summary>
public sealed class FortressJourney : BattleJourney
{
    const int EmberClan = 101, TideClan = 102, BarkClan = 103, VeilClan = 104, DawnClan = 105, Mask = 9100001;

    public FortressJourney()
    {
        Press("Maha Clans");
        Press("Close"); // the guide
    }

    /// <summary>
    /// Finds a button by the clan's name at the head of its row, because the rows' buttons can't be
    /// told apart by their own captions.
    /// </summary>
    void PressRow(string clan) => Press(widget => widget.Node.GetInParents<MahaClanMainSlot>() is { } row
        && row.Node.GetInChildren<global::Engine.Label>()!.Text == clan, clan);

    [Fact]
    public void A_fortress_has_several_waves_and_costs_one_entry()
    {
        PressRow("Ember Clan");
        See("60%"); // the chance of a treasure at a higher difficulty
        Press("Choose");
        Press("Start");
        Press("Set out"); // without a helper
        DecideRound(win: false);
        Answer(yes: true);
        // The index of the last wave counts from zero, so an index of 2 means three rounds. The
        // defeat before it was undone by the revival and doesn't count as a wave.
        for (int wave = 0; wave <= Account.cMahaStage!.nLastWaveIndex; wave++) DecideRound(win: true);
        Press("Clans");
        UntilPage(EUIPage.UIMahaClanMain);
        // Two of the day's three entries are left: neither the revival nor the further waves have
        // used another.
        Assert.Equal(("revival finish", true, 2),
            (SentRequestNames, Last<ReqMahaFinish>().win, Data.GetMahaClan(EmberClan)!.m_nCount));
    }

    [Fact]
    public void After_the_last_entry_of_the_day_the_button_to_fight_again_says_why_it_is_disabled()
    {
        OnServer(static player => player.AddItem(Mask, 9));
        // The battle is started without the menus, so the stage they would have chosen must be set
        // by hand.
        var stage = Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(EmberClan)!)[0];
        // Each start uses up an entry even though the first two battles are never finished, which
        // brings the count from 3 to 0.
        for (int entry = 0; entry < 3; entry++)
            WaitForSuccess(Net.RequestMahaClanStart(stage.nKey, stage.eDifficulty, 0));
        for (int wave = 0; wave <= stage.nLastWaveIndex; wave++) DecideRound(win: true);
        Press("Again");
        See("You can't enter again today.");
        Press("OK");
        Press("Clans");
        UntilPage(EUIPage.UIMahaClanMain);
        // The server has to refuse as well, not only the button.
        Assert.Equal((0, eResult.MahaNoEntryLeft),
            (Data.GetMahaClan(EmberClan)!.m_nCount,
                Player.Ask(new ReqMahaStart { maha_key = EmberClan, ipjang_key = 1 }).data.result));
    }

    [Fact]
    public void The_advice_does_not_suggest_growth_beyond_the_grade_that_a_fortress_admits()
    {
        const int Grade = 3;
        OnServer(static player =>
        {
            // Shifts each monster to grade 3, relying on keys that rise by one with each grade:
            // key 12 of grade 1 becomes 14. The restart below lets the client load the changed
            // monsters.
            foreach (var monster in player.Monsters.List)
                monster.roraz_key += Grade - new CBaseRoraz(monster.roraz_key).m_nGrade;
        });
        Restart();
        var stage = Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(DawnClan)!)[0];
        WaitForSuccess(Net.RequestMahaClanStart(stage.nKey, stage.eDifficulty, 0));
        DecideRound(win: false);
        // With the monsters already at the highest grade admitted, general encouragement must take
        // the place of advice to raise it.
        See("Try again!");
    }

    [Fact]
    public void A_locked_fortress_can_be_opened_with_hearts_and_closes_on_time()
    {
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        PressRow("Veil Clan");
        Press("Open");
        Until(static () => Data.GetMahaClan(VeilClan)!.m_bOpen, "the opened fortress");
        Assert.Equal(hearts - 100, Data.GetGoodsCount(EGoodsType.Heart));
        // Matches any time from 9:50 to 9:59, as a few moments have passed since the opening.
        See("Closes in 09:5");

        Player.ServerClock.Now += TimeSpan.FromHours(10);
        Restart();
        Press("Maha Clans");
        See("Ember Clan");
        Assert.False(Shows("Veil Clan"));
    }

    [Fact]
    public void A_deck_with_a_monster_that_the_clan_does_not_admit_is_refused_with_the_rule()
    {
        PressRow("Bark Clan");
        Press("Open");
        // Opening only unlocks the row; it has to be pressed again to enter, and the deck is
        // judged after "Start".
        Until(static () => Data.GetMahaClan(BarkClan)!.m_bOpen, "the opened fortress");
        PressRow("Bark Clan");
        Press("Choose");
        Press("Start");
        See("breaks the entry rule");
        See("No supporters in the deck.");
    }

    [Fact]
    public void A_fortress_that_closes_while_the_player_is_asked_costs_nothing()
    {
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        PressRow("Veil Clan");
        See("You pay only once.");
        // The fortress closes while the question is still on the screen, so "Open" must check the
        // time again before hearts are taken.
        Player.ServerClock.Now += TimeSpan.FromHours(10);
        Player.Ask(new ReqShopGetItemList()); // any reply updates the client's clock
        Press("Open");
        See("This fortress is closed for now.");
        Assert.Equal(hearts, Data.GetGoodsCount(EGoodsType.Heart));
    }

    [Fact]
    public void Only_a_fortress_that_closes_has_a_closing_time()
    {
        // one is open from Saturday to Monday, one every day until ten, and one always
        Player.ServerClock.Now += TimeSpan.FromDays(3);
        Restart();
        // Rounds up to full hours, since a few seconds have already passed: 35,990 seconds give
        // 10, while 0 stays 0.
        static int HoursLeft(int clan) => (Data.GetMahaClan(clan)!.SecondsToClose + 3599) / 3600;
        // Saturday noon to the end of Monday is 12 + 24 + 24 = 60 hours, and noon to ten in the
        // evening is 10. A fortress without a closing time reports 0.
        Assert.Equal((60, 10, 0), (HoursLeft(EmberClan), HoursLeft(VeilClan), HoursLeft(BarkClan)));
    }

    [Fact]
    public void After_a_battle_over_midnight_a_fortress_that_is_still_open_can_be_entered_again()
    {
        Player.ServerClock.Now += TimeSpan.FromDays(2.5) - TimeSpan.FromSeconds(20); // the last seconds of Friday
        Restart();
        var stage = Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(EmberClan)!)[0];
        WaitForSuccess(Net.RequestMahaClanStart(stage.nKey, stage.eDifficulty, 0));
        UntilFighting();
        // Carries the clock from about 23:59:40 on Friday into Saturday, while the battle that
        // began on Friday is still running.
        Player.ServerClock.Now += TimeSpan.FromMinutes(1);
        for (int wave = 0; wave <= stage.nLastWaveIndex; wave++) DecideRound(win: true);
        Press("Again");
        Until(() => SentRequestNames.EndsWith("start"), "the next battle");
    }

    [Fact]
    public void A_weekly_clan_is_listed_and_can_be_entered_only_on_its_days()
    {
        string ember = Data.GetMahaClan(EmberClan)!.Title;
        string tide = Data.GetMahaClan(TideClan)!.Title;
        Assert.Equal((true, false), (Shows(ember), Shows(tide)));
        Assert.Equal(eResult.MahaClosed,
            Player.Ask(new ReqMahaStart { maha_key = TideClan, ipjang_key = 1 }).data.result);
        // Thirteen hours after Wednesday noon it is one o'clock on Thursday, when Tide must have
        // replaced Ember in the list.
        Player.ServerClock.Now += TimeSpan.FromHours(13);
        Restart();
        Press("Maha Clans");
        See(tide);
        Assert.False(Shows(ember));
    }
}
