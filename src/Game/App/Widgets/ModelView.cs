using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>Shows a 3D model that the player can turn by dragging.</summary>
public class ModelView : Picture, IPointerTarget
{
    /// <summary>The <see cref="Angle"/> in degrees at which a model faces the player.</summary>
    public const float Front = 180;
    /// <summary>The space in which a model can turn, and the maximum enlargement of a small monster.</summary>
    const float RoomHeight = 1.6f, RoomRadius = 0.98f, MaxEnlargement = 1.25f;

    /// <summary>Degrees of rotation per interface unit dragged.</summary>
    public float TurnSpeed = 0.25f;
    /// <summary>Degrees by which the model is tilted, as if seen from above.</summary>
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
            if (Model != null)
                Model.Rotation = Rotations.FromEuler(new(-Tilt, 0, 0)) * Rotations.FromEuler(new(0, angle, 0));
        }
    }

    public event Action? Clicked;

    public ModelView() => Touch = true;

    public void ShowCharacter(int key, string name)
    {
        Clear(); // first, so that the new model can reuse the render target
        SetModel(UIModelCreator.Instance.CreateCharacterModel(key, name, this));
    }

    /// <summary>Shows a monster in a square at the bottom of the view. The space above is for jumping.</summary>
    public void ShowRoraz(string model) => ShowFitted(model, MaxEnlargement);

    /// <summary>Shows an object such as a box or tree, enlarged to fill a square at the bottom of the view.</summary>
    public void ShowObject(string model) => ShowFitted(model, float.MaxValue);

    void ShowFitted(string model, float maxScale)
    {
        Clear(); // first, so that the new model can reuse the render target
        SetModel(UIModelCreator.Instance.CreateRorazModel(model, model, this));
        if (Model == null || Model.Get<Figure>() is not { Model.Bounds: var box }) return;
        var extents = Vector3.Max(-box.Low, box.High);
        float fit = Math.Min(RoomHeight / extents.Y, RoomRadius / Math.Max(extents.X, extents.Z));
        float scale = Math.Min(maxScale, fit);
        Model.LocalScale = new(scale * Math.Min(1, Width / Height) * (1 - Tilt / 90));
        Model.LocalPosition = new(0, Tilt / 60, 0); // a tilted model's near edge is lower
    }

    /// <summary>Plays the cheering animation. Returns false if it is already playing, or without a model.</summary>
    public bool Cheer()
    {
        if (Animator is not { } animator || animator.IsPlaying("win")) return false;
        StartRoutine(ShortAnimations.PlayOnce(animator, "win"));
        return true;
    }

    void SetModel(Node? model)
    {
        Model = model;
        Angle = Front;
    }

    /// <summary>Removes the model.</summary>
    public void Clear()
    {
        if (UIModelCreator.Existing is { } models) models.Remove(Model);
        Model = null;
        Target = null;
    }

    public void Click() => Clicked?.Invoke();
    public bool TakesDrag => true;
    public void Drag(Vector2 delta) => Angle -= delta.X * TurnSpeed;

    protected override void OnDisabled() => Clear();
}
