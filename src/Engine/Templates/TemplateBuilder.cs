using System.Numerics;

namespace Engine;

/// <summary>
/// Sets up the nodes of a template. An element is a node with the component it is named after; &lt;node&gt; has none.
///   is="UIPopup"        puts the screen's own component on the node; it owns the bindings below it
///   &lt;add type="X"/&gt;    puts a further component on the node around it
///   &lt;use template="Kit/Button" …/&gt; sets up another template here: its $words take the attributes given, its root takes
///                       the rest, and elements inside go to its innermost node "Body"
///   field="m_txtName"   links the object to a field of the owner; "m_goTab[2]" to a place in an array
///   click="OnClick(1)"  binds a handler of the owner; also press, hold, change, submit, finish, move
///   size="600 p-40"     numbers, or the size around it (p) and a difference
///   pos="l+40 T-20"     from the centre, from the edges around it (l r t b), or edge to edge (L R T B)
/// Sizes and places that lean on the box around them stay true when it is resized.
/// Everything else sets a field or property of that name.
/// </summary>
static class TemplateBuilder
{
    sealed record Scope(Component? Owner, TemplateElement? Given = null, Template? Used = null, Scope? Outer = null)
    {
        public TemplateElement? Root => Used?.Root;
    }

    static readonly Vector2 screen = new(Camera.ColumnWidth, Camera.ScreenHeight);

    public static Node Build(Template template, Node? parent)
    {
        var born = new List<Born>();
        var node = Lay(template, parent, born);
        foreach (var (component, _) in born) component.Wake();
        return node;
    }

    /// <summary>Sets up nodes, fields and bindings; the creation hooks have yet to run.</summary>
    internal static Node Lay(Template template, Node? parent, List<Born> born) =>
        Element(template.Root, parent, new(null, Used: template), born, template.Name + "(Clone)");

    /// <summary>A component and the element that brought it.</summary>
    internal readonly record struct Born(Component Component, TemplateElement Element);

    static Node Element(TemplateElement element, Node? parent, Scope scope, List<Born> born, string? name = null)
    {
        if (scope.Used is { } template) template.Used = true;
        if (element.Name == "use") return Use(element, parent, scope, born, name);

        var node = new Node(name ?? element.Name, parent);
        if (element.Name != "node") Attach(element.Name, element, node, born);
        var inside = scope;
        if (Resolve(element["is"], scope) is { Length: > 0 } scripts)
            foreach (var script in scripts.Split(' '))
                if (Attach(script, element, node, born) is { } component && ReferenceEquals(inside, scope))
                    inside = scope with { Owner = component };

        bool used = scope.Given is not null && ReferenceEquals(element, scope.Root);
        Apply(element, node, scope, used || scope.Owner is null ? inside.Owner : scope.Owner);
        if (used) Apply(scope.Given!, node, scope.Outer!, scope.Outer!.Owner, scope);

        Fill(element, node, node, scope, inside, born);
        return node;
    }

    /// <summary>Sets up what stands inside an element: further components on its node, all else in its body.</summary>
    static void Fill(TemplateElement element, Node node, Node body, Scope scope, Scope inside, List<Born> born)
    {
        foreach (var child in element.Children)
            if (child.Name != "add") Element(child, body, inside, born);
            else if (Attach(Resolve(child["type"], scope)!, child, node, born) is { } extra)
                Apply(child, node, scope, inside.Owner, null, extra);
    }

    static Node Use(TemplateElement element, Node? parent, Scope scope, List<Born> born, string? name)
    {
        string path = Resolve(element["template"], scope) ?? "";
        if (Templates.Find(path) is not { } template)
        {
            Templates.Fault(element, $"no template \"{path}\"");
            return new Node(name ?? path, parent);
        }
        for (var outer = scope; outer is not null; outer = outer.Outer)
            if (ReferenceEquals(outer.Used, template))
            {
                Templates.Fault(element, $"\"{path}\" uses itself");
                return new Node(name ?? path, parent);
            }
        var node = Element(template.Root, parent, new(scope.Owner, element, template, scope), born, name ?? template.Name);
        if (scope.Given is not null && ReferenceEquals(element, scope.Root))
            Apply(scope.Given, node, scope.Outer!, scope.Outer!.Owner, scope);
        var body = node.FindBelow("Body") ?? node;
        while (body.Child("Body") is { } inner) body = inner;
        Fill(element, node, body, scope, scope, born);
        return node;
    }

    static Component? Attach(string type, TemplateElement element, Node node, List<Born> born)
    {
        if (ComponentNames.Create(type) is not { } component)
        {
            Templates.Fault(element, $"no component is called \"{type}\"");
            return null;
        }
        node.Attach(component);
        born.Add(new(component, element));
        return component;
    }

