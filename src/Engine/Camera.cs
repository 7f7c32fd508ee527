using System.Numerics;

namespace Engine;

/// <summary>A picture that cameras draw into and widgets show.</summary>
public sealed class RenderTarget(int width, int height)
{
    public int Width => width;
    public int Height => height;
    /// <summary>Its size is in interface units: it gets as many pixels as the window shows of it.</summary>
    public bool FitsWindow { get; init; }
}

/// <summary>Draws the layers of its mask, in order of Depth. Looks along +z of its node.</summary>
public class Camera : Component
{
    static readonly List<Camera> all = [];

    public bool Orthographic;
    /// <summary>Half the height seen by an orthographic camera.</summary>
    public float Size = 960;
    /// <summary>Full vertical angle of a perspective camera, in degrees.</summary>
    public float FieldOfView = 40;
    public float Near = 0.1f, Far = 1000;
    public int Depth;
    public ulong Mask = ~0ul;
    public RenderTarget? Target;
    /// <summary>Colours of the sky from top to horizon; none keeps what is drawn already.</summary>
    public Colour? SkyTop, SkyBottom;
    /// <summary>It paints over all that was drawn before it.</summary>
    public bool FillsView => SkyTop != null || Painter != null;
    /// <summary>The colour of the light, by which all that is solid is multiplied; see <see cref="Models.Figure.Glow"/>.</summary>
    public Colour Light = Colour.White;
    /// <summary>
    /// What this camera sees lies behind all else in place of a sky, and is painted only when its scenery changes.
    /// It is switched off, looks the same way and sees more; both are without perspective.
    /// </summary>
    public Camera? Painter;
    /// <summary>
    /// Of a painter: how far its picture has moved to the left, in the world's units. Where the picture ends, its
    /// mirror image follows.
    /// </summary>
    public float Passed;
    /// <summary>Of a painter: in a wide window its picture begins anew where it ends, for there nothing may be seen twice.</summary>
    public bool Repeats;
    /// <summary>
    /// Of a painter: the resolution of its picture, in heights of the view, so that it stays sharp when the camera
    /// comes closer.
    /// </summary>
    public float Finer = 2.1f;
    /// <summary>How far the outlines of toys stand out, in the world's units.</summary>
    public float Outline = 0.014f;
    /// <summary>Draws widgets rather than the solid world.</summary>
    public bool Interface;

    /// <summary>
    /// The column, in interface units, in which every page has room; a wide window shows more of the world beside it.
    /// </summary>
    public const float ColumnWidth = 1080;
    public const float ScreenHeight = 1920;
    public const float ColumnAspect = ColumnWidth / ScreenHeight;

    /// <summary>The window's width by its height.</summary>
    public static float ScreenAspect { get; private set; } = ColumnAspect;
    /// <summary>The window's width in interface units.</summary>
    public static float ScreenWidth => ScreenHeight * ScreenAspect;
    public static bool IsWide => ScreenAspect > ColumnAspect + 0.001f;

    /// <summary>
    /// Takes over the window's shape, its width by its height. In a window narrower than the column all is drawn
    /// smaller.
    /// </summary>
    public static void Shape(float aspect)
    {
        aspect = Math.Max(aspect, ColumnAspect);
        if (Math.Abs(aspect - ScreenAspect) < 0.0005f) return;
        ScreenAspect = aspect;
        Wide.FitAll();
    }

    /// <summary>Of a camera that keeps its own shape in every window, its width by its height; 0 for all others.</summary>
    public float OwnAspect;
    public float Aspect => OwnAspect > 0 ? OwnAspect : Target is null ? ScreenAspect : (float)Target.Width / Target.Height;

    public static IReadOnlyList<Camera> All => all;
    /// <summary>The first active camera that draws the scene's own world to the screen.</summary>
    public static Camera? Main => First(static c => !c.Interface && c.Target is null && (c.Mask >> Layers.Default & 1) != 0);
    /// <summary>The one through which the player sees and touches the interface.</summary>
    public static Camera? Ui => First(static c => c.Interface && (c.Mask >> Layers.UI & 1) != 0);

    /// <summary>What all interface cameras draw to the screen together.</summary>
    public static ulong UiMask
    {
        get
        {
            ulong mask = 0;
            foreach (var camera in all) if (camera is { Interface: true, Target: null } && camera.IsActiveAndEnabled) mask |= camera.Mask;
            return mask;
        }
    }

    static Camera? First(Func<Camera, bool> test)
    {
        foreach (var camera in all) if (camera.IsActiveAndEnabled && test(camera)) return camera;
        return null;
    }

    protected override void OnCreate() => all.Add(this);
    protected override void OnDestroy() => all.Remove(this);

    public Matrix4x4 View
    {
        get
        {
            var place = Matrix4x4.CreateFromQuaternion(Node.Rotation);
            place.Translation = Node.Position;
            return Matrix4x4.Invert(place, out var view) ? view : Matrix4x4.Identity;
        }
    }

    public Matrix4x4 Projection => Orthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(Size * 2 * Aspect, Size * 2, Near, Far)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * Turns.ToRadians, Aspect, Near, Far);

    /// <summary>0..1 from the lower left corner; z is the distance in front of the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        float w = Math.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, seen.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        float halfHeight = Orthographic ? Size : MathF.Tan(FieldOfView * Turns.ToRadians / 2) * point.Z;
        var seen = new Vector3((point.X * 2 - 1) * halfHeight * Aspect, (point.Y * 2 - 1) * halfHeight, point.Z);
        return Node.Position + Vector3.Transform(seen, Node.Rotation);
    }
}
