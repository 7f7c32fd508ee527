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

    /// <summary>The documents of one kind that are in memory, by their owners.</summary>
    sealed class Shelf
    {
        public readonly Dictionary<long, Document> Documents = [];
        public bool IsComplete;
    }

    sealed record Document(object Value, byte[] Stored);

    readonly Dictionary<Type, Shelf> shelves = [];
    readonly HashSet<(Type Kind, long Owner)> edited = [];

    Shelf ShelfOf(Type kind) => shelves.TryGetValue(kind, out var shelf) ? shelf : shelves[kind] = new();

    /// <summary>The owner's document of this kind, to change; a new one when there is none yet.</summary>
    public T Edit<T>(long owner) where T : class, new()
    {
        edited.Add((typeof(T), owner));
        return Read<T>(owner);
    }

    /// <summary>The same to look at: changes would be lost.</summary>
    public T Read<T>(long owner) where T : class, new()
    {
        var shelf = ShelfOf(typeof(T));
        if (!shelf.Documents.TryGetValue(owner, out var document))
            shelf.Documents[owner] = document = Parse<T>(shelf.IsComplete ? null : store.Read(typeof(T).FullName!, owner));
        return (T)document.Value;
    }

    /// <summary>A new document in place of the owner's old one.</summary>
    public T Renew<T>(long owner) where T : class, new()
    {
        Edit<T>(owner);
        var documents = ShelfOf(typeof(T)).Documents;
        documents[owner] = documents[owner] with { Value = new T() };
        return (T)documents[owner].Value;
    }

    /// <summary>All stored documents of a kind, to look at.</summary>
    public List<(long Owner, T Value)> All<T>() where T : class, new()
    {
        var shelf = ShelfOf(typeof(T));
        if (!shelf.IsComplete)
            foreach (var (owner, body) in store.ReadAll(typeof(T).FullName!))
                shelf.Documents.TryAdd(owner, Parse<T>(body));
        shelf.IsComplete = true;
        return [.. shelf.Documents.Where(row => row.Value.Stored.Length > 0).Select(row => (row.Key, (T)row.Value.Value))];
    }

    static Document Parse<T>(byte[]? body) where T : class, new() =>
        body == null ? new(new T(), []) : new(JsonSerializer.Deserialize<T>(body, form)!, body);

    /// <summary>A number that nothing else has.</summary>
    public long NewSid() => ++Edit<Numbers>(0).Last;

    sealed class Numbers
    {
        public long Last;
    }

    public void Save()
    {
        var changes = new List<(string, long, byte[])>();
        foreach (var (kind, owner) in edited)
        {
            var documents = shelves[kind].Documents;
            var body = JsonSerializer.SerializeToUtf8Bytes(documents[owner].Value, kind, form);
            if (body.AsSpan().SequenceEqual(documents[owner].Stored)) continue;
            documents[owner] = documents[owner] with { Stored = body };
            changes.Add((kind.FullName!, owner, body));
        }
        if (changes.Count > 0) store.Write(changes);
        edited.Clear();
    }

    public void Undo()
    {
        foreach (var (kind, owner) in edited)
        {
            shelves[kind].Documents.Remove(owner);
            shelves[kind].IsComplete = false;
        }
        edited.Clear();
    }
}
