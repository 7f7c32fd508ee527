using System.Numerics;
using Engine;

namespace Game;

/// <summary>The scene's eye: shows the picture of the camera or of a file behind everything, and knows which cards are in it.</summary>
public sealed class MARCam : Component
{
    /// <summary>How far from the middle of the screen a card may be before a wide picture slides after it.</summary>
    const float Leeway = 140;

    static readonly Vector2 screen = new(1080, 1920);

    /// <summary>The program fills it in before the first frame.</summary>
    public static ICardSight Sight = null!;

    [Linked] Picture picture = null!;

    CardWatch? watch;
    Vector2 slide;

    /// <summary>The file that is shown; none for the camera.</summary>
    public string? File { get; private set; }
    public IReadOnlyList<Sighting> Found { get; private set; } = [];
    public ESightTrouble Trouble { get; private set; }

    /// <summary>Looks for these cards from now on. It is over once the first picture has been searched, or there is trouble.</summary>
    public IEnumerator<Wait> SetMarkers(IReadOnlyList<MARMarker> cards, string? file)
    {
        StopSearch();
        (File, Trouble) = (file, ESightTrouble.None);
        if (watch is not null) yield return Wait.For(watch.Ended); // a camera can be opened only once
        var sight = Sight;
        watch = new(() => file is null ? sight.OpenCamera() : sight.OpenPicture(file), () => sight.CreateFinder(cards));
        yield return Wait.For(watch.Answered);
        Enabled = true;
        OnUpdate();
    }

    /// <summary>The last picture stays.</summary>
    public void StopSearch()
    {
        watch?.Stop();
        (Found, Enabled) = ([], false);
    }

    protected override void OnDestroy() => watch?.Dispose();

    protected override void OnUpdate()
    {
        if (watch is null) return;
        if ((Trouble = watch.Trouble) != ESightTrouble.None) (Found, picture.Bitmap) = ([], null);
        else if (watch.Take() is { } look) Show(look);
    }

    /// <summary>The picture comes together with what was found in it, so that a creature never trails its card.</summary>
    void Show(CardWatch.Look look)
    {
        var pixels = new Vector2(look.Picture.Width, look.Picture.Height);
        (Found, picture.Bitmap) = (look.Found, look.Picture);
        picture.Size = pixels * Math.Max(screen.X / pixels.X, screen.Y / pixels.Y);
        picture.Node.LocalScale = new(File is null ? -1 : 1, 1, 1); // a computer's camera faces the player, who expects a mirror
        if (Found is [var card, ..])
        {
            var at = Place(card).Middle;
            slide -= File is null ? (at - Vector2.Clamp(at, new(-Leeway), new(Leeway))) * 0.1f : at;
        }
        var room = Vector2.Max(default, picture.Size - screen) / 2;
        picture.Node.LocalPosition = new(slide = Vector2.Clamp(slide, -room, room), 0);
    }

    /// <summary>Where a card that was found lies on the screen.</summary>
    public CardPose Place(Sighting card) =>
        CardPose.Of(OnScreen(card.Corners[0]), OnScreen(card.Corners[1]), OnScreen(card.Corners[2]), OnScreen(card.Corners[3]));

    Vector2 OnScreen(Vector2 pixel) => slide + new Vector2(pixel.X / picture.Bitmap!.Width - 0.5f, 0.5f - pixel.Y / picture.Bitmap.Height)
        * picture.Size * picture.Node.LocalScale.AsVector2();
}
