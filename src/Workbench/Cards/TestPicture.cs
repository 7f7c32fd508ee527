using Desktop.Cards;
using System.Numerics;
using Engine;
using Game;
using OpenCvSharp;

namespace Workbench;

enum Hardship { Ordinary, Tilted, Small, Near, Blurred, Noisy, Dim, Glaring, Covered, Print, Steep, Desk }

/// <summary>What a camera might see: a card, turned anyhow, on a busy ground. The same seed gives the same picture.</summary>
sealed class TestPicture(int seed, Hardship hardship = Hardship.Ordinary) : IDisposable
{
    const int Width = Frames.Long, Height = Frames.Short;
    const float Lens = 1100;

    readonly Random random = new(seed);

    public Mat Picture { get; } = new(Height, Width, MatType.CV_8UC3);

    float Any(float least, float most) => float.Lerp(least, most, random.NextSingle());
    Scalar AnyColour() => new(random.Next(256), random.Next(256), random.Next(256));
    Point AnyPoint() => new(random.Next(Width), random.Next(Height));

    public TestPicture Ground()
    {
        Picture.SetTo(AnyColour());
        if (hardship == Hardship.Print) Letters();
        else if (hardship == Hardship.Desk) Desk();
        else new Action[] { Shapes, Shapes, Chequers, Stripes, Clouds }[random.Next(5)]();
        return this;
    }

    void Shapes()
    {
        for (int left = random.Next(100, 500); left > 0; left--)
        {
            var at = AnyPoint();
            var size = random.Next(8, 110);
            Point Near() => at + new Point(random.Next(-size, size), random.Next(-size, size));
            if (left % 3 == 0) Picture.Circle(at, size / 2, AnyColour(), -1, LineTypes.AntiAlias);
            else if (left % 3 == 1) Picture.Rectangle(at, Near(), AnyColour(), -1);
            else Picture.FillConvexPoly([at, Near(), Near()], AnyColour(), LineTypes.AntiAlias);
        }
    }

    void Chequers()
    {
        var side = random.Next(14, 90);
        var colour = AnyColour();
        for (int y = 0; y * side < Height; y++)
            for (int x = y % 2; x * side < Width; x += 2) Picture.Rectangle(new Rect(x * side, y * side, side, side), colour, -1);
    }

    void Stripes()
    {
        var step = random.Next(12, 80);
        var slant = random.Next(-Height, Height);
        var colour = AnyColour();
        for (int x = -Height; x < Width + Height; x += step)
            Picture.Line(new(x, 0), new(x + slant, Height), colour, step / 3, LineTypes.AntiAlias);
    }

    void Clouds()
    {
        int rows = random.Next(4, 60);
        using var few = new Mat(rows, rows * 2, MatType.CV_8UC3);
        random.NextBytes(few.AsSpan<byte>());
        Cv2.Resize(few, Picture, new(Width, Height), interpolation: InterpolationFlags.Cubic);
    }

    void Letters()
    {
        Picture.SetTo(Scalar.All(Any(215, 255)));
        float size = Any(0.5f, 1.3f);
        for (float y = 20; y < Height + 20; y += 34 * size)
            Picture.PutText(random.GetString("abcdefghiklmnoprstuwy  AEMRT .", 170), new(4, y), HersheyFonts.HersheyComplex, size,
                Scalar.All(25), size < 0.9f ? 1 : 2, LineTypes.AntiAlias);
    }

    /// <summary>Wood with whatever lies about: letters, a keyboard, notes, pens and cups.</summary>
    void Desk()
    {
        float light = Any(0.5f, 1);
        Scalar Wood(float shade) => new(110 * light * shade, 160 * light * shade, 215 * light * shade);
        Picture.SetTo(Wood(1));
        for (int y = 0; y < Height; y += random.Next(6, 26))
            Picture.Line(new(0, y), new(Width, y + random.Next(-20, 20)), Wood(Any(0.75f, 0.95f)), random.Next(1, 4),
                LineTypes.AntiAlias);
        foreach (var thing in random.GetItems<Action<Rect>>([Sheet, Sheet, Keyboard, Notes, Cup], random.Next(10, 17)))
        {
            var size = new Size(random.Next(250, 620), random.Next(200, 420));
            var corner = new Point(random.Next(-100, Width - size.Width / 2), random.Next(-100, Height - size.Height / 2));
            thing(new Rect(corner, size) & new Rect(0, 0, Width, Height));
        }
        for (int pens = random.Next(2, 6); pens > 0; pens--)
        {
            var from = AnyPoint();
            var way = new Point(random.Next(-260, 260), random.Next(-260, 260));
            Picture.Line(from, from + way, AnyColour(), random.Next(9, 18), LineTypes.AntiAlias);
        }
    }

