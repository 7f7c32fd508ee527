using System.Collections.Concurrent;
using System.Threading.Channels;
using Engine;

namespace Game;

/// <summary>Two workers: one takes pictures, the other searches the newest of them. A picture is in one hand at a time.</summary>
public sealed class CardWatch
{
    /// <summary>Of the pictures in which a camera sees no card, one in so many is searched thoroughly.</summary>
    public const int ThoroughEach = 30;

    /// <summary>A picture and what is in it.</summary>
    /// <param name="Almost">No card that is known, but something like one.</param>
    public sealed record Look(Bitmap Picture, List<Sighting> Found, bool Almost);

    readonly ConcurrentQueue<Bitmap> spare = [];
    readonly Channel<Bitmap> taken;
    readonly TaskCompletionSource first = new();
    volatile bool stopping, knowsCards;
    volatile ESightTrouble trouble;
    Look? newest, shown;

    /// <param name="still">There will be one picture, which is worth more time.</param>
    public CardWatch(Func<ICameraSource> open, Func<ICardFinder> learn, bool still)
    {
        taken = Channel.CreateBounded<Bitmap>(new(1) { FullMode = BoundedChannelFullMode.DropOldest }, spare.Enqueue);
        Ended = Task.WhenAll(Start(() => TakePictures(open)), Start(() => Search(learn, still)));
        Answered = Task.WhenAny(first.Task, Ended);
    }

    /// <summary>A first picture has been searched, or none will be.</summary>
    public Task Answered { get; }
    /// <summary>Both workers are gone, and have let go of all that they held.</summary>
    public Task Ended { get; }
    public ESightTrouble Trouble => trouble;

    /// <summary>The newest look, if there is a new one. The picture of the one before must no longer be used.</summary>
    public Look? Take()
    {
        if (Interlocked.Exchange(ref newest, null) is not { } look) return null;
        if (shown is not null) spare.Enqueue(shown.Picture);
        return shown = look;
    }

    /// <summary>Asks the workers to end after the picture that they have in hand.</summary>
    public void Stop()
    {
        stopping = true;
        taken.Writer.TryComplete();
    }

    Task Start(Action work) => Task.Factory.StartNew(() =>
    {
        try { work(); }
        catch (Exception fault)
        {
            trouble = (fault as SightException)?.Trouble ?? ESightTrouble.CameraLost;
            if (fault is SightException) Journal.Warning("cards: " + fault.Message); else Journal.Error("cards: " + fault);
            Stop();
        }
    }, TaskCreationOptions.LongRunning);

    void TakePictures(Func<ICameraSource> open)
    {
        using var source = open();
        while (!stopping && source.Next(spare.TryDequeue(out var free) ? free : null) is { } picture)
        {
            if (!knowsCards) Give(new(Copy(picture), [], false)); // it takes seconds to learn them
            taken.Writer.TryWrite(picture);
        }
        taken.Writer.TryComplete();
    }

    Bitmap Copy(Bitmap picture)
    {
        if (!spare.TryDequeue(out var copy)) copy = new(picture.Width, picture.Height, new Colour[picture.Pixels.Length]);
        picture.Pixels.CopyTo(copy.Pixels, 0);
        copy.Version++;
        return copy;
    }

    void Give(Look look) { if (Interlocked.Exchange(ref newest, look) is { } unseen) spare.Enqueue(unseen.Picture); }

    void Search(Func<ICardFinder> learn, bool still)
    {
        var finder = learn();
        knowsCards = true;
        var inVain = 0;
        var almost = false;
        while (taken.Reader.WaitToReadAsync().AsTask().Result && !stopping)
        {
            if (!taken.Reader.TryRead(out var picture)) continue;
            bool thorough = still || inVain % ThoroughEach == ThoroughEach - 1;
            var found = finder.Search(picture, thorough);
            (inVain, almost) = found.Count > 0 ? (0, false) : (inVain + 1, thorough ? finder.SeesGlass() : almost);
            Give(new(picture, found, almost));
            first.TrySetResult();
        }
    }
}
