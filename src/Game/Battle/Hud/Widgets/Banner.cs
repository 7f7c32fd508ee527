using Engine;

namespace Game;

/// <summary>A text that appears over the battle, stays for a while and disappears.</summary>
public class Banner : Widget
{
    const float FadeTime = 0.2f, SwellTime = 0.4f;

    /// <summary>Seconds for which it is visible, including both fades.</summary>
    public float Stay = 2;

    Label? title, text;
    FaceTile? face;
    /// <summary>The part that swells as it appears, and then settles.</summary>
    Node? swells;
    float age;

    public void Show(string strTitle = "", string strText = "", CBaseRoraz? creature = null)
    {
        title?.Text = strTitle;
        text?.Text = strText;
        if (creature is not null) face?.Show(creature);
        Node.SetActive(true);
        age = 0;
        Step(0);
    }

    /// <summary>Starts to fade it out.</summary>
    public void Hide() => age = Math.Max(age, Stay - FadeTime);

    /// <summary>By how many seconds it ages in this frame.</summary>
    protected virtual float Delta => BattleView.Instance.Delta;

    protected override void OnUpdate() => Step(Delta);

    void Step(float seconds)
    {
        age += seconds;
        Alpha = Math.Clamp(Math.Min(age, Stay - age) / FadeTime, 0, 1);
        float growth = 0.2f * Ease.OutCubic.At(age / SwellTime) - 0.1f * Ease.InCubic.At(age / SwellTime - 1);
        swells?.LocalScale = new(0.9f + growth);
        Node.SetActive(age < Stay);
    }
}
