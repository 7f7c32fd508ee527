/*
 * Checks the field's HUD: which buttons work, what they answer when they don't, and what energy
 * refills and marker resets do to the counters and to Kolva. The constructor enters the field, so
 * each test begins there and then forces the state it needs by writing to Field, Data, Device or a
 * clock. Buttons are pressed by their captions and results are read from the texts on the screen.
 * Tests that could spend something also compare the client's counts before and after.
 */
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>The buttons of the field's HUD, and the conditions under which they work.</summary>
public sealed class FieldHudJourney : InTheField
{
    public FieldHudJourney() => EnterField();

    static UIAttackInven Hud => Screens.GetUI<UIAttackInven>()!;

    /// <summary>
    /// Overwrites the zone that the field believes it is in, without asking the server. The same
    /// number goes into both owner records, so they can't disagree; the cases use 0 for land
    /// without an owner and 77 for land that belongs to somebody.
    /// </summary>
    static void SetZone(bool isPrivate, long ownerSid, bool hasWon)
    {
        Field.isDiriBattleWin = hasWon;
        Field.fieldZoneCondition = (int)(isPrivate ? EAreaType.Private : EAreaType.Public);
        Field.zoneObjList = [];
        Field.kingFieldZoneInfo = new() { owner_tree_sid = ownerSid, owner_account_sid = ownerSid };
        Field.kingAreaJoin = new() { deploy_sid = ownerSid, owner_account_sid = ownerSid };
    }

    [Fact]
    public void Item_buttons_say_why_they_cannot_be_used()
    {
        (EFieldButton Button, int Count, bool IsPrivate, long OwnerSid, bool HasWon, string[] Texts)[] cases =
        [
            (EFieldButton.Water, 0, true, 0, false, ["no spring water"]),
            (EFieldButton.Seed, 3, false, 0, true, ["doesn't work on a square"]),
            (EFieldButton.Seed, 0, true, 0, true, ["no Kolva tree seed"]),
            (EFieldButton.Seed, 3, true, 0, false, ["Plant a Kolva tree here?", "beat this land's tree first"]),
            (EFieldButton.Guide, 1, true, 77, false, ["No fighting and no hiding"]),
            (EFieldButton.Guide, 1, false, 77, false, ["No fighting and no hiding"]),
            (EFieldButton.Guide, 1, true, 0, true, ["no need for a Clovercat here"]),
            (EFieldButton.Guide, 1, false, 0, true, ["no need for a Thistlecat here"]),
            (EFieldButton.Guide, 1, true, 0, false, ["no free Clovercat"]),
        ];
        // The last text of a case is the answer that must appear, and those before it are
        // questions to be agreed to. For a Seed with count 3 on private, unowned, unbeaten land,
        // the test presses "Plant" at "Plant a Kolva tree here?" and then expects "beat this
        // land's tree first".
        foreach (var (button, count, isPrivate, ownerSid, hasWon, texts) in cases)
        {
            SetZone(isPrivate, ownerSid, hasWon);
            Hud.Item(button).SetCount(count);
            Press($"{button}");
            foreach (string question in texts[..^1]) CloseMessage(question, "Plant");
            See(texts[^1], timeout: 1);
            Back();
            // The cases share one field, so each must leave it taking taps again, or the next
            // button could not be judged. The text is passed along to name the failing case.
            Assert.True(Field.TakesTaps, texts[^1]);
        }
    }

    [Fact]
    public void Leaving_the_field_always_warns_that_land_won_from_Diri_is_lost()
    {
        // Each entry lists the buttons to press in order. The empty one stands for the Back key.
        string[][] exits =
        [
            [], ["Menu", "Back to the lobby"], ["Menu", "Quit the game"], ["Mail"], ["Territory"], ["Goods", "10,000"],
        ];
        // another player may have taken the land during the battle
        foreach (var (owner, hasWon) in new[] { (0, true), (77, true), (0, false) })
            foreach (var exit in exits)
            {
                SetZone(isPrivate: true, owner, hasWon);
                if (exit is []) Back();
                foreach (string button in exit) Press(button);
                Until(static () => Screens.IsOpen(EUIPage.UIPopupAttackDialog), string.Join(", ", exit));
                // The exit is on both sides only so that a failure shows which one it was. The
                // warning is expected just for owner 0 with a won battle: with (77, true) the land
                // is already somebody else's, and with (0, false) nothing was won.
                Assert.Equal((exit, hasWon && owner == 0), (exit, Shows("you have to win again")));
                ClosePopups();
            }
        // The last round left owner 0 and no victory, so raising this flag alone restores the
        // combination that warns.
        Field.isDiriBattleWin = true;
        Screens.LoadPopupLackGoods(EGoodsType.Kolva);
        See("you have to win again");
    }

