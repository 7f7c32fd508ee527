/*
 * Chooses what to show once, from the world type of the stage, and then polls the battle in each
 * late update. The wave marks are refilled only when the current wave differs from the one last
 * drawn, while the opponent's name and the win marks are set every time. No win count is stored
 * here: the active state of the marks tells which wins have been shown.
 */
using Engine;

namespace Game;

/// <summary>Shows a mark for each wave, or the names of both players and the rounds they have won.</summary>
public sealed class HudMarks : HudPart
{
    [Text] const int UnknownOpponent = 708;
    const float OtherWaveScale = 46 / 54f;

    [Linked] Layout roundObj = null!;
    [Linked] Node matchObj = null!, rankBattle_OwnerWinMark = null!, rankBattle_OpponentWinMark = null!;
    [Linked] Label altar_OwnerName = null!, altar_OpponentName = null!;

    /// <summary>
    /// The wave last drawn. Waves count from 0, so -1 makes the first late update fill the marks.
    /// </summary>
    int nWave = -1;

    protected override void OnStart()
    {
        var type = Battle.stageData.eType;
        matchObj.SetActive(
            type is EWorldType.Altar or EWorldType.Croud or EWorldType.PondMoon or EWorldType.RankBattle);
        rankBattle_OwnerWinMark.SetActive(type == EWorldType.RankBattle);
        rankBattle_OpponentWinMark.SetActive(type == EWorldType.RankBattle);
        altar_OwnerName.Text = DataManager.Instance.GetAccount().strNickname;
    }

    protected override void OnLateUpdate()
    {
        if (nWave != Battle.nCurrWave) CalcRoundUI();
        altar_OpponentName.Text =
            Battle.Opponent.Team.Name is not "" and var name ? name : TableManager.GetString(UnknownOpponent);
        CalcWinMark(rankBattle_OwnerWinMark, Battle.nMyWinCount);
        CalcWinMark(rankBattle_OpponentWinMark, Battle.nOpponentWinCount);
    }

    void CalcRoundUI()
    {
        nWave = Battle.nCurrWave;
        int last = Battle.stageData.nLastWaveIndex;
        // A stage with a single wave (last index 0) gets no marks; a last index of 2 gives three,
        // with images 1, 2 and 5.
        roundObj.Fill(Enumerable.Range(0, last > 0 ? last + 1 : 0), (Sprite mark, int wave) =>
        {
            int imageNumber = wave == last ? 5 : wave + 1; // 5 is a crown
            mark.Image = $"Battle_Stage__0{imageNumber}{(wave < nWave ? "_Off" : "")}";
            mark.Node.LocalScale = new(wave == nWave ? 1 : OtherWaveScale);
            mark.Alpha = wave == nWave ? 1 : 0.7f;
        });
    }

    static void CalcWinMark(Node marks, int wins)
    {
        for (int i = 0; i < marks.Children.Count; i++)
        {
            var won = marks.Children[i].Children[0];
            // Must run before SetActive: a mark that is still inactive is a new win, so its sound
            // plays once and not in every frame.
            if (i < wins && !won.Active) BattleSounds.Play(GameSoundManager.GameSound.ef_skill);
            won.SetActive(i < wins);
        }
    }
}
