/*
 * Takes the scene through one battle, with state deciding which clicks and messages count.
 * Evt_BattleStart asks the server, and the SommonPlay_BattleStarted message then starts
 * CoBattleStart, which counts down the time while m_mgrActiveSkill runs the waves. When the time
 * is up, the gold is reported. The SommonPlay_BattleFinished message leads to ShowResult, and
 * closing that popup or a failed report leads back to Looking through LookAgain.
 */
using Engine;
using EventSystem.Msg;
using static Game.GameSoundManager;

namespace Game;

public enum ESummonState
{
    /// <summary>The player chooses a card. Its creature may already be summoned.</summary>
    Looking,
    /// <summary>From the start button until the first wave.</summary>
    Starting,
    /// <summary>From the first wave until the server has answered the report of the result.</summary>
    Battle,
    /// <summary>The result is shown.</summary>
    Result,
}

// The battle against the clock.
public sealed partial class Scene_SummonCard
{
    const int CommentCount = 9;
    /// <summary>The first of the texts that comment on a result.</summary>
    [Text(Count = CommentCount)] const int FirstComment = 9110;
    const string BestLevelKey = "SUMMONPLAY_LEVEL";
    const float WarningSeconds = 5;

    ESummonState state;
    float m_battleTime;
    bool m_isImminentTime;

    static GameSoundManager Sound => GameSoundManager.Instance;

    IEnumerator<Wait> Evt_BattleStart()
    {
        if (state != ESummonState.Looking || currentMarker is null) yield break;
        // Set before the first wait, so that a second click ends at the check above.
        state = ESummonState.Starting;
        yield return StartRoutine(PendingBattleReport.Resend());
        var request = m_NetMgr.RequestSummonPlayBattleStart();
        yield return Wait.For(request);
        // On success the state stays Starting, which OnEvent requires before it starts
        // CoBattleStart.
        if (request.Result != eResult.Success) state = ESummonState.Looking;
    }

    void OnEvent(Base msg)
    {
        if (msg is SommonPlay_BattleStarted && state == ESummonState.Starting) StartRoutine(CoBattleStart());
        else if (msg is SommonPlay_ItemTime clock) m_battleTime += clock.sec;
        else if (msg is SommonPlay_BattleFinished end && state == ESummonState.Battle)
        {
            DataManager.Instance.GetAccount().cRecord.nSummonTodayCoin = end.today_gold;
            // Reads m_curLevel and m_curGold, which PlayActiveSkill.OnEvent sets to zero on the
            // same message, so this handler has to run first.
            ShowResult(end.today_gold);
        }
    }

    IEnumerator<Wait> CoBattleStart()
    {
        var play = m_mgrActiveSkill;
        play.m_isBattleStart = true;
        Sound.PlaySFX(GameSound.startsong);
        var popup = LoadPanel("UIPopupSummonCardStart")!.Get<UIPopupSummonCardStart>()!;
        yield return Wait.Seconds(2);
        yield return StartRoutine(popup.CloseEffect());

        state = ESummonState.Battle;
        m_battleTime = SystemValues.SummonSeconds;
        m_panelSummonCard.ShowBattleUI();
        m_panelSummonCard.TimeTxt((int)m_battleTime);
        play.CreateEnemy();
        Sound.PlayMusic(GameMusic.bgm_stage_light, 1);
        yield return Wait.Seconds(0.5f);
        while ((m_battleTime -= Clock.Delta) > 0)
        {
            m_panelSummonCard.TimeTxt((int)m_battleTime);
            // Acts only on a change. A clock of 10 seconds picked up with 4 left turns the warning
            // off again.
            if (m_isImminentTime != (m_battleTime <= WarningSeconds)) SetImminent(!m_isImminentTime);
            yield return Wait.Frame;
        }

        m_panelSummonCard.TimeTxt(0);
        // Ends the waves and the winning of gold, so m_curGold is final before it goes into the
        // report.
        play.m_isBattleStart = false;
        SetImminent(false);
        var finish = new ReqAttackArBattleFinish { reward_gold = play.m_curGold, battle = Dice.Roll(0, int.MaxValue) };
        PendingBattleReport.Save(finish);
        yield return Wait.For(m_NetMgr.Report(finish, blocksInput: false));
        PendingBattleReport.OnReply(finish);
        if (finish.Result != eResult.Success) LookAgain();
    }

    void SetImminent(bool imminent)
    {
        m_isImminentTime = imminent;
        // Ends a loop that may already be playing, so that a repeated call does not start a second
        // one.
        Sound.DestroySound(GameSound.lastsong);
        if (imminent) Sound.PlaySFX(GameSound.lastsong, loop: true);
    }

    protected override void OnFocus(bool focused)
    {
        if (focused) LookForNewPictures();
        // During the start popup m_isBattleStart is already true, but m_battleTime is not yet
        // above zero, so the battle music does not start early.
        if (!m_mgrActiveSkill.m_isBattleStart || m_battleTime <= 0) return;
        if (focused)
        {
            Sound.PlayMusic(GameMusic.bgm_stage_light, 1);
            SetImminent(m_battleTime <= WarningSeconds);
            return;
        }
        Sound.StopMusic();
        Sound.DestroySound(GameSound.lastsong);
    }

    void ShowResult(int todayGold)
    {
        var play = m_mgrActiveSkill;
        state = ESummonState.Result;
        if (Prefs.GetInt(BestLevelKey) < play.m_curLevel) Prefs.Set(BestLevelKey, play.m_curLevel);
        Sound.PlaySFX(GameSound.ef_attain);
        Sound.StopMusic();
        var popup = LoadPanel("UIPopupSummonCardResult")!.Get<UIPopupSummonCardResult>()!;
        popup.SetUserInfo(DataManager.Instance.GetAccount(), TableManager.GetRoraz(currentMarker!.MarkerId)!._model,
            play.m_curLevel, Prefs.GetInt(BestLevelKey),
            TableManager.GetString(FirstComment + Dice.Roll(0, CommentCount)));
        // With 50 won and a total of 30 for today, the popup shows 30 as won.
        popup.SetCoins(Math.Min(play.m_curGold, todayGold), todayGold, play.m_todayMaxGold);
        popup.eventClick_Close = LookAgain;
        // Has to follow SetUserInfo, as it clears currentMarker.
        Dismiss();
    }

    void LookAgain()
    {
        state = ESummonState.Looking;
        // Matters after a failed report, when ShowResult has not stopped the music.
        Sound.StopMusic();
        Dismiss();
    }
}
