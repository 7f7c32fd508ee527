using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>The picture by which taskbars show the window. A Mac shows none but the program's own.</summary>
static unsafe class WindowIcon
{
    public static void Show()
    {
        if (OperatingSystem.IsMacOS()) return;
        Journal.Try("icon.ico", static () =>
        {
            var pictures = Read(Path.Combine(Play.ContentFolder, "icon.ico"));
            fixed (Image* first = pictures) Raylib.SetWindowIcons(first, pictures.Length);
            foreach (var picture in pictures) Raylib.UnloadImage(picture);
        });
    }

    /// <summary>The file has 16 bytes for each of its pictures, which end with the picture's length and place.</summary>
    internal static Image[] Read(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        var pictures = new Image[file[4]];
        for (int i = 0; i < pictures.Length; i++)
        {
            int length = BitConverter.ToInt32(file, 16 * i + 14);
            int start = BitConverter.ToInt32(file, 16 * i + 18);
            pictures[i] = Raylib.LoadImageFromMemory(".png", file[start..(start + length)]);
        }
        return pictures;
    }
}
