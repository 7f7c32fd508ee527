using Engine;

namespace Tests.Engine;

/// <summary>Every test begins on an empty stage, where faults reach the test.</summary>
public abstract class OnStage : IDisposable
{
    protected OnStage()
    {
        Stage.Reset();
        Stage.Rethrow = true;
    }

    public virtual void Dispose()
    {
        Stage.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void Frames(int count = 1, float seconds = 1 / 64f)
    {
        for (; count > 0; count--) Stage.Step(seconds);
    }
}
