using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// Tells what a battle has brought, one thing after another: stars, experience and coins, finds, the team's growth, the bonus
/// and a new level. A tap tells the rest at once. The ways on, which each mode has its own of, show at the end.
/// </summary>
public abstract class ResultPage : OutcomePage
{
    [Text] const int Awakened = 7030;
    [Text(Count = 3)] const int FirstGain = 7036;
    const float StarTime = 0.35f, CountTime = 2, FindTime = 0.2f, GrowTime = 2, AwakeningTime = 0.9f;
    /// <summary>So long after a hurried tap the ways on stay away: one too many would pay for another battle.</summary>
    const float CalmTime = 0.4f;
    const string Box = "Battle_ItemBox";
    const string FindEffect = "ef_ui_031_2";
    const string PrizeEffect = "ef_ui_013";

    [Linked] Node nothing = null!, bonusWell = null!, ways = null!, skip = null!;
    [Linked] Node[] stars = [];
    [Linked] Label expText = null!;
    [Linked] Gauge exp = null!;
    [Linked] Amount gainedExp = null!, gainedCoins = null!;
    [Linked] Layout found = null!, bonus = null!;

    protected BattleResult Result { get; private set; } = new(false, 0, 0, 0);
    bool hurried;
    double lastTap;

    /// <summary>Opens the page, once the result has been booked.</summary>
    protected void SetResult(BattleResult result, string title)
    {
        Result = result;
        hurried = false;
        ShowOutcome(result.IsWon, title, [.. Members]);
        DisplayResult();
        StartRoutine(ResultActionProc());
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_SoundManager.DestroySound(GameSound.ef_variance);
    }

    /// <summary>Shows things as they stood before the battle; what it has brought is told afterwards.</summary>
    void DisplayResult()
    {
        foreach (var hidden in (Node[])[.. stars, ways]) hidden.SetActive(false);
        skip.SetActive(true);
        ShowGains(0);
        nothing.SetActive(Result.Found.Count == 0);
        found.Fill(Result.Found, static (PrizeTile tile, CItemIcon _) => tile.Show(Box));
        bonusWell.SetActive(Result.Bonus is not null);
        bonus.Fill(Prizes, static (PrizeTile tile, CItemIcon? _) => tile.ShowUnknown());
        ShowGrowth(0);
    }

    IEnumerable<CRorazData?> Members => Result.Team.Select(member => m_DataManager.GetInvenRoraz(member?.Sid ?? 0));
    /// <summary>A draw that has missed still has its place.</summary>
    IEnumerable<CItemIcon?> Prizes => (Result.Bonus ?? []).DefaultIfEmpty();

    IEnumerator<Wait> ResultActionProc()
    {
        foreach (var star in stars.Take(Result.Stars))
        {
            star.SetActive(true);
            m_SoundManager.PlaySFX(GameSound.ef_star);
            yield return Over(StarTime);
        }
        var finds = StartRoutine(OpenBoxes());
        if (Result.Exp > 0) m_SoundManager.PlaySFX(GameSound.ef_variance, loop: true);
        yield return Over(Result.Exp + Result.Coins > 0 ? CountTime : 0, ShowGains);
        m_SoundManager.DestroySound(GameSound.ef_variance);
        yield return finds;
        yield return Over(Result.Exp > 0 ? GrowTime : 0, ShowGrowth);
        bonus.Fill(Prizes, (PrizeTile tile, CItemIcon? prize) =>
        {
            if (prize is null) tile.ShowMissed(); else Reveal(tile, prize, PrizeEffect);
        });
        if (BonusWords != "") Say(BonusWords);
        yield return StartRoutine(TellAwakenings());
        if (LastWords != "") Say(LastWords);

        if (Account.nLevel > Result.LevelBefore)
        {
            var news = m_UIManager.GetUI<UIPopupLevelUp>()!;
            news.SetData(Result.LevelBefore, Account.nLevel);
            yield return Wait.Until(() => !news.IsActivate);
            lastTap = Clock.RealTime; // the one that has closed it
        }
        yield return Wait.Until(() => Clock.RealTime - lastTap > CalmTime);
        skip.SetActive(false);
        ways.SetActive(true);
    }

