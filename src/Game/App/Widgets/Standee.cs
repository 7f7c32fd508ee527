using System.Numerics;
using Engine;

namespace Game;

/// <summary>A creature or a person from head to foot: a picture of its model that stands on the lower edge of its box.</summary>
public class Standee : Component
{
    [Linked] Picture picture = null!;

    public Colour Tint { set => picture.Colour = value; }
    /// <summary>Mirrors the picture, so that it looks to the other side.</summary>
    public bool Turned { set => picture.Node.LocalScale = new(value ? -1 : 1, 1, 1); }
    /// <summary>The upper end of its box on the screen.</summary>
    public Vector3 Head => Node.Position + new Vector3(0, Get<Widget>()!.Height / 2 * Node.WorldScale.Y, 0);

    /// <summary>Jumps on its shadow.</summary>
    public void Hop(float height = 34, int times = 2, float seconds = 0.26f) => Antics.Hop(picture.Node, default, height, times, seconds);
    public void Shake(float seconds = 0.4f) => Antics.Shake(picture.Node, seconds: seconds);

    /// <summary>Nobody stands there when the name of the model is empty.</summary>
    public void Show(string model)
    {
        picture.Image = model == "" ? "" : CommonUtil.FigureFolder + model;
        Node.SetActive(model != "");
    }

    /// <summary>The same in another size, with its feet on the same ground.</summary>
    public void Show(string model, float size)
    {
        var box = Get<Widget>()!;
        Node.LocalPosition += new Vector3(0, (size - box.Height) / 2, 0);
        box.Resize(new(size));
        Show(model);
    }

    protected override void OnCreate() { if (picture.Image == CommonUtil.FigureFolder) Show(""); }
}
