/*
 * Creates the cameras, picture sources and detectors that rely on OpenCV. Each of these three
 * methods runs Load before anything else, which turns a wrong platform or a failed library load
 * into a VisionException, while the two properties can be read without loading OpenCV.
 */
using System.Runtime.InteropServices;
using Engine;
using Game;
using OpenCvSharp;

namespace Desktop.Cards;

/// <summary>Finds cards with OpenCV, which is only loaded when a camera, image or detector is requested.</summary>
sealed class CardVision : ICardVision
{
    public bool IsSupported => OperatingSystem.IsLinux() && RuntimeInformation.ProcessArchitecture == Architecture.X64;

    public bool HasCamera => Device.RenderMode == RenderMode.Interactive && Devices().Any();

    /// <summary>
    /// Outside Linux device 0 is assumed without a check, so there HasCamera depends on the render
    /// mode alone.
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

    public ICardDetector CreateDetector(IReadOnlyList<MARMarker> cards)
    {
        Load();
        return new CardDetector(cards);
    }

    void Load()
    {
        if (!IsSupported) throw new VisionException(EVisionError.NotSupported);
        // Any native call would load the library; this one also sets OpenCV's thread count, and
        // repeating it on later calls does no harm.
        try { Cv2.SetNumThreads(1); } // the callers have their own worker threads
        catch (Exception error) when (error is DllNotFoundException or TypeInitializationException
            or BadImageFormatException or OpenCvSharpException)
        {
            throw new VisionException(EVisionError.NoLibrary, error.GetBaseException());
        }
    }
}
