/*
 * Loads an SVG drawing as one XML tree with its parts included. Load resets the shared state and
 * calls LoadPart, which sets variables, makes ids unique and then replaces each image by the
 * result of Include; Include calls LoadPart again for the drawing it refers to. The copy counter
 * and the set of open files run through this whole recursion, so an instance can do only one Load
 * at a time. File texts stay cached between loads.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Content;

/// <summary>
/// Loads SVG files, with two additions to the format. The caller can set colours and other values written var(--name);
/// their defaults are in the style of the root element. An image element that refers to another SVG file is replaced
/// by that drawing, and its data-name attributes set the drawing's values.
/// </summary>
sealed partial class SvgFolder(string root, Palette palette)
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    readonly Dictionary<string, string> _texts = [];

    /// <summary>The current file and those that include it. It must not include any of them.</summary>
    readonly HashSet<string> _including = [];

    /// <summary>The number of drawings loaded so far into the current one. It keeps their ids apart.</summary>
    int _copyCount;

    public XElement Load(string file, IReadOnlyDictionary<string, string> values)
    {
        _copyCount = 0;
        // A load that threw leaves its files in the set, and later loads would report a false
        // cycle.
        _including.Clear();
        return LoadPart(file, values);
    }

    XElement LoadPart(string file, IReadOnlyDictionary<string, string> values)
    {
        var drawing = Read(file);
        // Later entries win: defaults, then values, then the palette's shades if a colour is
        // given. An empty value keeps the default.
        var variables = Defaults(drawing);
        foreach (var (name, value) in values)
            if (value != "")
                variables[name] = value;
        if (values.GetValueOrDefault("colour") is { Length: > 0 } colour)
            foreach (var (shade, value) in palette.Shades(colour, file))
                variables[shade] = value;

        var copy = _copyCount++;
        // This runs before parts are inserted, so their ids, already numbered, get no second
        // suffix, and an image's data- attributes can pass on this drawing's values. In copy 2, id
        // "a" becomes "a-2" and url(#a) becomes url(#a-2).
        foreach (var attribute in drawing.DescendantsAndSelf().Attributes().Where(a => !a.IsNamespaceDeclaration))
        {
            var value = Variable().Replace(attribute.Value, m =>
                variables.GetValueOrDefault(m.Groups[1].Value)
                    ?? throw Error(file, attribute, $"the colour --{m.Groups[1].Value} is not set"));
            var isId = attribute.Name.LocalName == "id"
                || attribute.Name.LocalName == "href" && value.StartsWith('#');
            attribute.Value = isId ? $"{value}-{copy}" : Reference().Replace(value, $"url(#$1-{copy})");
        }
        _including.Add(file);
        // ToList is needed because ReplaceWith changes the tree that Descendants walks.
        foreach (var image in drawing.Descendants(Svg + "image").ToList())
            image.ReplaceWith(Include(file, image));
        // Only files that are still open count as a cycle; a part may be included several times
        // side by side.
        _including.Remove(file);
        return drawing;
    }

    /// <summary>Returns the width and height that a drawing declares.</summary>
    public static (int Width, int Height) Size(XElement drawing, string file) =>
        ((int)Number(drawing, "width", file), (int)Number(drawing, "height", file));

    XElement Include(string file, XElement image)
    {
        var href = (string?)image.Attribute("href") ?? "";
        // The path is resolved from the including file and normalised, so that a drawing has the
        // same name in the set and the cache however it is referred to.
        var target = Build.Relative(root, Path.GetFullPath(Path.Combine(root, Path.GetDirectoryName(file)!, href)));
        if (!File.Exists(Path.Combine(root, target)))
            throw Error(file, image, $"there is no drawing {href}");
        if (_including.Contains(target))
            throw Error(file, image, $"{href} would include itself");
        var values = image.Attributes()
            .Where(a => a.Name.LocalName.StartsWith("data-"))
            .ToDictionary(a => a.Name.LocalName["data-".Length..], a => a.Value);
        var part = LoadPart(target, values);
        var (width, height) = Size(part, file);
        // The smaller ratio keeps the proportions and fits the part in: a 128x128 drawing in a
        // 64x32 image gets min(0.5, 0.25) = 0.25.
        var scale = Math.Min(Number(image, "width", file) / width, Number(image, "height", file) / height);
        var transform = string.Create(CultureInfo.InvariantCulture,
            $"translate({(float?)image.Attribute("x") ?? 0} {(float?)image.Attribute("y") ?? 0}) scale({scale})");
        // The image's own transform must apply outside the placement, hence two groups. The part's
        // root element is dropped, so the inner group takes over its fill and stroke.
        var imageAttributes = image.Attributes()
            .Where(a => a.Name.LocalName is "transform" or "opacity" or "clip-path");
        var drawingAttributes = part.Attributes()
            .Where(a => a.Name.LocalName is "fill" || a.Name.LocalName.StartsWith("stroke"));
        return new XElement(Svg + "g", imageAttributes,
            new XElement(Svg + "g", drawingAttributes, new XAttribute("transform", transform), part.Nodes()));
    }

    XElement Read(string file)
    {
        // The cache holds the text, not the tree, because each load changes its tree.
        if (!_texts.TryGetValue(file, out var text))
            text = _texts[file] = File.ReadAllText(Path.Combine(root, file));
        try
        {
            return XDocument.Parse(text, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentException($"{file}:{e.LineNumber}: {e.Message}");
        }
    }

    static Dictionary<string, string> Defaults(XElement drawing) =>
        DefaultValue()
            .Matches((string?)drawing.Attribute("style") ?? "")
            .ToDictionary(m => m.Groups[1].Value, m => m.Groups[2].Value.Trim());

    static float Number(XElement element, string name, string file) =>
        float.TryParse((string?)element.Attribute(name), CultureInfo.InvariantCulture, out var value) && value > 0
            ? value
            : throw Error(file, element, $"<{element.Name.LocalName}> needs a {name}");

    static ContentException Error(string file, IXmlLineInfo element, string message) =>
        new($"{file}:{element.LineNumber}: {message}");

    /// <summary>
    /// A fallback such as var(--main, red) does not match and stays as written.
    /// </summary>
    [GeneratedRegex(@"var\(--([\w-]+)\)")]
    private static partial Regex Variable();

    [GeneratedRegex(@"url\(#([^)]+)\)")]
    private static partial Regex Reference();

    [GeneratedRegex(@"--([\w-]+):([^;]+)")]
    private static partial Regex DefaultValue();
}
