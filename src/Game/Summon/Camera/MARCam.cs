using System.Numerics;
using Engine;

namespace Game;

/// <summary>The scene's eye: shows the picture of the camera or of a file behind everything, and knows which cards are in it.</summary>
public sealed class MARCam : Component
{
    /// <summary>How far from the middle of the screen a card may be before a wide picture slides after it.</summary>
    const float Leeway = 140;
    /// <summary>So far its outermost dots run on to each side, for wide windows.</summary>
    const float Beyond = 3000;

    static readonly Vector2 screen = new(Engine.Camera.ColumnWidth, Engine.Camera.ScreenHeight);

    /// <summary>The program fills it in before the first frame.</summary>
    public static ICardSight Sight = null!;

    [Linked] Picture picture = null!;
    [Linked] Picture[] edges = [];

    /// <summary>Ends when the workers of a scene that is over have let go of the camera, which can be opened only once.</summary>
    static Task left = Task.CompletedTask;

    CardWatch? watch;
    ICardFinder? finder;
    Vector2 slide;

    /// <summary>The file that is shown; none for the camera.</summary>
    public string? File { get; private set; }
    public IReadOnlyList<Sighting> Found { get; private set; } = [];
    /// <summary>Something like a card is there.</summary>
    public bool Almost { get; private set; }
    public ESightTrouble Trouble { get; private set; }

    /// <summary>
    /// Looks for all cards in a file's picture, or in the camera's from now on. It is over once the first has been
    /// searched, or there is trouble.
    /// </summary>
    public IEnumerator<Wait> SetMarkers(string? file)
    {
        watch?.Stop();
        File = file;
        Trouble = ESightTrouble.None;
        Found = [];
        Almost = false;
        Enabled = false; // the last picture stays
        yield return Wait.For(watch?.Ended ?? left);
        var sight = Sight;
        watch = new(() => file is null ? sight.OpenCamera() : sight.OpenPicture(file),
            () => finder ??= sight.CreateFinder(MARData.All), still: file is not null);
        Enabled = picture.Bitmap is null; // the very first is seen before it can be searched
        yield return Wait.For(watch.Answered);
        Enabled = true;
        OnUpdate();
    }

    /// <summary>Nobody waits for a camera that is still opening, but whoever opens one next.</summary>
    protected override void OnDestroy()
    {
        if (watch is null) return;
        watch.Stop();
        left = watch.Ended.ContinueWith(_ => finder?.Dispose());
    }

    protected override void OnUpdate()
    {
        if (watch is null) return;
        if ((Trouble = watch.Trouble) != ESightTrouble.None)
        {
            Found = [];
            Almost = false;
            picture.Bitmap = null;
            edges[0].Bitmap = null;
            edges[1].Bitmap = null;
        }
        else if (watch.Take() is { } look) Show(look);
    }

    /// <summary>The picture comes together with what was found in it, so that a creature never trails its card.</summary>
    void Show(CardWatch.Look look)
    {
        var pixels = new Vector2(look.Picture.Width, look.Picture.Height);
        Found = look.Found;
        Almost = look.Almost;
        picture.Bitmap = look.Picture;
        picture.Size = pixels * Math.Max(screen.X / pixels.X, screen.Y / pixels.Y);
        picture.Node.LocalScale = new(File is null ? -1 : 1, 1, 1); // a computer's camera faces the player, who expects a mirror
        foreach (var (i, edge) in edges.Index())
        {
            edge.Bitmap = look.Picture;
            edge.Part = new((i + 0.5f * (1 - 2 * i) / pixels.X), 0, 0, 1);
            edge.Size = new(Beyond, picture.Size.Y);
            edge.Node.LocalPosition = new((2 * i - 1) * (picture.Size.X + Beyond) / 2, 0, 0);
        }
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
