using Engine;

namespace Server;

/// <summary>
/// Everything the server remembers: plain classes, one document a kind and owner. Operations change them in memory.
/// Afterwards <see cref="Save"/> writes what differs, or <see cref="Undo"/> forgets the changes.
/// </summary>
sealed partial class World(Store store)
{
    public Lessons Lessons { get; init; }

    /// <summary>Of the player who is being answered: rivals and places are named in it.</summary>
    public Engine.Language Language = Engine.Device.Language;

    /// <summary>The documents of one kind that are in memory, by their owners.</summary>
    sealed class Shelf(Type type)
    {
        public readonly Type Type = type;
        public readonly string Kind = StoredAttribute.KindOf(type);
        public readonly byte[] Blank = new Document(type, null).Write();
        public readonly Dictionary<long, Document> Documents = [];

        /// <summary>Who has such a document, once somebody has asked.</summary>
        public HashSet<long>? Owners;
    }

    public readonly Everybody Everybody = new();

    readonly Dictionary<Type, Shelf> shelves = [];
    readonly HashSet<(Shelf Shelf, long Owner)> edited = [];

    Shelf ShelfOf<T>() => shelves.TryGetValue(typeof(T), out var shelf) ? shelf : shelves[typeof(T)] = new(typeof(T));

    Document Find<T>(long owner)
    {
        var shelf = ShelfOf<T>();
        if (!shelf.Documents.TryGetValue(owner, out var document))
            shelf.Documents[owner] = document = new(shelf.Type, store.Read(shelf.Kind, owner));
        document.IsUsed = true;
        return document;
    }

    DamagedException Broken(string kind, long owner) =>
        new($"the document \"{kind}\" of {owner} in {store.Path} cannot be read. The next start looks for it in the copies.");

    /// <summary>The owner's document of this kind, to look at: changes would be lost. A new one when there is none yet.</summary>
    public T Read<T>(long owner) where T : class, new() =>
        Find<T>(owner) is { IsBroken: false } document ? (T)document.Value : throw Broken(ShelfOf<T>().Kind, owner);

    /// <summary>The same for a look at others: what is broken of theirs seems blank, and stops nobody else.</summary>
    public T Glance<T>(long owner) where T : class, new() => (T)Find<T>(owner).Value;

    /// <summary>The owner's document of this kind, to change.</summary>
    public T Edit<T>(long owner) where T : class, new()
    {
        var value = Read<T>(owner);
        edited.Add((ShelfOf<T>(), owner));
        ShelfOf<T>().Owners?.Add(owner);
        return value;
    }

    /// <summary>A new document in place of the owner's old one.</summary>
    public T Renew<T>(long owner) where T : class, new()
    {
        Edit<T>(owner);
        return (T)(Find<T>(owner).Value = new T());
    }

    /// <summary>Shows all documents of a kind as they are saved. They do not stay in memory.</summary>
    public void ReadAll<T>(Action<long, T> take) where T : class, new() =>
        store.ReadAll(ShelfOf<T>().Kind, (owner, saved) => take(owner, (T)new Document(typeof(T), saved).Value));

    /// <summary>Who has a document of a kind, or has just been about to get one.</summary>
    public IReadOnlySet<long> Owners<T>()
    {
        var shelf = ShelfOf<T>();
        return shelf.Owners ??= [.. store.Owners(shelf.Kind), .. shelf.Documents.Keys];
    }

    /// <summary>Ends the operation if a document cannot be read or is gone that must be there.</summary>
    public void Expect<T>(long owner)
    {
        if (Find<T>(owner) is { IsBroken: true } or { Saved: null }) throw Broken(ShelfOf<T>().Kind, owner);
    }

    /// <summary>A number that nothing else has.</summary>
    public long NewSid() => ++Edit<Numbers>(0).Last;

    [Stored("numbers")]
    sealed class Numbers
    {
        public long Last;
    }

    /// <summary>Grows with each save that had something to keep.</summary>
    public int Version { get; private set; }

    readonly record struct Change(string Kind, long Owner, byte[] Body, Document Document);

    List<Change> Changes(IEnumerable<(Shelf Shelf, long Owner)> documents)
    {
        List<Change> changes = [];
        foreach (var (shelf, owner) in documents)
        {
            var document = shelf.Documents[owner];
            var body = document.Write();
            if (!body.AsSpan().SequenceEqual(owner == staying ? shelf.Blank : document.Saved?.Body ?? shelf.Blank))
                changes.Add(new(shelf.Kind, owner, body, document));
        }
        return changes;
    }