    /// <summary>Puts values in place of $words: those given where the template is used, else the root's default-word.</summary>
    static string? Resolve(string? text, Scope scope)
    {
        if (text is null || !text.Contains('$')) return text;
        var result = new System.Text.StringBuilder();
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] != '$') { result.Append(text[i]); continue; }
            int end = i + 1;
            while (end < text.Length && (char.IsLetterOrDigit(text[end]) || text[end] == '_')) end++;
            string word = text[(i + 1)..end];
            result.Append(Given(word, scope) ?? Resolve(scope.Root?["default-" + word], scope));
            i = end - 1;
        }
        return result.ToString();
    }

    /// <summary>
    /// The value given for a $word. A template whose root uses another template hands on what it was given itself.
    /// </summary>
    static string? Given(string word, Scope scope) =>
        scope.Given is null ? null
        : scope.Given[word] is { } given ? Resolve(given, scope.Outer!)
        : ReferenceEquals(scope.Given, scope.Outer!.Root) ? Given(word, scope.Outer) : null;

    static void Apply(TemplateElement element, Node node, Scope scope, Component? owner, Scope? given = null, Component? only = null)
    {
        if (Resolve(element["style"], scope) is { Length: > 0 } style)
        {
            if (Templates.Style(style) is not { } values) Templates.Fault(element, $"no style \"{style}\"");
            else foreach (var (key, value) in values)
                Guard(element, $"style {style}: {key}", value, () => Members.Set(node, key, value, element, only));
        }
        // the size first: places may lean on it
        var widget = node.Get<Widget>();
        if (widget is not null && Resolve(element["size"], scope) is { Length: > 0 } size)
            Guard(element, "size", size, () => SetSize(widget, size));
        foreach (var (key, raw) in element.Attributes)
        {
            if (key is "style" or "template" or "type" or "is"
                || key == "size" && widget is not null
                || key.StartsWith("default-", StringComparison.Ordinal))
            {
                continue;
            }
            string value = Resolve(raw, scope)!;
            if (value == "" && raw != "") continue; // a $word that nobody filled
            Guard(element, key, value, () => Apply(key, value, element, node, owner, given, only));
        }
    }

    /// <summary>A value that makes no sense is named and left out; the rest of the screen stands.</summary>
    static void Guard(TemplateElement element, string key, string value, Action apply)
    {
        try { apply(); }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException
            or InvalidCastException or IndexOutOfRangeException)
        {
            Templates.Fault(element, $"{key}=\"{value}\": {error.Message}");
        }
    }

    static void Apply(string key, string value, TemplateElement element, Node node, Component? owner, Scope? given, Component? only)
    {
        switch (key)
        {
            case "name": node.Name = value; break;
            case "layer": node.SetLayer(Layers.Of(value)); break;
            case "active": node.SetActive(value != "false"); break;
            case "pos": SetPlace(node, value); break;
            case "turn": node.LocalEuler = Values.Vector(value); break;
            case "scale": node.LocalScale = value.Contains(' ') ? Values.Vector(value) : new(Values.Number(value)); break;
            case "field": foreach (var field in value.Split(' ')) Members.Link(owner, field, node, element); break;
            default:
                if (given is not null && given.Used!.Words.Contains(key)) break; // speaks to the inside of the used template
                if (!Members.Bind(node, key, value, owner, element, only)) Members.Set(node, key, value, element, only);
                break;
        }
    }

    static Vector2 Around(Node node) => Widget.BoxAround(node)?.Size ?? screen;

    static void SetSize(Widget widget, string text)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            var part = Part(text, axis);
            bool follows = part.StartsWith("p");
            widget.Stretch[axis] = follows ? 1 : 0;
            widget.Size[axis] = follows ? Around(widget.Node)[axis] + Difference(part) : Values.Number(part);
        }
    }

    static void SetPlace(Node node, string text)
    {
        var widget = node.Get<Widget>();
        var place = new Vector3(0, 0, text.Count(' ') > 1 ? Values.Number(Part(text, 2)) : 0);
        for (int axis = 0; axis < 2; axis++)
        {
            var part = Part(text, axis);
            int side = part.Length == 0 || !char.IsLetter(part[0]) ? 0 : (axis, char.ToLowerInvariant(part[0])) switch
            {
                (0, 'l') or (1, 'b') => -1,
                (0, 'r') or (1, 't') => 1,
                _ => throw new FormatException($"\"{part}\" is no place"),
            };
            int flush = side != 0 && char.IsUpper(part[0]) ? side : 0;
            node.Edge[axis] = side;
            widget?.Flush[axis] = flush;
            place[axis] = side == 0
                ? Values.Number(part)
                : (side * Around(node)[axis] - flush * (widget?.Size[axis] ?? 0)) / 2 + Difference(part);
        }
        node.LocalPosition = place;
    }

    /// <summary>The number behind the letter of a size or place: 40 in "l+40".</summary>
    static float Difference(ReadOnlySpan<char> part) => part.Length > 1 ? Values.Number(part[1..]) : 0;

    static ReadOnlySpan<char> Part(string text, int index)
    {
        var rest = text.AsSpan();
        for (; index > 0; index--)
        {
            int space = rest.IndexOf(' ');
            if (space < 0) return rest; // one number stands for both
            rest = rest[(space + 1)..];
        }
        int end = rest.IndexOf(' ');
        return end < 0 ? rest : rest[..end];
    }
}
