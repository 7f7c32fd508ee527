/*
 * Each Draw frees the buffers of disposed meshes, collects and sorts the visible pieces, then
 * draws them with the scenery shader. The shader is loaded at the first view that shows a piece,
 * and buffers are built against it, so Load must precede BuffersOf. Buffers hang on the mesh
 * itself, while a list of loaded meshes lets them be found again for freeing.
 */
using System.Numerics;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop.Toon;

/// <summary>
/// Draws the scenery that a camera has in view. A mesh is uploaded to the graphics card when first seen, and removed
/// after it was disposed.
/// </summary>
sealed class SceneryRenderer : IDisposable
{
    readonly List<(float Order, SceneryPiece Piece)> visiblePieces = [];
    readonly List<SceneryMesh> loaded = [];
    Shader shader;
    /// <summary>
    /// Uniform locations, valid only once Load has run.
    /// </summary>
    int world, viewProjectionLocation, eye, light, tint, haze, time;

    /// <summary>Returns false if there was nothing to draw. Otherwise the toon shader must be started again.</summary>
    public bool Draw(Camera camera, in Matrix4x4 view, in Matrix4x4 projection)
    {
        Drop(static mesh => mesh.IsDisposed);
        var viewProjection = view * projection;
        CollectVisible(camera, viewProjection);
        if (visiblePieces.Count == 0) return false;
        if (shader.Id == 0) Load();
        Set(eye, camera.Node.Position);
        Set(light, ToonRenderer.ToLight(view));
        Set(tint, camera.Light.ToVector().AsVector3());
        Set(haze, (camera.SkyBottom ?? Colour.White).ToVector().AsVector3());
        // kept small, as a large float is imprecise; the wind repeats after this time
        Raylib.SetShaderValue(shader, time, (float)(Clock.Time % (Math.Tau * 100)), ShaderUniformDataType.Float);
        // SetUniformMatrix writes to the enabled shader, so this comes before the matrices.
        Rlgl.EnableShader(shader.Id);
        Rlgl.SetUniformMatrix(viewProjectionLocation, Matrix4x4.Transpose(viewProjection));
        Rlgl.SetCullFace(ToonRenderer.FrontFaces); // the inner ones, as the world is left-handed
        Rlgl.DisableColorBlend();
        foreach (var (_, piece) in visiblePieces)
        {
            // Blending stays on and depth writing off for the rest of the list. Blending is
            // restored below, depth writing by ToonRenderer.Begin.
            if (piece.Kind == SceneryKind.Shade)
            {
                Rlgl.EnableColorBlend();
                Rlgl.DisableDepthMask();
            }
            Rlgl.SetUniformMatrix(world, Matrix4x4.Transpose(piece.Node.WorldMatrix));
            BuffersOf(piece.Mesh).Draw();
        }
        Rlgl.EnableColorBlend();
        // CollectVisible only appends, so the list must be empty before the next view.
        visiblePieces.Clear();
        return true;
    }

    void Load()
    {
        shader = ToonRenderer.LoadShader("scenery");
        int LocationOf(string name) => Raylib.GetShaderLocation(shader, name);
        world = LocationOf("world");
        viewProjectionLocation = LocationOf("viewProjection");
        eye = LocationOf("eye");
        light = LocationOf("light");
        tint = LocationOf("tint");
        haze = LocationOf("haze");
        time = LocationOf("time");
    }

    void Set(int location, Vector3 value) =>
        Raylib.SetShaderValue(shader, location, value, ShaderUniformDataType.Vec3);

    void CollectVisible(Camera camera, in Matrix4x4 viewProjection)
    {
        for (int i = 0; i < SceneryPiece.All.Count; i++)
        {
            var piece = SceneryPiece.All[i];
            if (piece.Mesh.Triangles.IsEmpty
                || !World.IsVisible(piece, camera)
                || IsOutside(piece.Mesh.Bounds, piece.Node.WorldMatrix * viewProjection))
            {
                continue;
            }
            float distance = Vector3.Distance(piece.Node.Position, camera.Node.Position);
            // Sorts by kind, then from near to far. With Far at 100, a piece of kind 1 at distance
            // 30 gets 130, after those of kind 0 nearer than 100.
            visiblePieces.Add(((int)piece.Kind * camera.Far + distance, piece));
        }
        visiblePieces.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>True if all eight corners are beyond the same side of the view.</summary>
    static bool IsOutside(Bounds box, in Matrix4x4 toView)
    {
        // Each bit stands for one side and survives only if every corner sets it. Corners beyond
        // the left (1) and the right (2) give 1 & 2 = 0, so a box spanning the view is kept.
        int sides = ~0;
        for (int i = 0; i < 8; i++)
        {
            Vector3 corner = new((i & 1) == 0 ? box.Low.X : box.High.X, (i & 2) == 0 ? box.Low.Y : box.High.Y,
                i < 4 ? box.Low.Z : box.High.Z);
            var p = Vector4.Transform(corner, toView);
            sides &= (p.X < -p.W ? 1 : 0) | (p.X > p.W ? 2 : 0)
                | (p.Y < -p.W ? 4 : 0) | (p.Y > p.W ? 8 : 0)
                | (p.W < 0 ? 16 : 0);
        }
        return sides != 0;
    }

    /// <summary>
    /// Uploads a mesh at first use and later resends only its vertices when Changed is set. A new
    /// upload already holds the changes, so the flag is cleared either way.
    /// </summary>
    MeshBuffers BuffersOf(SceneryMesh mesh)
    {
        if (mesh.GpuBuffers is not MeshBuffers buffers)
        {
            mesh.GpuBuffers = buffers = new(shader.Id, mesh.Vertices, mesh.Triangles);
            loaded.Add(mesh);
        }
        else if (mesh.Changed) buffers.Update(mesh.Vertices);
        mesh.Changed = false;
        return buffers;
    }

    /// <summary>
    /// The condition is tested twice per mesh, first to free and then to remove, so it must give
    /// the same answer both times.
    /// </summary>
    void Drop(Predicate<SceneryMesh> condition)
    {
        foreach (var mesh in loaded)
        {
            if (!condition(mesh)) continue;
            ((MeshBuffers)mesh.GpuBuffers!).Dispose();
            mesh.GpuBuffers = null;
        }
        loaded.RemoveAll(condition);
    }

    public void Dispose()
    {
        Drop(static _ => true);
        // The id is still 0 if no scenery was ever drawn.
        if (shader.Id != 0) Raylib.UnloadShader(shader);
    }
}
