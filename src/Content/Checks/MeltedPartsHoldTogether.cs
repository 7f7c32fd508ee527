using Content.Models;

namespace Content;

/// <summary>No part is thinner than the grid in which it melts can hold.</summary>
sealed class MeltedPartsHoldTogether : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        Directory.Exists(Path.Combine(design.Folder, "models"))
            ? ModelsBuild.ForEach(design, static (maker, order) => maker.FindTorn(order))
                .SelectMany(static torn => torn)
                .Distinct()
                .Select(static part =>
                    $"{part}: a shape here is thinner than the part's cells and tears; give it melt 0")
            : [];
}
