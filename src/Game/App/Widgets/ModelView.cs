using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A picture with a model that the pointer turns. Models are drawn into one view at a time.</summary>
public class ModelView : Picture, IPointerTarget
{
    const float Front = 180;

    /// <summary>Degrees for a unit of the pointer's way.</summary>
    public float TurnSpeed = 0.25f;
    float angle;

    public Node? Model { get; private set; }
    public Animator? Animator => Model != null ? Model!.Get<Animator>() : null;

    public float Angle
    {
        get => angle;
        set
        {
            angle = value;
            if (Model != null) Model!.Euler = new(0, angle, 0);
        }
    }

    public ModelView() => Touch = true;

    public void ShowCharacter(int nKey, string strName) => Place(UIModelCreator.Instance.CreateCharacterModel(nKey, strName, Forget()));
    public void ShowRoraz(string strModel, string strName) => Place(UIModelCreator.Instance.CreateRorazModel(strModel, strName, Forget()));

    void Place(Node? model)
    {
        Model = model;
        Angle = Front;
    }

    public void Clear()
    {
        Forget();
        if (UIModelCreator.Existing is { } models) models.SetCamActive(false);
    }

    ModelView Forget()
    {
        if (UIModelCreator.Existing is { } models) models.Remove(Model);
        Model = null;
        Target = null;
        return this;
    }

    public bool TakesDrag => true;
    public void Drag(Vector2 way) => Angle -= way.X * TurnSpeed;

    protected override void OnDisabled() => Clear();
}
