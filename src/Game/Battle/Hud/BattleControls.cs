namespace Game;

/// <summary>What the player can do in a running battle. A press that is refused changes nothing and answers false.</summary>
public sealed class BattleControls(BattleManager battle)
{
    public const float fGameSpeedMax = 5;
    const float SliderStep = 0.01f;

    bool bToldLocked;

    public bool IsAutoBattle => battle.Mine.AutoSkill.IsAutoBattle;
    /// <summary>The ranking and the field are fought by the skill orders alone.</summary>
    public bool IsAutoLocked => battle.BattleType is EBattleType.RankBattle or EBattleType.BrakkaGo;
    public bool IsSpeedUp { get; private set; }
    /// <summary>From 0 to 1.</summary>
    public float Slider => battle.fGameSpeed / fGameSpeedMax;

    public bool MayOpenMenu => battle.IsUnderWay && battle.bUsableSkill;

    /// <summary>Sets the switches as the order has them. The speed holds from the first round on.</summary>
    internal void Init()
    {
        battle.Mine.AutoSkill.IsAutoBattle = IsAutoLocked || battle.Order.Auto;
        IsSpeedUp = battle.Order.SpeedUp;
        battle.fGameSpeed = SwitchedSpeed;
    }

    float SwitchedSpeed => IsSpeedUp ? SystemValues.FastSpeedPercent / 100f : 1;

    /// <summary>The tap on a portrait: a monster's opens the timing circle, the helper's calls its one skill.</summary>
    /// <param name="tutorial">A lesson taps for the player.</param>
    public bool ClickActiveSkill(Roraz unit, bool tutorial = false) => !IsRefused() && unit.IsMyTeam &&
        (unit.IsFriend ? battle.SkillUse.ProcessFriendSkill_AI(unit) : battle.SkillUse.Aim(unit, tutorial));

    /// <summary>The tap on the timing circle.</summary>
    public void OnClickSpirit()
    {
        if (!battle.TimeScaler.IsPaused) battle.SkillUse.Circle.OnClickSpirit();
    }

    public bool Autobattle()
    {
        if (!battle.bUsableSkill || IsRefused()) return false;
        battle.Mine.AutoSkill.IsAutoBattle = !IsAutoBattle;
        battle.Host.Remember(settings => settings.IsAutoBattle = IsAutoBattle);
        return true;
    }

    /// <summary>Where the team fights alone, the first tap is told so.</summary>
    bool IsRefused()
    {
        if (IsAutoLocked && !bToldLocked) battle.Host.TellNobodyCommands();
        bToldLocked |= IsAutoLocked;
        return IsAutoLocked;
    }

    public bool OnClickSpeedBtn()
    {
        if (!battle.bUsableSkill) return false;
        IsSpeedUp = !IsSpeedUp;
        battle.Host.Remember(settings => settings.IsSpeedUp = IsSpeedUp);
        return SetGameSpeed(SwitchedSpeed);
    }

    /// <param name="index">0 is faster by a step, any other slower.</param>
    public bool OnClickSlider(int index) => OnEventSlider(Slider + (index == 0 ? SliderStep : -SliderStep));
    public bool OnEventSlider(float value) => SetGameSpeed(fGameSpeedMax * Math.Clamp(value, SliderStep, 1));

    public bool SetGameSpeed(float speed)
    {
        if (battle.IsTimeStop) return false;
        battle.TimeScaler.DefaultTimeScale = battle.fGameSpeed = speed;
        return true;
    }
}
