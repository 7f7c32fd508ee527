using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>All templates. Each is an XML file, found by its path in the content folder without extension.</summary>
public static class Templates
{
    public const string Prefabs = "Prefabs";

    static Dictionary<string, string>? prefabs;
    static readonly Dictionary<string, Template?> cache = [];
    static readonly Dictionary<string, List<KeyValuePair<string, string>>> styles = [];

    /// <summary>The folder of the built content.</summary>
    public static string Folder { get; set { field = value; prefabs = null; } } = "";
    /// <summary>Looks up a text in the string table, for texts written as "#128".</summary>
    public static Func<int, string> TextOf = static key => "#" + key;
    static Action<string> report = Logger.WarnOnce;
    internal static void Fault(TemplateElement element, string message) => report($"{element.Location}: {message}");

    /// <summary>
    /// Finds a template. Returns null without a warning if there is none: callers decide whether that is an error.
    /// </summary>
    /// <param name="path">
    /// A path, or just the name of a template in any folder below Prefabs. "path#name" finds one of its Parts.
    /// </param>
    public static Template? Find(string path)
    {
        if (path.IndexOf('#') is > 0 and var mark)
            return Find(path[..mark])?.Parts.FirstOrDefault(part => part.Name == path[(mark + 1)..]);
        if (!path.Contains('/')) path = (prefabs ??= IndexPrefabs()).GetValueOrDefault(path, path);
        if (cache.TryGetValue(path, out var known)) return known;
        string file = Path.Combine(Folder, path + ".xml");
        if (path == "" || path.Contains("..") || !File.Exists(file)) return cache[path] = null;
        try { return cache[path] = Read(path, File.ReadAllText(file), path + ".xml"); }
        catch (XmlException error)
        {
            report($"{path}.xml:{error.LineNumber}: {error.Message}");
            return cache[path] = null;
        }
    }

    static Dictionary<string, string> IndexPrefabs() =>
        Paths(Prefabs).DistinctBy(Path.GetFileName).ToDictionary(path => Path.GetFileName(path));

    /// <summary>All templates below a folder, in the order of their paths.</summary>
    public static IEnumerable<Template> FindAll(string folder) => Paths(folder).Select(Find).OfType<Template>();

    /// <summary>The paths of all templates below a folder, in order.</summary>
    public static IEnumerable<string> Paths(string folder)
    {
        string root = Path.Combine(Folder, folder);
        if (!Directory.Exists(root)) return [];
        return Directory.EnumerateFiles(root, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(file => Path.GetRelativePath(Folder, file)[..^4].Replace('\\', '/'));
    }

    public static Template Read(string path, string xml, string file) =>
        new(path, TemplateElement.From(XElement.Parse(xml, LoadOptions.SetLineInfo), file));

    /// <summary>Reads the colours and text styles that all templates share.</summary>
    public static void LoadTheme(string xml)
    {
        foreach (var item in XElement.Parse(xml).Elements())
        {
            string name = (string)item.Attribute("name")!;
            if (item.Name == "colour")
            {
                if (Colour.TryParse((string)item.Attribute("value")!, out var colour)) Colour.Names[name] = colour;
            }
            else
                styles[name] = [.. item
                    .Attributes()
                    .Where(a => a.Name != "name")
                    .Select(a => new KeyValuePair<string, string>(a.Name.LocalName, a.Value))];
        }
    }

    internal static IReadOnlyList<KeyValuePair<string, string>>? Style(string name) => styles.GetValueOrDefault(name);

    /// <summary>Clears the cache, so that changed files or another folder take effect.</summary>
    public static void Clear()
    {
        cache.Clear();
        prefabs = null;
    }

    /// <summary>Creates a template without running its hooks, and returns its faults with file and line.</summary>
    /// <param name="inspect">A further check of each component; returns its fault, or null.</param>
    public static List<string> Check(string path, Func<Component, string?> inspect)
    {
        var faults = new List<string>();
        report = faults.Add;
        try
        {
            cache.Remove(path);
            if (Find(path) is not { } template) return faults;
            var created = new List<TemplateBuilder.NewComponent>();
            var node = TemplateBuilder.CreateNodes(template, null, created);
            foreach (var (component, element) in created)
            {
                foreach (var field in Members.Unlinked(component))
                    Fault(element, $"{component.GetType().Name} needs a link to its field \"{field}\"");
                if (inspect(component) is { } fault) Fault(element, fault);
            }
            node.DestroyNow();
        }
        finally { report = Logger.WarnOnce; }
        return faults;
    }
}

/// <summary>A prefab: a tree of nodes and components that can be instantiated any number of times.</summary>
public sealed class Template(string path, TemplateElement root)
{
    public string Path => path;
    public string Name => path[(path.LastIndexOfAny(['/', '#']) + 1)..];
    public TemplateElement Root => root;
    /// <summary>The named children of its root, each as a template of its own.</summary>
    public IEnumerable<Template> Parts =>
        from child in root.Children
        where child["name"] is not null
        select new Template($"{path}#{child["name"]}", child);
    /// <summary>True once it has been instantiated, on its own or inside another template.</summary>
    public bool Used { get; internal set; }
    /// <summary>The $words in its elements, and those of the template that its root uses.</summary>
    internal HashSet<string> Words => words ?? FindWords();
    HashSet<string>? words;

    HashSet<string> FindWords()
    {
        words = [.. root.Words()]; // set first, in case templates use each other in a circle
        if (root.Name == "use" && Templates.Find(root["template"] ?? "") is { } used) words.UnionWith(used.Words);
        return words;
    }

    /// <summary>
    /// Creates a copy: first all nodes with their linked fields, then the OnCreate hooks, parents first.
    /// </summary>
    public Node Instantiate(Node? parent = null) => TemplateBuilder.Build(this, parent);
}

/// <summary>An XML element: its name, attributes and position in the file.</summary>
public sealed class TemplateElement(string name, string file, int line)
{
    public string Name => name;
    public string Location => $"{file}:{line}";
    public readonly List<KeyValuePair<string, string>> Attributes = [];
    public readonly List<TemplateElement> Children = [];

    public string? this[string attribute]
    {
        get
        {
            foreach (var pair in Attributes) if (pair.Key == attribute) return pair.Value;
            return null;
        }
    }

    internal IEnumerable<string> Words() => Attributes
        .SelectMany(a => System.Text.RegularExpressions.Regex.Matches(a.Value, @"\$(\w+)")).Select(m => m.Groups[1].Value)
        .Concat(Children.SelectMany(c => c.Words()));

    internal static TemplateElement From(XElement xml, string file)
    {
        var element = new TemplateElement(xml.Name.LocalName, file, ((IXmlLineInfo)xml).LineNumber);
        foreach (var attribute in xml.Attributes())
            element.Attributes.Add(new(attribute.Name.LocalName, attribute.Value));
        foreach (var child in xml.Elements()) element.Children.Add(From(child, file));
        return element;
    }
}

/// <summary>A field that every template of the component must link.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LinkedAttribute : Attribute;
