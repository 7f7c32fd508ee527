namespace Game;

/// <summary>The player's controls in a battle. A press that is refused changes nothing and returns false.</summary>
public sealed class BattleControls(BattleManager battle)
{
    public const float fGameSpeedMax = 5;
    const float SliderStep = 0.01f;

    bool hasExplainedLock;

    public bool IsAutoBattle => battle.Mine.AutoSkill.IsAutoBattle;
    /// <summary>True in ranking and field battles, where all skills are used automatically.</summary>
    public bool IsAutoLocked => battle.BattleType is EBattleType.RankBattle or EBattleType.BrakkaGo;
    public bool IsSpeedUp { get; private set; }
    /// <summary>Position of the speed slider, from 0 to 1.</summary>
    public float Slider => battle.fGameSpeed / fGameSpeedMax;

    public bool MayOpenMenu => battle.IsUnderWay && battle.bUsableSkill;

    /// <summary>Sets auto battle and speed as the setup says. The speed takes effect with the first round.</summary>
    internal void Init()
    {
        battle.Mine.AutoSkill.IsAutoBattle = IsAutoLocked || battle.Setup.Auto;
        IsSpeedUp = battle.Setup.SpeedUp;
        battle.fGameSpeed = ButtonSpeed;
    }

    /// <summary>The speed that the speed button has switched to.</summary>
    float ButtonSpeed => IsSpeedUp ? SystemValues.FastSpeedPercent / 100f : 1;

    /// <summary>Handles a tap on a portrait: opens a monster's timing circle, or uses the helper's skill.</summary>
    /// <param name="tutorial">True within a lesson: the timing circle then waits for the tap.</param>
    public bool ClickActiveSkill(Roraz unit, bool tutorial = false) => !RefuseIfLocked() && unit.IsMyTeam &&
        (unit.IsFriend ? battle.SkillUse.ProcessFriendSkill_AI(unit) : battle.SkillUse.Aim(unit, tutorial));

    /// <summary>Handles a tap on the timing circle.</summary>
    public void OnClickSpirit()
    {
        if (!battle.TimeScaler.IsPaused) battle.SkillUse.Circle.OnClickSpirit();
    }

    public bool Autobattle()
    {
        if (!battle.bUsableSkill || RefuseIfLocked()) return false;
        battle.Mine.AutoSkill.IsAutoBattle = !IsAutoBattle;
        battle.Host.SaveSetting(settings => settings.IsAutoBattle = IsAutoBattle);
        return true;
    }

    /// <summary>Returns true where all skills are automatic. The first tap there also shows a message.</summary>
    bool RefuseIfLocked()
    {
        if (IsAutoLocked && !hasExplainedLock) battle.Host.ExplainAutoLock();
        hasExplainedLock |= IsAutoLocked;
        return IsAutoLocked;
    }

    public bool OnClickSpeedBtn()
    {
        if (!battle.bUsableSkill) return false;
        IsSpeedUp = !IsSpeedUp;
        battle.Host.SaveSetting(settings => settings.IsSpeedUp = IsSpeedUp);
        return SetGameSpeed(ButtonSpeed);
    }

    /// <param name="index">0 for one step faster, any other value for one step slower.</param>
    public bool OnClickSlider(int index) => OnEventSlider(Slider + (index == 0 ? SliderStep : -SliderStep));
    public bool OnEventSlider(float value) => SetGameSpeed(fGameSpeedMax * Math.Clamp(value, SliderStep, 1));

    public bool SetGameSpeed(float speed)
    {
        if (battle.IsTimeStop) return false;
        battle.TimeScaler.DefaultTimeScale = battle.fGameSpeed = speed;
        return true;
    }
}
