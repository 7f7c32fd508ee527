/*
 * Hands out camera, picture and finder objects that work through OpenCV. The three methods that
 * create one call Load first, so an unusable library is reported there as a SightException; IsHere
 * and HasCamera make no OpenCV call themselves.
 */
using System.Runtime.InteropServices;
using Engine;
using Game;
using OpenCvSharp;

namespace Desktop.Cards;

/// <summary>Sees cards with OpenCV, which is not loaded before somebody asks for a picture or a finder.</summary>
sealed class CardSight : ICardSight
{
    public bool IsHere => OperatingSystem.IsLinux() && RuntimeInformation.ProcessArchitecture == Architecture.X64;

    public bool HasCamera => Device.Audience == Audience.Player && Devices().Any();

    /// <summary>
    /// Linux offers the numbers 0 to 9 that have a device file, looked up anew each time; elsewhere
    /// the answer is 0 without a look.
    /// </summary>
    static IEnumerable<int> Devices() =>
        OperatingSystem.IsLinux() ? Enumerable.Range(0, 10).Where(static n => File.Exists($"/dev/video{n}")) : [0];

    public ICameraSource OpenCamera()
    {
        Load();
        return DeviceCamera.OpenFirst(HasCamera ? Devices() : []);
    }

    public ICameraSource OpenPicture(string file)
    {
        Load();
        return new PictureCamera(file);
    }

    public ICardFinder CreateFinder(IReadOnlyList<MARMarker> cards)
    {
        Load();
        return new CardFinder(cards);
    }

    void Load()
    {
        if (!IsHere) throw new SightException(ESightTrouble.NotHere);
        // This first native call makes the library load, so loading errors surface here;
        // GetBaseException digs out the innermost cause.
        try { Cv2.SetNumThreads(1); } // the workers are the threads
        catch (Exception error) when (error is DllNotFoundException or TypeInitializationException
            or BadImageFormatException or OpenCvSharpException)
        {
            throw new SightException(ESightTrouble.NoLibrary, error.GetBaseException());
        }
    }
}
