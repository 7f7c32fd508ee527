using System.Numerics;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop.Toon;

/// <summary>
/// Draws the scenery that a camera has in view. A mesh goes to the card when it is first seen, and leaves it once
/// disposed.
/// </summary>
sealed class SceneryRenderer : IDisposable
{
    readonly List<(float Order, SceneryPiece Piece)> inView = [];
    readonly List<SceneryMesh> loaded = [];
    Shader shader;
    int world, seen, eye, light, tint, haze, time;

    /// <summary>False when there was none; otherwise the shader of the toys has to be begun again.</summary>
    public bool Draw(Camera camera, in Matrix4x4 view, in Matrix4x4 projection)
    {
        Drop(static mesh => mesh.IsDisposed);
        var through = view * projection;
        Gather(camera, through);
        if (inView.Count == 0) return false;
        if (shader.Id == 0) Load();
        Set(eye, camera.Node.Position);
        Set(light, ToonRenderer.ToLight(view));
        Set(tint, camera.Light.ToVector().AsVector3());
        Set(haze, (camera.SkyBottom ?? Colour.White).ToVector().AsVector3());
        Raylib.SetShaderValue(shader, time, (float)(Clock.Time % (Math.Tau * 100)), ShaderUniformDataType.Float);
        Rlgl.EnableShader(shader.Id);
        Rlgl.SetUniformMatrix(seen, Matrix4x4.Transpose(through));
        Rlgl.SetCullFace(0);
        Rlgl.DisableColorBlend();
        foreach (var (_, piece) in inView)
        {
            if (piece.Kind == SceneryKind.Shade)
            {
                Rlgl.EnableColorBlend();
                Rlgl.DisableDepthMask();
            }
            Rlgl.SetUniformMatrix(world, Matrix4x4.Transpose(piece.Node.World));
            BuffersOf(piece.Mesh).Draw();
        }
        Rlgl.EnableColorBlend();
        inView.Clear();
        return true;
    }

    void Load()
    {
        shader = ToonRenderer.LoadShader("scenery");
        int At(string name) => Raylib.GetShaderLocation(shader, name);
        world = At("world");
        seen = At("seen");
        eye = At("eye");
        light = At("light");
        tint = At("tint");
        haze = At("haze");
        time = At("time");
    }

    void Set(int place, Vector3 value) => Raylib.SetShaderValue(shader, place, value, ShaderUniformDataType.Vec3);

    void Gather(Camera camera, in Matrix4x4 through)
    {
        for (int i = 0; i < SceneryPiece.All.Count; i++)
        {
            var piece = SceneryPiece.All[i];
            if (piece.Mesh.Triangles.IsEmpty
                || !World.Seen(piece, camera)
                || IsOutside(piece.Mesh.Bounds, piece.Node.World * through))
            {
                continue;
            }
            inView.Add(((int)piece.Kind * camera.Far + Vector3.Distance(piece.Node.Position, camera.Node.Position), piece));
        }
        inView.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>All eight corners lie beyond the same side of the view.</summary>
    static bool IsOutside(Bounds box, in Matrix4x4 through)
    {
        int beyond = ~0;
        for (int i = 0; i < 8; i++)
        {
            Vector3 corner = new((i & 1) == 0 ? box.Low.X : box.High.X, (i & 2) == 0 ? box.Low.Y : box.High.Y,
                i < 4 ? box.Low.Z : box.High.Z);
            var p = Vector4.Transform(corner, through);
            beyond &= (p.X < -p.W ? 1 : 0) | (p.X > p.W ? 2 : 0) | (p.Y < -p.W ? 4 : 0) | (p.Y > p.W ? 8 : 0) | (p.W < 0 ? 16 : 0);
        }
        return beyond != 0;
    }

    MeshBuffers BuffersOf(SceneryMesh mesh)
    {
        if (mesh.Drawn is not MeshBuffers buffers)
        {
            mesh.Drawn = buffers = new(shader.Id, mesh.Corners, mesh.Triangles);
            loaded.Add(mesh);
        }
        else if (mesh.Changed) buffers.Update(mesh.Corners);
        mesh.Changed = false;
        return buffers;
    }

    void Drop(Predicate<SceneryMesh> which)
    {
        foreach (var mesh in loaded)
        {
            if (!which(mesh)) continue;
            ((MeshBuffers)mesh.Drawn!).Dispose();
            mesh.Drawn = null;
        }
        loaded.RemoveAll(which);
    }

    public void Dispose()
    {
        Drop(static _ => true);
        if (shader.Id != 0) Raylib.UnloadShader(shader);
    }
}
