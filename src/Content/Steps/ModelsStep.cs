using Content.Models;

namespace Content;

/// <summary>Makes every model and clip into models.bin.</summary>
sealed class ModelsStep : IStep
{
    public void Run(Build build) => ModelsBuild.Run(build);
}
