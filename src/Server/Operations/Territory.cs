using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Territory: the player's decks for it, and challenges of those who hold land.</summary>
static class TerritoryOperations
{
    [KeyOf<table_deckshop>] const int PlainDeck = 1;
    [KeyOf<table_item>] const int TreeSeed = 7000005;

    static AccountKingDeckVO Guards(IPerson holder)
    {
        var deck = holder.Deck();
        return new()
        {
            account_sid = holder.Sid, deck_index = 1, kingdeck_key = PlainDeck, repeat = deck.repeat,
            voRoraz1 = deck.voRoraz1, roraz1_inven_sid = deck.voRoraz1.sid, skill_order1 = deck.skill_order1,
            voRoraz2 = deck.voRoraz2, roraz2_inven_sid = deck.voRoraz2.sid, skill_order2 = deck.skill_order2,
            voRoraz3 = deck.voRoraz3, roraz3_inven_sid = deck.voRoraz3.sid, skill_order3 = deck.skill_order3,
            voRoraz4 = deck.voRoraz4, roraz4_inven_sid = deck.voRoraz4.sid, skill_order4 = deck.skill_order4,
        };
    }

    public static ResKingInfo Look(Player player, ReqKingInfo request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        return new() { kingArea = land.Area(), zoneArea = land.Zone, deck_vo = land.Holder is { } holder ? Guards(holder) : new() };
    }

    /// <summary>A challenge costs coins, and only who has a seed to plant afterwards may make it.</summary>
    public static ResKingBattleStart Start(Player player, ReqKingBattleStart request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        var holder = land.Holder ?? throw new Refusal(eResult.KingNotZoneTree);
        Refusal.If(!player.Card.HasName);
        Refusal.If(land.Tree != request.zoneobj_sid, eResult.KingNotEqualTree);
        Refusal.If(land.IsBeaten, eResult.KingBattleGuardTime);
        Refusal.If(player.CountOf(TreeSeed) == 0, eResult.KingNotinventoryTree);
        player.Pay(AccountGoodsVO.GOODS_TYPE_COIN, SystemValues.ChallengeCoins);
        player.BeginBattle(EBattleType.BrakkaGo, land.Tree);
        return new() { useKingBattleCoin = SystemValues.ChallengeCoins, king_my_ranking = Introduce(player), king_ranking = Introduce(holder) };
    }

    static KingMyRankingVO Introduce(IPerson player) =>
        new() { account_sid = player.Sid, account_name = player.Name, account_level = player.Level, avatar_key = player.Avatar };

    /// <summary>Of two who challenge at the same time the first to win keeps the right to plant.</summary>
    [Report]
    public static ResKingBattleFinish Finish(Player player, ReqKingBattleFinish request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        Refusal.If(land.Tree != request.zoneobj_sid, eResult.KingNotEqualTree);
        player.EndBattle(EBattleType.BrakkaGo, land.Tree, request.win ? 1 : 0);
        if (request.win && !land.IsBeaten) land.Win();
        return new() { kingarea = land.Area() };
    }

    /// <summary>The player's areas; nobody can take one yet.</summary>
    public static ResKingAreaList Areas(Player player, ReqKingAreaList request) => new();

    /// <summary>The player's record. What is not counted as it happens is counted here.</summary>
    public static ResKingMyInfo Record(Player player, ReqKingMyInfo request)
    {
        var record = player.Own<Record>();
        record.account_sid = player.Sid;
        record.inven_roraz_count = player.Read<Monsters>().List.Count;
        record.my_friend_count = player.Read<Friends>().Since.Count;
        record.my_max_friend_count = TableManager.GetAccountLevel(player.Card.Level)?._friend_max ?? 0;
        return new() { kingmyInfo = record };
    }
}
