namespace Content;

/// <summary>Copies the web pages whose texts the game shows.</summary>
sealed class WebStep : IStep
{
    public void Run(Build build)
    {
        var folder = build.CleanFolder("web");
        foreach (var page in Directory.GetFiles(Path.Combine(build.Content, "web")))
            File.Copy(page, Path.Combine(folder, Path.GetFileName(page)));
    }
}
