using System.Collections.Concurrent;
using System.Threading.Channels;
using Engine;

namespace Game;

/// <summary>Two threads: one takes images, the other searches the newest for cards. They share no image.</summary>
public sealed class CardScanner
{
    /// <summary>One in this many camera images without a card is searched thoroughly.</summary>
    public const int ThoroughSearchInterval = 30;

    /// <summary>An image and the cards in it.</summary>
    /// <param name="HasPossibleCard">True if it shows something like a card, but none that is known.</param>
    public sealed record ScanResult(Bitmap Picture, List<CardDetection> Found, bool HasPossibleCard);

    readonly ConcurrentQueue<Bitmap> reusable = [];
    readonly Channel<Bitmap> captured;
    readonly TaskCompletionSource firstSearch = new();
    volatile bool stopping, isDetectorReady;
    volatile EVisionError error;
    ScanResult? newestResult, lastTaken;

    /// <param name="isSingleImage">True if there is only one image, which is worth a thorough search.</param>
    public CardScanner(Func<ICameraSource> openSource, Func<ICardDetector> createDetector, bool isSingleImage)
    {
        captured = Channel.CreateBounded<Bitmap>(new(1) { FullMode = BoundedChannelFullMode.DropOldest },
            reusable.Enqueue);
        Ended = Task.WhenAll(Start(() => TakePictures(openSource)),
            Start(() => Search(createDetector, isSingleImage)));
        FirstSearched = Task.WhenAny(firstSearch.Task, Ended);
    }

    /// <summary>Completes when the first image has been searched, or when none will be.</summary>
    public Task FirstSearched { get; }
    /// <summary>Completes when both threads have ended, and the camera is released.</summary>
    public Task Ended { get; }
    public EVisionError Error => error;

    /// <summary>
    /// Returns the newest result; null if there is none since the last call. Once it has returned a new one, the image
    /// of the previous result is reused, and must not be shown any more.
    /// </summary>
    public ScanResult? Take()
    {
        if (Interlocked.Exchange(ref newestResult, null) is not { } result) return null;
        if (lastTaken is not null) reusable.Enqueue(lastTaken.Picture);
        return lastTaken = result;
    }

    /// <summary>Lets the threads end after their current image.</summary>
    public void Stop()
    {
        stopping = true;
        captured.Writer.TryComplete();
    }

    Task Start(Action work) => Task.Factory.StartNew(() =>
    {
        try { work(); }
        catch (Exception exception)
        {
            error = (exception as VisionException)?.Error ?? EVisionError.CameraLost;
            if (exception is VisionException)
                Logger.Warning("cards: " + exception.Message);
            else Logger.Error("cards: " + exception);
            Stop();
        }
    }, TaskCreationOptions.LongRunning);

    void TakePictures(Func<ICameraSource> openSource)
    {
        using var source = openSource();
        while (!stopping && source.Next(reusable.TryDequeue(out var free) ? free : null) is { } picture)
        {
            if (!isDetectorReady) Publish(new(Copy(picture), [], false)); // creating the detector takes seconds
            captured.Writer.TryWrite(picture);
        }
        captured.Writer.TryComplete();
    }

    Bitmap Copy(Bitmap picture)
    {
        if (!reusable.TryDequeue(out var copy))
            copy = new(picture.Width, picture.Height, new Colour[picture.Pixels.Length]);
        picture.Pixels.CopyTo(copy.Pixels, 0);
        copy.Version++;
        return copy;
    }

    void Publish(ScanResult result)
    {
        if (Interlocked.Exchange(ref newestResult, result) is { } unused) reusable.Enqueue(unused.Picture);
    }

    void Search(Func<ICardDetector> createDetector, bool isSingleImage)
    {
        var detector = createDetector();
        isDetectorReady = true;
        var misses = 0;
        var hasPossibleCard = false;
        while (captured.Reader.WaitToReadAsync().AsTask().Result && !stopping)
        {
            if (!captured.Reader.TryRead(out var picture)) continue;
            bool thorough = isSingleImage || misses % ThoroughSearchInterval == ThoroughSearchInterval - 1;
            var found = detector.Search(picture, thorough);
            if (found.Count > 0)
            {
                misses = 0;
                hasPossibleCard = false;
            }
            else
            {
                misses++;
                if (thorough) hasPossibleCard = detector.SeesPossibleCard();
            }
            Publish(new(picture, found, hasPossibleCard));
            firstSearch.TrySetResult();
        }
    }
}
