using Game;
using static Game.AccountGoodsVO;

namespace Server;

/// <summary>
/// A player's goods, by the keys of <see cref="AccountGoodsVO"/>. For regenerating ones that are not full, Growing has
/// the time since when the next unit regenerates.
/// </summary>
[Stored("purse")]
sealed class Purse
{
    public Dictionary<int, long> Counts = [];
    public Dictionary<int, DateTime> Growing = [];

    /// <summary>When each boost ends.</summary>
    public Dictionary<int, DateTime> Boosts = [];
}

/// <summary>Goods that start at 0 every day.</summary>
[Stored("purse-day")]
sealed class DayPurse : Daily
{
    public Dictionary<int, long> Counts = [];
}

sealed partial class Player
{
    const int MaxTickets = 10, MaxStamina = 10;

    /// <summary>The goods that the client is told about.</summary>
    static readonly int[] sentGoods =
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

    static bool Regenerates(int goods) =>
        goods is GOODS_TYPE_BANANA or GOODS_TYPE_ALTAR_TICKET or GOODS_TYPE_ATTACK_STAMINA;

    /// <summary>Returns the key in <see cref="AccountGoodsVO"/> for the goods of a price.</summary>
    public static int GoodsKey(EGoodsType goods) => goods switch
    {
        EGoodsType.Coin => GOODS_TYPE_COIN,
        EGoodsType.Kolva => GOODS_TYPE_KOLVA,
        EGoodsType.Banana => GOODS_TYPE_BANANA,
        EGoodsType.Heart => GOODS_TYPE_HART,
        EGoodsType.ManaPiece => GOODS_TYPE_MANABIT,
        EGoodsType.CroudCoin => GOODS_TYPE_CROWD_COIN,
        _ => throw new RefusedException(eResult.TableError),
    };

    Dictionary<int, long> PurseFor(int goods) => IsDaily(goods) ? EditDaily<DayPurse>().Counts : Edit<Purse>().Counts;

    public long Count(int goods)
    {
        if (Regenerates(goods)) Regenerate(goods);
        return PurseFor(goods).GetValueOrDefault(goods);
    }

    /// <summary>The amount up to which goods regenerate; 0 for those that do not.</summary>
    public long MaxOf(int goods) => goods switch
    {
        GOODS_TYPE_BANANA => TableManager.GetAccountLevel(Read<Profile>().Level)?._banana_max ?? 0,
        GOODS_TYPE_ALTAR_TICKET => MaxTickets,
        GOODS_TYPE_ATTACK_STAMINA => MaxStamina,
        _ => 0,
    };

    /// <summary>True if goods have changed, so that the reply must include them.</summary>
    public bool HasChangedGoods { get; private set; }

    /// <summary>Adds goods, or removes them if negative. The total stays between 0 and int.MaxValue.</summary>
    public void Add(int goods, long amount)
    {
        HasChangedGoods = true;
        PurseFor(goods)[goods] = Math.Clamp(Count(goods) + amount, 0, int.MaxValue);
        if (Regenerates(goods)) Regenerate(goods); // starts or ends the regeneration
    }

    public void Set(int goods, long count) => Add(goods, count - Count(goods));

    /// <summary>Fills regenerating goods up to their maximum.</summary>
    public void Fill(int goods) => Add(goods, Math.Max(0, MaxOf(goods) - Count(goods)));

