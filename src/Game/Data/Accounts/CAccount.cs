namespace Game;

/// <summary>What every player has.</summary>
public class CAccount
{
    const int GradeKeyStep = 10000;

    public bool IsAdmin;
    public EPlayerType ePlayerType = EPlayerType.MAX;
    public string strNickname = "";
    /// <summary>0 for a player without altar points.</summary>
    public int nAltarRanking;
    public int nDailyRanking, nAbsoluteRank, nBrakkaKingRank;
    public int nLevel, nAltarPoint;
    public EAltarGrade eAltarGrade;
    public int nDailyPoint;
    /// <summary>What this player's side has and regains in battle.</summary>
    public int nMaxMP, nMPRecovery;
    public int nCroudCurSeason, nCroudRanking, nCroudPrevRanking, nCroudPoint, nCroudMaxPoint, nCroudPrevPoint;
    public int nCroudGameCount;
    public int nBrakkaRankGamePoint;

    /// <summary>Takes the grade from the key of its table row.</summary>
    public void SetAltarPoint(int point, int altarKey)
    {
        nAltarPoint = point;
        eAltarGrade = altarKey == 0 ? EAltarGrade.Bronze : (EAltarGrade)(altarKey / GradeKeyStep);
    }

    /// <summary>Takes the best grade that the points reach. There a player is Grandmaster without being compared with others.</summary>
    public void SetAltarPoint(int point)
    {
        nAltarPoint = point;
        eAltarGrade = EAltarGrade.Grandmaster;
        while (eAltarGrade < EAltarGrade.Bronze && !(TableManager.GetAltarGrade((int)eAltarGrade * GradeKeyStep)?._min_point <= point))
            eAltarGrade++;
    }

    /// <summary>Masters are Grandmasters from the points on that the best players have.</summary>
    public void SetAltarPointWithGrandPoint(long grandPoint, int point)
    {
        SetAltarPoint(point);
        if (eAltarGrade is EAltarGrade.Grandmaster or EAltarGrade.Master)
            eAltarGrade = point >= grandPoint ? EAltarGrade.Grandmaster : EAltarGrade.Master;
    }

    /// <summary>For lists that do not tell who is Grandmaster.</summary>
    protected void SetAltarPointUpToMaster(int point) => SetAltarPointWithGrandPoint(long.MaxValue, point);

    public void SetGrandMaster() => eAltarGrade = EAltarGrade.Grandmaster;

    /// <param name="addMP">What the monsters of the deck add.</param>
    public void InitMP(int addMP, int addRecovery)
    {
        if (SystemValues.MaxSP.Row is null) return;
        nMaxMP = SystemValues.MaxSP + addMP;
        nMPRecovery = SystemValues.SPRegeneration + addRecovery;
    }
}
