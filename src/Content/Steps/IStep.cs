namespace Content;

/// <summary>A step of the build, which can also be run alone by its name.</summary>
interface IStep
{
    void Run(Build build);
}