    [Fact]
    public void GPS_is_only_offered_if_the_device_knows_its_position()
    {
        Assert.False(CanPress("GPS"));
        Device.Location = (48.856, 2.352);
        // The position became known after the first entry, so the field is entered again before
        // the button is checked.
        EnterField();
        Assert.True(CanPress("GPS"));
    }

    [Fact]
    public void The_AR_button_says_where_creatures_are_caught_from_now_on()
    {
        Press("AR");
        See("on a painted meadow");
    }

    [Fact]
    public void Water_is_not_used_while_energy_is_full()
    {
        int bottles = Hud.Item(EFieldButton.Water).GetItemCount();
        Press("Water");
        See("full of energy");
        Assert.False(CanPress("Water"));
        // The press blocks the button for a while; 3.1 seconds must be enough to release it.
        RunFor(3.1f);
        Assert.True(CanPress("Water"));
        // The stock is compared with the count the button showed before the press, which proves
        // that no bottle was spent.
        Assert.Equal(bottles, Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Water));
    }

    [Fact]
    public void Energy_refills_only_for_the_time_since_the_last_reply()
    {
        // The refill time is set back by three intervals less two seconds. If one energy took 300
        // seconds, the stored time would lie 898 seconds in the past: 600 of them make two
        // complete refills, and the third needs two more seconds.
        int secondsPerEnergy = SystemValues.MinutesPerWater * 60;
        SetRefillIn2Seconds();
        // A count of 4 that has just arrived already contains the two past refills. Adding them
        // again would show ×6, so ×4 must stand after half a second and ×5 follow when the third
        // is due.
        Field.WaterCountChange(4);
        RunFor(0.5f);
        Assert.True(Shows("×4"));
        See("×5", timeout: 3);

        // a catch hides the buttons
        SetRefillIn2Seconds();
        Field.WaterCountChange(4);
        Hud.Show(false);
        // Three seconds outlast the two until the refill, so it falls due while the buttons are
        // hidden and must be visible as soon as they return.
        RunFor(3);
        Hud.Show(true);
        Assert.True(Shows("×5"));

        // two refills are over, and the third is due in two seconds
        void SetRefillIn2Seconds() => Data.SetStaminaCheckTime(
            $"{CommonUtil.GetNowDate().AddSeconds(2 - 3 * secondsPerEnergy):yyyy-MM-dd HH:mm:ss}");
    }

    [Fact]
    public void Energy_that_refills_within_a_second_after_a_reply_is_shown()
    {
        var now = Player.ServerClock.Now;
        // Moves the clock to 100 milliseconds into the next second: at 350 milliseconds it adds
        // 750. The refill, due half a second later, then falls at 600 milliseconds of that same
        // second, where a comparison in whole seconds would see no difference.
        Player.ServerClock.Now = now.AddMilliseconds(1100 - now.Millisecond);
        OnServer(static server =>
        {
            server.Set(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA, 4);
            // Growth is dated back by a full interval less half a second, so the fifth energy is
            // due 0.5 seconds from now.
            server.Edit<global::Server.Purse>().Growing[AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA] =
                server.Now.AddSeconds(0.5 - SystemValues.MinutesPerWater * 60);
        });
        Page.OpenBoxOrTrap(Nearest(DeployVO.eType.ItemHeart));
        See("×5", timeout: 3);
    }

    [Fact]
    public void The_field_ignores_taps_until_the_goods_drawer_is_closed_or_hidden()
    {
        // Hiding comes last because nothing shows the HUD again, and a further round would have no
        // Goods button to press.
        foreach (var close in (Action[])[Back, () => Tap(new(0, -400)), static () => Hud.Show(false)])
        {
            Press("Goods");
            Assert.False(Field.TakesTaps);
            close();
            Assert.True(Field.TakesTaps);
        }
    }

    [Fact]
    public void The_question_to_pay_for_a_reset_is_withdrawn_once_the_reset_is_free()
    {
        // Three seconds leave time to reach the question about the price, but let the countdown
        // end while it is open.
        Field.curRemainFieldResetTime = 3;
        Field.ResetRemainFieldResetTime();
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Menu");
        Press("Call new Roraz");
        CloseMessage("new Roraz and boxes", "Call new ones");
        See("Free again in 00:0");
        // The first question has to be answered again, which shows that the one about the price
        // has gone.
        CloseMessage("new Roraz and boxes", "Call new ones");
        // The old countdown began at 3 and only falls, so a larger value means that a new one has
        // started.
        Until(static () => Field.TakesTaps && Field.curRemainFieldResetTime > 3, "the new markers");
        Assert.Equal(kolva, Data.GetGoodsCount(EGoodsType.Kolva));
    }

    [Fact]
    public void The_countdown_to_a_free_reset_also_runs_while_the_machine_sleeps()
    {
        Field.curRemainFieldResetTime = 3600;
        Field.ResetRemainFieldResetTime();
        // Skips exactly the 3600 seconds of the countdown, so the reset must be free. If the
        // skipped hour didn't count, the question about the price would stay open and no new
        // markers would come.
        Clock.Skip(TimeSpan.FromHours(1));
        ResetField();
        Until(static () => Field.TakesTaps && Field.curRemainFieldResetTime > 0, "the new markers");
    }

    [Fact]
    public void A_second_reset_has_its_price_even_before_the_reply_to_the_first()
    {
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        // With replies two seconds late, the second reset is requested while the first is still
        // unanswered.
        DelayReplies(2);
        ResetField();
        ResetField();
        CloseMessage("Call new ones now for", "No");
        // Waits beyond the delay, so that a late charge would show in the count.
        RunFor(5);
        Assert.Equal(kolva, Data.GetGoodsCount(EGoodsType.Kolva));
    }

    /// <summary>
    /// Answers only the first question. If the reset has a price, the second question stays open
    /// for the caller.
    /// </summary>
    void ResetField()
    {
        Press("Menu");
        Press("Call new Roraz");
        CloseMessage("new Roraz and boxes", "Call new ones");
    }

    [Fact]
    public void A_reset_costs_Kolva_until_the_next_one_is_free()
    {
        int price = SystemValues.FieldResetPrice;
        // The player can pay exactly once: the third case takes the balance from the price to 0,
        // and the fourth is refused.
        EditAccount(player => player.Set(AccountGoodsVO.GOODS_TYPE_KOLVA, price));
        var boxes = Boxes();
        (string[] Answers, int KolvaLeft, bool HasNewMarkers, bool IsRefused)[] cases =
        [
            (["Call new ones"], price, true, false), // the first is free
            (["Call new ones", "No"], price, false, false),
            (["Call new ones", "Call new ones"], 0, true, false),
            (["Call new ones", "Call new ones"], 0, false, true),
        ];
        foreach (var (answers, kolvaLeft, hasNewMarkers, isRefused) in cases)
        {
            Press("Menu");
            Press("Call new Roraz");
            See("new Roraz and boxes");
            Press(answers[0]);
            if (answers.Length > 1) CloseMessage($"Call new ones now for {price} Kolva?", answers[1]);
            RunFor(1);
            // Markers count as new only if no box has kept its uuid; a single survivor means that
            // the old set is still there.
            Assert.Equal((kolvaLeft, hasNewMarkers, isRefused),
                (Data.GetGoodsCount(EGoodsType.Kolva), !Boxes().Intersect(boxes).Any(), Shows("Not enough Kolva.")));
            // Each case is compared with the boxes the previous one left, not with those of the
            // beginning.
            boxes = Boxes();
            // A refusal can leave a popup open, which would cover the Menu button in the next
            // round.
            if (!Field.TakesTaps) ClosePopups();
        }
        AssertSameAsServer();

        static List<string> Boxes() =>
            [.. Page.mGPSItemBox.Markers.Where(static marker => marker.data.type == DeployVO.eType.ItemHeart)
                .Select(static box => box.data.uuid)];
    }
}
