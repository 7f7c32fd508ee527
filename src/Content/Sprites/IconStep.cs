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
        using var pixels = Painter.Paint(drawing, (float)size / drawing.Width, padding: 0);
        using var png = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>Writes an ICO file: a header, an entry for each image, and the images as PNG files.</summary>
    static void Save(List<byte[]> images, string path)
    {
        const int HeaderLength = 6, EntryLength = 16;
        using var file = new BinaryWriter(File.Create(path));
        file.Write([0, 0, 1, 0, (byte)images.Count, 0]); // type 1 is an icon
        var offset = HeaderLength + EntryLength * images.Count;
        foreach (var (size, image) in Sizes.Zip(images))
        {
            // width and height (0 stands for 256), no palette, one plane, 32 bits per pixel
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            file.Write(image.Length);
            file.Write(offset);
            offset += image.Length;
        }
        images.ForEach(file.Write);
    }
}
