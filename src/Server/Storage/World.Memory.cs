namespace Server;

// The cache: guests, who exist only in memory, and the eviction of documents.
sealed partial class World
{
    public const int MaxGuests = 200;

    /// <summary>
    /// Accounts without a name, whose documents are not saved. The first one is evicted first. A new guest starts in
    /// the middle and moves to the end with each request, so that a flood of logins can only evict half of the others.
    /// </summary>
    readonly List<long> guests = [];

    public IReadOnlyList<long> Guests => guests;

    /// <summary>The guest whose documents the next <see cref="Save"/> writes; null if none.</summary>
    long? guestToSave;

    /// <summary>Returns the sid of a new account, which exists only in memory until <see cref="SaveGuest"/>.</summary>
    public long NewGuest()
    {
        long guest = NewSid();
        if (!guests.Contains(guest)) guests.Insert(guests.Count / 2, guest);
        return guest;
    }

    /// <summary>Moves a guest who has sent a request to the end, where it is evicted last.</summary>
    public void TouchGuest(long player)
    {
        if (guests.Remove(player)) guests.Add(player);
    }

    public void SaveGuest(long guest)
    {
        if (!guests.Contains(guest)) return;
        guestToSave = guest;
        foreach (var cache in caches.Values)
            if (cache.Documents.ContainsKey(guest)) edited.Add((cache, guest));
    }

    /// <summary>Evicts the first guest if there are too many, and returns its sid; otherwise null.</summary>
    public long? EvictGuest()
    {
        if (guests.Count <= MaxGuests) return null;
        long guest = guests[0];
        guests.RemoveAt(0);
        foreach (var cache in caches.Values) cache.Documents.Remove(guest);
        return guest;
    }

    /// <summary>Evicts documents that were not used since the last sweep, but never those of guests.</summary>
    public void Sweep()
    {
        foreach (var cache in caches.Values)
            foreach (var (owner, document) in cache.Documents)
                if (document.IsUsed || guests.Contains(owner)) document.IsUsed = false;
                else cache.Documents.Remove(owner);
    }

    /// <summary>Evicts everything that can be read from the database again.</summary>
    public void EvictAll()
    {
        for (int i = 0; i < 2; i++) Sweep(); // the first one keeps what was used since the last
    }

    public bool IsInMemory<T>(long owner) => CacheOf<T>().Documents.ContainsKey(owner);
}
