namespace Content;

/// <summary>Copies the web pages. The game shows their texts, and can open them in a browser.</summary>
sealed class WebStep : IStep
{
    public void Run(Build build)
    {
        var folder = build.CleanFolder("web");
        foreach (var page in Directory.GetFiles(Path.Combine(build.Content, "web")))
            File.Copy(page, Path.Combine(folder, Path.GetFileName(page)));
    }
}
