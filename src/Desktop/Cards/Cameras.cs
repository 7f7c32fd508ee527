/*
 * Supplies the card search with pictures, either from a video device or once from an image file,
 * and converts them between OpenCV's matrices and the game's bitmaps. Both cameras pass their
 * picture through Frames.ToBitmap, which limits its size and can refill the bitmap handed back by
 * the caller. Failures surface as VisionException.
 */
using Engine;
using Game;
using OpenCvSharp;

namespace Desktop.Cards;

sealed class DeviceCamera(VideoCapture device) : ICameraSource
{
    readonly Mat frame = new();

    /// <summary>Opens the first camera that delivers an image: not every video device does.</summary>
    public static DeviceCamera OpenFirst(IEnumerable<int> numbers)
    {
        foreach (int number in numbers)
        {
            // Ownership passes to the returned DeviceCamera only if a test grab succeeds;
            // otherwise the device is disposed before the next number is tried.
            var device = new VideoCapture(number, VideoCaptureAPIs.V4L2);
            if (device.IsOpened())
            {
                // uncompressed, few cameras deliver more than 10 images per second
                device.Set(VideoCaptureProperties.FourCC, VideoWriter.FourCC("MJPG"));
                device.Set(VideoCaptureProperties.FrameWidth, Frames.Long);
                device.Set(VideoCaptureProperties.FrameHeight, Frames.Short);
                if (device.Grab()) return new(device);
            }
            device.Dispose();
        }
        throw new VisionException(EVisionError.NoCamera);
    }

    public Bitmap Next(Bitmap? reusable) =>
        device.Read(frame) && !frame.Empty()
            ? Frames.ToBitmap(frame, reusable)
            : throw new VisionException(EVisionError.CameraLost);

    public void Dispose()
    {
        device.Dispose();
        frame.Dispose();
    }
}

/// <summary>A camera that delivers a single image, from a file.</summary>
sealed class PictureCamera(string file) : ICameraSource
{
    bool isDelivered;

    /// <summary>
    /// The flag is set before reading, so a file that fails throws once and later calls return
    /// null.
    /// </summary>
    public Bitmap? Next(Bitmap? reusable)
    {
        if (isDelivered) return null;
        isDelivered = true;
        try
        {
            using var picture = Cv2.ImRead(file);
            return picture.Empty()
                ? throw new VisionException(EVisionError.NoPicture)
                : Frames.ToBitmap(picture, reusable);
        }
        catch (OpenCVException error) { throw new VisionException(EVisionError.NoPicture, error); }
    }

    public void Dispose() { }
}

/// <summary>Converts images between OpenCV and the game.</summary>
static unsafe class Frames
{
    /// <summary>The image size at which cards are found best. Larger images are scaled down.</summary>
    public const int Long = 1280, Short = 720;

    public static Bitmap ToBitmap(Mat bgr, Bitmap? reusable = null)
    {
        // Never enlarges: 1920x1080 gets the scale 0.667 and becomes 1280x720, while 640x480 keeps
        // its size. The longer side decides, so upright pictures fit too.
        double scale = Math.Min(1, (double)Long / Math.Max(bgr.Width, bgr.Height));
        // At least 1 pixel a side, as a very narrow picture could otherwise shrink to a width or
        // height of 0.
        using var fitted = bgr.Resize(new(Math.Max(1, bgr.Width * scale), Math.Max(1, bgr.Height * scale)),
            interpolation: InterpolationFlags.Area);
        var width = fitted.Width;
        var height = fitted.Height;
        var bitmap = reusable is not null && (reusable.Width, reusable.Height) == (width, height)
            ? reusable
            : new(width, height, new Colour[width * height]);
        fixed (Colour* pixels = bitmap.Pixels)
        {
            // This matrix is a view of the bitmap's own pixels, so CvtColor writes straight into
            // them. Its size and type must match the result exactly, or OpenCV would allocate
            // another buffer and leave the bitmap unchanged. The pixels must stay pinned
            // meanwhile.
            using var rgba = Mat.FromPixelData(height, width, MatType.CV_8UC4, (nint)pixels);
            Cv2.CvtColor(fitted, rgba, ColorConversionCodes.BGR2RGBA);
        }
        // A reused bitmap is the same object with new content, so only the version shows that it
        // changed.
        bitmap.Version++;
        return bitmap;
    }

    public static void ToGray(Bitmap bitmap, Mat gray)
    {
        fixed (Colour* pixels = bitmap.Pixels)
        {
            using var rgba = Mat.FromPixelData(bitmap.Height, bitmap.Width, MatType.CV_8UC4, (nint)pixels);
            Cv2.CvtColor(rgba, gray, ColorConversionCodes.RGBA2GRAY);
        }
    }
}
