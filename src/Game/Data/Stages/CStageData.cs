/*
 * Describes a stage as plain data that other code reads, with eDataType telling an adventure stage
 * from a maha clan.
 */
namespace Game;

/// <summary>One adventure stage, or one maha clan at one difficulty, with its waves of enemies.</summary>
public class CStageData
{
    public int nKey;
    public EStageDataType eDataType;
    public EDifficulty eDifficulty;
    /// <summary>
    /// Selects the events that raise the stage's rewards in CGameEventList; types other than Normal
    /// and Hard get none.
    /// </summary>
    public EWorldType eType;
    /// <summary>
    /// Compared with the nTblKey of chapter and stage events, so both must use the numbering of
    /// those events.
    /// </summary>
    public int nChapter, nStage;
    public EAttribute eMapAttribute;
    public int nReviveCost, nLimitTime;
    public EGoodsType eAdmissionType;
    public int nAdmissionItem, nAdmissionFee;
    public int nDeployKey, nLastWaveIndex;
    public bool IsExistBoss;
    public int nBossSetKey;
    public bool IsEnable, IsClear;
    public int nStarCount, nRecordTime;
    public float fAddHPRatio, fAddAtkRatio, fAddDefRatio;
    public int nPreviewExp, nPreviewCoin;
    /// <summary>1 once the page of results has asked for this stage's unlocking effect.</summary>
    public int nUnlockEffect;
    public string strName = "", strDesc = "", strMapPath = "", strMapBGM = "";

    public CStageData() { }

    public CStageData(int nKey) => throw new NotImplementedException();

    public bool InitMahaClan(int nTblKey, EDifficulty eDiff, string strTitle) => throw new NotImplementedException();
    public void SetDeplay_R() => throw new NotImplementedException();
    /// <summary>
    /// The result can be null, as can that of GetSetDeckEffect, so check it before looping.
    /// </summary>
    public List<CRorazData>? GetWaveRoraz(int nWaveIndex) => throw new NotImplementedException();
    public List<SDeckSetEffect>? GetSetDeckEffect(int nWaveIndex) => throw new NotImplementedException();
    public void UpdateClear(int nStar, int nTime) => throw new NotImplementedException();
    public void SetEnable(bool bEnable) => IsEnable = bEnable;
}

/// <summary>
/// Adventure is 0 and thus the type of a stage made without arguments.
/// </summary>
public enum EStageDataType { Adventure, MahaClan }
