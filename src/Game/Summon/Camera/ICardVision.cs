using System.Numerics;
using Engine;

namespace Game;

/// <summary>This machine's camera and card detection. Missing parts cause a <see cref="VisionException"/>.</summary>
public interface ICardVision
{
    /// <summary>True if the library that detects cards supports this system.</summary>
    bool IsSupported { get; }
    bool HasCamera { get; }
    ICameraSource OpenCamera();
    ICameraSource OpenPicture(string file);
    ICardDetector CreateDetector(IReadOnlyList<MARMarker> cards);
}

/// <summary>A source of images. Only one thread may use it.</summary>
public interface ICameraSource : IDisposable
{
    /// <summary>Waits for the next image; null if there will be no more.</summary>
    /// <param name="spare">An image that is reused if it has the right size.</param>
    Bitmap? Next(Bitmap? spare);
}

/// <summary>Detects a given set of cards. Only one thread may use it at a time.</summary>
public interface ICardDetector : IDisposable
{
    /// <summary>Returns the cards that are visible in an image, in the order of the set.</summary>
    /// <param name="thorough">True to search ten times as long before giving up.</param>
    List<CardDetection> Search(Bitmap picture, bool thorough);
    /// <summary>Returns whether the image that was searched last shows something like a card.</summary>
    bool SeesPossibleCard();
}

/// <param name="Corners">In pixels of the image, clockwise from the upper left corner of the card.</param>
public sealed record CardDetection(MARMarker Card, Vector2[] Corners);

/// <summary>NotSupported: the library that detects cards does not support this system.</summary>
public enum EVisionError { None, NotSupported, NoLibrary, NoCamera, CameraLost, NoPicture }

public sealed class VisionException(EVisionError error, Exception? cause = null)
    : Exception($"{error} {cause?.Message}", cause)
{
    public EVisionError Error => error;
}
