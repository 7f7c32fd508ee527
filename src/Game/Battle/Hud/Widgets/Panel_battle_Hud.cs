using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// The HUD of a single battle. This class has the clock, gauges, buttons and item slots; the template adds the other
/// parts. They all only read the battle logic and pass taps on: the battle never waits for them.
/// </summary>
public sealed class Panel_battle_Hud : HudPart
{
    [Text] const int TerritoryBattle = 514, CastleRoom = 108059;
    const int LastSeconds = 10;
    const float FadeTime = 0.3f;

    [Linked] Label titleLabel = null!, remainedTimeLabel = null!;
    [Linked] Gauge bar_sp = null!, opponent_sp = null!;
    [Linked] Button button_menu = null!, button_auto = null!, button_speed = null!;
    [Linked] Sprite autoFace = null!, speedFace = null!;
    [Linked] Layout spellPotionObj = null!, spells = null!;
    [Linked] Widget bars = null!;
    [Linked] UIDamageSpawner numbers = null!;
    [Linked] HudBanners banners = null!;

    // the values on the labels, so that texts are only built when something has changed
    int displayedSeconds = -1, displayedRound = -1;
    (int, int) displayedSP, displayedOpponentSP;
    /// <summary>True from the start of a round until its last hit has been shown.</summary>
    bool isFighting;
    float barsAlpha;

    BattleControls Controls => Battle.Controls;

    public void Autobattle() => Controls.Autobattle();
    public void OnClickSpeedBtn() => Controls.OnClickSpeedBtn();

    public void ClickBattleMenu()
    {
        if (Battle.Setup.IsSkillTest) UIPopup_UseSkillScene.Open(Battle);
        else if (Controls.MayOpenMenu) Scene_Game.Instance!.ShowMessageBox_Draw();
    }

    protected override void OnStart()
    {
        opponent_sp.Node.SetActive(!Battle.Opponent.SP.IsEndless);
        var items = Battle.Items.spellSkillList.ToLookup(static item => item.IsPotion);
        spellPotionObj.Fill(items[true], static (SpellItemSlot slot, ActiveSkillItem item) => slot.Show(item));
        spells.Fill(items[false], static (SpellItemSlot slot, ActiveSkillItem item) => slot.Show(item));
    }

    protected override void OnShown(BattleEvent e, UnitView? unitView)
    {
        if (e.Kind is RoundBegins or RoundEnds) isFighting = e.Kind == RoundBegins;
        if (unitView is not { IsVisible: true }) return;
        if (e.Kind == Dodge) numbers.Spawn(unitView, UIDamage.Kind.Dodge, 0);
        if (e is { Kind: BattleEventKind.Heal, Amount: > 0 }) numbers.Spawn(unitView, UIDamage.Kind.Heal, e.Amount);
        if (e.Kind != Damage) return;
        bool isTick = (e.Flags & (DamageFlags.Dot | DamageFlags.Relative)) == DamageFlags.Dot;
        bool isCritical = (e.Flags & DamageFlags.Critical) != 0;
        var kind = isTick ? UIDamage.Kind.Dot : isCritical ? UIDamage.Kind.Critical : UIDamage.Kind.Normal;
        numbers.Spawn(unitView, kind, e.Amount);
    }

    protected override void OnLateUpdate()
    {
        var panel = Get<Panel>()!;
        bool isOver = Battle.CurrentStateID == eFSM_Battle_State.BattleEnding;
        panel.Alpha = Math.Clamp(panel.Alpha + (isOver ? -1 : 1) * Clock.RealDelta / FadeTime, 0, 1);
        barsAlpha = Math.Clamp(barsAlpha + (isFighting ? 1 : -1) * Clock.Delta / FadeTime, 0, 1);
        bars.Alpha = barsAlpha * (1 - View.CloseUpDim);
        // the leader skills and then the set bonuses are shown in the same position
        bool isTextShown = Battle.CurrentStateID == eFSM_Battle_State.RoundStarting || banners.AreSetsVisible;
        spells.Alpha = spellPotionObj.Alpha = isTextShown ? 0 : 1;
        if (Battle.Items.spellSkillList.Count > 0) View.Camera.KeepClearOf(spells);
        ShowTitle();
        ShowClock();
        Calc_SP(bar_sp, Battle.Mine.SP, ref displayedSP);
        Calc_SP(opponent_sp, Battle.Opponent.SP, ref displayedOpponentSP);

        autoFace.Image = Controls.IsAutoLocked ? "Battle_Btn_Auto_Lock"
            : Controls.IsAutoBattle ? "Battle_Btn_Auto" : "Battle_Btn_Auto_Off";
        speedFace.Image = Controls.IsSpeedUp ? "PlayspeedUp_Btn" : "PlayspeedUp_Btn_Off";
        button_menu.Node.SetActive(Scene_Game.Instance is { HasMenu: true });
        Allow(button_menu, Controls.MayOpenMenu || Battle.Setup.IsSkillTest);
        Allow(button_auto, Battle.bUsableSkill);
        Allow(button_speed, Battle.bUsableSkill);
    }

    /// <summary>Shows the title, in the castle with the room's number: there are too many rooms for marks.</summary>
    void ShowTitle()
    {
        if (displayedRound == Battle.nCurrWave) return;
        displayedRound = Battle.nCurrWave;
        titleLabel.Text = Battle.BattleType switch
        {
            EBattleType.BrakkaGo => TableManager.GetString(TerritoryBattle),
            EBattleType.CroudCastle => CommonUtil.Format(CastleRoom, Battle.stageData.strName, displayedRound),
            _ => Battle.stageData.strName,
        };
    }

    void ShowClock()
    {
        int seconds = (int)Battle.Clock.RemainedTime;
        if (displayedSeconds == seconds) return;
        displayedSeconds = seconds;
        remainedTimeLabel.Text = Battle.Clock.strRemainedTime;
        remainedTimeLabel.Colour = Colour.Names[displayedSeconds < LastSeconds ? "lack" : "white"];
    }

    static void Calc_SP(Gauge gauge, SpGauge sp, ref (int, int) displayed)
    {
        int value = (int)sp.Value;
        if (displayed == (value, sp.Max)) return;
        displayed = (value, sp.Max);
        gauge.Show(value, sp.Max);
    }

    /// <summary>Enables a button, or makes it pale and unresponsive.</summary>
    static void Allow(Button button, bool isAllowed)
    {
        button.Touch = isAllowed;
        FadeLight(button, isAllowed, offAlpha: 0.55f);
    }
}
