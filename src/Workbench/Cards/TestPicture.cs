/*
 * Builds a synthetic photo in three stages that work on one shared Picture. DrawBackground comes
 * first, because it paints over the whole picture; AddCard then warps a card's print onto it and
 * returns where the corners went; Take comes last and degrades the result like a camera. The
 * condition given at construction steers all three stages. Random choices come from one seeded
 * generator, so the same seed repeats a picture only if the same calls are made in the same order.
 */
using Desktop.Cards;
using System.Numerics;
using Engine;
using Game;
using OpenCvSharp;

namespace Workbench;

enum PhotoCondition { Ordinary, Tilted, Small, Near, Blurred, Noisy, Dim, Glaring, Covered, Print, Steep, Desk }

/// <summary>
/// A simulated photo of a card at any angle on a busy background. The same seed gives the same picture.
/// </summary>
sealed class TestPicture(int seed, PhotoCondition condition = PhotoCondition.Ordinary) : IDisposable
{
    const int Width = Frames.Long, Height = Frames.Short;
    const float FocalLength = 1100; // of the simulated camera, in pixels

    /// <summary>
    /// Shared by all drawing steps. One more or one fewer draw anywhere shifts every later value,
    /// and so changes the pictures of existing seeds.
    /// </summary>
    readonly Random random = new(seed);

    public Mat Picture { get; } = new(Height, Width, MatType.CV_8UC3);

    float RandomFloat(float min, float max) => float.Lerp(min, max, random.NextSingle());
    /// <summary>
    /// OpenCV reads the three channels as blue, green and red.
    /// </summary>
    Scalar RandomColour() => new(random.Next(256), random.Next(256), random.Next(256));
    Point RandomPoint() => new(random.Next(Width), random.Next(Height));

    public TestPicture DrawBackground()
    {
        // The plain colour stays visible between shapes, chequers and stripes; the other
        // backgrounds paint over it.
        Picture.SetTo(RandomColour());
        if (condition == PhotoCondition.Print) DrawLetters();
        else if (condition == PhotoCondition.Desk) DrawDesk();
        else new Action[] { DrawShapes, DrawShapes, DrawChequers, DrawStripes, DrawClouds }[random.Next(5)]();
        return this;
    }

    void DrawShapes()
    {
        for (int remaining = random.Next(100, 500); remaining > 0; remaining--)
        {
            var centre = RandomPoint();
            var size = random.Next(8, 110);
            // A random corner less than about one size away from the centre on both axes, which
            // keeps rectangles and triangles compact.
            Point Near() => centre + new Point(random.Next(-size, size), random.Next(-size, size));
            if (remaining % 3 == 0) Picture.Circle(centre, size / 2, RandomColour(), -1, LineTypes.AntiAlias);
            else if (remaining % 3 == 1) Picture.Rectangle(centre, Near(), RandomColour(), -1);
            else Picture.FillConvexPoly([centre, Near(), Near()], RandomColour(), LineTypes.AntiAlias);
        }
    }

    void DrawChequers()
    {
        var side = random.Next(14, 90);
        var colour = RandomColour();
        // Odd rows start one square further right, and x moves on by two, so that only every other
        // square is painted.
        for (int y = 0; y * side < Height; y++)
            for (int x = y % 2; x * side < Width; x += 2)
                Picture.Rectangle(new Rect(x * side, y * side, side, side), colour, -1);
    }

    void DrawStripes()
    {
        var step = random.Next(12, 80);
        var slant = random.Next(-Height, Height);
        var colour = RandomColour();
        // A stripe may lean sideways by up to the picture's height, so the stripes start that far
        // outside on both sides; otherwise a slanted set would leave a corner bare.
        for (int x = -Height; x < Width + Height; x += step)
            Picture.Line(new(x, 0), new(x + slant, Height), colour, step / 3, LineTypes.AntiAlias);
    }

    void DrawClouds()
    {
        // A tiny picture of random pixels, enlarged with cubic interpolation, turns into soft
        // blobs. Fewer rows give larger ones.
        int rows = random.Next(4, 60);
        using var lowResolution = new Mat(rows, rows * 2, MatType.CV_8UC3);
        random.NextBytes(lowResolution.AsSpan<byte>());
        Cv2.Resize(lowResolution, Picture, new(Width, Height), interpolation: InterpolationFlags.Cubic);
    }

