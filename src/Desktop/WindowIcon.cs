using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>The window's icon, as shown in taskbars. macOS only shows the icon of the program itself.</summary>
static unsafe class WindowIcon
{
    public static void Show()
    {
        if (OperatingSystem.IsMacOS()) return;
        Logger.TryRead("icon.ico", static () =>
        {
            var images = Read(Path.Combine(Play.ContentFolder, "icon.ico"));
            fixed (Image* first = images) Raylib.SetWindowIcons(first, images.Length);
            foreach (var image in images) Raylib.UnloadImage(image);
        });
    }

    /// <summary>
    /// Reads all images of an .ico file. After a header of 6 bytes it has 16 bytes for each image, which end with the
    /// image's length and offset.
    /// </summary>
    internal static Image[] Read(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        var images = new Image[file[4]];
        for (int i = 0; i < images.Length; i++)
        {
            int length = BitConverter.ToInt32(file, 16 * i + 14);
            int start = BitConverter.ToInt32(file, 16 * i + 18);
            images[i] = Raylib.LoadImageFromMemory(".png", file[start..(start + length)]);
        }
        return images;
    }
}
