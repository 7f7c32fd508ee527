namespace Game;

/// <summary>Account data that exists for every player.</summary>
public class CAccount
{
    const int GradeKeyStep = 10000;

    public bool IsAdmin;
    public EPlayerType ePlayerType = EPlayerType.MAX;
    public string strNickname = "";
    /// <summary>The player's rank at the altar; 0 without altar points.</summary>
    public int nAltarRanking;
    public int nDailyRanking, nAbsoluteRank, nBrakkaKingRank;
    public int nLevel, nAltarPoint;
    public EAltarGrade eAltarGrade;
    public int nDailyPoint;
    /// <summary>Maximum MP of this player's side in battle, and its regeneration.</summary>
    public int nMaxMP, nMPRecovery;
    public int nCroudCurSeason, nCroudRanking, nCroudPrevRanking, nCroudPoint, nCroudMaxPoint, nCroudPrevPoint;
    public int nCroudGameCount;
    public int nBrakkaRankGamePoint;

    /// <summary>Sets the points, and the grade by the key of its table row.</summary>
    public void SetAltarPoint(int point, int altarKey)
    {
        nAltarPoint = point;
        eAltarGrade = altarKey == 0 ? EAltarGrade.Bronze : (EAltarGrade)(altarKey / GradeKeyStep);
    }

    /// <summary>
    /// Sets the points and the best grade that they reach. This may be Grandmaster, although that also depends on the
    /// other players.
    /// </summary>
    public void SetAltarPoint(int point)
    {
        nAltarPoint = point;
        eAltarGrade = EAltarGrade.Grandmaster;
        while (eAltarGrade < EAltarGrade.Bronze && !IsReached(eAltarGrade)) eAltarGrade++;

        bool IsReached(EAltarGrade grade) =>
            TableManager.GetAltarGrade((int)grade * GradeKeyStep)?._min_point <= point;
    }

    /// <summary>
    /// Sets the points and the grade. Grandmaster begins at <paramref name="grandPoint"/>, which depends on the best
    /// players.
    /// </summary>
    public void SetAltarPointWithGrandPoint(long grandPoint, int point)
    {
        SetAltarPoint(point);
        if (eAltarGrade is EAltarGrade.Grandmaster or EAltarGrade.Master)
            eAltarGrade = point >= grandPoint ? EAltarGrade.Grandmaster : EAltarGrade.Master;
    }

    /// <summary>Sets the points and a grade of at most Master, for lists that do not say who is Grandmaster.</summary>
    protected void SetAltarPointUpToMaster(int point) => SetAltarPointWithGrandPoint(long.MaxValue, point);

    public void SetGrandMaster() => eAltarGrade = EAltarGrade.Grandmaster;

    /// <param name="addMP">The MP that the monsters of the deck add.</param>
    public void InitMP(int addMP, int addRecovery)
    {
        if (SystemValues.MaxSP.Row is null) return;
        nMaxMP = SystemValues.MaxSP + addMP;
        nMPRecovery = SystemValues.SPRegeneration + addRecovery;
    }
}
