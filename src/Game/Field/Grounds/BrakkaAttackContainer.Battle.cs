using QZO.TBL;

namespace Game;

// What a battle for a territory needs from the field, and its result.
public partial class BrakkaAttackContainer
{
    /// <summary>Sid of the tree or tower that the player is fighting for.</summary>
    public long battleTreeSid;
    /// <summary>The guard deck that was shown last.</summary>
    public AccountKingDeckVO? kingDeckVo;

    /// <summary>The guard deck of this zone; null if Diri's monsters guard it.</summary>
    public AccountKingDeckVO? Guards => ZoneOwner.Here.Seat > 0 ? kingDeckVo : null;

    /// <summary>Bonuses in the next battle from the decorations of a private area.</summary>
    public CBrakkaKingBuff battleBuffs = new();
    /// <summary>Bonuses in the next battle from territory decks.</summary>
    public CBrakkaKingBuff battleBrakkaDeckBuffs = new();
    public bool _isBattleWin;
    /// <summary>The zone in which the player last chose a deck, to fight or to guard.</summary>
    public (int X, int Y) battleZone;

    /// <summary>True if the player has beaten Diri here. Until they leave, they can take the free land.</summary>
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

    /// <summary>Estimates a battle for this zone between one of the player's decks and the guards.</summary>
    public EOdds OddsOf(CRorazDeckData mine, IEnumerable<CRorazData> guards)
    {
        var bonuses = new CBrakkaKingBuff();
        if (IsPrivateZone) AddDecorations(bonuses, ZoneOwner.Here.Sid);
        AddDecks(bonuses, mine);
        var ours = bonuses.decoBuffDict.Concat(bonuses.brakkaDeckBuffDict);
        var theirs = bonuses.oppDecoBuffDict.Concat(bonuses.oppBrakkaDeckBuffDict);
        return Strength.Odds(Strength.Points(mine.Members) + Strength.BonusPoints(ours),
            Strength.Points(guards) + Strength.BonusPoints(theirs));
    }

    /// <summary>Adds the bonuses of decorations. Each side only benefits from its own.</summary>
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

/// <summary>The bonuses of both sides in a battle for a territory: total values by the name of the buff.</summary>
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
