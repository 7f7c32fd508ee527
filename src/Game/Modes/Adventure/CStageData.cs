using Engine;
using QZO.TBL;

namespace Game;

/// <summary>An adventure stage, or a Maha clan at one difficulty, with its waves of enemies.</summary>
public class CStageData
{
    public const int MaxStars = 3;
    const int WaveCount = 4;

    public int nKey;
    public EStageDataType eDataType;
    public EDifficulty eDifficulty;
    public EWorldType eType;
    public int nChapter, nStage;
    public EAttribute eMapAttribute;
    public int nReviveCost;
    /// <summary>The time limit in 1/100 seconds.</summary>
    public int nLimitTime;
    public EGoodsType eAdmissionType;
    public int nAdmissionItem, nAdmissionFee;
    public int nDeployKey, nLastWaveIndex;
    /// <summary>True if the last enemy of the last wave is a boss.</summary>
    public bool IsExistBoss;
    public int nBossSetKey;
    public bool IsEnable, IsClear;
    public int nStarCount;
    /// <summary>The player's shortest time in seconds; 0 before the first victory.</summary>
    public int nRecordTime;
    /// <summary>The bonuses of the enemies in percent.</summary>
    public float fAddHPRatio, fAddAtkRatio, fAddDefRatio;
    public int nPreviewExp, nPreviewCoin;
    /// <summary>1 after a victory has unlocked this stage, until UIAdventure has shown that; otherwise 0.</summary>
    public int nUnlockEffect;
    public string strName = "", strDesc = "", strMapPath = "", strMapBGM = "";
    /// <summary>The enemies by wave; null for a wave that never had any.</summary>
    public readonly List<CRorazData>?[] m_listRorazWave = new List<CRorazData>?[WaveCount];
    public readonly List<SDeckSetEffect>?[] m_listSetDeckEffect = new List<SDeckSetEffect>?[WaveCount];

    /// <summary>True for the last stage of a chapter, except in the last difficulty.</summary>
    public bool EndsChapter => eType is EWorldType.Normal or EWorldType.Hard &&
        table_world.Data._list.FindLast(row => row._type_1 == (int)eType && row._type_2 == nChapter)?._key == nKey;

    /// <summary>True for the last stage of a difficulty.</summary>
    public bool EndsDifficulty => eType <= EWorldType.Maniac
        && table_world.Data._list.FindLast(row => row._type_1 == (int)eType)?._key == nKey;

    /// <summary>The Kolva for the first victory, including that for finishing a difficulty.</summary>
    public int FirstClearKolva => SystemValues.FirstClearKolva + (!EndsDifficulty ? 0
        : TableManager.GetReward(SystemValues.WorldBossRewards[eType - EWorldType.Normal])!.Entries()
            .Select(CItemIcon.Of)
            .Where(static reward => reward.strIconName == nameof(EGoodsType.Kolva))
            .Sum(static reward => reward.nValue));

    public CStageData() { }

    /// <summary>Creates an adventure stage.</summary>
    public CStageData(int key)
    {
        if (table_world.Data.GetItem(key) is not { } row) return;
        this.nKey = key;
        eType = (EWorldType)row._type_1;
        nChapter = row._type_2;
        nStage = row._type_3;
        eMapAttribute = (EAttribute)row._icon;
        nReviveCost = row._revival_cost;
        nLimitTime = row._game_time;
        nDeployKey = row._deploy_key;
        eAdmissionType = row._cost_type switch
        {
            1 => EGoodsType.Banana,
            2 => EGoodsType.AltarTicket,
            _ => EGoodsType.MAX,
        };
        nAdmissionFee = row._cost_value;
        SetBonuses(row._hp_add_r, row._atk_add_r, row._def_add_r);
        nPreviewExp = row._preview_icon_exp;
        nPreviewCoin = row._preview_icon_coin;
        strName = CommonUtil.Format(row._name_key, nChapter, nStage);
        strDesc = TableManager.GetString(row._desc_key);
        strMapPath = row._map;
        strMapBGM = row._bgm_sound;
        SetWaveDeploy();
    }

