namespace Content;

/// <summary>
/// A mistake in the authored files or in the arguments. If known, the message starts with file and line.
/// </summary>
public sealed class ContentException(string message, int exitCode = 1) : Exception(message)
{
    /// <summary>The program's exit code: 2 for a wrong argument, otherwise 1.</summary>
    public int ExitCode { get; } = exitCode;
}
