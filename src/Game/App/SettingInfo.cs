namespace Game;

public enum EOptionToggle { BGM, SFX, PUSH, AttackAR, AttackGPS, IsAttackDailyMissionHide, MAX }

public enum EGuideType { None, Croud, PondMoon, MahaClan, PlaySummon, Ravarude, MAX }

/// <summary>
/// What the player has chosen on this device. Days are days of the month, 0 for none.
/// Whoever changes something saves it with <see cref="CommonUtil.SaveSettingFile"/>.
/// </summary>
public sealed class SettingInfo
{
    public bool IsFirstLogin { get; set; }
    public int LastStageDeckIndex { get; set; }
    public int LastAltarDeckIndex { get; set; }
    public int LastAttackDeckIndex { get; set; }
    public bool IsBGM { get; set; } = true;
    public bool IsSFX { get; set; } = true;
    public bool IsAllowPushNotify { get; set; } = true;
    public int BannerHideDay { get; set; }
    public bool IsAutoMagicScroll { get; set; }
    public bool IsAutoPotion { get; set; }
    /// <summary>The share of health at which a potion is used by itself.</summary>
    public float PotionHPRate { get; set; } = 0.5f;
    public bool IsGuideCroudHide { get; set; }
    public bool IsGuidePondMoonHide { get; set; }
    public bool IsGuideMahaClanHide { get; set; }
    public bool IsGuideSummonHide { get; set; }
    public bool IsGuideRavarudeHide { get; set; }
    public bool IsCompleteBrakkaEvent { get; set; }
    public bool IsAttackAR { get; set; } = true;
    /// <summary>The field follows the player's real position, not the joystick.</summary>
    public bool IsAttackGPS { get; set; }
    /// <summary>Where the player stood when they last left the field; both 0 before the first visit.</summary>
    public double LastLatitude { get; set; }
    public double LastLongitude { get; set; }
    public int IsAttackDailyMissionHide { get; set; }
    public int IsBrakkaTodayPopupHide { get; set; }
    public bool IsAgreeTerms { get; set; }
    /// <summary>The kinds of magic scrolls in the order of their use, null for no order.</summary>
    public int[]? m_arrMagicScrOrder { get; set; }

    public void SetFirstLogin() => IsFirstLogin = true;

    public void SetAgreeTerms(bool bAgree)
    {
        IsAgreeTerms = bAgree;
        CommonUtil.SaveSettingFile();
    }

    public int GetLastDeck(ERorazDeckType eType) => eType switch
    {
        ERorazDeckType.Stage => LastStageDeckIndex,
        ERorazDeckType.Altar => LastAltarDeckIndex,
        ERorazDeckType.Attack => LastAttackDeckIndex,
        _ => 0,
    };

    public void SetLastDeck(ERorazDeckType eType, int nIndex)
    {
        switch (eType)
        {
            case ERorazDeckType.Stage: LastStageDeckIndex = nIndex; break;
            case ERorazDeckType.Altar: LastAltarDeckIndex = nIndex; break;
            case ERorazDeckType.Attack: LastAttackDeckIndex = nIndex; break;
        }
    }

    public void SetToggleOption(EOptionToggle eType, bool bOn)
    {
        switch (eType)
        {
            case EOptionToggle.BGM: SetBGM(bOn); break;
            case EOptionToggle.SFX: IsSFX = bOn; break;
            case EOptionToggle.PUSH: IsAllowPushNotify = bOn; break;
            case EOptionToggle.AttackAR: IsAttackAR = bOn; break;
            case EOptionToggle.AttackGPS: IsAttackGPS = bOn; break;
        }
    }

    /// <summary>Switches the music and stops or starts it at once.</summary>
    public void SetBGM(bool bOn)
    {
        IsBGM = bOn;
        if (!bOn) GameSoundManager.Instance.StopMusic();
        else GameSoundManager.Instance.PlayMusic(GameManagerContainer.Instance.currentSceneType == eSCENE_TYPE.ATTACK
            ? GameSoundManager.GameMusic.bgm_explore : GameSoundManager.GameMusic.bgm_lobby, 1);
    }

    public void SetSFX(bool bOn) => IsSFX = bOn;
    public void SetAllowPushNotification(bool bOn) => IsAllowPushNotify = bOn;
    public void SetAttackAR(bool bOn) => IsAttackAR = bOn;
    public void SetAttackGPS(bool bOn) => IsAttackGPS = bOn;

    public void SetToggleCroudSetting(bool bMagicScroll, bool bPotion) => (IsAutoMagicScroll, IsAutoPotion) = (bMagicScroll, bPotion);
    public void SetPotionHPRate(float fRate) => PotionHPRate = fRate;
    public void SetAutoMagicScroll(List<int> listOrder) => m_arrMagicScrOrder = listOrder.Count == 0 ? null : [.. listOrder];

    public void SetAttackDailyMissionHide(int nDay) => IsAttackDailyMissionHide = nDay;
    public void SetBrakkaTodayPopupHide(int nDay) => IsBrakkaTodayPopupHide = nDay;
    public void SetBannerHideDay(int nDay) => BannerHideDay = nDay;

    public bool IsGuideHide(EGuideType eType) => eType switch
    {
        EGuideType.Croud => IsGuideCroudHide,
        EGuideType.PondMoon => IsGuidePondMoonHide,
        EGuideType.MahaClan => IsGuideMahaClanHide,
        EGuideType.PlaySummon => IsGuideSummonHide,
        _ => IsGuideRavarudeHide,
    };

    public void SetGuideHide(EGuideType eType, bool bHide)
    {
        switch (eType)
        {
            case EGuideType.Croud: IsGuideCroudHide = bHide; break;
            case EGuideType.PondMoon: IsGuidePondMoonHide = bHide; break;
            case EGuideType.MahaClan: IsGuideMahaClanHide = bHide; break;
            case EGuideType.PlaySummon: IsGuideSummonHide = bHide; break;
            case EGuideType.Ravarude: IsGuideRavarudeHide = bHide; break;
        }
    }

    public void CompleteBrakkaEvent() => IsCompleteBrakkaEvent = true;
}
