using System.Numerics;

namespace Engine;

/// <summary>
/// Creates the nodes of a template. An element is a node with the component it is named after; &lt;node&gt; has none.
///   is="UIPopup"        adds the screen's own component to the node; it owns the links and handlers below it
///   &lt;add type="X"/&gt;    adds another component to the enclosing node
///   &lt;use template="Kit/Button" …/&gt; inserts another template: an attribute fills its $word of that name,
///                       otherwise it applies to its root, and elements inside go to its innermost node "Body"
///   field="m_txtName"   links the object to a field of the owner; "m_goTab[2]" to an element of an array
///   click="OnClick(1)"  binds a handler of the owner; also press, hold, change, submit, finish, move
///   size="600 p-40"     width and height: a number, or the enclosing widget's size (p) plus or minus a number
///   pos="l+40 T-20"     from the centre or an edge (l r t b) of the enclosing widget; capitals align edge to edge
///   style="title"       applies this style from theme.xml; the element's own attributes override its values
/// Sizes and positions relative to the enclosing widget follow when it is resized.
/// Every other attribute sets a field or property of that name; name, layer, active, turn and scale are the node's.
/// </summary>
static class TemplateBuilder
{
    /// <summary>
    /// Where an element finds its owner and the values of its $words. UseElement is the &lt;use&gt; element that
    /// inserted the template, and Outer is the scope of that element.
    /// </summary>
    sealed record Scope(
        Component? Owner, TemplateElement? UseElement = null, Template? Template = null, Scope? Outer = null)
    {
        public TemplateElement? Root => Template?.Root;
        public bool IsInsertedRoot(TemplateElement element) => UseElement is not null && ReferenceEquals(element, Root);
    }

    static readonly Vector2 screen = new(Camera.ColumnWidth, Camera.ScreenHeight);

    public static Node Build(Template template, Node? parent)
    {
        var created = new List<NewComponent>();
        var node = CreateNodes(template, parent, created);
        foreach (var (component, _) in created) component.RunCreate();
        return node;
    }

    /// <summary>Creates nodes, links and bindings, but does not call OnCreate yet.</summary>
    internal static Node CreateNodes(Template template, Node? parent, List<NewComponent> created) =>
        Element(template.Root, parent, new(null, Template: template), created, template.Name + "(Clone)");

    /// <summary>A component and the element that brought it.</summary>
    internal readonly record struct NewComponent(Component Component, TemplateElement Element);

    static Node Element(TemplateElement element, Node? parent, Scope scope,
        List<NewComponent> created, string? name = null)
    {
        if (scope.Template is { } template) template.Used = true;
        if (element.Name == "use") return Use(element, parent, scope, created, name);

        var node = new Node(name ?? element.Name, parent);
        if (element.Name != "node") Attach(element.Name, element, node, created);
        var inside = scope;
        if (Resolve(element["is"], scope) is { Length: > 0 } scripts)
            foreach (var script in scripts.Split(' '))
                if (Attach(script, element, node, created) is { } component && ReferenceEquals(inside, scope))
                    inside = scope with { Owner = component };

        bool isInsertedRoot = scope.IsInsertedRoot(element);
        // a template's root is owned by its own component, any other element by the one around it
        Apply(element, node, scope, isInsertedRoot || scope.Owner is null ? inside.Owner : scope.Owner);
        if (isInsertedRoot) Apply(scope.UseElement!, node, scope.Outer!, scope.Outer!.Owner, scope);

        Fill(element, node, node, scope, inside, created);
        return node;
    }

    /// <summary>Creates what an element contains: components on its own node, everything else in its body.</summary>
    static void Fill(TemplateElement element, Node node, Node body, Scope scope, Scope inside,
        List<NewComponent> created)
    {
        foreach (var child in element.Children)
            if (child.Name != "add") Element(child, body, inside, created);
            else if (Attach(Resolve(child["type"], scope)!, child, node, created) is { } extra)
                Apply(child, node, scope, inside.Owner, null, extra);
    }

    static Node Use(TemplateElement element, Node? parent, Scope scope, List<NewComponent> created, string? name)
    {
        string path = Resolve(element["template"], scope) ?? "";
        if (Templates.Find(path) is not { } template)
        {
            Templates.Fault(element, $"no template \"{path}\"");
            return new Node(name ?? path, parent);
        }
        for (var outer = scope; outer is not null; outer = outer.Outer)
            if (ReferenceEquals(outer.Template, template))
            {
                Templates.Fault(element, $"\"{path}\" uses itself");
                return new Node(name ?? path, parent);
            }
        var node = Element(template.Root, parent, new(scope.Owner, element, template, scope), created,
            name ?? template.Name);
        if (scope.IsInsertedRoot(element)) Apply(scope.UseElement!, node, scope.Outer!, scope.Outer!.Owner, scope);
        var body = node.FindBelow("Body") ?? node;
        while (body.Child("Body") is { } inner) body = inner;
        Fill(element, node, body, scope, scope, created);
        return node;
    }

