using System.Runtime.InteropServices;

namespace Server;

/// <summary>
/// Calls back on Ctrl+C, when the terminal is closed and when the system asks the program to end, so that it can save
/// its data. Dispose this when everything is saved.
/// </summary>
public sealed class EndSignals : IDisposable
{
    /// <summary>
    /// When its console is closed, Windows kills the program as soon as the signal handler returns, and after 5 s in
    /// any case. So the handler waits until everything is saved.
    /// </summary>
    static readonly TimeSpan saveTimeout = TimeSpan.FromSeconds(5);

    static readonly PosixSignal[] signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];

    readonly ManualResetEventSlim saved = new();
    readonly PosixSignalRegistration[] registrations;

    public EndSignals(Action end) =>
        registrations = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            end();
            if (OperatingSystem.IsWindows() && signal != PosixSignal.SIGINT) saved.Wait(saveTimeout);
        }));

    public void Dispose()
    {
        saved.Set();
        Array.ForEach(registrations, static registration => registration.Dispose());
    }
}
