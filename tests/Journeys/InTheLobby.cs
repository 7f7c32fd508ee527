using Engine;
using Game;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>
/// Base of tests with a new player in the lobby, with methods to play stages and see their results. Derives from the
/// base for lessons because <c>MonthOfPlay</c> begins with them, and for <see cref="InTheLessons.Restart"/>.
/// </summary>
public abstract class InTheLobby : InTheLessons
{
    protected InTheLobby()
    {
        StartInLobby();
        Dice.Source = new(1);
    }

    protected static CPlayerAccount Account => Data.GetAccount();
    protected static CRorazDeckData Deck => Data.GetCurrentDeck(ERorazDeckType.Stage)!;
    protected static int Bananas => Data.GetGoodsCount(EGoodsType.Banana);

    /// <summary>Changes the account on the server, and reloads bag and goods as a login does.</summary>
    private protected void EditAccount(Action<global::Server.Player> change) => OnServer(server =>
    {
        change(server);
        Data.InitInventory(server.AllInventory());
        Data.UpdateGoods(server.AllGoods());
    });

    /// <summary>Moves the server's clock to the next change of the day, or to a moment before or after it.</summary>
    /// <param name="secondsAfter">The seconds after the change; negative for a moment before it.</param>
    protected void MoveClockToDayChange(int secondsAfter)
    {
        var end = Player.ServerClock.Now;
        OnServer(server => end += server.DayLeft + TimeSpan.FromSeconds(secondsAfter));
        // with a request halfway, as the session would end without one
        var half = (end - Player.ServerClock.Now) / 2;
        Player.ServerClock.Now += half;
        Player.Ask(new ReqSessionCheck());
        Player.ServerClock.Now = end;
    }

    /// <summary>Loses the connection during an action, and logs in again.</summary>
    /// <param name="isServerReached">True if only the reply is lost; false if the request is lost too.</param>
    protected void LoseConnection(bool isServerReached, Action action)
    {
        string address = WebAgent.url;
        if (!isServerReached) WebAgent.url = new Uri(new(address), "/nowhere/").ToString();
        action();
        if (isServerReached)
        {
            Routine.AwaitWork();
            Game.Session.End(); // the reply has arrived, but is ignored
            Screens.SetLogout("unstable network");
        }
        See("unstable network");
        Assert.Equal(Prefs.Has(PendingBattleReport.PrefsKey), Shows("Your battle is kept"));
        WebAgent.url = address;
        Press("OK");
        PassTitleScreen();
    }

    /// <summary>Enters a stage such as "1-2": by two taps, or one if it comes next or is on the card.</summary>
    protected void Enter(string stage)
    {
        bool IsOnCard() => Stage.Find<AdventureSlot>() is { } card
            && card.Node.GetAllInChildren<Label>().Any(label => label.Text.EndsWith(stage));
        int index = int.Parse(stage[(stage.IndexOf('-') + 1)..]) - 1;
        Until(static () => Stage.Find<AdventureSlot>() is not null, "the road");
        bool wasOnCard = IsOnCard();
        Tap();
        if (!wasOnCard && IsOnCard()) Tap();

        void Tap() => Press(widget => widget is Button && widget.Node.GetInParents<RoadStone>() is { } stone
            && stone == Stage.Find<StageRoad>()!.GetStone(index), $"the stone of {stage}");
    }

    protected void OpenFirstStage()
    {
        Press("Adventure");
        Enter("1-1");
        See("Who's coming along?");
    }

    protected void PressSlot(int slot) =>
        Press(widget => widget.Node == Stage.Find<UIAdventureReady>()!.GetDeckSlotTransform(slot), $"slot {slot}");

    /// <summary>Presses a monster in the picker for decks.</summary>
    protected void Pick(CRorazData roraz) => Press(widget =>
        widget.Node.GetInParents<UIPopupRorazEntry>() != null && IsTileOf(roraz, widget), roraz.m_strName);

