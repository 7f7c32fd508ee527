using System.Numerics;
using Engine;

namespace Game;

/// <summary>What the machine has for seeing cards. Whatever cannot be had ends in a <see cref="SightException"/>.</summary>
public interface ICardSight
{
    /// <summary>The library that knows cards is made for this system.</summary>
    bool IsHere { get; }
    bool HasCamera { get; }
    ICameraSource OpenCamera();
    ICameraSource OpenPicture(string file);
    ICardFinder CreateFinder(IReadOnlyList<MARMarker> cards);
}

/// <summary>Where pictures come from. It belongs to one thread.</summary>
public interface ICameraSource : IDisposable
{
    /// <summary>Waits for the next picture; none when there will be no more.</summary>
    /// <param name="spare">Is filled anew if it has the right size.</param>
    Bitmap? Next(Bitmap? spare);
}

/// <summary>Knows some cards. One thread at a time may use it.</summary>
public interface ICardFinder : IDisposable
{
    /// <summary>Those that are in the picture, in the order of its cards.</summary>
    /// <param name="thorough">Spends ten times as long before it gives up.</param>
    List<Sighting> Search(Bitmap picture, bool thorough);
    /// <summary>Whether something like a card is in the picture that was searched last.</summary>
    bool SeesGlass();
}

/// <param name="Corners">In pixels of the picture, clockwise from the card's upper left one.</param>
public sealed record Sighting(MARMarker Card, Vector2[] Corners);

/// <summary>NotHere: the library that knows cards is not made for this system.</summary>
public enum ESightTrouble { None, NotHere, NoLibrary, NoCamera, CameraLost, NoPicture }

public sealed class SightException(ESightTrouble trouble, Exception? cause = null) : Exception($"{trouble} {cause?.Message}", cause)
{
    public ESightTrouble Trouble => trouble;
}
