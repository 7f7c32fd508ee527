using Engine;

namespace Game;

/// <summary>Words that come over the battle, stay for a while and go.</summary>
public class Banner : Widget
{
    const float Fade = 0.2f, Swelling = 0.4f;

    /// <summary>Seconds from its coming until it has gone.</summary>
    public float Stay = 2;

    Label? title, text;
    FaceTile? face;
    /// <summary>What swells as it comes, and settles again.</summary>
    Node? swells;
    float age;

    public void Show(string strTitle = "", string strText = "", CBaseRoraz? creature = null)
    {
        title?.Text = strTitle;
        text?.Text = strText;
        if (creature is not null) face?.Show(creature);
        Node.SetActive(true);
        Step(-age);
    }

    /// <summary>Begins to fade now.</summary>
    public void Hide() => age = Math.Max(age, Stay - Fade);

    /// <summary>What passes of its time in this frame.</summary>
    protected virtual float Delta => BattleView.Instance.Delta;

    protected override void OnUpdate() => Step(Delta);

    void Step(float seconds)
    {
        age += seconds;
        Alpha = Math.Clamp(Math.Min(age, Stay - age) / Fade, 0, 1);
        swells?.LocalScale = new(0.9f + 0.2f * Ease.OutCubic.At(age / Swelling) - 0.1f * Ease.InCubic.At(age / Swelling - 1));
        Node.SetActive(age < Stay);
    }
}
