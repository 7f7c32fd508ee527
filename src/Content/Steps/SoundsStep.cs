namespace Content;

/// <summary>Renders the changed sound recipes to sounds/**.qoa. Music takes too long to redo it all.</summary>
sealed class SoundsStep : IStep
{
    public void Run(Build build)
    {
        // the date of the synthesizer's source files, because the program itself changes with the game
        var synthChanged = Directory.GetFiles(Path.Combine(Build.Root, "src/Content/Sounds")).Max(File.GetLastWriteTimeUtc);
        Sounds.SoundFiles.Build(Path.Combine(build.Content, "sounds"), Path.Combine(build.Output, "sounds"), synthChanged);
    }
}
