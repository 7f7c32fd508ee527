using Engine;

namespace Game;

/// <summary>
/// A centred row of stars, each as large as the widget is high: red if awakened, gold if reached, pale if still
/// missing.
/// </summary>
public class Stars : Widget
{
    public void Show(int reached, int max, int awakened = 0)
    {
        max = Math.Max(max, reached);
        while (Node.Children.Count < max) new Node("Star", Node).Add<Sprite>().Size = new(Height);
        for (int i = 0; i < Node.Children.Count; i++)
        {
            var star = Node.Children[i];
            star.SetActive(i < max);
            star.LocalPosition = new((i - (max - 1) / 2f) * Height, 0, 0);
            star.Get<Sprite>()!.Image = i >= reached ? "star_empty" : i < awakened ? "StarRed" : "Star";
        }
        Width = max * Height;
    }

    public void Show(CBaseRoraz creature) => Show(creature.m_nGrade, creature.m_nMaxGrade, creature.m_nAwakeningCount);

    /// <summary>Animates a new star, counted from 1, into its place.</summary>
    public void Pop(int number) =>
        Tween.Scale(Node.Children[number - 1], new(1), 0.5f).From(new(3.5f)).With(Ease.OutBack);
}
