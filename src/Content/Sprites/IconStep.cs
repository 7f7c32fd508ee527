using System.Xml.Linq;
using SkiaSharp;

namespace Content;

/// <summary>Renders icon.svg, in all sizes that desktops use, into the icon of the program and its window.</summary>
sealed class IconStep : IStep
{
    static readonly int[] Sizes = [16, 20, 24, 32, 40, 48, 64, 128, 256];

    public void Run(Build build)
    {
        var icon = Path.Combine(build.Output, "icon.ico");
        var manifest = new BuildManifest(icon + ".made-from");
        var drawing = Read(build.Content);
        if (manifest.IsUpToDate(icon, SpritesStep.Hash(drawing.Svg)))
            return;
        Save(Sizes.Select(size => Paint(drawing, size)).ToList(), icon);
        manifest.Save();
    }

    public static Sprite Read(string content)
    {
        const string Name = "icon.svg";
        var folder = new SvgFolder(content, new Palette(Path.Combine(content, "sprites/colours.csv")));
        var drawing = folder.Load(Name, new Dictionary<string, string>());
        var (width, height) = SvgFolder.Size(drawing, Name);
        return new("icon", Name, "", drawing.ToString(SaveOptions.DisableFormatting), width, height, default);
    }

    static byte[] Paint(Sprite drawing, int size)
    {
        using var pixels = Painter.Paint(drawing, (float)size / drawing.Width, 0);
        using var png = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    static void Save(List<byte[]> pictures, string path)
    {
        using var file = new BinaryWriter(File.Create(path));
        file.Write([0, 0, 1, 0, (byte)pictures.Count, 0]);
        var start = 6 + 16 * pictures.Count;
        foreach (var (size, picture) in Sizes.Zip(pictures))
        {
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]); // 0 stands for 256
            file.Write(picture.Length);
            file.Write(start);
            start += picture.Length;
        }
        pictures.ForEach(file.Write);
    }
}
