using Game;
using static Game.AccountGoodsVO;

namespace Server;

/// <summary>
/// A player's counters by the keys of <see cref="AccountGoodsVO"/>, and since when the next unit grows of those that
/// are not full.
/// </summary>
[Stored("purse")]
sealed class Purse
{
    public Dictionary<int, long> Counts = [];
    public Dictionary<int, DateTime> Growing = [];

    /// <summary>Ends of the boosts.</summary>
    public Dictionary<int, DateTime> Boosts = [];
}

/// <summary>Counters that begin at 0 each day.</summary>
[Stored("purse-day")]
sealed class DayPurse : Daily
{
    public Dictionary<int, long> Counts = [];
}

sealed partial class Player
{
    const int MostTickets = 10, MostStamina = 10;

    static readonly int[] shown =
    [
        GOODS_TYPE_COIN, GOODS_TYPE_KOLVA, GOODS_TYPE_BANANA, GOODS_TYPE_HART, GOODS_TYPE_MANABIT, GOODS_TYPE_CROWD_COIN,
        GOODS_TYPE_SHOPITEM_REFRESH_TIME, GOODS_TYPE_BANANA_REFRESH_TIME,
        GOODS_TYPE_ATTACK_STARTED, GOODS_TYPE_ATTACK_MILEAGE, GOODS_TYPE_ATTACK_STAMINA,
        GOODS_TYPE_ALTAR_TICKET, GOODS_TYPE_ALTAR_POINT, GOODS_TYPE_ALTAR_WIN_CNT, GOODS_TYPE_ALTAR_FIND_COUNT,
        GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT,
        GOODS_TYPE_BOOSTER_EXP, GOODS_TYPE_BOOSTER_MAKING, GOODS_TYPE_BOOSTER_BANANA, GOODS_TYPE_BOOSTER_ALTAR, GOODS_TYPE_BOOSTER_BATTLE,
    ];

    static bool IsDaily(int goods) =>
        goods is GOODS_TYPE_SHOPITEM_REFRESH_TIME or GOODS_TYPE_BANANA_REFRESH_TIME or GOODS_TYPE_DAILY_RANKING_POINT;

    static bool Grows(int goods) => goods is GOODS_TYPE_BANANA or GOODS_TYPE_ALTAR_TICKET or GOODS_TYPE_ATTACK_STAMINA;

    /// <summary>The counter of goods in which prices are named.</summary>
    public static int Counter(EGoodsType goods) => goods switch
    {
        EGoodsType.Coin => GOODS_TYPE_COIN,
        EGoodsType.Kolva => GOODS_TYPE_KOLVA,
        EGoodsType.Banana => GOODS_TYPE_BANANA,
        EGoodsType.Heart => GOODS_TYPE_HART,
        EGoodsType.ManaPiece => GOODS_TYPE_MANABIT,
        EGoodsType.CroudCoin => GOODS_TYPE_CROWD_COIN,
        _ => throw new Refusal(eResult.TableError),
    };

    Dictionary<int, long> Counts(int goods) => IsDaily(goods) ? Daily<DayPurse>().Counts : Own<Purse>().Counts;

    public long Count(int goods)
    {
        if (Grows(goods)) Grow(goods);
        return Counts(goods).GetValueOrDefault(goods);
    }

    /// <summary>How far goods grow by themselves; 0 where there is no limit.</summary>
    public long Most(int goods) => goods switch
    {
        GOODS_TYPE_BANANA => TableManager.GetAccountLevel(Read<Profile>().Level)?._banana_max ?? 0,
        GOODS_TYPE_ALTAR_TICKET => MostTickets,
        GOODS_TYPE_ATTACK_STAMINA => MostStamina,
        _ => 0,
    };

    /// <summary>Something was paid or earned, which the client must learn.</summary>
    public bool HasTraded { get; private set; }

    /// <summary>Adds goods, or takes them when negative. Nothing falls below 0 or beyond what the game can count.</summary>
    public void Add(int goods, long amount)
    {
        HasTraded = true;
        Counts(goods)[goods] = Math.Clamp(Count(goods) + amount, 0, int.MaxValue);
        if (Grows(goods)) Grow(goods);
    }

    public void Set(int goods, long count) => Add(goods, count - Count(goods));

    /// <summary>Fills goods that grow by themselves.</summary>
    public void Fill(int goods) => Add(goods, Math.Max(0, Most(goods) - Count(goods)));

