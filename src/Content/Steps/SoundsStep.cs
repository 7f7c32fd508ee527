namespace Content;

/// <summary>Plays the sound recipes into sounds/**.wav; only the changed ones, since music takes a moment.</summary>
sealed class SoundsStep : IStep
{
    public void Run(Build build) =>
        Sounds.SoundFiles.Build(Path.Combine(build.Content, "sounds"), Path.Combine(build.Output, "sounds"));
}