    void Sheet(Rect place)
    {
        using var paper = new Mat(Picture, place);
        paper.SetTo(Scalar.All(Any(215, 255)));
        float size = Any(0.4f, 0.9f);
        for (float y = 30 * size; y < place.Height; y += 34 * size)
            paper.PutText(random.GetString("abcdefghiklmnoprstuwy  AEMRT .", 80), new(14, y),
                HersheyFonts.HersheyComplex, size, Scalar.All(40), 1, LineTypes.AntiAlias);
    }

    void Keyboard(Rect place)
    {
        using var board = new Mat(Picture, place);
        var dark = random.Next(20, 60);
        var key = random.Next(34, 56);
        board.SetTo(Scalar.All(dark));
        for (int y = 6; y + key < place.Height; y += key + 6)
            for (int x = 6 + y % 17; x + key < place.Width; x += key + 6)
            {
                board.Rectangle(new Rect(x, y, key, key), Scalar.All(dark + 35), -1);
                board.PutText(random.GetString("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789", 1),
                    new(x + key / 4, y + key * 2 / 3), HersheyFonts.HersheySimplex, key / 60f, Scalar.All(230), 1,
                    LineTypes.AntiAlias);
            }
    }

    void Notes(Rect place)
    {
        using var pad = new Mat(Picture, place);
        pad.SetTo(AnyColour());
        for (int y = 24; y < place.Height; y += 26) pad.Line(new(0, y), new(place.Width, y), Scalar.All(120), 1);
        for (int words = 14; words > 0; words--)
            pad.PutText(random.GetString("abcdefghiklmnoprstuwy", 7),
                new(random.Next(place.Width), 20 + 26 * random.Next(1 + place.Height / 26)),
                HersheyFonts.HersheyScriptSimplex, 0.9, Scalar.All(50), 2, LineTypes.AntiAlias);
    }

    void Cup(Rect place)
    {
        var middle = new Point(place.X + place.Width / 2, place.Y + place.Height / 2);
        var radius = random.Next(60, 130);
        var colour = AnyColour();
        Picture.Circle(middle, radius, colour, -1, LineTypes.AntiAlias);
        Picture.Circle(middle, radius * 4 / 5, new(20, 45, 70), -1, LineTypes.AntiAlias);
    }

    /// <summary>Lays a card down, and tells where its corners are.</summary>
    /// <param name="at">Its middle; anywhere unless told.</param>
    /// <param name="foreign">In a mirror its glass is that of no card.</param>
    public Vector2[] Lay(MARMarker card, Vector2? at = null, bool foreign = false)
    {
        float height = Height * hardship switch { Hardship.Small => Any(0.25f, 0.4f), Hardship.Near => Any(0.9f, 1), _ => Any(0.4f, 0.9f) };
        float tilt = (hardship switch { Hardship.Tilted => Any(25, 40), Hardship.Steep => 45, _ => Any(0, 25) }) * Turns.ToRadians;
        var (sin, cos) = MathF.SinCos(Any(0, MathF.Tau));
        var lies = Matrix4x4.CreateRotationZ(Any(0, MathF.Tau)) * Matrix4x4.CreateFromAxisAngle(new(cos, sin, 0), tilt);
        var room = Vector2.Max(default, new Vector2(Width, Height) / 2 - new Vector2(height * 0.6f));
        var middle = at ?? new Vector2(Width / 2 + Any(-room.X, room.X), Height / 2 + Any(-room.Y, room.Y));

        using var file = Cv2.ImRead(Path.Combine(Play.ContentFolder, card.Print));
        using var print = file.Resize(new(height * 63 / 88, height), interpolation: InterpolationFlags.Area);
        if (foreign) Cv2.Flip(print, print, FlipMode.Y);
        if (hardship == Hardship.Glaring) Glare(print);
        if (hardship == Hardship.Covered) Cover(print);
        var wide = print.Width;
        var high = print.Height;
        Point2f[] flat = [new(0, 0), new(wide, 0), new(wide, high), new(0, high)];
        var corners = Array.ConvertAll(flat, corner =>
        {
            var turned = Vector3.Transform(new(corner.X - wide / 2f, corner.Y - high / 2f, 0), lies);
            return middle + turned.AsVector2() * Lens / (Lens + turned.Z);
        });

        using var way = Cv2.GetPerspectiveTransform(flat, corners.Select(static corner => new Point2f(corner.X, corner.Y)));
        using var paper = new Mat(high, wide, MatType.CV_8UC1, Scalar.Black);
        int round = wide * 64 / 480;
        Point[] inner = [new(round, round), new(wide - round, round), new(wide - round, high - round), new(round, high - round)];
        paper.FillConvexPoly(inner, Scalar.White);
        paper.Polylines([inner], true, Scalar.White, round * 2 - 2);
        using Mat seen = print.WarpPerspective(way, Picture.Size());
        using Mat where = paper.WarpPerspective(way, Picture.Size(), InterpolationFlags.Nearest);
        seen.CopyTo(Picture, where);
        return corners;
    }

