using Content.Models;

namespace Content;

/// <summary>Checks that no shape is too thin for the grid of its part. Such a shape would have gaps.</summary>
sealed class ShapesAreNotTooThin : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        Directory.Exists(Path.Combine(design.Folder, "models"))
            ? ModelsBuild.ForEach(design, static (maker, order) => maker.FindTooThinParts(order))
                .SelectMany(static parts => parts)
                .Distinct()
                .Select(static part =>
                    $"{part}: a shape here is thinner than the part's cells and tears; give it melt 0")
            : [];
}
