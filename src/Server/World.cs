using System.Runtime.InteropServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Game;

namespace Server;

/// <summary>
/// Everything the server remembers: plain classes, one document a kind and owner. Operations change them in memory.
/// Afterwards <see cref="Save"/> writes what differs, or <see cref="Undo"/> forgets the changes.
/// </summary>
sealed class World(Store store)
{
    static readonly JsonSerializerOptions form = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { LeaveOutZeros } },
    };

    /// <summary>Most of a monster's numbers are 0: that halves what a change writes.</summary>
    static void LeaveOutZeros(JsonTypeInfo type)
    {
        if (!type.Type.IsAssignableTo(typeof(VOBase))) return;
        foreach (var field in type.Properties) field.ShouldSerialize = (_, value) => value is not (null or 0 or 0L or 0f or 0d or false or "");
    }

    sealed class Document(object value, byte[] stored)
    {
        public readonly object Value = value;
        public byte[] Stored = stored;
    }

    readonly Dictionary<(Type Kind, long Owner), Document> documents = [];
    readonly HashSet<Type> complete = [];
    readonly HashSet<(Type Kind, long Owner)> edited = [];

    /// <summary>The owner's document of this kind, to change; a new one when there is none yet.</summary>
    public T Edit<T>(long owner) where T : class, new()
    {
        edited.Add((typeof(T), owner));
        return Read<T>(owner);
    }

    /// <summary>The same to look at: changes would be lost.</summary>
    public T Read<T>(long owner) where T : class, new()
    {
        if (!documents.TryGetValue((typeof(T), owner), out var document))
            document = Keep<T>(owner, complete.Contains(typeof(T)) ? null : store.Read(typeof(T).Name, owner));
        return (T)document.Value;
    }

    /// <summary>A new document in place of the owner's old one.</summary>
    public T Renew<T>(long owner) where T : class, new()
    {
        Edit<T>(owner);
        ref var document = ref CollectionsMarshal.GetValueRefOrNullRef(documents, (typeof(T), owner));
        document = new(new T(), document.Stored);
        return (T)document.Value;
    }

    /// <summary>All stored documents of a kind, to look at.</summary>
    public IEnumerable<(long Owner, T Value)> All<T>() where T : class, new()
    {
        if (complete.Add(typeof(T)))
            foreach (var (owner, body) in store.ReadAll(typeof(T).Name))
                if (!documents.ContainsKey((typeof(T), owner))) Keep<T>(owner, body);
        return documents.Where(row => row.Key.Kind == typeof(T) && row.Value.Stored.Length > 0).Select(row => (row.Key.Owner, (T)row.Value.Value));
    }

    Document Keep<T>(long owner, byte[]? body) where T : class, new() =>
        documents[(typeof(T), owner)] = new(body == null ? new T() : JsonSerializer.Deserialize<T>(body, form)!, body ?? []);

    /// <summary>A number that nothing else has.</summary>
    public long NewSid() => Math.Max(++Edit<Numbers>(0).Last, 1);

    public void Save()
    {
        var changed = new List<(string, long, byte[])>();
        foreach (var key in edited)
        {
            var document = documents[key];
            var body = JsonSerializer.SerializeToUtf8Bytes(document.Value, key.Kind, form);
            if (body.AsSpan().SequenceEqual(document.Stored)) continue;
            changed.Add((key.Kind.Name, key.Owner, document.Stored = body));
        }
        if (changed.Count > 0) store.Write(changed);
        edited.Clear();
    }

    public void Undo()
    {
        foreach (var key in edited)
        {
            documents.Remove(key);
            complete.Remove(key.Kind);
        }
        edited.Clear();
    }

    sealed class Numbers { public long Last; }
}
