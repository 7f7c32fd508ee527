/*
 * Paints the sprites at two sizes and writes an index for each. Small sprites go into an atlas;
 * pictures and enlarged icons get a PNG file each. Run paints these first, because the indexes
 * list them and their names are part of the hash that decides whether atlas and index are rebuilt.
 * The manifest is asked before an output is made, for pictures from several threads, and is saved
 * last, so a build that throws leaves it unsaved.
 */
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Content;

/// <summary>
/// Renders content/sprites and content/pictures. sprites/large.txt and sprites/small.txt list all sprites at full and
/// at half size. Icons are also rendered enlarged, as separate pictures, for popups that show them large. Files whose
/// source has not changed since the last build are kept.
/// </summary>
sealed class SpritesStep : IStep
{
    static readonly (string Name, float Scale)[] Sizes = [("large", 1), ("small", 0.5f)];

    public void Run(Build build)
    {
        var manifest = new BuildManifest(Path.Combine(build.Output, "sprites/built.txt"));
        var all = SpriteList.Load(build.Content);
        var atlasSprites = all.FindAll(static sprite => !sprite.IsPicture);
        var pictures = all.FindAll(static sprite => sprite.IsPicture);
        var enlargedIcons = atlasSprites.Where(static sprite => sprite.IsIcon).Select(static icon => icon.Enlarged);

        List<Sprite> separateSprites = [.. pictures, .. enlargedIcons];
        // ToList and ToDictionary finish all the painting here, so the list of used files is
        // complete before anything is deleted.
        var picturesBySize = Sizes.ToDictionary(size => size.Name,
            size => separateSprites
                .AsParallel()
                .Select(sprite => PaintPicture(sprite, size, build.Output, manifest))
                .ToList());
        var pictureFiles = picturesBySize.Values.SelectMany(list => list).Select(picture => picture.Page).ToList();
        DeleteUnused(Path.Combine(build.Output, "pictures"),
            pictureFiles.Select(file => Path.Combine(build.Output, file)));

        // AsParallel without AsOrdered may return pictures in any order, so their file names are
        // sorted; otherwise the hash could change while the sources did not.
        var sourceHash = Hash(
            string.Concat(atlasSprites.Concat(pictures).Select(sprite => $"{sprite.Name} {sprite.Slice} {sprite.Svg}"))
            + string.Concat(pictureFiles.Order()));
        foreach (var (name, scale) in Sizes)
        {
            var index = Path.Combine(build.Output, $"sprites/{name}.txt");
            if (manifest.IsUpToDate(index, sourceHash))
                continue;
            var atlas = new Atlas(atlasSprites, scale);
            new SpriteIndex([.. atlas.Save(build.Output, $"sprites/{name}"), .. picturesBySize[name]]).Save(index);
        }
        manifest.Save();
    }

    static SpriteInfo PaintPicture(
        Sprite picture, (string Name, float Scale) size, string output, BuildManifest manifest)
    {
        // An enlarged icon a.png goes to pictures/icons/a.png at full size and to
        // pictures/small/icons/a.png at half size.
        string[] pathParts = ["pictures", size.Scale == 1 ? "" : size.Name, picture.Folder, $"{picture.Name}.png"];
        var page = string.Join('/', pathParts.Where(static part => part != ""));
        var path = Path.Combine(output, page);
        // The hash needs no scale, because each size has its own path.
        if (!manifest.IsUpToDate(path, Hash(picture.Svg)))
        {
            using var pixels = Painter.Paint(picture, size.Scale * picture.Density, padding: 0);
            Png.Save(pixels, path);
        }
        // The index needs the size in pixels even if painting was skipped.
        var (width, height) = Painter.Size(picture, size.Scale * picture.Density);
        return new(picture.Name, page, new(0, 0, width, height), picture.Width, picture.Height, picture.Slice);
    }

    static void DeleteUnused(string folder, IEnumerable<string> usedFiles)
    {
        if (!Directory.Exists(folder)) return;
        var files = Directory.GetFiles(Path.GetFullPath(folder), "*", SearchOption.AllDirectories);
        // Except compares strings, so both sides must be full paths.
        foreach (var unused in files.Except(usedFiles.Select(Path.GetFullPath))) File.Delete(unused);
    }

    public static string Hash(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
