using Game;
namespace Library;

/// <summary>The player's own pictures.</summary>
public static class PictureGallery
{
    static readonly string[] kinds = [".png", ".jpg", ".jpeg"];
    static readonly EnumerationOptions all = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };

    public static List<string> GetAllGalleryImagePaths() =>
        GetAllGalleryImagePaths(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures));

    /// <summary>The addresses of all pictures in a folder and below it; none when there is no such folder.</summary>
    public static List<string> GetAllGalleryImagePaths(string folder) => !Directory.Exists(folder) ? [] :
        [.. Directory.EnumerateFiles(folder, "*", all)
            .Where(static file => kinds.Contains(Path.GetExtension(file).ToLowerInvariant()))
            .Select(static file => new Uri(file).AbsoluteUri)];
}
