namespace Content;

/// <summary>Runs every check over the authored content.</summary>
sealed class CheckStep : IStep
{
    public void Run(Build build)
    {
        var messages = Messages(build.Design).ToList();
        if (messages.Count > 0)
            throw new ContentException(string.Join('\n', messages));
    }

    public static IEnumerable<string> Messages(Design design) =>
        design.Errors.Concat(Parts.Of<ICheck>().SelectMany(check => check.Run(design)));
}
