using System.Numerics;
using Engine;

namespace Game;

/// <summary>A full-length picture of a monster or character, standing on the lower edge of its box.</summary>
public class Standee : Component
{
    [Linked] Picture picture = null!;

    public Colour Tint { set => picture.Colour = value; }
    /// <summary>Mirrors the picture, so that it faces the other way.</summary>
    public bool IsMirrored { set => picture.Node.LocalScale = new(value ? -1 : 1, 1, 1); }
    /// <summary>The middle of its box's upper edge, in world coordinates.</summary>
    public Vector3 Head => Node.Position + new Vector3(0, Get<Widget>()!.Height / 2 * Node.WorldScale.Y, 0);

    /// <summary>Lets the picture hop. Its shadow stays on the ground.</summary>
    public void Hop(float height = 34, int times = 2, float seconds = 0.26f) =>
        ShortAnimations.Hop(picture.Node, default, height, times, seconds);
    public void Shake(float seconds = 0.4f) => ShortAnimations.Shake(picture.Node, seconds: seconds);

    /// <summary>Shows the picture of a model. An empty name hides the widget.</summary>
    public void Show(string model)
    {
        picture.Image = model == "" ? "" : CommonUtil.FigureFolder + model;
        Node.SetActive(model != "");
    }

    /// <summary>Shows the picture of a model in another size, with its feet in the same position.</summary>
    public void Show(string model, float size)
    {
        var box = Get<Widget>()!;
        Node.LocalPosition += new Vector3(0, (size - box.Height) / 2, 0);
        box.Resize(new(size));
        Show(model);
    }

    /// <summary>Hides the widget if its template names no model.</summary>
    protected override void OnCreate() { if (picture.Image == CommonUtil.FigureFolder) Show(""); }
}
