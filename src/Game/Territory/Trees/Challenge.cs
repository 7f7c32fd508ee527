namespace Game;

/// <summary>Starts a battle for the current area: checks for a seed, asks for a deck, creates the opponent.</summary>
public static class Challenge
{
    [Text] const int AskBuySeed = 81030, NoFreeDeck = 103003;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static DataManager Data => DataManager.Instance;

    public static int Seeds => Data.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Seed);

    /// <summary>A warning that no deck is free, before the player pays to reach a fight; otherwise empty.</summary>
    public static string DeckNote => Data.GetBrakkaDeckList().Exists(static deck => !deck.bGuard)
        ? "" : $"\n{TextTint.Of(TableManager.GetString(NoFreeDeck), "warning")}";

    /// <summary>Opens the selection of a deck. Only players with a seed to plant may fight for a tree.</summary>
    public static void Begin()
    {
        if (Field.IsPrivateZone && Seeds == 0)
            Field.Confirm(AskBuySeed, ButtonWords.ToTheMarket, UIAttackInven.OpenMarket);
        else UIPopupBrakkaDeckList.Page.Open(OnEventDeckSelect, challengeCost: ZoneOwner.Here.Seat > 0,
            showSelect: true, guards: [.. Field.Guards?.Slots().OfType<CRorazData>() ?? CreateDiri().listRoraz]);
    }

    /// <summary>Reopens the selection of a deck after a visit to the bag.</summary>
    public static void Resume()
    {
        Begin();
        UIManager.Instance.m_cSceneReturn = null;
    }

    /// <summary>Starts the battle with the selected deck. The server must approve it if there is an owner.</summary>
    internal static void OnEventDeckSelect(int deckIdx, long _)
    {
        Data.SetBrakkaDeckIndex(deckIdx);
        Field.battleZone = Field.ZoneArea;
        if (ZoneOwner.Here.Seat is > 0 and var seat)
            NetManager.Instance.RequestKingBattleStart(Field.ZoneArea.X, Field.ZoneArea.Y, seat);
        else Fight(CreateDiri());
    }

    static CUserAccount CreateDiri()
    {
        var diri = new CUserAccount { nBrakkaKingRank = -1 };
        diri.SetOpponent(-1, (int)EPlayerType.Diri, 0, ZoneOwner.Here.Name);
        if (Field.diriAIDeckVO.Count > 0) diri.SetMatchRorazAI(Field.diriAIDeckVO);
        else diri.SetDeck(Field.diriUserDeckVO);
        return diri;
    }

    /// <summary>Creates the opponent for a challenge: the owner, with the guards that the player was shown.</summary>
    public static CUserAccount CreateOpponent(KingMyRankingVO ranking)
    {
        var owner = ZoneOwner.Here;
        var deck = Field.kingDeckVo ?? new();
        var opponent = new CUserAccount { nBrakkaKingRank = ranking.ranking };
        opponent.SetOpponent(owner.Sid, owner.Avatar, owner.Level, owner.Name);
        opponent.SetDeck(new AccountDeckRorazVO
        {
            voRoraz1 = deck.voRoraz1, voRoraz2 = deck.voRoraz2, voRoraz3 = deck.voRoraz3, voRoraz4 = deck.voRoraz4,
            repeat = deck.repeat,
            skill_order1 = deck.skill_order1, skill_order2 = deck.skill_order2, skill_order3 = deck.skill_order3,
            skill_order4 = deck.skill_order4,
        });
        return opponent;
    }

    public static void Fight(CUserAccount opponent)
    {
        Data.SetBrakkaMatchPlayer(opponent);
        Field.isDeckBatteStart = true;
        Field.isFieldState = false;
        Field.BattleBuffCalculation();
        Field.BattleBrakkaDeckBuffCalculation();
        Data.GetBrakkaDeck()?.CheckSetEffect();
        UIPopupAltarStartEff.Open(EBattleType.BrakkaGo, ERorazDeckType.Attack, -1, isLandDiri: opponent.nSid < 0);
    }
}