    void DrawLetters()
    {
        Picture.SetTo(Scalar.All(RandomFloat(215, 255)));
        float size = RandomFloat(0.5f, 1.3f);
        // Text is placed by its baseline, so the loop runs 20 pixels past the bottom to fill the
        // last strip. At size 0.5 the lines are 17 pixels apart.
        for (float y = 20; y < Height + 20; y += 34 * size)
            Picture.PutText(random.GetString("abcdefghiklmnoprstuwy  AEMRT .", 170), new(4, y), HersheyFonts.HersheyComplex, size,
                Scalar.All(25), size < 0.9f ? 1 : 2, LineTypes.AntiAlias);
    }

    /// <summary>Draws a wooden desk with sheets of text, keyboards, notes, pens and cups.</summary>
    void DrawDesk()
    {
        float light = RandomFloat(0.5f, 1);
        // Blue, green and red of a light brown. Light and shade do not exceed 1, so the channels
        // stay within 215.
        Scalar Wood(float shade) => new(110 * light * shade, 160 * light * shade, 215 * light * shade);
        Picture.SetTo(Wood(1));
        for (int y = 0; y < Height; y += random.Next(6, 26))
            Picture.Line(new(0, y), new(Width, y + random.Next(-20, 20)),
                Wood(RandomFloat(0.75f, 0.95f)), random.Next(1, 4),
                LineTypes.AntiAlias);
        // The sheet is listed twice, so it is drawn twice as often on average as each other item.
        Action<Rect>[] items = [DrawSheet, DrawSheet, DrawKeyboard, DrawNotes, DrawCup];
        foreach (var drawItem in random.GetItems(items, random.Next(10, 17)))
        {
            var size = new Size(random.Next(250, 620), random.Next(200, 420));
            // Items may hang over the edges, by up to 100 pixels at the left and top and by less
            // than half their size at the right and bottom. Some part of each therefore remains
            // inside.
            var corner =
                new Point(random.Next(-100, Width - size.Width / 2), random.Next(-100, Height - size.Height / 2));
            // The intersection cuts off what hangs over, because a Mat cannot be a view of an area
            // outside its parent.
            drawItem(new Rect(corner, size) & new Rect(0, 0, Width, Height));
        }
        for (int pens = random.Next(2, 6); pens > 0; pens--)
        {
            var from = RandomPoint();
            var offset = new Point(random.Next(-260, 260), random.Next(-260, 260));
            Picture.Line(from, from + offset, RandomColour(), random.Next(9, 18), LineTypes.AntiAlias);
        }
    }

    void DrawSheet(Rect area)
    {
        // A view of the picture's own pixels, not a copy: what is drawn here lands in Picture and
        // is clipped at the sheet's edge. Disposing it leaves the picture intact.
        using var paper = new Mat(Picture, area);
        paper.SetTo(Scalar.All(RandomFloat(215, 255)));
        float size = RandomFloat(0.4f, 0.9f);
        for (float y = 30 * size; y < area.Height; y += 34 * size)
            paper.PutText(random.GetString("abcdefghiklmnoprstuwy  AEMRT .", 80), new(14, y),
                HersheyFonts.HersheyComplex, size, Scalar.All(40), 1, LineTypes.AntiAlias);
    }

    void DrawKeyboard(Rect area)
    {
        using var board = new Mat(Picture, area);
        var dark = random.Next(20, 60);
        var key = random.Next(34, 56);
        board.SetTo(Scalar.All(dark));
        // The remainder of y shifts each row sideways, as on a real keyboard. With keys of 34
        // pixels, rows at y = 6, 46 and 86 start at x = 12, 18 and 7.
        for (int y = 6; y + key < area.Height; y += key + 6)
            for (int x = 6 + y % 17; x + key < area.Width; x += key + 6)
            {
                board.Rectangle(new Rect(x, y, key, key), Scalar.All(dark + 35), -1);
                board.PutText(random.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789", 1),
                    new(x + key / 4, y + key * 2 / 3), HersheyFonts.HersheySimplex, key / 60f, Scalar.All(230), 1,
                    LineTypes.AntiAlias);
            }
    }

    void DrawNotes(Rect area)
    {
        using var pad = new Mat(Picture, area);
        pad.SetTo(RandomColour());
        for (int y = 24; y < area.Height; y += 26) pad.Line(new(0, y), new(area.Width, y), Scalar.All(120), 1);
        // Baselines lie at 20 + 26n and the ruled lines at 24 + 26n, so words stand four pixels
        // above a line.
        for (int words = 14; words > 0; words--)
            pad.PutText(random.GetString("abcdefghiklmnoprstuwy", 7),
                new(random.Next(area.Width), 20 + 26 * random.Next(1 + area.Height / 26)),
                HersheyFonts.HersheyScriptSimplex, 0.9, Scalar.All(50), 2, LineTypes.AntiAlias);
    }

