/*
 * Connects the attributes of template elements to component members by reflection: it sets fields
 * and properties, links nodes to fields and binds event handlers. TemplateBuilder passes each
 * ordinary attribute to Bind first, and to Set only if Bind returns false. Set and Link share one
 * cached member search, while handlers are searched anew for each binding and wrapped in a
 * BoundHandler. Names that match nothing are reported through Templates.Fault, but conversion
 * errors are thrown to the caller.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Engine;

/// <summary>Fields, properties, events and handlers that templates may name.</summary>
static class Members
{
    /// <summary>
    /// DeclaredOnly because the searches climb the base types themselves: reflection on a derived
    /// type leaves out the private fields of its bases.
    /// </summary>
    const BindingFlags own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    /// <summary>
    /// Keyed by the spelling in the template. A null value records a failed search, so that it is
    /// not repeated either.
    /// </summary>
    static readonly Dictionary<(Type, string), MemberInfo?> members = [];
    /// <summary>
    /// Attribute names must match exactly here; anything else is treated as a field or property.
    /// </summary>
    static readonly Dictionary<string, string> events = new()
    {
        ["click"] = "Clicked", ["press"] = "Pressed", ["hold"] = "Held", ["change"] = "Changed",
        ["submit"] = "Submitted", ["finish"] = "Finished", ["move"] = "Moved",
    };

    /// <summary>
    /// The most derived type wins, and within one type a field comes before a property.
    /// </summary>
    static MemberInfo? Find(Type type, string name)
    {
        if (members.TryGetValue((type, name), out var known)) return known;
        MemberInfo? found = null;
        for (var level = type; found is null && level is not null && level != typeof(EngineObject); level = level.BaseType)
        {
            // Public fields match in any case, non-public ones only in their exact spelling.
            found = level.GetFields(own)
                .FirstOrDefault(f => EqualsIgnoreCase(f.Name, name) && (f.IsPublic || f.Name == name));
            found ??= level.GetProperties(own)
                .FirstOrDefault(p => EqualsIgnoreCase(p.Name, name) && p.SetMethod is { IsPublic: true });
        }
        return members[(type, name)] = found;
    }

    static bool EqualsIgnoreCase(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Only the first component that has the member receives the value. If "only" is given, the
    /// others are passed over.
    /// </summary>
    public static void Set(Node node, string name, string value, TemplateElement element, Component? only)
    {
        foreach (var component in node.Components)
        {
            if (only is not null && !ReferenceEquals(component, only)) continue;
            if (Find(component.GetType(), name) is not { } member) continue;
            if (member is FieldInfo field) field.SetValue(component, Values.Convert(value, field.FieldType));
            else ((PropertyInfo)member)
                .SetValue(component, Values.Convert(value, ((PropertyInfo)member).PropertyType));
            return;
        }
        Templates.Fault(element, $"nothing here has \"{name}\"");
    }

    /// <summary>Links a node, or its component of the field's type, to "field" or "field[index]" of the owner.</summary>
    public static void Link(Component? owner, string path, Node node, TemplateElement element)
    {
        // Splitting an attribute at its spaces can yield empty paths.
        if (path == "") return;
        int bracket = path.IndexOf('[');
        string name = bracket < 0 ? path : path[..bracket];
        if (owner is null) return; // a shared template that is built on its own has no owner
        // Properties are found too, but only a field can be linked.
        if (Find(owner.GetType(), name) is not FieldInfo field)
        {
            Templates.Fault(element, $"{owner.GetType().Name} has no field \"{name}\"");
            return;
        }
        var type = field.FieldType;
        if (bracket < 0) { field.SetValue(owner, FindLinkTarget(node, type, path, element)); return; }

        // For "m_goTab[2]" the bracket is at 7 and the length is 10, so one character is read from
        // position 8: "2".
        int index = int.Parse(path.AsSpan(bracket + 1, path.Length - bracket - 2), CultureInfo.InvariantCulture);
        var item = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
        var list = (IList?)field.GetValue(owner);
        if (type.IsArray)
        {
            // Elements may be linked in any order. Index 2 on a missing or shorter array makes one
            // of length 3 and keeps the earlier links.
            if (list is null || list.Count <= index)
            {
                var longer = Array.CreateInstance(item, index + 1);
                if (list is not null) ((Array)list).CopyTo(longer, 0);
                field.SetValue(owner, list = longer);
            }
        }
        else
        {
            if (list is null) field.SetValue(owner, list = (IList)Activator.CreateInstance(type)!);
            while (list.Count <= index) list.Add(null);
        }
        list[index] = FindLinkTarget(node, item, path, element);
    }

    /// <summary>Fields marked [Linked] that no element has linked.</summary>
    public static IEnumerable<string> Unlinked(Component component)
    {
        // An empty collection counts as unlinked, but one with null entries does not.
        for (var level = component.GetType(); level is not null && level != typeof(Component); level = level.BaseType)
            foreach (var field in level.GetFields(own))
                if (field.IsDefined(typeof(LinkedAttribute))
                    && field.GetValue(component) is null or ICollection { Count: 0 })
                {
                    yield return field.Name;
                }
    }

    static object? FindLinkTarget(Node node, Type type, string path, TemplateElement element)
    {
        // A null result is still stored by Link, after the fault has been reported.
        if (type == typeof(Node)) return node;
        if (node.Get(type) is { } component) return component;
        Templates.Fault(element, $"{path} needs a {type.Name}");
        return null;
    }

    /// <summary>Binds a handler such as "OnClick", "OnClick(1)" or "OnClick(1, name)" to an event of the node's components.</summary>
    public static bool Bind(Node node, string attribute, string call, Component? owner, TemplateElement element, Component? only)
    {
        // False lets the caller try a member of that name. True means that the attribute is dealt
        // with, even if there was no owner or no handler.
        if (!events.TryGetValue(attribute, out var eventName)) return false;
        foreach (var component in node.Components)
        {
            if (only is not null && !ReferenceEquals(component, only)) continue;
            if (component.GetType().GetEvent(eventName) is not { } eventInfo) continue;
            if (owner is null) return true;
            if (FindHandler(owner, call) is not { } handler)
            {
                Templates.Fault(element, $"{owner.GetType().Name} has no handler \"{call}\"");
                return true;
            }
            eventInfo.AddEventHandler(component, handler.For(eventInfo.EventHandlerType!));
            if (component is Button button) button.Handler = call;
            return true;
        }
        return false;
    }

    static BoundHandler? FindHandler(Component owner, string call)
    {
        int bracket = call.IndexOf('(');
        string name = bracket < 0 ? call : call[..bracket];
        string[] constants = bracket < 0
            ? []
            : call[(bracket + 1)..].TrimEnd(')').Split(',',
                StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        // An exact parameter count beats one with an extra parameter, even from a base type;
        // otherwise the first match stays. "OnClick(1)" prefers OnClick(int) to OnClick(int,
        // bool).
        MethodInfo? best = null;
        for (var level = owner.GetType(); level is not null && level != typeof(Component); level = level.BaseType)
            foreach (var method in level.GetMethods(own))
                // one extra parameter receives the value of the event
                if (method.Name == name && method.GetParameters().Length - constants.Length is 0 or 1
                    && (best is null
                        || method.GetParameters().Length == constants.Length
                            && best.GetParameters().Length != constants.Length))
                {
                    best = method;
                }
        return best is null ? null : new(owner, best, constants);
    }
}

/// <summary>A handler method with the constants that its template gives.</summary>
sealed class BoundHandler(Component owner, MethodInfo method, string[] constants)
{
    /// <summary>
    /// An event with another delegate type needs its own branch here.
    /// </summary>
    public Delegate For(Type type)
    {
        if (type == typeof(Action)) return () => Call(null);
        if (type == typeof(Action<bool>)) return (bool value) => Call(value);
        if (type == typeof(Action<int>)) return (int value) => Call(value);
        if (type == typeof(Action<float>)) return (float value) => Call(value);
        throw new NotSupportedException($"events of type {type}");
    }

    /// <summary>
    /// Constants are converted on each call, so one that does not fit its parameter fails when the
    /// event is raised, not when it is bound.
    /// </summary>
    void Call(object? eventValue)
    {
        var parameters = method.GetParameters();
        var arguments = new object?[parameters.Length];
        for (int i = 0; i < arguments.Length; i++)
        {
            // The extra parameter gets the event's value, or the owner's node if the event carries
            // none.
            arguments[i] = i < constants.Length
                ? Values.Convert(constants[i], parameters[i].ParameterType)
                : eventValue ?? owner.Node;
        }
        // Without this flag, an exception in the handler would arrive wrapped in a
        // TargetInvocationException.
        method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, arguments, CultureInfo.InvariantCulture);
    }
}
