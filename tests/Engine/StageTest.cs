using Engine;
using Game;

namespace Tests.Engine;

/// <summary>
/// Every test starts as the program does, whatever ran before: with an empty stage and no login. Exceptions in
/// components reach the test.
/// </summary>
public abstract class StageTest : IDisposable
{
    /// <summary>With WIDE=1 all tests run in a maximised window.</summary>
    static readonly float window = Environment.GetEnvironmentVariable("WIDE") is null ? Camera.ColumnAspect : 16f / 9;

    protected StageTest()
    {
        Clean();
        Stage.Rethrow = true;
    }

    public virtual void Dispose()
    {
        Clean();
        GC.SuppressFinalize(this);
    }

    static void Clean()
    {
        Stage.Reset();
        Camera.SetWindowAspect(window);
        Session.End();
        Templates.Clear();
        LocationManager.ResetOrigin();
        Coordinates.setWorldOrigin(global::Game.Country.Geo.Start);
        Statics.Restore();
    }

    protected static void Frames(int count = 1, float seconds = 1 / 64f)
    {
        for (; count > 0; count--) Stage.Step(seconds);
    }
}
