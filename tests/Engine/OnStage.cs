using Engine;
using Engine.Models;
using Game;

namespace Tests.Engine;

/// <summary>Every test begins as the program does, whatever ran before: an empty stage, no login. Faults reach the test.</summary>
public abstract class OnStage : IDisposable
{
    readonly Action restore;

    protected OnStage()
    {
        Clean();
        Stage.Rethrow = true;
        var before = (Device.Language, Device.DataFolder, Device.SignIn, Device.Browse, Templates.Folder, Figure.Find, Journal.Write, WebAgent.url);
        var advance = Fonts.Advance;
        restore = () => Fonts.Advance = advance;
        restore += () => (Device.Language, Device.DataFolder, Device.SignIn, Device.Browse, Templates.Folder, Figure.Find, Journal.Write, WebAgent.url) = before;
    }

    public virtual void Dispose()
    {
        Clean();
        restore();
        TableManager.Load(_ => [0, 0, 0, 0]);
        GC.SuppressFinalize(this);
    }

    static void Clean()
    {
        Stage.Reset();
        Session.End();
        Templates.Clear();
        (INetScreen.Current, IDataScreen.Current, IEnvelopeSink.Current) = (null, null, null);
    }

    protected static void Frames(int count = 1, float seconds = 1 / 64f)
    {
        for (; count > 0; count--) Stage.Step(seconds);
    }
}
