using Game;
namespace Library;

/// <summary>Finds the player's own pictures.</summary>
public static class PictureGallery
{
    static readonly string[] kinds = [".png", ".jpg", ".jpeg"];
    static readonly EnumerationOptions all = new() { RecurseSubdirectories = true, IgnoreInaccessible = true };

    public static List<string> GetAllGalleryImagePaths() =>
        GetAllGalleryImagePaths(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures));

    /// <summary>Returns the file URIs of all pictures in a folder and its subfolders, if it exists.</summary>
    public static List<string> GetAllGalleryImagePaths(string folder) => !Directory.Exists(folder) ? [] :
        [.. Directory.EnumerateFiles(folder, "*", all)
            .Where(static file => kinds.Contains(Path.GetExtension(file).ToLowerInvariant()))
            .Select(static file => new Uri(file).AbsoluteUri)];
}
