using Content.Cards;
using Content.Models;

namespace Content;

/// <summary>Builds models and animation clips into models.bin, and paints the cards that show them.</summary>
sealed class ModelsStep : IStep
{
    public void Run(Build build)
    {
        ModelsBuild.Run(build);
        CardsBuild.Run(build);
    }
}
