/*
 * The overloads format their number and pass it to the one that sets both linked widgets.
 */
using Engine;

namespace Game;

/// <summary>An icon with a number beside it.</summary>
public class Amount : Component
{
    [Linked] Sprite picture = null!;
    [Linked] Label number = null!;

    public void Show(string image, string text)
    {
        picture.Image = image;
        number.Text = text;
    }
    /// <summary>
    /// The enum member's name doubles as the image name.
    /// </summary>
    public void Show(EGoodsType goods, long count) => Show(goods.ToString(), $"{count:N0}");
    /// <summary>
    /// The sign is always written: 500 gives "+500", -500 gives "-500", 0 plain "0".
    /// </summary>
    public void ShowChange(string image, long change) =>
        Show(image, TextTint.ByChange($"{change:+#,0;-#,0;0}", change));
}
