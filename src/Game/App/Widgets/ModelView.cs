using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A picture with a model that the pointer turns.</summary>
public class ModelView : Picture, IPointerTarget
{
    public const float Front = 180;
    /// <summary>The room that a creature has to turn in, and how much a small one is enlarged.</summary>
    const float RoomHeight = 1.6f, RoomRadius = 0.98f, Enlarged = 1.25f;

    /// <summary>Degrees for a unit of the pointer's way.</summary>
    public float TurnSpeed = 0.25f;
    /// <summary>Degrees by which it is seen from above.</summary>
    public float Tilt;
    float angle;

    public Node? Model { get; private set; }
    public Animator? Animator => Model != null ? Model.Get<Animator>() : null;

    public float Angle
    {
        get => angle;
        set
        {
            angle = value;
            if (Model != null) Model.Rotation = Turns.FromEuler(new(-Tilt, 0, 0)) * Turns.FromEuler(new(0, angle, 0));
        }
    }

    public event Action? Clicked;

    public ModelView() => Touch = true;

    public void ShowCharacter(int key, string name) => Place(UIModelCreator.Instance.CreateCharacterModel(key, name, Forget()));

    /// <summary>Fits it into a square at the foot of the view: what the view has above that is room to jump.</summary>
    public void ShowRoraz(string model) => ShowFitted(model, Enlarged);

    /// <summary>The same for a box or a tree, which fills the square however small it is.</summary>
    public void ShowThing(string model) => ShowFitted(model, float.MaxValue);

    void ShowFitted(string model, float mostEnlarged)
    {
        Place(UIModelCreator.Instance.CreateRorazModel(model, model, Forget()));
        if (Model == null || Model.Get<Figure>() is not { Model.Bounds: var box }) return;
        var reach = Vector3.Max(-box.Low, box.High);
        float fit = Math.Min(mostEnlarged, Math.Min(RoomHeight / reach.Y, RoomRadius / Math.Max(reach.X, reach.Z)));
        Model.LocalScale = new(fit * Math.Min(1, Width / Height) * (1 - Tilt / 90));
        Model.LocalPosition = new(0, Tilt / 60, 0); // its near edge dips
    }

    /// <summary>Lets the model jump for joy once; false while it is still at it.</summary>
    public bool Cheer()
    {
        if (Animator is not { } animator || animator.IsPlaying("win")) return false;
        StartRoutine(Antics.Act(animator, "win"));
        return true;
    }

    void Place(Node? model)
    {
        Model = model;
        Angle = Front;
    }

    public void Clear() => Forget();

    ModelView Forget()
    {
        if (UIModelCreator.Existing is { } models) models.Remove(Model);
        Model = null;
        Target = null;
        return this;
    }

    public void Click() => Clicked?.Invoke();
    public bool TakesDrag => true;
    public void Drag(Vector2 way) => Angle -= way.X * TurnSpeed;

    protected override void OnDisabled() => Clear();
}
