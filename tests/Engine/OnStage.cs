using Engine;
using Game;

namespace Tests.Engine;

/// <summary>Every test begins as the program does, whatever ran before: an empty stage, no login. Faults reach the test.</summary>
public abstract class OnStage : IDisposable
{
    protected OnStage()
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
        Camera.Shape(Camera.ColumnAspect);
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