    public void Pay(int goods, long price)
    {
        if (price < 0 || Count(goods) < price) throw new Refusal(goods switch
        {
            GOODS_TYPE_COIN => eResult.NotEnoughCoin,
            GOODS_TYPE_KOLVA => eResult.NotEnoughKolva,
            GOODS_TYPE_BANANA => eResult.NotEnoughBanana,
            GOODS_TYPE_HART => eResult.NotEnoughHeart,
            GOODS_TYPE_MANABIT => eResult.NotEnoughManabit,
            GOODS_TYPE_CROWD_COIN => eResult.CrowdNotEnoughCoin,
            GOODS_TYPE_ALTAR_TICKET => eResult.NotExistTicket,
            _ => eResult.Failed,
        });
        Add(goods, -price);
    }

    /// <summary>Since when the next unit grows.</summary>
    public string GrowsSince(int goods)
    {
        Grow(goods);
        return Text(Own<Purse>().Growing.GetValueOrDefault(goods, now));
    }

    /// <summary>
    /// The seconds in which a unit grows, and the boost in which it takes half of them. The client also obeys events
    /// that change these seconds: whoever sends one has to reckon with it here, or its clock lies.
    /// </summary>
    static (int Seconds, int Boost) Growth(int goods) => goods switch
    {
        GOODS_TYPE_BANANA => (SystemValues.BananaInterval / 100, GOODS_TYPE_BOOSTER_BANANA),
        GOODS_TYPE_ALTAR_TICKET => (SystemValues.AltarTicketInterval / 100, GOODS_TYPE_BOOSTER_ALTAR),
        _ => (SystemValues.StaminaMinutes * 60, 0),
    };

    /// <summary>Adds the units that grew since the last look.</summary>
    void Grow(int goods)
    {
        var purse = Own<Purse>();
        var (seconds, boost) = Growth(goods);
        long missing = Most(goods) - purse.Counts.GetValueOrDefault(goods);
        if (missing <= 0 || seconds <= 0) purse.Growing.Remove(goods);
        else if (!purse.Growing.TryAdd(goods, now))
        {
            purse.Growing[goods] = Earlier(purse.Growing[goods], now);
            if (purse.Boosts.TryGetValue(boost, out var end) && end <= now)
            {
                ChangePace(goods, end, 2);
                purse.Boosts.Remove(boost);
            }
            int pace = IsBoosted(boost) ? 2 : 1;
            var passed = (now - purse.Growing[goods]).TotalSeconds * pace;
            var units = Math.Min(missing, (long)passed / seconds);
            if (units <= 0) return;
            purse.Counts[goods] = purse.Counts.GetValueOrDefault(goods) + units;
            if (units == missing) purse.Growing.Remove(goods);
            else purse.Growing[goods] = now.AddSeconds((units * seconds - passed) / pace);
        }
    }

    /// <summary>
    /// A boost begins or ends. What has grown of the next unit stays grown, so its beginning is reckoned anew.
    /// </summary>
    void ChangePace(int goods, DateTime moment, double times)
    {
        var growing = Own<Purse>().Growing;
        if (growing.TryGetValue(goods, out var since) && since < moment)
            growing[goods] = moment - (moment - since) * times;
    }

    public bool IsBoosted(int boost) => Own<Purse>().Boosts.GetValueOrDefault(boost) > now;

    public int BoostSeconds(int boost) => IsBoosted(boost) ? (int)(Own<Purse>().Boosts[boost] - now).TotalSeconds : 0;

    /// <summary>Begins a boost or prolongs it.</summary>
    public void Boost(int boost, TimeSpan time)
    {
        foreach (int goods in shown.Where(goods => Grows(goods) && Growth(goods).Boost == boost))
        {
            Grow(goods);
            if (!IsBoosted(boost)) ChangePace(goods, now, 0.5);
        }
        var boosts = Own<Purse>().Boosts;
        boosts[boost] = (IsBoosted(boost) ? boosts[boost] : now) + time;
    }

    public List<AccountGoodsVO> AllGoods() => [.. shown.Select(goods => new AccountGoodsVO
    {
        account_sid = Sid,
        goods_item_key = goods,
        goods_item_count = IsBoost(goods) ? IsBoosted(goods) ? 1 : 0 : Count(goods),
        goods_item_max_count = IsBoost(goods) ? WallClock(Own<Purse>().Boosts.GetValueOrDefault(goods)) : Most(goods),
    })];

    static bool IsBoost(int goods) => goods is >= GOODS_TYPE_BOOSTER_EXP and <= GOODS_TYPE_BOOSTER_BATTLE;

    /// <summary>Milliseconds since 1970 on the clock that the server's time texts show.</summary>
    static long WallClock(DateTime time) => time == default ? 0 : (long)(time - DateTime.UnixEpoch).TotalMilliseconds;
}
