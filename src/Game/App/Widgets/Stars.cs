using Engine;

namespace Game;

/// <summary>A row of stars around its middle, each as large as it is high: red awakened, gold reached, pale to come.</summary>
public class Stars : Widget
{
    public void Show(int reached, int most, int awakened = 0)
    {
        most = Math.Max(most, reached);
        while (Node.Children.Count < most) new Node("Star", Node).Add<Sprite>().Size = new(Height);
        for (int i = 0; i < Node.Children.Count; i++)
        {
            var star = Node.Children[i];
            star.SetActive(i < most);
            star.LocalPosition = new((i - (most - 1) / 2f) * Height, 0, 0);
            star.Get<Sprite>()!.Image = i >= reached ? "star_empty" : i < awakened ? "StarRed" : "Star";
        }
        Width = most * Height;
    }

    public void Show(CBaseRoraz creature) => Show(creature.m_nGrade, creature.m_nMaxGrade, creature.m_nAwakeningCount);

    /// <summary>Lets a new star, counted from 1, fall into its place.</summary>
    public void Pop(int number) => Tween.Scale(Node.Children[number - 1], new(1), 0.5f).From(new(3.5f)).With(Ease.OutBack);
}