    /// <summary>Makes this a Maha clan's stage. Returns false if the clan or the difficulty does not exist.</summary>
    public bool InitMahaClan(int tblKey, EDifficulty diff, string title)
    {
        if (table_mahatribe.Data.GetItem(tblKey) is not { } row) return false;
        eDataType = EStageDataType.MahaClan;
        eDifficulty = diff;
        nKey = tblKey;
        strName = title;
        nReviveCost = row._revival_cost;
        nLimitTime = row._game_time;
        strMapPath = row._map;
        strMapBGM = row._bgm_sound;
        IsEnable = false;
        nStarCount = 0;
        nRecordTime = 0;
        (nAdmissionItem, nAdmissionFee, nDeployKey, int hp, int atk, int def) = diff switch
        {
            EDifficulty.Easy => (row._Ipjang_key_1, row._Ipjang_key_value_1, row._reference_deploy_1, row._hp_add_r_1,
                row._atk_add_r_1, row._def_add_r_1),
            EDifficulty.Normal => (row._Ipjang_key_2, row._Ipjang_key_value_2, row._reference_deploy_2,
                row._hp_add_r_2, row._atk_add_r_2, row._def_add_r_2),
            EDifficulty.High => (row._Ipjang_key_3, row._Ipjang_key_value_3, row._reference_deploy_3, row._hp_add_r_3,
                row._atk_add_r_3, row._def_add_r_3),
            EDifficulty.Special => (row._Ipjang_key_4, row._Ipjang_key_value_4, row._reference_deploy_4,
                row._hp_add_r_4, row._atk_add_r_4, row._def_add_r_4),
            _ => default,
        };
        SetBonuses(hp, atk, def);
        SetWaveDeploy();
        return nDeployKey != 0;
    }

    void SetBonuses(int hp, int atk, int def)
    {
        fAddHPRatio = hp * 0.01f;
        fAddAtkRatio = atk * 0.01f;
        fAddDefRatio = def * 0.01f;
    }

    // ---- waves

    /// <summary>Sets the enemies that the stage has until it is cleared.</summary>
    void SetWaveDeploy()
    {
        if (table_deploy.Data.GetItem(nDeployKey) is { } row)
            Deploy(MonstersByWave(row), row._boss_key, row._boss_set_key);
        else Deploy([], 0, 0);
    }

    /// <summary>Draws new enemies for a cleared stage; the original ones if the table has no others.</summary>
    public void SetDeplay_R()
    {
        var rows = table_deploy_r.Data._list.FindAll(row => row._group_key == nDeployKey);
        if (nDeployKey == 0 || rows.Count == 0)
        {
            SetWaveDeploy();
            return;
        }
        var row = rows[Dice.Roll(0, rows.Count)];
        Deploy(MonstersByWave(row), row._boss_key, row._boss_set_key);
    }

    /// <summary>Returns the monsters by wave, four for each. The columns of both tables have the same names.</summary>
    static int[][] MonstersByWave(TableRow row) =>
        [.. TableFormat.Fields(row.GetType())
            .Where(static field => field.Name.StartsWith("_monster_key"))
            .Select(field => (int)field.GetValue(row)!)
            .Chunk(4)];

    /// <summary>Turns rows of monsters into waves, skipping empty ones. A boss goes last in the last row.</summary>
    void Deploy(int[][] rows, int bossKey, int bossSetKey)
    {
        foreach (var wave in m_listRorazWave) wave?.Clear();
        foreach (var effects in m_listSetDeckEffect) effects?.Clear();

        IsExistBoss = bossKey != 0;
        this.nBossSetKey = IsExistBoss ? bossSetKey : 0;
        if (IsExistBoss) rows[^1][^1] = bossKey;

        var waves = rows
            .Select(static row => row.Where(static key => key != 0).ToList())
            .Where(static keys => keys.Count > 0);
        int nWave = 0;
        foreach (var keys in waves)
        {
            var wave = m_listRorazWave[nWave] ??= [];
            wave.AddRange(keys.Select(static key => new CRorazData(key, 0)));
            SDeckSetEffect.Find(wave, ERorazDeckType.Stage, m_listSetDeckEffect[nWave] ??= []);
            nLastWaveIndex = nWave;
            nWave++;
        }
    }

    /// <summary>Returns the enemies of a wave; null if the stage has no such wave.</summary>
    public List<CRorazData>? GetWaveRoraz(int waveIndex) =>
        WaveOf(m_listRorazWave, waveIndex) is { Count: > 0 } wave ? wave : null;
    public List<SDeckSetEffect>? GetSetDeckEffect(int waveIndex) => WaveOf(m_listSetDeckEffect, waveIndex);

    public List<CRorazData> LastWave => GetWaveRoraz(nLastWaveIndex) ?? [];
    public CRorazData? Boss => IsExistBoss ? LastWave[^1] : null;

    /// <summary>The background image of the pages before the battle.</summary>
    public string Scenery => "rawtextures/" + strMapPath switch
    {
        "Fieldmap_Sun" => "Kiln_Bg",
        "Fieldmap_Dark" => "BattleMode_Bg_02",
        _ => "Main_Bg",
    };

    T? WaveOf<T>(T?[] waves, int waveIndex) where T : class =>
        waveIndex <= nLastWaveIndex ? waves.ElementAtOrDefault(waveIndex) : null;

    // ---- the player's progress

    public void UpdateClear(int star, int time)
    {
        IsEnable = IsClear = true;
        nStarCount = star;
        nRecordTime = time;
    }

    public void SetEnable(bool enable) => IsEnable = enable;
}

public enum EStageDataType { Adventure, MahaClan }
