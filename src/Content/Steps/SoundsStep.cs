namespace Content;

/// <summary>Plays the sound recipes into sounds/**.qoa; only the changed ones, since music takes a moment.</summary>
sealed class SoundsStep : IStep
{
    public void Run(Build build)
    {
        // by the synthesizer's sources: this program as a whole is new after every change to the game
        var synthChanged = Directory.GetFiles(Path.Combine(Build.Root, "src/Content/Sounds")).Max(File.GetLastWriteTimeUtc);
        Sounds.SoundFiles.Build(Path.Combine(build.Content, "sounds"), Path.Combine(build.Output, "sounds"), synthChanged);
    }
}
