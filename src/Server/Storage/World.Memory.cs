namespace Server;

/// <summary>Who is only in memory, and who only in the file.</summary>
sealed partial class World
{
    public const int MostGuests = 100;

    /// <summary>Owners whose documents are not written down, the oldest first.</summary>
    readonly List<long> guests = [];

    public IReadOnlyList<long> Guests => guests;

    /// <summary>The guest whom the next save writes down.</summary>
    long? staying;

    /// <summary>The number of a new account, which leaves no trace unless it is made to <see cref="Stay"/>.</summary>
    public long NewGuest()
    {
        long guest = NewSid();
        if (!guests.Contains(guest)) guests.Add(guest);
        return guest;
    }

    public void Stay(long guest)
    {
        if (!guests.Contains(guest)) return;
        staying = guest;
        foreach (var shelf in shelves.Values.Where(shelf => shelf.Documents.ContainsKey(guest))) edited.Add((shelf, guest));
    }

    /// <summary>Forgets the oldest guest when there are too many, and tells who that was.</summary>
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
