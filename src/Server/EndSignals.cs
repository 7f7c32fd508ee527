using System.Runtime.InteropServices;

namespace Server;

/// <summary>Turns Ctrl+C and the system's request to end into a call, so that the program can save what it keeps.</summary>
public sealed class EndSignals(Action end) : IDisposable
{
    readonly PosixSignalRegistration[] heard = [.. ((PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM]).Select(signal =>
        PosixSignalRegistration.Create(signal, context =>
        {
            context.Cancel = true;
            end();
        }))];

    public void Dispose() => Array.ForEach(heard, static registration => registration.Dispose());
}
