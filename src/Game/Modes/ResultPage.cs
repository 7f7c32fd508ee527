using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// A result page that shows the rewards one after another: stars, experience and coins, finds, the team's growth, the
/// bonus and a new level. A tap skips the animation. At the end, the buttons to continue appear, which differ by mode.
/// </summary>
public abstract class ResultPage : ResultPageBase
{
    [Text] const int Awakened = 7030;
    /// <summary>The texts for gains in attack, defence and health, in this order.</summary>
    [Text(Count = 3)] const int FirstGain = 7036;
    /// <summary>How long each part of the animation takes, in seconds.</summary>
    const float StarTime = 0.35f, CountTime = 2, FindTime = 0.2f, GrowTime = 2, AwakeningTime = 0.9f;
    /// <summary>Seconds from a tap until the buttons appear: one tap too many would pay for another battle.</summary>
    const float TapCooldown = 0.4f;
    const string BoxIcon = "Battle_ItemBox";
    const string FindEffect = "ef_ui_031_2";
    const string RewardEffect = "ef_ui_013";

    [Linked] Node nothing = null!, bonusWell = null!, ways = null!, skip = null!;
    [Linked] Node[] stars = [];
    [Linked] Label expText = null!;
    [Linked] Gauge exp = null!;
    [Linked] Amount gainedExp = null!, gainedCoins = null!;
    [Linked] Layout found = null!, bonus = null!;

    protected BattleResult Result { get; private set; } = new(false, 0, 0, 0);
    bool isSkipping;
    double lastTap;

    /// <summary>Opens the page. The result must be booked already.</summary>
    protected void SetResult(BattleResult result, string title)
    {
        Result = result;
        isSkipping = false;
        ShowOutcome(result.IsWon, title, [.. Members]);
        DisplayResult();
        StartRoutine(ResultActionProc());
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_SoundManager.DestroySound(GameSound.ef_variance);
    }

    /// <summary>Shows the state before the battle. The animation then adds the rewards.</summary>
    void DisplayResult()
    {
        foreach (var hidden in (Node[])[.. stars, ways]) hidden.SetActive(false);
        skip.SetActive(true);
        ShowGains(0);
        nothing.SetActive(Result.Found.Count == 0);
        found.Fill(Result.Found, static (PrizeTile tile, CItemIcon _) => tile.Show(BoxIcon));
        bonusWell.SetActive(Result.Bonus is not null);
        bonus.Fill(BonusRewards, static (PrizeTile tile, CItemIcon? _) => tile.ShowUnknown());
        ShowGrowth(0);
    }

    IEnumerable<CRorazData?> Members => Result.Team.Select(member => m_DataManager.GetInvenRoraz(member?.Sid ?? 0));
    /// <summary>The rewards of the bonus draw; a single null if there are none, which still gets a tile.</summary>
    IEnumerable<CItemIcon?> BonusRewards => (Result.Bonus ?? []).DefaultIfEmpty();

    IEnumerator<Wait> ResultActionProc()
    {
        foreach (var star in stars.Take(Result.Stars))
        {
            star.SetActive(true);
            m_SoundManager.PlaySFX(GameSound.ef_star);
            yield return Animate(StarTime);
        }
        var finds = StartRoutine(OpenBoxes());
        if (Result.Exp > 0) m_SoundManager.PlaySFX(GameSound.ef_variance, loop: true);
        yield return Animate(Result.Exp + Result.Coins > 0 ? CountTime : 0, ShowGains);
        m_SoundManager.DestroySound(GameSound.ef_variance);
        yield return finds;
        yield return Animate(Result.Exp > 0 ? GrowTime : 0, ShowGrowth);
        bonus.Fill(BonusRewards, (PrizeTile tile, CItemIcon? reward) =>
        {
            if (reward is null) tile.ShowMissed(); else Reveal(tile, reward, RewardEffect);
        });
        if (BonusText != "") Say(BonusText);
        yield return StartRoutine(ShowAwakenings());
        if (FinalText != "") Say(FinalText);

        if (Account.nLevel > Result.LevelBefore)
        {
            var popup = m_UIManager.GetUI<UIPopupLevelUp>()!;
            popup.SetData(Result.LevelBefore, Account.nLevel);
            yield return Wait.Until(() => !popup.IsActivate);
            lastTap = Clock.RealTime; // the tap that has closed the popup
        }
        yield return Wait.Until(() => Clock.RealTime - lastTap > TapCooldown);
        skip.SetActive(false);
        ways.SetActive(true);
    }

