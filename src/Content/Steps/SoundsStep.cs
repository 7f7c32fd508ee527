namespace Content;

/// <summary>Renders the sound recipes that have changed to sounds/**.qoa. All of them would take too long.</summary>
sealed class SoundsStep : IStep
{
    public void Run(Build build)
    {
        // the date of the synthesizer's source files, because the program itself changes with the game
        var synthFiles = Directory.GetFiles(Path.Combine(Build.Root, "src/Content/Sounds"));
        var synthChanged = synthFiles.Max(File.GetLastWriteTimeUtc);
        Sounds.SoundFiles.Build(
            Path.Combine(build.Content, "sounds"), Path.Combine(build.Output, "sounds"), synthChanged);
    }
}
