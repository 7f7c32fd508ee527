using Engine;

namespace Game;

/// <summary>
/// A centred row of stars, each as large as the widget is high: red if awakened, gold if reached, pale if still
/// missing.
/// </summary>
public class Stars : Widget
{
    public void Show(int grade, int maxGrade, int awakened = 0)
    {
        maxGrade = Math.Max(maxGrade, grade);
        while (Node.Children.Count < maxGrade) new Node("Star", Node).Add<Sprite>().Size = new(Height);
        for (int i = 0; i < Node.Children.Count; i++)
        {
            var star = Node.Children[i];
            star.SetActive(i < maxGrade);
            star.LocalPosition = new((i - (maxGrade - 1) / 2f) * Height, 0, 0);
            star.Get<Sprite>()!.Image = i >= grade ? "star_empty" : i < awakened ? "StarRed" : "Star";
        }
        Width = maxGrade * Height;
    }

    public void Show(CBaseRoraz creature) => Show(creature.m_nGrade, creature.m_nMaxGrade, creature.m_nAwakeningCount);

    /// <summary>Shrinks a new star into its place. Stars are counted from 1.</summary>
    public void AnimateStar(int number) =>
        Tween.Scale(Node.Children[number - 1], new(1), 0.5f).From(new(3.5f)).With(Ease.OutBack);
}
