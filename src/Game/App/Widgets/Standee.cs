using Engine;

namespace Game;

/// <summary>A creature or a person from head to foot: a picture of its model that stands on the lower edge of its box.</summary>
public class Standee : Component
{
    [Linked] Picture picture = null!;

    /// <summary>Nobody stands there when the name of the model is empty.</summary>
    public void Show(string model)
    {
        picture.Image = model == "" ? "" : CommonUtil.FigureFolder + model;
        Node.SetActive(model != "");
    }

    /// <summary>In another size, on the same ground.</summary>
    public void Show(string model, float size)
    {
        var box = Get<Widget>()!;
        Node.LocalPosition += new System.Numerics.Vector3(0, (size - box.Height) / 2, 0);
        box.Resize(new(size));
        Show(model);
    }

    protected override void OnCreate() { if (picture.Image == CommonUtil.FigureFolder) Show(""); }
}
