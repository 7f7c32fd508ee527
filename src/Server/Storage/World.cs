using Engine;

namespace Server;

/// <summary>
/// All data of the server: plain classes, one document per kind and owner. Owner 0 stands for all players, and a
/// negative one for an area of the map. Operations change documents in memory. Afterwards <see cref="Save"/> writes
/// what has changed, or <see cref="Undo"/> rolls it back.
/// </summary>
sealed partial class World(Store store)
{
    public Lessons Lessons { get; init; }

    /// <summary>The language of the current request, for the names of rivals and places.</summary>
    public Engine.Language Language = Engine.Device.Language;

    sealed class DocumentCache(Type type)
    {
        public readonly Type Type = type;
        public readonly string Kind = StoredAttribute.KindOf(type);
        public readonly byte[] EmptyJson = new Document(type, null).Write();
        public readonly Dictionary<long, Document> Documents = [];

        /// <summary>All owners of such a document; null until <see cref="Owners{T}"/> is first called.</summary>
        public HashSet<long>? Owners;
    }

    public readonly PlayerStats PlayerStats = new();

    readonly Dictionary<Type, DocumentCache> caches = [];
    readonly HashSet<(DocumentCache Cache, long Owner)> edited = [];

    DocumentCache CacheOf<T>() =>
        caches.TryGetValue(typeof(T), out var cache) ? cache : caches[typeof(T)] = new(typeof(T));

    Document Find<T>(long owner)
    {
        var cache = CacheOf<T>();
        if (!cache.Documents.TryGetValue(owner, out var document))
            cache.Documents[owner] = document = new(cache.Type, store.Read(cache.Kind, owner));
        document.IsUsed = true;
        return document;
    }

    DamagedException Damaged(string kind, long owner) =>
        new($"the document \"{kind}\" of {owner} in {store.Path} is damaged. The next start will try to restore it from a backup.");

    /// <summary>
    /// Returns a document for reading, an empty one if there is none. Changes to it are not saved. Throws if it is
    /// damaged.
    /// </summary>
    public T Read<T>(long owner) where T : class, new() =>
        Find<T>(owner) is { IsDamaged: false } document ? (T)document.Value : throw Damaged(CacheOf<T>().Kind, owner);

    /// <summary>Like Read, for data of other players: a damaged document looks empty instead of throwing.</summary>
    public T ReadOrBlank<T>(long owner) where T : class, new() => (T)Find<T>(owner).Value;

    /// <summary>Returns a document for changing: <see cref="Save"/> writes it.</summary>
    public T Edit<T>(long owner) where T : class, new()
    {
        var value = Read<T>(owner);
        edited.Add((CacheOf<T>(), owner));
        CacheOf<T>().Owners?.Add(owner);
        return value;
    }

    /// <summary>Replaces a document with an empty one, and returns that for changing.</summary>
    public T Reset<T>(long owner) where T : class, new()
    {
        Edit<T>(owner);
        return (T)(Find<T>(owner).Value = new T());
    }

    /// <summary>Calls back with every saved document of a kind, without caching them.</summary>
    public void ReadAll<T>(Action<long, T> callback) where T : class, new() =>
        store.ReadAll(CacheOf<T>().Kind, (owner, saved) => callback(owner, (T)new Document(typeof(T), saved).Value));

    /// <summary>All owners of such a document, and some whose document was only looked up and is empty.</summary>
    public IReadOnlySet<long> Owners<T>()
    {
        var cache = CacheOf<T>();
        return cache.Owners ??= [.. store.Owners(cache.Kind), .. cache.Documents.Keys];
    }

    /// <summary>Throws if a document that must exist is damaged or missing.</summary>
    public void Require<T>(long owner)
    {
        if (Find<T>(owner) is { IsDamaged: true } or { Saved: null }) throw Damaged(CacheOf<T>().Kind, owner);
    }

    /// <summary>Returns a new unique id (sid), for example for an account, a monster or a mail.</summary>
    public long NewSid() => ++Edit<Numbers>(0).Last;

    [Stored("numbers")]
    sealed class Numbers
    {
        public long Last;
    }

    /// <summary>Increased by each save that had changes.</summary>
    public int Version { get; private set; }

    readonly record struct Change(string Kind, long Owner, byte[] Body, Document Document);

    List<Change> FindChanges(IEnumerable<(DocumentCache Cache, long Owner)> documents)
    {
        List<Change> changes = [];
        foreach (var (cache, owner) in documents)
        {
            var document = cache.Documents[owner];
            var body = document.Write();
            // until now, a guest's documents were only saved in memory
            var saved = owner == guestToSave ? null : document.Saved?.Body;
            if (!body.AsSpan().SequenceEqual(saved ?? cache.EmptyJson))
                changes.Add(new(cache.Kind, owner, body, document));
        }
        return changes;
    }