    public void Pay(int goods, long price)
    {
        if (price < 0 || Count(goods) < price) throw new RefusedException(goods switch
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

    /// <summary>The time since when the next unit regenerates, as text for the client.</summary>
    public string RegenerationStart(int goods)
    {
        Regenerate(goods);
        var start = Edit<Purse>().Growing.GetValueOrDefault(goods, now);
        // the client gets whole seconds: rounded down, it would count the next unit as already there
        return FormatTime(Earlier(start.AddSeconds(1).AddTicks(-1), now));
    }

    /// <summary>
    /// The seconds in which a unit regenerates, and the boost that halves them. The client also supports events that
    /// change these seconds: if you ever send one, change them here too, otherwise the client shows wrong times.
    /// </summary>
    static (int Seconds, int Boost) Regeneration(int goods) => goods switch
    {
        GOODS_TYPE_BANANA => (SystemValues.BananaInterval / 100, GOODS_TYPE_BOOSTER_BANANA),
        GOODS_TYPE_ALTAR_TICKET => (SystemValues.AltarTicketInterval / 100, GOODS_TYPE_BOOSTER_ALTAR),
        _ => (SystemValues.MinutesPerWater * 60, 0),
    };

    /// <summary>Adds the units that have regenerated since the last call.</summary>
    void Regenerate(int goods)
    {
        var purse = Edit<Purse>();
        var (seconds, boost) = Regeneration(goods);
        long missing = MaxOf(goods) - purse.Counts.GetValueOrDefault(goods);
        if (missing <= 0 || seconds <= 0) purse.Growing.Remove(goods);
        else if (!purse.Growing.TryAdd(goods, now))
        {
            purse.Growing[goods] = Earlier(purse.Growing[goods], now);
            if (purse.Boosts.TryGetValue(boost, out var end) && end <= now)
            {
                KeepProgress(goods, end, 2);
                purse.Boosts.Remove(boost);
            }
            int speed = IsBoosted(boost) ? 2 : 1;
            var elapsed = (now - purse.Growing[goods]).TotalSeconds * speed;
            var units = Math.Min(missing, (long)elapsed / seconds);
            if (units <= 0) return;
            purse.Counts[goods] = purse.Counts.GetValueOrDefault(goods) + units;
            if (units == missing) purse.Growing.Remove(goods);
            else purse.Growing[goods] = now.AddSeconds((units * seconds - elapsed) / speed);
        }
    }

    /// <summary>Moves the start of the next unit when a boost begins or ends, so that its progress is kept.</summary>
    /// <param name="factor">How many times as long the same progress takes from now on.</param>
    void KeepProgress(int goods, DateTime changeTime, double factor)
    {
        var growing = Edit<Purse>().Growing;
        if (growing.TryGetValue(goods, out var since) && since < changeTime)
            growing[goods] = changeTime - (changeTime - since) * factor;
    }

    public bool IsBoosted(int boost) => Edit<Purse>().Boosts.GetValueOrDefault(boost) > now;

    public int BoostSeconds(int boost) => IsBoosted(boost) ? (int)(Edit<Purse>().Boosts[boost] - now).TotalSeconds : 0;

    /// <summary>Starts a boost, or extends it.</summary>
    public void Boost(int boost, TimeSpan time)
    {
        foreach (int goods in sentGoods.Where(goods => Regenerates(goods) && Regeneration(goods).Boost == boost))
        {
            Regenerate(goods);
            if (!IsBoosted(boost)) KeepProgress(goods, now, 0.5);
        }
        var boosts = Edit<Purse>().Boosts;
        boosts[boost] = (IsBoosted(boost) ? boosts[boost] : now) + time;
    }

    /// <summary>
    /// Returns all goods for the client. A boost counts 1 while it is active, and has its end in place of a maximum.
    /// </summary>
    public List<AccountGoodsVO> AllGoods() => [.. sentGoods.Select(goods => new AccountGoodsVO
    {
        account_sid = Sid,
        goods_item_key = goods,
        goods_item_count = IsBoost(goods) ? IsBoosted(goods) ? 1 : 0 : Count(goods),
        goods_item_max_count = IsBoost(goods)
            ? ToLocalMilliseconds(Edit<Purse>().Boosts.GetValueOrDefault(goods))
            : MaxOf(goods),
    })];

    static bool IsBoost(int goods) => goods is >= GOODS_TYPE_BOOSTER_EXP and <= GOODS_TYPE_BOOSTER_BATTLE;

    /// <summary>Milliseconds since 1970 in the server's own time zone, like the times that it sends as text.</summary>
    static long ToLocalMilliseconds(DateTime time) =>
        time == default ? 0 : (long)(time - DateTime.UnixEpoch).TotalMilliseconds;
}