    public void Save()
    {
        var changes = Changes(edited);
        var standings = changes
            .Where(static change => Standing.FollowsFrom(change.Document.Value))
            .Select(static change => change.Owner)
            .Distinct()
            .Where(player => Standing.Follow(this, player)).Select(player => (ShelfOf<Standing>(), player)).ToList();
        changes.AddRange(Changes(standings));
        var lasting = changes.FindAll(change => change.Owner == staying || !guests.Contains(change.Owner));
        if (lasting.Count > 0) store.Write(lasting.Select(change => (change.Kind, change.Owner, change.Body)));
        foreach (var change in changes)
        {
            change.Document.Saved = new(change.Body, IsSound: true);
            if (change.Document.Value is Standing standing) Everybody.Note(change.Owner, standing.Figures);
        }
        if (changes.Count > 0) Version++;
        if (staying is { } guest) guests.Remove(guest);
        edited.Clear();
        staying = null;
    }

    public void Undo()
    {
        foreach (var (shelf, owner) in edited) shelf.Documents[owner] = new(shelf.Type, shelf.Documents[owner].Saved);
        edited.Clear();
        staying = null;
    }

    /// <summary>
    /// What cannot be read comes back from the latest copy that has it whole. Without one a player's document stays as
    /// it is and stops only that player; what all players share, and land, begins anew, as it would stop everybody.
    /// </summary>
    public void Mend()
    {
        MendShared();
        if (!store.IsLarge) MendPlayers();
    }

    void MendShared()
    {
        foreach (var (kind, type) in StoredAttribute.Classes)
        {
            if (store.Read(kind, 0) is not { } saved || !new Document(type, saved).IsBroken) continue;
            var kept = Backup.Find(store.Path, [(kind, 0)]).Select(static found => found.Body).FirstOrDefault();
            Journal.Warning(
                $"the document \"{kind}\" of all players cannot be read: it {(kept != null ? "comes back from the last copy" : "begins anew")}");
            store.Write([(kind, 0, kept ?? new Document(type, null).Write())]);
            if (type == typeof(Numbers)) Edit<Numbers>(0).Last += Leap;
        }
        Save();
    }

    /// <summary>More numbers than were ever given out between two copies.</summary>
    const int Leap = 10_000_000;

    /// <summary>An account that has lost its profile may have lost anything, so all of it comes back.</summary>
    void MendPlayers()
    {
        var damaged = store.CheckAll().FindAll(static one => one.Owner != 0);
        damaged.AddRange(
            from account in store.AccountsWithoutProfile()
            from kind in StoredAttribute.Classes.Keys
            select (kind, account));
        var found = Backup.Find(store.Path, damaged);
        foreach (long owner in damaged.Select(static one => one.Owner).Distinct())
        {
            var kinds = string.Join(", ", found.Where(one => one.Owner == owner).Select(static one => one.Kind));
            Journal.Warning($"not all documents of {owner} can be read: the copies bring back {(kinds != "" ? kinds : "none")}");
        }
        found.AddRange(MakeAnew([.. damaged.Except(found.Select(static one => (one.Kind, one.Owner)))]));
        if (found.Count > 0) store.Write(found);
    }

    /// <summary>
    /// Land that no copy has is drawn anew, and its holder <see cref="Land.TakeBack">takes it back</see>. A lost signpost
    /// follows from the profile to which it led.
    /// </summary>
    List<(string Kind, long Owner, byte[] Body)> MakeAnew(List<(string Kind, long Owner)> lost)
    {
        const string land = "plot", signpost = "signpost";
        List<(string Kind, long Owner, byte[] Body)> made =
        [
            .. from one in lost
               where one is { Kind: land, Owner: < 0 }
               select (land, one.Owner, new Document(typeof(Plot), null).Write()),
            // whom nobody can look up any more stands in no list
            .. from one in lost
               where one.Kind == "profile"
               select ("standing", one.Owner, new Document(typeof(Standing), null).Write()),
        ];
        if (lost.Exists(static one => one.Kind == signpost))
        {
            ReadAll<Profile>((account, profile) => made.AddRange(
                from text in new[] { profile.Login, profile.Name }
                where lost.Contains((signpost, Signpost.Of(text)))
                select (signpost, Signpost.Of(text), new Document(typeof(Signpost), null) { Value = new Signpost { Account = account } }.Write())));
        }
        foreach (var (kind, owner, _) in made) Journal.Warning($"the document \"{kind}\" of {owner} is made anew");
        return made;
    }

    /// <summary>
    /// Renews the backup if there is something new; a large file is only copied as the server ends, when nobody waits. If
    /// that fails the last one stays, and the log says why.
    /// </summary>
    public void KeepCopy(bool isEnding = false)
    {
        try
        {
            if (store.IsEmpty || store.IsCopied || store.IsLarge && !isEnding) return;
            MendPlayers(); // or the last sound copy of a document would give way to a damaged one
            store.Copy();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Journal.Warning("no new copy of the accounts was made: " + fault.Message);
        }
    }
}
