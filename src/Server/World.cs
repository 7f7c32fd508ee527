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
            shelf.Documents[owner] = document = Parse(typeof(T), (shelf.IsComplete ? null : store.Read(typeof(T).FullName!, owner)) ?? []);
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
                if (!shelf.Documents.ContainsKey(owner)) shelf.Documents[owner] = Parse(typeof(T), body);
        shelf.IsComplete = true;
        return [.. shelf.Documents.Where(row => row.Value.Stored.Length > 0).Select(row => (row.Key, (T)row.Value.Value))];
    }

    static Document Parse(Type kind, byte[] stored) =>
        new(stored.Length == 0 ? Activator.CreateInstance(kind)! : JsonSerializer.Deserialize(stored, kind, form)!, stored);

    /// <summary>A number that nothing else has.</summary>
    public long NewSid() => ++Edit<Numbers>(0).Last;

    sealed class Numbers
    {
        public long Last;
    }

    /// <summary>Grows with each save that had something to write.</summary>
    public int Version { get; private set; }

    public void Save()
    {
        var changes = new List<(Type Kind, long Owner, byte[] Body)>();
        foreach (var (kind, owner) in edited)
        {
            var document = shelves[kind].Documents[owner];
            var body = JsonSerializer.SerializeToUtf8Bytes(document.Value, kind, form);
            if (!body.AsSpan().SequenceEqual(document.Stored)) changes.Add((kind, owner, body));
        }
        if (changes.Count > 0)
        {
            store.Write(changes.Select(change => (change.Kind.FullName!, change.Owner, change.Body)));
            foreach (var (kind, owner, body) in changes) shelves[kind].Documents[owner] = shelves[kind].Documents[owner] with { Stored = body };
            Version++;
        }
        edited.Clear();
    }

    public void Undo()
    {
        foreach (var (kind, owner) in edited) shelves[kind].Documents[owner] = Parse(kind, shelves[kind].Documents[owner].Stored);
        edited.Clear();
    }
}