    protected bool IsAnimating => skip.Active;

    protected void OnClickSkip()
    {
        isSkipping = true;
        lastTap = Clock.RealTime;
    }

    /// <summary>Waits, and reports the progress from 0 to 1. If the player skips, it jumps to 1.</summary>
    Wait Animate(float seconds, Action<float>? show = null)
    {
        return StartRoutine(Run());

        IEnumerator<Wait> Run()
        {
            for (float elapsed = 0; elapsed < seconds && !isSkipping; elapsed += Clock.RealDelta)
            {
                show?.Invoke(elapsed / seconds);
                yield return Wait.Frame;
            }
            show?.Invoke(1);
        }
    }

    void ShowGains(float progress)
    {
        gainedExp.ShowChange("Exp", (long)(Result.Exp * (double)progress));
        gainedCoins.ShowChange(nameof(EGoodsType.Coin), (long)(Result.Coins * (double)progress));
        var account = new CPlayerAccount { nMaxLevel = Account.nMaxLevel };
        account.UpdateLevel(Result.LevelBefore, Result.ExpBefore);
        account.UpdateGainExp((int)(Result.Exp * (double)progress));
        level.Text = NumberFormat.Level(account.nLevel);
        exp.Show(account.nCurrExp, account.nNextExp);
        if (account.IsMaxLevel()) expText.Text = "MAX";
    }

    IEnumerator<Wait> OpenBoxes()
    {
        foreach (var (i, reward) in Result.Found.Index())
        {
            yield return Animate(FindTime);
            Reveal(found.Node.Children[i].Get<PrizeTile>()!, reward, FindEffect);
        }
    }

    void Reveal(PrizeTile tile, CItemIcon reward, string effect)
    {
        tile.Show(reward);
        m_EffManager.SetActiveUIPageEffect(effect, tile.Node);
        m_SoundManager.PlaySFX(GameSound.ef_popup_one);
    }

    void ShowGrowth(float progress)
    {
        foreach (var (i, member) in Result.Team.Index())
            if (member is not null)
                team.Node.Children[i].Get<RorazSlot>()!.ShowGrowth(member.Level, member.Exp, progress);
    }

    /// <summary>Shows the awakened monsters one after another. If skipped, the text of the last one remains.</summary>
    IEnumerator<Wait> ShowAwakenings()
    {
        foreach (var (i, roraz) in Members.Index())
        {
            if (roraz is null || Result.Team[i] is not { } before || roraz.m_nAwakeningCount <= before.Level) continue;
            var stats = roraz.m_cStat;
            var oldStats = before.Stats;
            var tile = team.Node.Children[i];
            yield return Animate(AwakeningTime / 2);
            int[] gains = [stats.nAtk - oldStats.nAtk, stats.nDef - oldStats.nDef, stats.nHP - oldStats.nHP];
            var texts = from gain in gains.Index()
                        where gain.Item > 0
                        select CommonUtil.Format(FirstGain + gain.Index, gain.Item);
            Say(CommonUtil.Format(Awakened, roraz.m_strName, string.Join(", ", texts)));
            tile.Get<RorazSlot>()!.SetFocus(true);
            m_EffManager.SetActiveUIPageEffect(RewardEffect, tile);
            m_SoundManager.PlaySFX(GameSound.ef_star);
            yield return Animate(AwakeningTime);
        }
    }

    /// <summary>A text about what else the bonus could have been; empty for none.</summary>
    protected virtual string BonusText => "";

    /// <summary>A text that is shown after everything else, and remains; empty for none.</summary>
    protected virtual string FinalText => "";

    /// <summary>Shrinks the row of finds if there are many, so that all of them fit.</summary>
    protected override void OnUpdate()
    {
        const float Step = 122;
        found.Node.LocalScale = new(Math.Min(1, found.Width / (Math.Max(1, Result.Found.Count) * Step)));
    }
}
