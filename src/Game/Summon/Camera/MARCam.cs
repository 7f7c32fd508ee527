using System.Numerics;
using Engine;

namespace Game;

/// <summary>Shows the image of the camera or of a file behind everything, and stores which cards are in it.</summary>
public sealed class MARCam : Component
{
    /// <summary>How far from the middle of the screen a card can be before a wide image slides to follow it.</summary>
    const float SlideDeadZone = 140;
    /// <summary>How far the image's outermost pixels are stretched to each side, for wide windows.</summary>
    const float EdgeWidth = 3000;

    static readonly Vector2 screen = new(Engine.Camera.ColumnWidth, Engine.Camera.ScreenHeight);

    /// <summary>Set by the program before the first frame.</summary>
    public static ICardVision Vision = null!;

    [Linked] Picture picture = null!;
    [Linked] Picture[] edges = [];

    /// <summary>Completes when the previous scene has released the camera, which can only be opened once.</summary>
    static Task cameraReleased = Task.CompletedTask;

    CardScanner? scanner;
    ICardDetector? detector;
    /// <summary>How far the image is moved from the middle of the screen, so that the card stays visible.</summary>
    Vector2 slide;

    /// <summary>The file that is shown; null for the camera.</summary>
    public string? File { get; private set; }
    public IReadOnlyList<CardDetection> Found { get; private set; } = [];
    /// <summary>True if the image shows something like a card, but none that is known.</summary>
    public bool HasPossibleCard { get; private set; }
    public EVisionError Error { get; private set; }

    /// <summary>
    /// Switches to the image of a file, or to the camera if null, and searches for cards from then on. Ends when the
    /// first image has been searched, or after an error.
    /// </summary>
    public IEnumerator<Wait> SetMarkers(string? file)
    {
        scanner?.Stop();
        File = file;
        Error = EVisionError.None;
        Found = [];
        HasPossibleCard = false;
        Enabled = false; // keeps showing the last image
        yield return Wait.For(scanner?.Ended ?? cameraReleased);
        var vision = Vision;
        scanner = new(() => file is null ? vision.OpenCamera() : vision.OpenPicture(file),
            () => detector ??= vision.CreateDetector(MARData.All), isSingleImage: file is not null);
        Enabled = picture.Bitmap is null; // the very first image is shown before it has been searched
        yield return Wait.For(scanner.FirstSearched);
        Enabled = true;
        OnUpdate();
    }

    /// <summary>Stops the threads without waiting for them. Only the next scene with a camera has to wait.</summary>
    protected override void OnDestroy()
    {
        if (scanner is null) return;
        scanner.Stop();
        cameraReleased = scanner.Ended.ContinueWith(_ => detector?.Dispose());
    }

    protected override void OnUpdate()
    {
        if (scanner is null) return;
        Error = scanner.Error;
        if (Error != EVisionError.None)
        {
            Found = [];
            HasPossibleCard = false;
            picture.Bitmap = null;
            edges[0].Bitmap = null;
            edges[1].Bitmap = null;
        }
        else if (scanner.Take() is { } result) Show(result);
    }

    /// <summary>Shows an image together with its detected cards, so that no creature lags behind its card.</summary>
    void Show(CardScanner.ScanResult result)
    {
        var pixels = new Vector2(result.Picture.Width, result.Picture.Height);
        Found = result.Found;
        HasPossibleCard = result.HasPossibleCard;
        picture.Bitmap = result.Picture;
        picture.Size = pixels * Math.Max(screen.X / pixels.X, screen.Y / pixels.Y);
        picture.Node.LocalScale = new(File is null ? -1 : 1, 1, 1); // a webcam faces the player, who expects a mirror
        foreach (var (i, edge) in edges.Index())
        {
            edge.Bitmap = result.Picture;
            // the middle of the outermost pixel: 0 is the left edge, 1 the right one
            edge.Part = new((i + 0.5f * (1 - 2 * i) / pixels.X), 0, 0, 1);
            edge.Size = new(EdgeWidth, picture.Size.Y);
            edge.Node.LocalPosition = new((2 * i - 1) * (picture.Size.X + EdgeWidth) / 2, 0, 0);
        }
        if (Found is [var card, ..])
        {
            var cardPosition = PoseOf(card).Middle;
            slide -= File is null
                ? (cardPosition - Vector2.Clamp(cardPosition, new(-SlideDeadZone), new(SlideDeadZone))) * 0.1f
                : cardPosition;
        }
        var maxSlide = Vector2.Max(default, picture.Size - screen) / 2;
        slide = Vector2.Clamp(slide, -maxSlide, maxSlide);
        picture.Node.LocalPosition = new(slide, 0);
    }

    /// <summary>Returns where on the screen a detected card is.</summary>
    public CardPose PoseOf(CardDetection card) =>
        CardPose.Of(OnScreen(card.Corners[0]), OnScreen(card.Corners[1]), OnScreen(card.Corners[2]),
            OnScreen(card.Corners[3]));

    Vector2 OnScreen(Vector2 pixel) =>
        slide + new Vector2(pixel.X / picture.Bitmap!.Width - 0.5f, 0.5f - pixel.Y / picture.Bitmap.Height)
            * picture.Size * picture.Node.LocalScale.AsVector2();
}