    void DrawCup(Rect area)
    {
        // Only the middle of the area counts. The cup is drawn on the whole picture with a radius
        // of its own, so it is not clipped to the area.
        var middle = new Point(area.X + area.Width / 2, area.Y + area.Height / 2);
        var radius = random.Next(60, 130);
        var colour = RandomColour();
        Picture.Circle(middle, radius, colour, -1, LineTypes.AntiAlias);
        Picture.Circle(middle, radius * 4 / 5, new(20, 45, 70), -1, LineTypes.AntiAlias);
    }

    /// <summary>Draws a card into the picture and returns the positions of its corners.</summary>
    /// <param name="at">The card's centre; null for a random position.</param>
    /// <param name="foreign">Mirrors the print, so that it matches no card.</param>
    public Vector2[] AddCard(MARMarker card, Vector2? at = null, bool foreign = false)
    {
        // The height the card would have if it lay flat, as a share of the picture's height.
        float height = Height * condition switch
        {
            PhotoCondition.Small => RandomFloat(0.25f, 0.4f),
            PhotoCondition.Near => RandomFloat(0.9f, 1),
            _ => RandomFloat(0.4f, 0.9f),
        };
        float tilt = Rotations.ToRadians * condition switch
        {
            PhotoCondition.Tilted => RandomFloat(25, 40),
            PhotoCondition.Steep => 45,
            _ => RandomFloat(0, 25),
        };
        // Sine and cosine of one angle give a unit vector in the picture's plane, the axis about
        // which the card is tilted.
        var (sin, cos) = MathF.SinCos(RandomFloat(0, MathF.Tau));
        // The card is first turned within its plane and then tilted. In the opposite order, the
        // turn would also move the direction of the tilt.
        var rotation = Matrix4x4.CreateRotationZ(RandomFloat(0, MathF.Tau))
            * Matrix4x4.CreateFromAxisAngle(new(cos, sin, 0), tilt);
        // Half of a card's diagonal is about 0.6 of its height, so this margin keeps the card
        // roughly inside however it is turned. Above five sixths of the picture's height the
        // vertical margin would be negative; the limit of zero then puts the card in the middle.
        var margin = Vector2.Max(default, new Vector2(Width, Height) / 2 - new Vector2(height * 0.6f));
        var middle = at ?? new Vector2(
            Width / 2 + RandomFloat(-margin.X, margin.X),
            Height / 2 + RandomFloat(-margin.Y, margin.Y));

        using var file = Cv2.ImRead(Path.Combine(Play.ContentFolder, card.Print));
        // Cards measure 63 by 88, so a height of 440 gives a width of 315.
        using var print = file.Resize(new(height * 63 / 88, height), interpolation: InterpolationFlags.Area);
        if (foreign) Cv2.Flip(print, print, FlipMode.Y);
        // Glare and thumbs go onto the flat print, so that the warp below tilts them together with
        // the card.
        if (condition == PhotoCondition.Glaring) DrawGlare(print);
        if (condition == PhotoCondition.Covered) DrawThumbs(print);
        var wide = print.Width;
        var high = print.Height;
        // Clockwise from the top left of the flat card. The returned corners keep this order,
        // whatever the rotation.
        Point2f[] flat = [new(0, 0), new(wide, 0), new(wide, high), new(0, high)];
        var corners = Array.ConvertAll(flat, corner =>
        {
            var turned = Vector3.Transform(new(corner.X - wide / 2f, corner.Y - high / 2f, 0), rotation);
            // Perspective about the card's centre, where the scale is 1. A corner 100 further away
            // is scaled by 1100 / 1200, about 0.92, and a nearer one by more than 1.
            return middle + turned.AsVector2() * FocalLength / (FocalLength + turned.Z);
        });

        var onPicture = corners.Select(static corner => new Point2f(corner.X, corner.Y));
        using var perspective = Cv2.GetPerspectiveTransform(flat, onPicture);
        // The mask of the card's shape: white where the print is to be copied, black elsewhere.
        using var paper = new Mat(high, wide, MatType.CV_8UC1, Scalar.Black);
        // a thick outline rounds the card's corners
        int round = wide * 64 / 480;
        Point[] inner =
            [new(round, round), new(wide - round, round), new(wide - round, high - round), new(round, high - round)];
        paper.FillConvexPoly(inner, Scalar.White);
        // The line reaches half its thickness beyond the inner rectangle. With a width of 480, the
        // inset is 64 and the line reaches 63 further out, almost to the card's edge, with round
        // corners.
        paper.Polylines([inner], true, Scalar.White, round * 2 - 2);
        using Mat warped = print.WarpPerspective(perspective, Picture.Size());
        using Mat mask = paper.WarpPerspective(perspective, Picture.Size(), InterpolationFlags.Nearest);
        // Only pixels under the white of the mask are replaced, so the background shows up to the
        // rounded corners.
        warped.CopyTo(Picture, mask);
        return corners;
    }

