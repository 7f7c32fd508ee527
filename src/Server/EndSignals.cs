using System.Runtime.InteropServices;

namespace Server;

/// <summary>
/// Turns Ctrl+C, a closed terminal and the system's request to end into a call, so that the program can save what it keeps.
/// It is disposed when that is done.
/// </summary>
public sealed class EndSignals : IDisposable
{
    /// <summary>Windows ends the program as soon as it has been told that its console closes, and after 5 s in any case.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(5);

    static readonly PosixSignal[] signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];

    readonly ManualResetEventSlim saved = new();
    readonly PosixSignalRegistration[] heard;

    public EndSignals(Action end) =>
        heard = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            end();
            if (OperatingSystem.IsWindows() && signal != PosixSignal.SIGINT) saved.Wait(patience);
        }));

    public void Dispose()
    {
        saved.Set();
        Array.ForEach(heard, static registration => registration.Dispose());
    }
}
