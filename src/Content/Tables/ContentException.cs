namespace Content;

/// <summary>
/// A mistake in the authored files or in the arguments. If known, the message starts with file and line.
/// </summary>
public sealed class ContentException(string message) : Exception(message);