    /// <summary>Adds the reflection of a lamp.</summary>
    void DrawGlare(Mat print)
    {
        var wide = print.Width;
        var high = print.Height;
        var lamp = new Vector2(RandomFloat(0.2f, 0.8f) * wide, RandomFloat(0.2f, 0.8f) * high);
        var reach = RandomFloat(0.2f, 0.4f) * wide;
        // Three bytes per pixel, row after row: i / 3 is the pixel's index, from which column and
        // row follow. This needs a print without gaps between its rows.
        var pixels = print.AsSpan<byte>();
        for (int i = 0; i < pixels.Length; i++)
        {
            // The factor of 1.2 makes the middle of the reflection fully white, since the sum is
            // capped at 1 below. At a distance of one reach, 1.2 / e is left, so pixels move about
            // 44 % towards white.
            float light =
                1.2f * MathF.Exp(-Vector2.DistanceSquared(new(i / 3 % wide, i / 3 / wide), lamp) / (reach * reach));
            pixels[i] = (byte)float.Lerp(pixels[i], 255, Math.Min(1, light));
        }
    }

    /// <summary>Draws thumbs over the card's edge until they hide 15 to 35 % of it.</summary>
    void DrawThumbs(Mat print)
    {
        var wide = print.Width;
        var high = print.Height;
        using var thumbs = new Mat(high, wide, MatType.CV_8UC1, Scalar.Black);
        // Counting the mask's pixels keeps overlapping thumbs from being counted twice. The last
        // thumb may overshoot the target.
        for (float hidden = RandomFloat(0.15f, 0.35f) * wide * high; thumbs.CountNonZero() < hidden;)
        {
            int side = random.Next(2);
            var from = new Point(side * wide, RandomFloat(0, high));
            // From the left edge the tip ends at a quarter of the width, from the right edge at
            // three quarters.
            var tip = new Point(wide * (0.25f + side * 0.5f), RandomFloat(0.1f, 0.9f) * high);
            thumbs.Line(from, tip, Scalar.White, wide / 5);
        }
        print.SetTo(new Scalar(130, 160, 215), thumbs);
    }

    /// <summary>Returns the picture as a cheap camera takes it: with blur, exposure, noise and compression.</summary>
    public Bitmap Take()
    {
        // Even a sharp photo gets a slight blur. A blurred one is either out of focus or, with a
        // kernel one pixel wide or high, smeared in one direction as by a moving hand. Picture
        // itself is changed, so a second call would degrade it further.
        if (condition != PhotoCondition.Blurred) Cv2.GaussianBlur(Picture, Picture, default, RandomFloat(0.4f, 0.9f));
        else if (random.Next(2) == 0) Cv2.GaussianBlur(Picture, Picture, default, RandomFloat(1.5f, 3));
        else
        {
            int blurLength = random.Next(5, 14);
            Cv2.Blur(Picture, Picture, random.Next(2) == 0 ? new(blurLength, 1) : new(1, blurLength));
        }
        // Signed values, because noise must darken as well as brighten.
        using var noise = new Mat(Height, Width, MatType.CV_16SC3);
        // Randn draws from OpenCV's own generator, so that one is seeded from ours; otherwise the
        // noise would differ between runs.
        Cv2.SetTheRNG((ulong)random.Next());
        noise.Randn(Scalar.All(0),
            Scalar.All(condition switch
            {
                PhotoCondition.Noisy => RandomFloat(12, 25),
                PhotoCondition.Dim => RandomFloat(3, 6),
                _ => RandomFloat(1, 5),
            }));
        float brightness = condition == PhotoCondition.Dim ? RandomFloat(0.15f, 0.35f) : RandomFloat(0.7f, 1.1f);
        // The inputs differ in type, so the output type must be stated. Results outside 0 to 255
        // are clamped.
        Cv2.AddWeighted(Picture, brightness, noise, 1, 0, Picture, MatType.CV_8U);
        var quality = new ImageEncodingParam(ImwriteFlags.JpegQuality, random.Next(70, 93));
        // Encoding and decoding again leaves the artefacts of JPEG compression in the pixels.
        using var packed = Cv2.ImDecode(Picture.ImEncode(".jpg", quality), ImreadModes.Color);
        return Frames.ToBitmap(packed);
    }

    public void Dispose() => Picture.Dispose();
}
