using Engine;

namespace Game;

/// <summary>The stat gains and the score of one awakening, side by side.</summary>
public class AwakeningLine : Component
{
    [Text] const int Points = 199, Step = 588;

    [Linked] Label attack = null!, defence = null!, health = null!, score = null!;

    public static string NameOf(int level) => $"{level}{TableManager.GetString(Step)}";

    /// <param name="before">The step to compare with, which colours the changes; null for no comparison.</param>
    public void Show(AwakeningStep step, AwakeningStep? before = null)
    {
        before ??= step;
        attack.Text = TextTint.ByChange($"+{step.cGain.nAtk:N0}", step.cGain.nAtk - before.cGain.nAtk);
        defence.Text = TextTint.ByChange($"+{step.cGain.nDef:N0}", step.cGain.nDef - before.cGain.nDef);
        health.Text = TextTint.ByChange($"+{step.cGain.nHP:N0}", step.cGain.nHP - before.cGain.nHP);
        score.Text = TextTint.ByChange(CommonUtil.Format(Points, step.nScore), step.nScore - before.nScore);
    }
}
