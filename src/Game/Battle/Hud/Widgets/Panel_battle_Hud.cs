using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// The overlay of one battle; the next gets a new one. Here are its clock, gauges, buttons and pouches, and its template has the
/// other parts. All of them only read the rules and pass taps on: the battle waits for none.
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

    // what the labels say: a frame in which nothing changes makes no new text
    int nSeconds = -1, nRound = -1;
    (int, int) mySP, theirSP;
    /// <summary>From the beginning of a round until its last blow has been seen.</summary>
    bool isFighting;
    float fighting;

    BattleControls Controls => Battle.Controls;

    public void Autobattle() => Controls.Autobattle();
    public void OnClickSpeedBtn() => Controls.OnClickSpeedBtn();

    public void ClickBattleMenu()
    {
        if (Battle.Order.IsSkillTest) UIPopup_UseSkillScene.Open(Battle);
        else if (Controls.MayOpenMenu) Scene_Game.Instance!.ShowMessageBox_Draw();
    }

    protected override void OnStart()
    {
        opponent_sp.Node.SetActive(!Battle.Opponent.SP.IsEndless);
        var items = Battle.Items.spellSkillList.ToLookup(static item => item.IsPotion);
        spellPotionObj.Fill(items[true], static (SpellItemSlot slot, ActiveSkillItem item) => slot.Show(item));
        spells.Fill(items[false], static (SpellItemSlot slot, ActiveSkillItem item) => slot.Show(item));
    }

    protected override void Show(BattleEvent e, UnitPicture? picture)
    {
        if (e.Kind is RoundBegins or RoundEnds) isFighting = e.Kind == RoundBegins;
        if (picture is not { IsSeen: true }) return;
        if (e.Kind == Dodge) numbers.Spawn(picture, UIDamage.Kind.Dodge, 0);
        if (e is { Kind: BattleEventKind.Heal, Amount: > 0 }) numbers.Spawn(picture, UIDamage.Kind.Heal, e.Amount);
        if (e.Kind != Blow) return;
        bool isTick = (e.Flags & (BlowFlags.Dot | BlowFlags.Relative)) == BlowFlags.Dot;
        bool isCritical = (e.Flags & BlowFlags.Critical) != 0;
        numbers.Spawn(picture, isTick ? UIDamage.Kind.Dot : isCritical ? UIDamage.Kind.Critical : UIDamage.Kind.Normal, e.Amount);
    }

    protected override void OnLateUpdate()
    {
        var whole = Get<Panel>()!;
        bool isOver = Battle.CurrentStateID == eFSM_Battle_State.BattleEnding;
        whole.Alpha = Math.Clamp(whole.Alpha + (isOver ? -1 : 1) * Clock.RealDelta / FadeTime, 0, 1);
        fighting = Math.Clamp(fighting + (isFighting ? 1 : -1) * Clock.Delta / FadeTime, 0, 1);
        bars.Alpha = fighting * (1 - View.Dusk);
        // the leaders speak there, and then the sets
        bool areWordsThere = Battle.CurrentStateID == eFSM_Battle_State.RoundStarting || banners.AreSetsTold;
        spells.Alpha = spellPotionObj.Alpha = areWordsThere ? 0 : 1;
        if (Battle.Items.spellSkillList.Count > 0) View.Camera.KeepClearOf(spells);
        ShowTitle();
        ShowClock();
        Calc_SP(bar_sp, Battle.Mine.SP, ref mySP);
        Calc_SP(opponent_sp, Battle.Opponent.SP, ref theirSP);

        autoFace.Image = Controls.IsAutoLocked ? "Battle_Btn_Auto_Lock" : Controls.IsAutoBattle ? "Battle_Btn_Auto" : "Battle_Btn_Auto_Off";
        speedFace.Image = Controls.IsSpeedUp ? "PlayspeedUp_Btn" : "PlayspeedUp_Btn_Off";
        button_menu.Node.SetActive(Scene_Game.Instance is { HasMenu: true });
        Allow(button_menu, Controls.MayOpenMenu || Battle.Order.IsSkillTest);
        Allow(button_auto, Battle.bUsableSkill);
        Allow(button_speed, Battle.bUsableSkill);
    }

    /// <summary>The castle has more rooms than there is space for marks, so its title says how deep one is.</summary>
    void ShowTitle()
    {
        if (nRound == (nRound = Battle.nCurrWave)) return;
        titleLabel.Text = Battle.BattleType switch
        {
            EBattleType.BrakkaGo => TableManager.GetString(TerritoryBattle),
            EBattleType.CroudCastle => CommonUtil.Format(CastleRoom, Battle.stageData.strName, nRound),
            _ => Battle.stageData.strName,
        };
    }

    void ShowClock()
    {
        if (nSeconds == (nSeconds = (int)Battle.Clock.RemainedTime)) return;
        remainedTimeLabel.Text = Battle.Clock.strRemainedTime;
        remainedTimeLabel.Colour = Colour.Names[nSeconds < LastSeconds ? "lack" : "white"];
    }

    static void Calc_SP(Gauge gauge, SpGauge sp, ref (int, int) shown)
    {
        if (shown != (shown = ((int)sp.Value, sp.Max))) gauge.Show((int)sp.Value, sp.Max);
    }

    /// <summary>A button that would refuse is pale, and takes no tap.</summary>
    static void Allow(Button button, bool isAllowed)
    {
        button.Touch = isAllowed;
        Light(button, isAllowed, pale: 0.55f);
    }
}
