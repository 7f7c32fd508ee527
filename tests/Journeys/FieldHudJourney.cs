using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>What the buttons over the field decide.</summary>
public sealed class FieldHudJourney : InTheField
{
    public FieldHudJourney() => EnterField();

    static UIAttackInven Hud => Screens.GetUI<UIAttackInven>()!;

    static void StandOn(bool isPrivate, long ownersSid, bool hasWon)
    {
        Field.isDiriBattleWin = hasWon;
        Field.fieldZoneCondition = isPrivate ? 2 : 1;
        Field.zoneObjList = [];
        Field.kingFieldZoneInfo = new() { owner_tree_sid = ownersSid, owner_account_sid = ownersSid };
        Field.kingAreaJoin = new() { deploy_sid = ownersSid, owner_account_sid = ownersSid };
    }

    [Fact]
    public void The_item_buttons_say_why_not()
    {
        (EFieldButton Button, int Count, bool IsPrivate, long OwnersSid, bool HasWon, string[] Texts)[] cases =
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
        foreach (var (button, count, isPrivate, ownersSid, hasWon, texts) in cases)
        {
            StandOn(isPrivate, ownersSid, hasWon);
            Hud.Item(button).SetCount(count);
            Press($"{button}");
            foreach (string question in texts[..^1]) Read(question, "Plant");
            See(texts[^1], patience: 1);
            Back();
            Assert.True(Field.TakesTaps, texts[^1]);
        }
    }

    [Fact]
    public void Every_way_out_says_that_what_was_won_from_Diri_is_lost_there()
    {
        string[][] ways =
            [[], ["Menu", "Back to the lobby"], ["Menu", "Quit the game"], ["Mail"], ["Territory"], ["Goods", "10,000"]];
        // a friend may have taken the land during the battle
        foreach (var (holder, hasWon) in new[] { (0, true), (77, true), (0, false) })
            foreach (var way in ways)
            {
                StandOn(isPrivate: true, holder, hasWon);
                if (way is []) Back();
                foreach (string button in way) Press(button);
                Until(static () => Screens.IsOpen(EUIPage.UIPopupAttackDialog), string.Join(", ", way));
                Assert.Equal((way, hasWon && holder == 0), (way, Shows("you have to win again")));
                ClosePopups();
            }
        Field.isDiriBattleWin = true;
        Screens.LoadPopupLackGoods(EGoodsType.Kolva);
        See("you have to win again");
    }

    [Fact]
    public void Only_a_device_that_knows_its_place_offers_to_follow_it()
    {
        Assert.False(CanPress("GPS"));
        Press("AR");
        See("on a painted meadow");
        Device.Location = (48.856, 2.352);
        EnterField();
        Assert.True(CanPress("GPS"));
    }

    [Fact]
    public void Water_is_kept_while_the_player_is_fresh()
    {
        int bottles = Hud.Item(EFieldButton.Water).GetItemCount();
        Press("Water");
        See("full of energy");
        Assert.False(CanPress("Water"));
        RunFor(3.1f);
        Assert.True(CanPress("Water"));
        Assert.Equal(bottles, Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Water));
    }

    [Fact]
    public void Stamina_grows_only_by_the_time_since_it_was_told()
    {
        int charge = SystemValues.StaminaMinutes * 60;
        Data.SetStaminaCheckTime($"{CommonUtil.GetNowDate().AddSeconds(2 - 3 * charge):yyyy-MM-dd HH:mm:ss}");
        Field.WaterCountChange(4);
        RunFor(0.5f);
        Assert.True(Shows("×4"));
        See("×5", patience: 3);

        // a catch hides the buttons
        Data.SetStaminaCheckTime($"{CommonUtil.GetNowDate().AddSeconds(2 - 3 * charge):yyyy-MM-dd HH:mm:ss}");
        Field.WaterCountChange(4);
        Hud.Show(false);
        RunFor(3);
        Hud.Show(true);
        Assert.True(Shows("×5"));
    }

    [Fact]
    public void The_goods_hold_the_field_until_they_are_put_away_or_hidden()
    {
        foreach (var leave in (Action[])[Back, () => Tap(new(0, -400)), static () => Hud.Show(false)])
        {
            Press("Goods");
            Assert.False(Field.TakesTaps);
            leave();
            Assert.True(Field.TakesTaps);
        }
    }

    [Fact]
    public void The_price_of_a_fresh_field_gives_way_when_the_wait_ends()
    {
        Field.curRemainFieldResetTime = 3;
        Field.ResetRemainFieldResetTime();
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Menu");
        Press("Bring new Roraz");
        Read("Bring new Roraz and boxes", "Bring them");
        See("Free again in 00:0");
        Read("Bring new Roraz and boxes", "Bring them");
        Until(static () => Field.TakesTaps && Field.curRemainFieldResetTime > 3, "the fresh field");
        Assert.Equal(kolva, Data.GetGoodsCount(EGoodsType.Kolva));
    }

    [Fact]
    public void The_wait_for_a_free_field_also_passes_while_the_machine_sleeps()
    {
        Field.curRemainFieldResetTime = 3600;
        Field.ResetRemainFieldResetTime();
        Clock.Skip(TimeSpan.FromHours(1));
        AskForFreshField();
        Until(static () => Field.TakesTaps && Field.curRemainFieldResetTime > 0, "the fresh field");
    }

    [Fact]
    public void Who_asks_for_a_fresh_field_again_before_the_answer_to_the_first_is_told_the_price()
    {
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        using var line = new BadLine();
        WebAgent.WaitForTransfer = static transfer =>
        {
            transfer.Wait();
            return Wait.RealSeconds(2);
        };
        AskForFreshField();
        AskForFreshField();
        Read("Bring them now for", "No");
        RunFor(5);
        Assert.Equal(kolva, Data.GetGoodsCount(EGoodsType.Kolva));
    }

    void AskForFreshField()
    {
        Press("Menu");
        Press("Bring new Roraz");
        Read("Bring new Roraz and boxes", "Bring them");
    }

    [Fact]
    public void A_fresh_field_before_the_wait_has_ended_costs_Kolva()
    {
        int price = SystemValues.FieldResetPrice;
        Give(player => player.Set(AccountGoodsVO.GOODS_TYPE_KOLVA, price));
        var boxes = Boxes();
        (string[] Answers, int KolvaLeft, bool IsFresh, bool IsRefused)[] cases =
        [
            (["Bring them"], price, true, false), // the first is free
            (["Bring them", "No"], price, false, false),
            (["Bring them", "Bring them"], 0, true, false),
            (["Bring them", "Bring them"], 0, false, true),
        ];
        foreach (var (answers, kolvaLeft, isFresh, isRefused) in cases)
        {
            Press("Menu");
            Press("Bring new Roraz");
            See("Bring new Roraz and boxes");
            Press(answers[0]);
            if (answers.Length > 1) Read($"Bring them now for {price} Kolva?", answers[1]);
            RunFor(1);
            Assert.Equal((kolvaLeft, isFresh, isRefused),
                (Data.GetGoodsCount(EGoodsType.Kolva), !Boxes().Intersect(boxes).Any(), Shows("Not enough Kolva.")));
            boxes = Boxes();
            if (!Field.TakesTaps) ClosePopups();
        }
        AgreeWithServer();

        static List<string> Boxes() =>
            [.. Page.mGPSItemBox.Markers.Where(static marker => marker.data.type == DeployVO.eType.ItemHeart)
                .Select(static box => box.data.uuid)];
    }
}
