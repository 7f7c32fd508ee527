namespace Game;

/// <summary>Another player: an opponent, a friend, a helper or a name in a ranking.</summary>
public class CUserAccount : CAccount
{
    const int DailyRanking = ReqRankingList.RANKING_TYPE_DAILY, AltarRanking = ReqRankingList.RANKING_TYPE_ALTAR;

    public long nSid;
    /// <summary>The reward for beating this player, or the reward of their rank.</summary>
    public int nGetManaPiece, nGetCoin, nGetPoint;
    /// <summary>The cost of a defeat for a player who can pay it.</summary>
    public int nLoseManaPiece, nLoseCoin, nLosePoint;
    public bool bOnline;
    /// <summary>True if the server controls this opponent.</summary>
    public bool bAIBot;
    /// <summary>True if the player has paid for a rematch against this opponent at the altar.</summary>
    public bool bPaidFor;
    public string strConnectTime = "";
    /// <summary>True if this player offers help without being a friend.</summary>
    public bool bHelper;
    /// <summary>Not used.</summary>
    public bool bRequest;
    /// <summary>True if the automatic skill order starts again after its last skill.</summary>
    public bool bOrderRepeat;
    /// <summary>The monster that represents this player, and whether all of its data is known.</summary>
    public CRorazData? cAgentRoraz;
    public bool bAgentInfo;
    /// <summary>The deck; an empty slot is a monster without a key.</summary>
    public readonly List<CRorazData> listRoraz = [];
    /// <summary>The position of each slot in the automatic skill order.</summary>
    public readonly List<int> listSkillOrder = [];
    public readonly List<SDeckSetEffect> listSetDeckEffect = [];

    public CUserAccount() { }

    public CUserAccount(RankingVO vo, int rankType)
    {
        SetOpponent(vo.sid, vo.avatar_key, vo.account_level, vo.account_name);
        nGetManaPiece = (int)vo.mana;
        nGetCoin = (int)vo.coin;
        if (rankType == AltarRanking)
        {
            nAltarRanking = (int)vo.ranking;
            SetAltarPointUpToMaster((int)vo.point);
        }
        else if (rankType == DailyRanking)
        {
            nDailyRanking = (int)vo.ranking;
            nDailyPoint = (int)vo.point;
        }
    }

    public CUserAccount(AccountFriendVO vo)
    {
        SetOpponent(vo.friend_account_sid, vo.avatar_key, vo.account_level, vo.account_name);
        strConnectTime = vo.account_last_login_date;
        if (vo.roraz_inven_sid != 0 && new CRorazData(vo.roraz_key, vo.roraz_inven_sid) is { m_nKey: not 0 } agent)
        {
            agent.SetAwakeningLevel(vo.awakening);
            cAgentRoraz = agent;
        }
        SetAltarPointWithGrandPoint(DataManager.Instance.GRAND_MASTER_POINT, vo.altar_point);
    }

    public CUserAccount(AccountCrowdMatchVO vo)
    {
        nSid = vo.sid;
        nLevel = vo.account_level;
        strNickname = vo.account_name;
        nCroudCurSeason = vo.season_id;
        nCroudPoint = vo.crowd_gamePoint;
        nCroudRanking = vo.ranking;
    }

    public void SetOpponent(long sid, int avatarKey, int level, string nickname)
    {
        this.nSid = sid;
        this.nLevel = level;
        this.strNickname = nickname;
        ePlayerType = (EPlayerType)avatarKey;
    }

    public void SetOpponent(ResAltarFindOpponent opponent)
    {
        bool nameless = opponent.bot && opponent.account_name == "";
        SetOpponent(opponent.sid, opponent.account_character, opponent.account_level,
            nameless ? TableManager.GetString((int)opponent.nick_name_sid) : opponent.account_name);
        nGetManaPiece = (int)opponent.mana_bit;
        nGetCoin = (int)opponent.coin;
        nLoseManaPiece = (int)opponent.lost_mana;
        nLoseCoin = (int)opponent.lost_coin;
        nGetPoint = (int)opponent.won_point;
        nLosePoint = (int)opponent.lost_point;
        bAIBot = opponent.bot;
        bPaidFor = opponent.is_paid_for;
        bOnline = !opponent.offline && !bAIBot;
        SetAltarPoint((int)opponent.alter_point, opponent.rankingPvpAltarKey);
        if (bAIBot) SetMatchRorazAI(opponent.aiRoraz);
        else SetDeck(opponent.roraz);
        bOrderRepeat = !bAIBot && opponent.roraz is [{ repeat: true }, ..];
    }

    // ---- the deck

    /// <summary>Adds a monster to the deck. One that the tables do not know is left out.</summary>
    public void SetRoraz(AccountInventoryRorazVO vo)
    {
        var roraz = new CRorazData();
        if (vo.roraz_key != 0)
        {
            roraz = new(vo.roraz_key, 0);
            if (roraz.m_nKey == 0) return;
            roraz.Update(vo);
            roraz.SetLocked(false);
        }
        listRoraz.Add(roraz);
        listSkillOrder.Add(vo.skill_order);
    }

    public void SetDeck(AccountDeckRorazVO vo)
    {
        SetDeck([vo.voRoraz1, vo.voRoraz2, vo.voRoraz3, vo.voRoraz4]);
        listSkillOrder.Clear(); // the monsters' own orders are those of another deck
        listSkillOrder.AddRange([vo.skill_order1, vo.skill_order2, vo.skill_order3, vo.skill_order4]);
        bOrderRepeat = vo.repeat;
    }

    public void SetDeck(List<AccountInventoryRorazVO> listVO)
    {
        listRoraz.Clear();
        listSkillOrder.Clear();
        foreach (var vo in listVO) SetRoraz(vo);
        InitMP();
    }

    /// <summary>Calls back once this player's deck is known. Requests it from the server if necessary.</summary>
    /// <param name="ranking">The ranking in which the player was found.</param>
    public void LoadDeck(Engine.Component asker, Action callback, int ranking = AltarRanking)
    {
        if (listRoraz.Count > 0) callback();
        else
            NetManager.Instance.RequestRankingSlotDeck(ranking, nSid).Then(asker, reply =>
            {
                if (reply.data.deck_vo is { } deck) SetDeck(deck);
                callback();
            });
    }

    /// <summary>Sets the deck of a bot, which has neither empty slots nor a skill order.</summary>
    public void SetMatchRorazAI(List<AiRorazVO> listAI)
    {
        listRoraz.Clear();
        listSkillOrder.Clear();
        foreach (var vo in listAI)
        {
            if (new CRorazData(vo.roraz_key, 0) is not { m_nKey: not 0 } roraz) continue;
            roraz.Update(vo);
            listRoraz.Add(roraz);
        }
        InitMP();
    }

    /// <summary>Calculates the player's MP, including what the monsters of the deck add.</summary>
    public void InitMP() =>
        InitMP(listRoraz.Sum(static one => one.m_nAddMP), listRoraz.Sum(static one => one.m_nRecoveryMP));

    public void SetAgentInfo(CRorazData roraz)
    {
        cAgentRoraz = roraz;
        bAgentInfo = true;
    }

    public void SetDeckEffect(ERorazDeckType deckType) => SDeckSetEffect.Find(listRoraz, deckType, listSetDeckEffect);

    /// <summary>Finds the set effects of a territory deck, for which no set is excluded.</summary>
    public void SetDeckEffect() => SetDeckEffect(ERorazDeckType.MAX);
}
