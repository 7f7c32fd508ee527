/*
 * Builds a scene of creatures and an interface, warms it up, and counts the bytes its frames
 * allocate. Then it times the engine's frames against those of a bare loop in the same window.
 * Both go through the same timing method, so the ratio compares like with like.
 */
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Workbench.Benches;

/// <summary>
/// Compares a frame of eight creatures with a full interface, including its logic, with the same triangles and images
/// drawn by a plain loop of Raylib calls.
/// </summary>
static class FrameBench
{
    const int Frames = 240, Rounds = 5;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        Build();
        // Two seconds of frames first, so that one-time work at the start is not counted as
        // allocation per frame.
        for (int i = 0; i < 120; i++) window.Frame(1 / 60f);

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Frames; i++) window.Frame(1 / 60f);
        report("frame-alloc-bytes", (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Frames);

        using var bare = new BareLoop(window);
        double ours = double.MaxValue;
        double theirs = double.MaxValue;
        // Both sides take turns and keep their fastest round, so a short disturbance by other
        // programs hardly changes the ratio.
        for (int round = 0; round < Rounds; round++)
        {
            ours = Math.Min(ours, Time(() => window.Frame(1 / 60f)));
            theirs = Math.Min(theirs, Time(bare.Frame));
        }
        // 1.5 means that the engine takes half as long again as the bare loop.
        report("frame-vs-bare", ours / theirs);
        report("frame-ms", ours);
        Stage.Reset();
    }

    /// <summary>
    /// The GPU works behind the calls that feed it, so the clock stops only after its work is done.
    /// One wait is spread over all 240 frames.
    /// </summary>
    static double Time(Action frame) => FrameTimes.Measure(() =>
    {
        for (int i = 0; i < Frames; i++) frame();
        WaitForGpu();
    }) / Frames;

    /// <summary>Waits until everything has been drawn, by reading a pixel back.</summary>
    public static unsafe void WaitForGpu() => Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));

    static void Build()
    {
        var eye = new Node("Camera") { LocalPosition = new(0, 6.5f, -17) };
        eye.LookAt(new(0, 0.9f, 0));
        var camera = eye.Add<Camera>();
        camera.SkyTop = new(0x8F, 0xC6, 0xF5);
        camera.SkyBottom = new(0xE6, 0xD9, 0xC8);
        camera.Mask = 1ul << Layers.Default;
        string[] cast =
        [
            "dewshell_1", "cinderstone_2", "brookstone_1", "barkhorn_1", "dewshell_3", "cinderstone_1", "brookstone_3",
            "barkhorn_2",
        ];
        // Two rows of four: i = 5 stands at x = (1 - 1.5) * 1.9 = -0.95 and, by integer division,
        // z = 1 * 2.6 - 1 = 1.6.
        for (int i = 0; i < cast.Length; i++)
        {
            var creature = new Node(cast[i])
            {
                LocalPosition = new((i % 4 - 1.5f) * 1.9f, 0, i / 4 * 2.6f - 1), LocalEuler = new(0, 180, 0),
            };
            creature.Add<Figure>().ModelName = cast[i];
            creature.Add<Animator>();
        }
        var ui = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        ui.Interface = true;
        ui.Orthographic = true;
        ui.Depth = 10;
        ui.Mask = 1ul << Layers.UI;
        // The layer must match the mask of the interface camera above.
        var root = new Node("UI") { Layer = Layers.UI };
        Templates.Find("Gallery/Battle")!.Instantiate(root);
    }
}
