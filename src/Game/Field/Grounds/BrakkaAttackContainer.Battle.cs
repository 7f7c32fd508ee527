using QZO.TBL;

namespace Game;

// What the field hands to a battle for a territory, and what it hears back.
public partial class BrakkaAttackContainer
{
    /// <summary>The guardian tree that is challenged, and the guards that were shown last.</summary>
    public long battleTreeSid;
    public AccountKingDeckVO? kingDeckVo;

    /// <summary>Those of this zone; null when they are Diri's.</summary>
    public AccountKingDeckVO? Guards => ZoneOwner.Here.Seat > 0 ? kingDeckVo : null;

    /// <summary>From the decorations of a private area, and from the territory decks.</summary>
    public CBrakkaKingBuff battleBuffs = new(), battleBrakkaDeckBuffs = new();
    public bool _isBattleWin;
    /// <summary>Where the player has last chosen a deck, to fight or to guard.</summary>
    public (int X, int Y) battleZone;

    /// <summary>The player has beaten Diri here, and may take the free land for as long as they stay.</summary>
    public bool isDiriBattleWin;

    public void BattleBuffCalculation()
    {
        battleBuffs = new();
        AddDecorations(battleBuffs, DataManager.Instance.GetMatchPlayer()?.nSid ?? 0);
    }

    public void BattleBrakkaDeckBuffCalculation()
    {
        battleBrakkaDeckBuffs = new();
        if (DataManager.Instance.GetBrakkaDeck() is { } mine) AddDecks(battleBrakkaDeckBuffs, mine);
    }

    /// <summary>What to expect of a fight for this zone with one of the player's decks.</summary>
    public EOdds OddsOf(CRorazDeckData mine, IEnumerable<CRorazData> guards)
    {
        var bonuses = new CBrakkaKingBuff();
        if (IsPrivateZone) AddDecorations(bonuses, ZoneOwner.Here.Sid);
        AddDecks(bonuses, mine);
        var ours = bonuses.decoBuffDict.Concat(bonuses.brakkaDeckBuffDict);
        var theirs = bonuses.oppDecoBuffDict.Concat(bonuses.oppBrakkaDeckBuffDict);
        return Strength.Odds(Strength.Points(mine.Members) + Strength.PointsOf(ours),
            Strength.Points(guards) + Strength.PointsOf(theirs));
    }

    /// <summary>Each side gains by its own decorations; those of others count for nobody.</summary>
    void AddDecorations(CBrakkaKingBuff bonuses, long rival)
    {
        long me = DataManager.Instance.GetAccount().nSid;
        foreach (var one in zoneObjList.Where(static one => one.deploy_type == ZoneObjects.Decoration))
            if (one.account_sid == me) bonuses.AddDecoKey_Mine(one.deploy_key);
            else if (one.account_sid == rival) bonuses.AddDecoKey_Opp(one.deploy_key);
    }

    void AddDecks(CBrakkaKingBuff bonuses, CRorazDeckData mine)
    {
        bonuses.AddBrakkaDeckKey_Mine(mine.nKey);
        if (Guards is { } theirs) bonuses.AddBrakkaDeckKey_Opp(theirs.kingdeck_key);
    }
}

/// <summary>The bonuses of both sides in a battle for a territory: summed values by the name of a buff.</summary>
public sealed class CBrakkaKingBuff
{
    public readonly Dictionary<string, int> decoBuffDict = [], oppDecoBuffDict = [], brakkaDeckBuffDict = [];
    public readonly Dictionary<string, int> oppBrakkaDeckBuffDict = [];

    public void AddDecoKey_Mine(int decoKey) => AddDeco(decoBuffDict, decoKey);
    public void AddDecoKey_Opp(int decoKey) => AddDeco(oppDecoBuffDict, decoKey);
    public void AddBrakkaDeckKey_Mine(int brakkaDeckKey) => AddDeck(brakkaDeckBuffDict, brakkaDeckKey);
    public void AddBrakkaDeckKey_Opp(int brakkaDeckKey) => AddDeck(oppBrakkaDeckBuffDict, brakkaDeckKey);

    static void AddDeco(Dictionary<string, int> sums, int key)
    {
        if (table_decoopt.Data.GetItem(key) is { } row) Add(sums, row._use_key_1, row._use_value_1);
    }

    static void AddDeck(Dictionary<string, int> sums, int key)
    {
        if (table_deckshop.Data.GetItem(key) is { } row && row.HasBonus())
            Add(sums, row._deck_opt, row._deck_opt_value);
    }

    static void Add(Dictionary<string, int> sums, string buff, int value)
    {
        if (buff is not ("" or "0")) sums[buff] = sums.GetValueOrDefault(buff) + value;
    }
}
