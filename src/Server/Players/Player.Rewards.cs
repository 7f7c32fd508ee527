using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server;

sealed partial class Player
{
    // Codes of the reward table that only the server resolves.
    const int AnyMonster = 20, AnyCard = 21;

    const int OneOfThem = 1, NearlyGrown = 5;

    /// <summary>The counter behind a reward's or a mail's kind; 0 for things.</summary>
    public static int GoodsOf(int rewardType) => rewardType switch
    {
        MAILBOX_ITEM_TYPE_COIN => GOODS_TYPE_COIN,
        MAILBOX_ITEM_TYPE_KOLVA => GOODS_TYPE_KOLVA,
        MAILBOX_ITEM_TYPE_MANA => GOODS_TYPE_MANABIT,
        MAILBOX_ITEM_TYPE_HART => GOODS_TYPE_HART,
        MAILBOX_ITEM_TYPE_BANANA => GOODS_TYPE_BANANA,
        MAILBOX_ITEM_TYPE_ALTAR_TICKET => GOODS_TYPE_ALTAR_TICKET,
        MAILBOX_ITEM_TYPE_CROWD_COIN => GOODS_TYPE_CROWD_COIN,
        _ => 0,
    };

    /// <summary>Gives what a row of the reward table holds, and adds it to a reward if there is one already.</summary>
    public ResReward Reward(int key, ResReward? reward = null)
    {
        var row = TableManager.GetReward(key) ?? throw new Refusal(eResult.TableError);
        reward ??= new();
        reward.result = eResult.Success;
        var prizes = row.Prizes();
        foreach (var prize in row._select_type == OneOfThem
            ? [Draw(prizes)]
            : prizes.Where(prize => Lots.Source.Next(10000) < prize.Chance))
        {
            switch (prize.Type)
            {
                case AnyMonster: reward.roraz_list.Add(AddMonster(AnyMonsterOf(prize.Key / 10, prize.Key % 10, prize.Amount))); break;
                case AnyCard: reward.item_list.Add(AddItem(AnyCardOf(prize.Key), prize.Amount)); break;
                default: Give(reward, prize.Type, prize.Key, prize.Amount); break;
            }
        }
        return reward;
    }

    static Prize Draw(Prize[] prizes)
    {
        int left = Lots.Source.Next(prizes.Sum(prize => prize.Chance));
        foreach (var prize in prizes)
            if ((left -= prize.Chance) < 0) return prize;
        return prizes[^1];
    }

    /// <summary>Gives goods, monsters or items and writes them into the reply's reward.</summary>
    public void Give(ResReward reward, int type, int key, int amount)
    {
        if (GoodsOf(type) is not 0 and var goods) Add(goods, amount);
        switch (type)
        {
            case MAILBOX_ITEM_TYPE_COIN: reward.coin += amount; break;
            case MAILBOX_ITEM_TYPE_KOLVA: reward.kolva += amount; break;
            case MAILBOX_ITEM_TYPE_MANA: reward.manabit += amount; break;
            case MAILBOX_ITEM_TYPE_HART: reward.heart += amount; break;
            case MAILBOX_ITEM_TYPE_BANANA: reward.banana += amount; break;
            case MAILBOX_ITEM_TYPE_ALTAR_TICKET: reward.altar_ticket += amount; break;
            case MAILBOX_ITEM_TYPE_CROWD_COIN: reward.crowd_coin += amount; break;
            case MAILBOX_ITEM_TYPE_RORAZ:
                for (int i = 0; i < amount; i++) reward.roraz_list.Add(AddMonster(key));
                break;
            case MAILBOX_ITEM_TYPE_ITEM: reward.item_list.Add(AddItem(key, amount)); break;
            default: throw new Refusal(eResult.TableError);
        }
    }

    /// <summary>
    /// A creature drawn among those of this grade; 0 as rarity or attribute means any. A special one, and whoever comes
    /// nearly grown, is first of a kind that the player has never met, and then of those whom he has not got that far.
    /// Young unique ones are left to luck: so the eggs that end a week still bring news after a month.
    /// </summary>
    int AnyMonsterOf(int rarity, int attribute, int grade)
    {
        var choice = table_roraz.Data._list.FindAll(row =>
            row._grade == grade && (rarity == 0 || row._roraz_rarity == rarity) && (attribute == 0 || row._attribute == attribute));
        if (rarity == (int)ERorazRarity.Special || grade >= NearlyGrown)
        {
            var met = Read<Book>().List.Select(page => page.dic_key / 10).ToHashSet();
            if (choice.FindAll(row => !met.Contains(row._key / 10)) is [_, ..] strangers) choice = strangers;
            else if (choice.FindAll(row =>
                !Monsters.List.Exists(mine => IsAsFar(mine.roraz_key, row._key))) is [_, ..] further)
                choice = further;
        }
        return choice.Count > 0 ? choice[Lots.Source.Next(choice.Count)]._key : throw new Refusal(eResult.TableError);
    }

    /// <summary>The last digit of a creature's key is its grade.</summary>
    static bool IsAsFar(int mine, int other) => mine / 10 == other / 10 && mine >= other;

    static int AnyCardOf(int grade)
    {
        var choice = table_item.Data._list.FindAll(row => row._item_type is >= 11 and <= 18 && row._item_group == grade);
        return choice.Count > 0 ? choice[Lots.Source.Next(choice.Count)]._key : throw new Refusal(eResult.TableError);
    }
}
