using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server;

sealed partial class Player
{
    // types in the reward table that stand for a random monster or option card
    const int RandomMonster = 20, RandomCard = 21;

    /// <summary>The selection type of a row that gives one of its entries. Others draw for each entry.</summary>
    const int SelectOne = 1;

    /// <summary>The grade from which random monsters are new ones, if possible.</summary>
    const int HighGrade = 5;

    /// <summary>Returns the goods key for the type of a reward, mail or cost; 0 for monsters and items.</summary>
    public static int GoodsKeyOfReward(int rewardType) => rewardType switch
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

    /// <summary>Gives the entries of a row of the reward table, and adds them to the reply's reward.</summary>
    /// <param name="reward">Null creates a new one.</param>
    public ResReward GiveReward(int key, ResReward? reward = null)
    {
        var row = TableManager.GetReward(key) ?? throw new RefusedException(eResult.TableError);
        reward ??= new();
        reward.result = eResult.Success;
        var entries = row.Entries();
        foreach (var entry in row._select_type == SelectOne
            ? [DrawEntry(entries)]
            : entries.Where(entry => ServerRandom.Source.Next(10000) < entry.Chance))
        {
            switch (entry.Type)
            {
                case RandomMonster: // the digits of the key are rarity and attribute, and the amount is the grade
                    reward.roraz_list.Add(AddMonster(DrawMonster(entry.Key / 10, entry.Key % 10, entry.Amount)));
                    break;
                case RandomCard: reward.item_list.Add(AddItem(DrawCard(entry.Key), entry.Amount)); break;
                default: AddToReward(reward, entry.Type, entry.Key, entry.Amount); break;
            }
        }
        return reward;
    }

    static RewardEntry DrawEntry(RewardEntry[] entries)
    {
        int roll = ServerRandom.Source.Next(entries.Sum(entry => entry.Chance));
        foreach (var entry in entries)
        {
            roll -= entry.Chance;
            if (roll < 0) return entry;
        }
        return entries[^1];
    }

    /// <summary>Gives goods, monsters or items, and adds them to the reply's reward.</summary>
    public void AddToReward(ResReward reward, int type, int key, int amount)
    {
        if (GoodsKeyOfReward(type) is not 0 and var goods) Add(goods, amount);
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
            default: throw new RefusedException(eResult.TableError);
        }
    }

    /// <summary>
    /// Draws a monster of this grade; 0 as rarity or attribute means any. Special ones and high grades are first drawn
    /// among monsters that the player has never had, then among those that they do not have in this grade or above.
    /// Unique ones of a low grade are left to chance, so that weekly eggs can still bring new ones after a month.
    /// </summary>
    int DrawMonster(int rarity, int attribute, int grade)
    {
        var choice = table_roraz.Data._list.FindAll(row =>
            row._grade == grade
                && (rarity == 0 || row._roraz_rarity == rarity)
                && (attribute == 0 || row._attribute == attribute));
        if (rarity == (int)ERorazRarity.Special || grade >= HighGrade)
        {
            var collected = Read<Book>().List.Select(page => page.dic_key / 10).ToHashSet();
            if (choice.FindAll(row => !collected.Contains(row._key / 10)) is [_, ..] newKinds) choice = newKinds;
            else if (choice.FindAll(row =>
                !Monsters.List.Exists(mine => IsAtLeast(mine.roraz_key, row._key))) is [_, ..] higherGrades)
                choice = higherGrades;
        }
        RefusedException.ThrowIf(choice.Count == 0, eResult.TableError);
        return choice[ServerRandom.Source.Next(choice.Count)]._key;
    }

    /// <summary>True if mine is the same kind in at least that grade, which is the last digit of a key.</summary>
    static bool IsAtLeast(int mine, int other) => mine / 10 == other / 10 && mine >= other;

    static int DrawCard(int grade)
    {
        // the group of a card is its grade
        var choice = table_item.Data._list.FindAll(row =>
            CommonUtil.GetItemCategory(row._item_type) == EItemCategory.Card && row._item_group == grade);
        RefusedException.ThrowIf(choice.Count == 0, eResult.TableError);
        return choice[ServerRandom.Source.Next(choice.Count)]._key;
    }
}
