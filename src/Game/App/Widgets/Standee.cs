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

    protected override void OnCreate() { if (picture.Image == CommonUtil.FigureFolder) Show(""); }
}
