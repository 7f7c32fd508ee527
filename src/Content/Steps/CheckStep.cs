namespace Content;

/// <summary>Runs all checks and fails if one finds a mistake.</summary>
sealed class CheckStep : IStep
{
    public void Run(Build build)
    {
        var messages = Messages(build.Design).ToList();
        if (messages.Count > 0)
            throw new ContentException(string.Join('\n', messages));
    }

    public static IEnumerable<string> Messages(Design design) =>
        design.Errors.Concat(Implementations.CreateAll<ICheck>().SelectMany(check => check.Run(design)));
}
