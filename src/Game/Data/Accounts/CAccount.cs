using QZO.TBL;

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
    public int nCroudCurSeason, nCroudRanking, nCroudPrevRanking, nCroudPoint, nCroudMaxPoint, nCroudPrevPoint, nCroudGameCount;
    public int nBrakkaRankGamePoint;

    /// <summary>Takes the grade from the key of its table row.</summary>
    public void SetAltarPoint(int nPoint, int nAltarKey)
    {
        nAltarPoint = nPoint;
        eAltarGrade = nAltarKey == 0 ? EAltarGrade.Bronze : (EAltarGrade)(nAltarKey / GradeKeyStep);
    }

    /// <summary>Takes the best grade that the points reach. There a player is Grandmaster without being compared with others.</summary>
    public void SetAltarPoint(int nPoint)
    {
        nAltarPoint = nPoint;
        eAltarGrade = EAltarGrade.Grandmaster;
        while (eAltarGrade < EAltarGrade.Bronze && !(TableManager.GetAltarGrade((int)eAltarGrade * GradeKeyStep)?._min_point <= nPoint))
            eAltarGrade++;
    }

    /// <summary>Masters are Grandmasters from the points on that the best players have.</summary>
    public void SetAltarPointWithGrandPoint(long nGrandPoint, int nPoint)
    {
        SetAltarPoint(nPoint);
        if (eAltarGrade is EAltarGrade.Grandmaster or EAltarGrade.Master)
            eAltarGrade = nPoint >= nGrandPoint ? EAltarGrade.Grandmaster : EAltarGrade.Master;
    }

    /// <summary>For lists that do not tell who is Grandmaster.</summary>
    protected void SetAltarPointUpToMaster(int nPoint) => SetAltarPointWithGrandPoint(long.MaxValue, nPoint);

    public void SetGrandMaster() => eAltarGrade = EAltarGrade.Grandmaster;

    /// <param name="nAddMP">What the monsters of the deck add.</param>
    public void InitMP(int nAddMP, int nAddRecovery)
    {
        if (SystemValues.MaxSP.Row is null) return;
        nMaxMP = SystemValues.MaxSP + nAddMP;
        nMPRecovery = SystemValues.SPRegeneration + nAddRecovery;
    }
}
