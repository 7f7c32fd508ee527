namespace Content;

/// <summary>One part of the build, also started alone by its name.</summary>
interface IStep
{
    void Run(Build build);
}
