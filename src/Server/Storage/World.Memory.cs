namespace Server;

/// <summary>Who is only in memory, and who only in the file.</summary>
sealed partial class World
{
    public const int MostGuests = 200;

    /// <summary>
    /// Owners whose documents are not written down. Who has just asked something stands last, and who has only logged
    /// in in the middle: however many log in, they take no more than half of the places.
    /// </summary>
    readonly List<long> guests = [];

    public IReadOnlyList<long> Guests => guests;

    /// <summary>The guest whom the next save writes down.</summary>
    long? staying;

    /// <summary>The number of a new account, which leaves no trace unless it is made to <see cref="Stay"/>.</summary>
    public long NewGuest()
    {
        long guest = NewSid();
        if (!guests.Contains(guest)) guests.Insert(guests.Count / 2, guest);
        return guest;
    }

    /// <summary>A guest has asked something, and is the last to be forgotten.</summary>
    public void Heed(long player)
    {
        if (guests.Remove(player)) guests.Add(player);
    }

    public void Stay(long guest)
    {
        if (!guests.Contains(guest)) return;
        staying = guest;
        foreach (var shelf in shelves.Values.Where(shelf => shelf.Documents.ContainsKey(guest))) edited.Add((shelf, guest));
    }

    /// <summary>Forgets the first guest when there are too many, and tells who that was.</summary>
    public long? DismissGuest()
    {
        if (guests.Count <= MostGuests) return null;
        long guest = guests[0];
        guests.RemoveAt(0);
        foreach (var shelf in shelves.Values) shelf.Documents.Remove(guest);
        return guest;
    }

    /// <summary>Lets go of the documents that nobody has asked for since the last sweep.</summary>
    public void Sweep()
    {
        foreach (var shelf in shelves.Values)
            foreach (var (owner, document) in shelf.Documents)
                if (document.IsUsed || guests.Contains(owner)) document.IsUsed = false;
                else shelf.Documents.Remove(owner);
    }

    /// <summary>Lets go of all that can be read again.</summary>
    public void Forget()
    {
        for (int i = 0; i < 2; i++) Sweep();
    }

    public bool IsInMemory<T>(long owner) => ShelfOf<T>().Documents.ContainsKey(owner);
}