    public void Save()
    {
        var changes = FindChanges(edited);
        var standings = changes
            .Where(static change => Standing.DependsOn(change.Document.Value))
            .Select(static change => change.Owner)
            .Distinct()
            .Where(player => Standing.Update(this, player)).Select(player => (CacheOf<Standing>(), player)).ToList();
        changes.AddRange(FindChanges(standings));
        var toWrite = changes.FindAll(change => change.Owner == guestToSave || !guests.Contains(change.Owner));
        if (toWrite.Count > 0) store.Write(toWrite.Select(change => (change.Kind, change.Owner, change.Body)));
        foreach (var change in changes)
        {
            change.Document.Saved = new(change.Body, IsIntact: true);
            if (change.Document.Value is Standing standing) PlayerStats.Update(change.Owner, standing.Figures);
        }
        if (changes.Count > 0) Version++;
        if (guestToSave is { } guest) guests.Remove(guest);
        edited.Clear();
        guestToSave = null;
    }

    public void Undo()
    {
        foreach (var (cache, owner) in edited) cache.Documents[owner] = new(cache.Type, cache.Documents[owner].Saved);
        edited.Clear();
        guestToSave = null;
    }

    /// <summary>
    /// Replaces damaged documents with their latest intact backup. If there is none, a player's document stays damaged
    /// and blocks only that player. Land and what all players share would block everybody, so they start over.
    /// </summary>
    public void Repair()
    {
        RepairShared();
        if (!store.IsLarge) RepairPlayers();
    }

    void RepairShared()
    {
        foreach (var (kind, type) in StoredAttribute.Classes)
        {
            if (store.Read(kind, 0) is not { } saved || !new Document(type, saved).IsDamaged) continue;
            var found = Backup.FindDocuments(store.Path, [(kind, 0)]);
            var backup = found.Select(static one => one.Body).FirstOrDefault();
            string outcome = backup != null ? "restored from a backup" : "it starts over";
            Logger.Warning($"shared document \"{kind}\" is damaged: {outcome}");
            store.Write([(kind, 0, backup ?? new Document(type, null).Write())]);
            if (type == typeof(Numbers)) Edit<Numbers>(0).Last += SkippedIds;
        }
        Save();
    }

    /// <summary>
    /// How many ids to skip when their counter is restored, so that none is used twice: more than are ever given out
    /// between two backups.
    /// </summary>
    const int SkippedIds = 10_000_000;

    /// <summary>
    /// Repairs the documents of players and land. If an account has lost its profile, other documents may be missing
    /// too, so all of them are restored.
    /// </summary>
    void RepairPlayers()
    {
        var damaged = store.CheckAll().FindAll(static one => one.Owner != 0);
        damaged.AddRange(
            from account in store.AccountsWithoutProfile()
            from kind in StoredAttribute.Classes.Keys
            select (kind, account));
        var found = Backup.FindDocuments(store.Path, damaged);
        foreach (long owner in damaged.Select(static one => one.Owner).Distinct())
        {
            var kinds = string.Join(", ", found.Where(one => one.Owner == owner).Select(static one => one.Kind));
            Logger.Warning($"damaged documents of {owner}, restored from backups: {(kinds != "" ? kinds : "none")}");
        }
        found.AddRange(Recreate([.. damaged.Except(found.Select(static one => (one.Kind, one.Owner)))]));
        if (found.Count > 0) store.Write(found);
    }

    /// <summary>
    /// Recreates what no backup has, as far as possible. Land is generated again, and its owner
    /// <see cref="Land.RestoreLostLand">gets it back</see> later. A lost <see cref="AccountIndex"/> is rebuilt from
    /// the profile that it led to.
    /// </summary>
    List<(string Kind, long Owner, byte[] Body)> Recreate(List<(string Kind, long Owner)> lost)
    {
        const string land = "plot", signpost = "signpost";
        List<(string Kind, long Owner, byte[] Body)> recreated =
        [
            .. from one in lost
               where one is { Kind: land, Owner: < 0 }
               select (land, one.Owner, new Document(typeof(Plot), null).Write()),
            // an account without a profile must not show up in rankings
            .. from one in lost
               where one.Kind == "profile"
               select ("standing", one.Owner, new Document(typeof(Standing), null).Write()),
        ];
        if (lost.Exists(static one => one.Kind == signpost))
        {
            ReadAll<Profile>((account, profile) => recreated.AddRange(
                from text in new[] { profile.Login, profile.Name }
                where lost.Contains((signpost, AccountIndex.KeyOf(text)))
                let index = new Document(typeof(AccountIndex), null) { Value = new AccountIndex { Account = account } }
                select (signpost, AccountIndex.KeyOf(text), index.Write())));
        }
        foreach (var (kind, owner, _) in recreated)
            Logger.Warning($"the document \"{kind}\" of {owner} was recreated");
        return recreated;
    }

    /// <summary>
    /// Makes a backup if anything has changed since the last one. A large database is only copied when the server
    /// ends, because nobody waits then. If it fails, the last backup stays and the reason is logged.
    /// </summary>
    public void MakeBackup(bool isEnding = false)
    {
        try
        {
            if (store.IsEmpty || store.IsBackedUp || store.IsLarge && !isEnding) return;
            RepairPlayers(); // otherwise a damaged document could replace its last intact backup
            store.MakeBackup();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Logger.Warning("the accounts could not be backed up: " + exception.Message);
        }
    }
}
