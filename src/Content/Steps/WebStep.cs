namespace Content;

/// <summary>Copies the pages that the game opens in a browser.</summary>
sealed class WebStep : IStep
{
    public void Run(Build build)
    {
        var folder = build.CleanFolder("web");
        foreach (var page in Directory.GetFiles(Path.Combine(build.Content, "web")))
            File.Copy(page, Path.Combine(folder, Path.GetFileName(page)));
    }
}
