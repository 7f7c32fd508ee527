namespace Game;

public enum EOptionToggle { BGM, SFX, PUSH, AttackAR, AttackGPS, IsAttackDailyMissionHide, MAX }

public enum EGuideType { None, Croud, PondMoon, MahaClan, PlaySummon, Ravarude, MAX }

/// <summary>
/// The player's settings on this device. Days are days of the month, 0 for none. Save changes with
/// <see cref="CommonUtil.SaveSettingFile"/>.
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
    /// <summary>The auto and speed switches of a battle, as the player last set them.</summary>
    public bool IsAutoBattle { get; set; }
    public bool IsSpeedUp { get; set; }
    /// <summary>Key of the recipe that was last ordered.</summary>
    public int LastRecipe { get; set; }
    public bool IsAutoMagicScroll { get; set; }
    public bool IsAutoPotion { get; set; }
    /// <summary>The fraction of health at which a potion is used automatically.</summary>
    public float PotionHPRate { get; set; } = 0.5f;
    public bool IsGuideCroudHide { get; set; }
    public bool IsGuidePondMoonHide { get; set; }
    public bool IsGuideMahaClanHide { get; set; }
    public bool IsGuideSummonHide { get; set; }
    public bool IsGuideRavarudeHide { get; set; }
    public bool IsCompleteBrakkaEvent { get; set; }
    public bool IsAttackAR { get; set; } = true;
    /// <summary>True if the field follows the device's GPS position instead of the joystick.</summary>
    public bool IsAttackGPS { get; set; }
    /// <summary>The player's last saved position in the field; both 0 before the first visit.</summary>
    public double LastLatitude { get; set; }
    public double LastLongitude { get; set; }
    public int IsAttackDailyMissionHide { get; set; }
    public int IsBrakkaTodayPopupHide { get; set; }
    public bool IsAgreeTerms { get; set; }
    /// <summary>
    /// The magic scrolls to take to the castle, in the order in which they were chosen, as indices in
    /// BattleSetupBuilder.Scrolls; null for none.
    /// </summary>
    public int[]? m_arrMagicScrOrder { get; set; }

    public void SetFirstLogin() => IsFirstLogin = true;

    public void SetAgreeTerms(bool agree)
    {
        IsAgreeTerms = agree;
        CommonUtil.SaveSettingFile();
    }

    public int GetLastDeck(ERorazDeckType type) => type switch
    {
        ERorazDeckType.Stage => LastStageDeckIndex,
        ERorazDeckType.Altar => LastAltarDeckIndex,
        ERorazDeckType.Attack => LastAttackDeckIndex,
        _ => 0,
    };

    public void SetLastDeck(ERorazDeckType type, int index)
    {
        switch (type)
        {
            case ERorazDeckType.Stage: LastStageDeckIndex = index; break;
            case ERorazDeckType.Altar: LastAltarDeckIndex = index; break;
            case ERorazDeckType.Attack: LastAttackDeckIndex = index; break;
        }
    }

    public void SetToggleOption(EOptionToggle type, bool on)
    {
        switch (type)
        {
            case EOptionToggle.BGM: SetBGM(on); break;
            case EOptionToggle.SFX: SetSFX(on); break;
            case EOptionToggle.PUSH: IsAllowPushNotify = on; break;
            case EOptionToggle.AttackAR: IsAttackAR = on; break;
            case EOptionToggle.AttackGPS: IsAttackGPS = on; break;
        }
    }

    /// <summary>Turns the music on or off, with immediate effect.</summary>
    public void SetBGM(bool on)
    {
        IsBGM = on;
        GameSoundManager.Instance.SwitchMusic();
    }

    /// <summary>Turns sound effects on or off. Turning them off stops those that are playing.</summary>
    public void SetSFX(bool on)
    {
        IsSFX = on;
        if (!on) GameSoundManager.Instance.StopEffects();
    }

    public void SetAllowPushNotification(bool on) => IsAllowPushNotify = on;
    public void SetAttackAR(bool on) => IsAttackAR = on;
    public void SetAttackGPS(bool on) => IsAttackGPS = on;

    public void SetToggleCroudSetting(bool magicScroll, bool potion)
    {
        IsAutoMagicScroll = magicScroll;
        IsAutoPotion = potion;
    }
    public void SetPotionHPRate(float rate) => PotionHPRate = rate;
    public void SetAutoMagicScroll(List<int> listOrder) =>
        m_arrMagicScrOrder = listOrder.Count == 0 ? null : [.. listOrder];

    public void SetAttackDailyMissionHide(int day) => IsAttackDailyMissionHide = day;
    public void SetBrakkaTodayPopupHide(int day) => IsBrakkaTodayPopupHide = day;
    public void SetBannerHideDay(int day) => BannerHideDay = day;

    public bool IsGuideHide(EGuideType type) => type switch
    {
        EGuideType.Croud => IsGuideCroudHide,
        EGuideType.PondMoon => IsGuidePondMoonHide,
        EGuideType.MahaClan => IsGuideMahaClanHide,
        EGuideType.PlaySummon => IsGuideSummonHide,
        _ => IsGuideRavarudeHide,
    };

    public void SetGuideHide(EGuideType type, bool hide)
    {
        switch (type)
        {
            case EGuideType.Croud: IsGuideCroudHide = hide; break;
            case EGuideType.PondMoon: IsGuidePondMoonHide = hide; break;
            case EGuideType.MahaClan: IsGuideMahaClanHide = hide; break;
            case EGuideType.PlaySummon: IsGuideSummonHide = hide; break;
            case EGuideType.Ravarude: IsGuideRavarudeHide = hide; break;
        }
    }

    public void CompleteBrakkaEvent() => IsCompleteBrakkaEvent = true;
}