    protected void PressMonster(CRorazData roraz) => Press(widget => IsTileOf(roraz, widget), roraz.m_strName);

    static bool IsTileOf(CRorazData roraz, Widget widget) => widget.Get<RorazSlot>() != null
        && widget.Node.GetInChildren<Picture>() is { } face
        && face.Image == CommonUtil.GetPortrait(roraz.m_strIconName);

    /// <summary>Waits for a message, and closes it.</summary>
    protected void CloseMessage(string notice, string button = "OK")
    {
        See(notice);
        Press(button);
    }

    protected void StartAlone()
    {
        Press("Start!");
        CloseMessage("without a helper?", "Set out");
    }

    protected void UntilFighting() => Until(static () => BattleManager.Existing is { IsFighting: true }, "the battle");

    /// <summary>Waits for the result page of a stage.</summary>
    /// <param name="words">The stage and its outcome, such as "1-1 CLEAR".</param>
    protected void SeeResult(string words) => Until(
        () => Stage.Find<UIAdventureResult>() is { IsActivate: true } && words.Split(' ').All(Shows), words, 300);

    /// <summary>Asserts that the client, which only knows the replies, has the same data as the server.</summary>
    protected void AssertSameAsServer() => OnServer(server =>
    {
        Assert.Equal((server.Profile.Level, server.Profile.Exp), (Account.nLevel, Account.nCurrExp));
        EGoodsType[] currencies =
            [EGoodsType.Coin, EGoodsType.Kolva, EGoodsType.Heart, EGoodsType.ManaPiece, EGoodsType.CroudCoin];
        Assert.Equal(currencies.Select(goods => (int)server.Count(global::Server.Player.GoodsKey(goods))),
            currencies.Select(Data.GetGoodsCount));
        int chargeTime = 0;
        // one banana may be recharged just now
        Assert.InRange(server.Count(GOODS_TYPE_BANANA) - Account.GetCalcBananaValue(ref chargeTime), -1, 1);
        Assert.Equal(server.Monsters.List.Select(global::Server.Player.ToRorazData).Select(Describe).Order(),
            Data.GetInvenRorazList().Select(Describe).Order());
        Assert.Equal(server.Bag.List.Select(static stack => (stack.item_key, stack.count)).Order(),
            new[] { EItemCategory.Egg, EItemCategory.Card, EItemCategory.Item }.SelectMany(Data.GetInvenItemList)
                .Select(static stack => (stack.nKey, stack.nVolume)).Order());
        var decks = server.Read<global::Server.Decks>().List;
        Assert.All(decks, static deck =>
            Assert.Equal(global::Server.Decks.Members(deck), Data.GetDeck(deck.sid)!.listRorazSid));
        Assert.Equal(server.Read<global::Server.Decks>().Castle, CroudRun.Deck!.listRorazSid);
        Assert.Equal(
            server
                .Read<global::Server.GuardDecks>().List
                .Select(static deck => (deck.use_deck, string.Join(' ', global::Server.GuardDecks.Members(deck)))),
            Data.GetBrakkaDeckList().Select(static deck => (deck.bGuard, string.Join(' ', deck.listRorazSid))));
        long[] inDecks =
            [.. decks.SelectMany(global::Server.Decks.Members), .. server.Read<global::Server.Decks>().Castle];
        Assert.All(Data.GetInvenRorazList(),
            roraz => Assert.Equal(inDecks.Contains(roraz.m_nSID), roraz.m_bInsertDeck));

        static string Describe(CRorazData one)
        {
            string cards = string.Join(' ', one.m_OptCard!.Select(static card => card.nKey));
            return $"{one.m_nSID} {one.m_nKey} {one.Snapshot()} {one.m_nCurExp} {one.m_nSkillLevel} "
                + $"{one.m_nLeaderSkillLevel} {one.m_bLocked} {cards}";
        }
    });
}