    protected bool IsTelling => skip.Active;

    protected void OnClickSkip()
    {
        hurried = true;
        lastTap = Clock.RealTime;
    }

    /// <summary>Lets time pass, unless the player hurries, and tells how much of it has: 1 at the end in any case.</summary>
    Wait Over(float seconds, Action<float>? show = null)
    {
        return StartRoutine(Run());

        IEnumerator<Wait> Run()
        {
            for (float time = 0; time < seconds && !hurried; time += Clock.RealDelta)
            {
                show?.Invoke(time / seconds);
                yield return Wait.Frame;
            }
            show?.Invoke(1);
        }
    }

    void ShowGains(float done)
    {
        gainedExp.ShowChange("Exp", (long)(Result.Exp * (double)done));
        gainedCoins.ShowChange(nameof(EGoodsType.Coin), (long)(Result.Coins * (double)done));
        var then = new CPlayerAccount { nMaxLevel = Account.nMaxLevel };
        then.UpdateLevel(Result.LevelBefore, Result.ExpBefore);
        then.UpdateGainExp((int)(Result.Exp * (double)done));
        level.Text = Numbers.Level(then.nLevel);
        exp.Show(then.nCurrExp, then.nNextExp);
        if (then.IsMaxLevel()) expText.Text = "MAX";
    }

    IEnumerator<Wait> OpenBoxes()
    {
        foreach (var (i, prize) in Result.Found.Index())
        {
            yield return Over(FindTime);
            Reveal(found.Node.Children[i].Get<PrizeTile>()!, prize, FindEffect);
        }
    }

    void Reveal(PrizeTile tile, CItemIcon prize, string effect)
    {
        tile.Show(prize);
        m_EffManager.SetActiveUIPageEffect(effect, tile.Node);
        m_SoundManager.PlaySFX(GameSound.ef_popup_one);
    }

    void ShowGrowth(float done)
    {
        foreach (var (i, member) in Result.Team.Index())
            if (member is not null) team.Node.Children[i].Get<RorazSlot>()!.ShowGrowth(member.Level, member.Exp, done);
    }

    /// <summary>One after the other; in a hurry the last one stays to be read.</summary>
    IEnumerator<Wait> TellAwakenings()
    {
        foreach (var (i, roraz) in Members.Index())
        {
            if (roraz is null || Result.Team[i] is not { } before || roraz.m_nAwakeningCount <= before.Level) continue;
            var now = roraz.m_cStat;
            var then = before.Stats;
            var tile = team.Node.Children[i];
            yield return Over(AwakeningTime / 2);
            int[] gains = [now.nAtk - then.nAtk, now.nDef - then.nDef, now.nHP - then.nHP];
            var won = from gain in gains.Index() where gain.Item > 0 select CommonUtil.Format(FirstGain + gain.Index, gain.Item);
            Say(CommonUtil.Format(Awakened, roraz.m_strName, string.Join(", ", won)));
            tile.Get<RorazSlot>()!.SetFocus(true);
            m_EffManager.SetActiveUIPageEffect(PrizeEffect, tile);
            m_SoundManager.PlaySFX(GameSound.ef_star);
            yield return Over(AwakeningTime);
        }
    }

    /// <summary>What else the bonus could have been.</summary>
    protected virtual string BonusWords => "";

    /// <summary>What is to be said when all is told; it stays to be read.</summary>
    protected virtual string LastWords => "";

    /// <summary>Many finds move closer together and get smaller, so that all of them are seen.</summary>
    protected override void OnUpdate()
    {
        const float Step = 122;
        found.Node.LocalScale = new(Math.Min(1, found.Width / (Math.Max(1, Result.Found.Count) * Step)));
    }
}
