using System.Numerics;

namespace Engine;

/// <summary>A render texture: cameras draw into it, widgets show it.</summary>
public sealed class RenderTarget(int width, int height)
{
    public int Width => width;
    public int Height => height;
    /// <summary>Width and height are in interface units, not pixels: the resolution follows the window's.</summary>
    public bool FitsWindow { get; init; }
}

/// <summary>Draws the layers in its mask, looking along +z of its node. A lower Depth is drawn first.</summary>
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
    /// <summary>Colours of the sky, at the top and at the horizon. Null draws over what is already there.</summary>
    public Colour? SkyTop, SkyBottom;
    /// <summary>True if it covers everything that was drawn before it.</summary>
    public bool FillsView => SkyTop != null || BackdropCamera != null;
    /// <summary>The colour of the light, which tints all meshes; see <see cref="Models.Figure.Glow"/>.</summary>
    public Colour Light = Colour.White;
    /// <summary>
    /// A disabled second camera that draws the backdrop in place of a sky, into a texture that is reused until its
    /// scenery changes. It looks in the same direction and sees a larger area; both are orthographic.
    /// </summary>
    public Camera? BackdropCamera;
    /// <summary>
    /// Set on the <see cref="BackdropCamera"/>: how far the backdrop has scrolled to the left, in world units. Beyond
    /// its edge, it continues as its own mirror image.
    /// </summary>
    public float BackdropScroll;
    /// <summary>
    /// Set on the <see cref="BackdropCamera"/>: in a wide window the backdrop is tiled instead of mirrored, so that
    /// nothing appears twice at an edge.
    /// </summary>
    public bool TilesBackdrop;
    /// <summary>
    /// Set on the <see cref="BackdropCamera"/>: the height of its texture, relative to the window's. Above 1 it stays
    /// sharp when the camera zooms in.
    /// </summary>
    public float BackdropResolution = 2.1f;
    /// <summary>Width of the outlines around models, in world units.</summary>
    public float Outline = 0.014f;
    /// <summary>Draws widgets instead of the 3D world.</summary>
    public bool Interface;

    /// <summary>
    /// The column into which every page fits, in interface units. A wide window shows more of the world on both sides.
    /// </summary>
    public const float ColumnWidth = 1080;
    public const float ScreenHeight = 1920;
    public const float ColumnAspect = ColumnWidth / ScreenHeight;

    /// <summary>The window's aspect ratio (width / height), but at least <see cref="ColumnAspect"/>.</summary>
    public static float ScreenAspect { get; private set; } = ColumnAspect;
    /// <summary>The window's width in interface units.</summary>
    public static float ScreenWidth => ScreenHeight * ScreenAspect;
    public static bool IsWide => ScreenAspect > ColumnAspect + 0.001f;

    /// <summary>
    /// Call this when the window's aspect ratio (width / height) changes. In a window narrower than the column,
    /// everything is drawn smaller.
    /// </summary>
    public static void SetWindowAspect(float aspect)
    {
        aspect = Math.Max(aspect, ColumnAspect);
        if (Math.Abs(aspect - ScreenAspect) < 0.0005f) return;
        ScreenAspect = aspect;
        Wide.FitAll();
    }

    /// <summary>A fixed aspect ratio (width / height) that ignores the window's; 0 for none.</summary>
    public float OwnAspect;
    public float Aspect =>
        OwnAspect > 0 ? OwnAspect : Target is null ? ScreenAspect : (float)Target.Width / Target.Height;

    public static IReadOnlyList<Camera> All => all;
    /// <summary>The first active camera that draws the 3D world (the Default layer) to the screen.</summary>
    public static Camera? Main =>
        First(static c => !c.Interface && c.Target is null && (c.Mask >> Layers.Default & 1) != 0);
    /// <summary>The first active camera that draws the interface.</summary>
    public static Camera? Ui => First(static c => c.Interface && (c.Mask >> Layers.UI & 1) != 0);

    /// <summary>The layers that all interface cameras together draw to the screen.</summary>
    public static ulong UiMask
    {
        get
        {
            ulong mask = 0;
            foreach (var camera in all)
                if (camera is { Interface: true, Target: null } && camera.IsActiveAndEnabled) mask |= camera.Mask;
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
            var world = Matrix4x4.CreateFromQuaternion(Node.Rotation);
            world.Translation = Node.Position;
            return Matrix4x4.Invert(world, out var view) ? view : Matrix4x4.Identity;
        }
    }

    public Matrix4x4 Projection => Orthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(Size * 2 * Aspect, Size * 2, Near, Far)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * Rotations.ToRadians, Aspect, Near, Far);

    /// <summary>0..1 from the lower left corner; z is the distance in front of the camera.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var viewPoint = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(viewPoint, 1), Projection);
        float w = Math.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, viewPoint.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        float halfHeight = Orthographic ? Size : MathF.Tan(FieldOfView * Rotations.ToRadians / 2) * point.Z;
        var viewPoint = new Vector3((point.X * 2 - 1) * halfHeight * Aspect, (point.Y * 2 - 1) * halfHeight, point.Z);
        return Node.Position + Vector3.Transform(viewPoint, Node.Rotation);
    }
}