    /// <summary>A lamp is mirrored in it.</summary>
    void Glare(Mat print)
    {
        var wide = print.Width;
        var high = print.Height;
        var lamp = new Vector2(Any(0.2f, 0.8f) * wide, Any(0.2f, 0.8f) * high);
        var reach = Any(0.2f, 0.4f) * wide;
        var pixels = print.AsSpan<byte>();
        for (int i = 0; i < pixels.Length; i++)
        {
            float light = 1.2f * MathF.Exp(-Vector2.DistanceSquared(new(i / 3 % wide, i / 3 / wide), lamp) / (reach * reach));
            pixels[i] = (byte)float.Lerp(pixels[i], 255, Math.Min(1, light));
        }
    }

    /// <summary>Thumbs come over its edge until 15 to 35 % are hidden.</summary>
    void Cover(Mat print)
    {
        var wide = print.Width;
        var high = print.Height;
        using var thumbs = new Mat(high, wide, MatType.CV_8UC1, Scalar.Black);
        for (float hidden = Any(0.15f, 0.35f) * wide * high; thumbs.CountNonZero() < hidden;)
        {
            int side = random.Next(2);
            thumbs.Line(new(side * wide, Any(0, high)), new(wide * (0.25f + side * 0.5f), Any(0.1f, 0.9f) * high), Scalar.White, wide / 5);
        }
        print.SetTo(new Scalar(130, 160, 215), thumbs);
    }

    /// <summary>Through a cheap camera: blur, exposure, noise and packing.</summary>
    public Bitmap Take()
    {
        if (hardship != Hardship.Blurred) Cv2.GaussianBlur(Picture, Picture, default, Any(0.4f, 0.9f));
        else if (random.Next(2) == 0) Cv2.GaussianBlur(Picture, Picture, default, Any(1.5f, 3));
        else
        {
            int moved = random.Next(5, 14);
            Cv2.Blur(Picture, Picture, random.Next(2) == 0 ? new(moved, 1) : new(1, moved));
        }
        using var noise = new Mat(Height, Width, MatType.CV_16SC3);
        Cv2.SetTheRNG((ulong)random.Next());
        noise.Randn(Scalar.All(0),
            Scalar.All(hardship switch { Hardship.Noisy => Any(12, 25), Hardship.Dim => Any(3, 6), _ => Any(1, 5) }));
        Cv2.AddWeighted(Picture, hardship == Hardship.Dim ? Any(0.15f, 0.35f) : Any(0.7f, 1.1f), noise, 1, 0, Picture, MatType.CV_8U);
        var quality = new ImageEncodingParam(ImwriteFlags.JpegQuality, random.Next(70, 93));
        using var packed = Cv2.ImDecode(Picture.ImEncode(".jpg", quality), ImreadModes.Color);
        return Frames.ToBitmap(packed);
    }

    public void Dispose() => Picture.Dispose();
}