    static Component? Attach(string type, TemplateElement element, Node node, List<NewComponent> created)
    {
        if (ComponentNames.Create(type) is not { } component)
        {
            Templates.Fault(element, $"no component is called \"{type}\"");
            return null;
        }
        node.Attach(component);
        created.Add(new(component, element));
        return component;
    }

    /// <summary>
    /// Replaces each $word with the value given where the template is used, or with the root's attribute default-word.
    /// </summary>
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
            result.Append(ValueOf(word, scope) ?? Resolve(scope.Root?["default-" + word], scope));
            i = end - 1;
        }
        return result.ToString();
    }

    /// <summary>
    /// The value given for a $word. If a template's root uses another template, that one receives the same values.
    /// </summary>
    static string? ValueOf(string word, Scope scope) =>
        scope.UseElement is null ? null
        : scope.UseElement[word] is { } given ? Resolve(given, scope.Outer!)
        : ReferenceEquals(scope.UseElement, scope.Outer!.Root) ? ValueOf(word, scope.Outer) : null;

    static void Apply(TemplateElement element, Node node, Scope scope, Component? owner,
        Scope? usedScope = null, Component? only = null)
    {
        if (Resolve(element["style"], scope) is { Length: > 0 } style)
        {
            if (Templates.Style(style) is not { } values) Templates.Fault(element, $"no style \"{style}\"");
            else foreach (var (key, value) in values)
                Guard(element, $"style {style}: {key}", value, () => Members.Set(node, key, value, element, only));
        }
        // size first: positions may depend on it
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
            if (value == "" && raw != "") continue; // a $word without a value
            Guard(element, key, value, () => Apply(key, value, element, node, owner, usedScope, only));
        }
    }

    /// <summary>Reports an invalid value and skips it, so that the rest of the screen still appears.</summary>
    static void Guard(TemplateElement element, string key, string value, Action apply)
    {
        try { apply(); }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException
            or InvalidCastException or IndexOutOfRangeException)
        {
            Templates.Fault(element, $"{key}=\"{value}\": {error.Message}");
        }
    }

    static void Apply(string key, string value, TemplateElement element, Node node, Component? owner,
        Scope? usedScope, Component? only)
    {
        switch (key)
        {
            case "name": node.Name = value; break;
            case "layer": node.SetLayer(Layers.Of(value)); break;
            case "active": node.SetActive(value != "false"); break;
            case "pos": SetPosition(node, value); break;
            case "turn": node.LocalEuler = Values.Vector(value); break;
            case "scale": node.LocalScale = value.Contains(' ') ? Values.Vector(value) : new(Values.Number(value)); break;
            case "field": foreach (var field in value.Split(' ')) Members.Link(owner, field, node, element); break;
            default:
                if (usedScope?.Template!.Words.Contains(key) == true) break; // a $word of the used template
                if (!Members.Bind(node, key, value, owner, element, only)) Members.Set(node, key, value, element, only);
                break;
        }
    }

    static Vector2 EnclosingSize(Node node) => Widget.FindEnclosing(node)?.Size ?? screen;

    static void SetSize(Widget widget, string text)
    {
        for (int axis = 0; axis < 2; axis++)
        {
            var part = Part(text, axis);
            bool follows = part.StartsWith("p");
            widget.Stretch[axis] = follows ? 1 : 0;
            widget.Size[axis] = follows ? EnclosingSize(widget.Node)[axis] + Offset(part) : Values.Number(part);
        }
    }

    static void SetPosition(Node node, string text)
    {
        var widget = node.Get<Widget>();
        var position = new Vector3(0, 0, text.Count(' ') > 1 ? Values.Number(Part(text, 2)) : 0);
        for (int axis = 0; axis < 2; axis++)
        {
            var part = Part(text, axis);
            int side = part.Length == 0 || !char.IsLetter(part[0]) ? 0 : (axis, char.ToLowerInvariant(part[0])) switch
            {
                (0, 'l') or (1, 'b') => -1,
                (0, 'r') or (1, 't') => 1,
                _ => throw new FormatException($"\"{part}\" is not a position"),
            };
            int flush = side != 0 && char.IsUpper(part[0]) ? side : 0;
            node.Edge[axis] = side;
            widget?.Flush[axis] = flush;
            position[axis] = side == 0
                ? Values.Number(part)
                : (side * EnclosingSize(node)[axis] - flush * (widget?.Size[axis] ?? 0)) / 2 + Offset(part);
        }
        node.LocalPosition = position;
    }

    /// <summary>The number after the letter of a size or position: 40 in "l+40".</summary>
    static float Offset(ReadOnlySpan<char> part) => part.Length > 1 ? Values.Number(part[1..]) : 0;

    static ReadOnlySpan<char> Part(string text, int index)
    {
        var rest = text.AsSpan();
        for (; index > 0; index--)
        {
            int space = rest.IndexOf(' ');
            if (space < 0) return rest; // a single number applies to both axes
            rest = rest[(space + 1)..];
        }
        int end = rest.IndexOf(' ');
        return end < 0 ? rest : rest[..end];
    }
}
