using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>Draws the widgets of an interface camera. Allocates nothing while the screen stands still.</summary>
public sealed class UiRenderer(Quads quads, Glyphs glyphs, Pictures pictures)
{
    readonly UiList list = new();
    Vector4 clip, everywhere;
    int left0, bottom0, width, height;
    bool grey; // the sprite being drawn looks switched off
    float pixels; // of the screen, for one interface unit
    Matrix4x4 place;

    /// <summary>Finds what a camera drew into a target.</summary>
    public Func<RenderTarget, Pictures.Region>? TargetOf;

    /// <summary>Asks for the portraits that are about to be seen, so that a page comes with its faces.</summary>
    public void Expect(Camera camera)
    {
        list.Fill(camera.Mask);
        foreach (var item in list.Items) if (item.What is Picture { HasPicture: true } picture) Picture.Expect(picture.Image);
    }

    /// <param name="at">The part of the window to draw into, in pixels from its lower left corner.</param>
    public void Draw(Camera camera, Rectangle at)
    {
        left0 = (int)at.X;
        bottom0 = (int)at.Y;
        width = (int)at.Width;
        height = (int)at.Height;
        pixels = height / (camera.Size * 2);
        everywhere = clip = new(-1e6f, -1e6f, 1e6f, 1e6f);
        list.Fill(camera.Mask);
        Rlgl.DisableDepthTest();
        quads.Look(camera.View * camera.Projection);
        foreach (ref readonly var item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Clip != clip) Clip(item.Clip);
            place = item.What.Node.World;
            switch (item.What)
            {
                case Label label: Draw(label, item.Alpha); break;
                case Sprite sprite:
                    grey = sprite.Grey;
                    Draw(sprite, item.Alpha);
                    grey = false;
                    break;
                case Picture picture: Draw(picture, item.Alpha); break;
                case Particles particles: Draw(particles, item.Alpha); break;
            }
        }
        if (clip != everywhere) Clip(everywhere);
        quads.Flush();
    }

    void Clip(Vector4 next)
    {
        quads.Flush();
        clip = next;
        if (clip == everywhere) { Rlgl.DisableScissorTest(); return; }
        int left = (int)MathF.Round(width / 2f + clip.X * pixels);
        int bottom = (int)MathF.Round(height / 2f + clip.Y * pixels);
        int right = (int)MathF.Round(width / 2f + clip.Z * pixels);
        int top = (int)MathF.Round(height / 2f + clip.W * pixels);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left0 + left, bottom0 + bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }

    static uint Pack(Colour colour, float alpha)
    {
        colour = colour.Fade(alpha);
        return (uint)(colour.R | colour.G << 8 | colour.B << 16 | colour.A << 24);
    }

    void Quad(uint texture, float left, float bottom, float right, float top, float u, float v, float u2, float v2,
        uint colour, uint topColour)
    {
        var corners = quads.Add(texture, grey);
        corners[0] = new() { Place = Vector3.Transform(new Vector3(left, bottom, 0), place), Picture = new(u, v2), Colour = colour };
        corners[1] = new() { Place = Vector3.Transform(new Vector3(right, bottom, 0), place), Picture = new(u2, v2), Colour = colour };
        corners[2] = new() { Place = Vector3.Transform(new Vector3(right, top, 0), place), Picture = new(u2, v), Colour = topColour };
        corners[3] = new() { Place = Vector3.Transform(new Vector3(left, top, 0), place), Picture = new(u, v), Colour = topColour };
    }

    void Draw(Sprite sprite, float alpha)
    {
        if (sprite.Image == "" || sprite.Colour.A == 0 || sprite.Fill != Sprite.FillKind.None && sprite.Amount <= 0) return;
        var region = pictures.Find(sprite.Image);
        var size = sprite.Size == default ? new(region.Width, region.Height) : sprite.Size;
        if (sprite.Fit) size = Fit(size, region.Width, region.Height);
        region = pictures.Sharpen(sprite.Image, region, size.X);
        uint colour = Pack(sprite.Colour, alpha);
        if (sprite.FlipX) region = region with { U = region.U2, U2 = region.U };
        if (sprite.FlipY) region = region with { V = region.V2, V2 = region.V };
        if (sprite.Fill == Sprite.FillKind.Clockwise) { Pie(region, size / 2, sprite.Amount, colour); return; }
        if (sprite.Fill == Sprite.FillKind.None && !region.Slice.IsEmpty) { Sliced(region, size, colour); return; }

        float left = 0, right = 1, bottom = 0, top = 1;
        switch (sprite.Fill)
        {
            case Sprite.FillKind.LeftToRight: right = sprite.Amount; break;
            case Sprite.FillKind.RightToLeft: left = 1 - sprite.Amount; break;
            case Sprite.FillKind.BottomToTop: top = sprite.Amount; break;
            case Sprite.FillKind.TopToBottom: bottom = 1 - sprite.Amount; break;
        }
        float spanU = region.U2 - region.U;
        float spanV = region.V2 - region.V;
        Quad(region.Texture, (left - 0.5f) * size.X, (bottom - 0.5f) * size.Y, (right - 0.5f) * size.X, (top - 0.5f) * size.Y,
            region.U + spanU * left, region.V + spanV * (1 - top), region.U + spanU * right,
            region.V + spanV * (1 - bottom), colour, colour);
    }

    /// <summary>Corners keep their size, edges stretch one way. Borders shrink together when the size is too small for them.</summary>
    void Sliced(in Pictures.Region region, Vector2 size, uint colour)
    {
        var slice = region.Slice;
        float shrinkX = size.X / Math.Max(1, slice.Left + slice.Right);
        float shrinkY = size.Y / Math.Max(1, slice.Top + slice.Bottom);
        float shrink = Math.Min(1, Math.Min(shrinkX, shrinkY));
        Span<float> x = [-size.X / 2, -size.X / 2 + slice.Left * shrink, size.X / 2 - slice.Right * shrink, size.X / 2];
        Span<float> y = [size.Y / 2, size.Y / 2 - slice.Top * shrink, -size.Y / 2 + slice.Bottom * shrink, -size.Y / 2];
        Span<float> u = [region.U, region.U + slice.Left * region.SliceU, region.U2 - slice.Right * region.SliceU, region.U2];
        Span<float> v = [region.V, region.V + slice.Top * region.SliceV, region.V2 - slice.Bottom * region.SliceV, region.V2];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row] > y[row + 1])
                    Quad(region.Texture, x[column], y[row + 1], x[column + 1], y[row], u[column], v[row],
                        u[column + 1], v[row + 1], colour, colour);
    }

    /// <summary>A clockwise part of the sprite from the top, as cool-downs show it.</summary>
    void Pie(in Pictures.Region region, Vector2 half, float amount, uint colour)
    {
        const int steps = 32;
        int full = (int)MathF.Ceiling(Math.Min(amount, 1) * steps);
        for (int i = 0; i < full; i++)
        {
            var a = Edge(i / (float)steps);
            var b = Edge(Math.Min((i + 1) / (float)steps, amount));
            var corners = quads.Add(region.Texture);
            corners[0] = At(Vector2.Zero, region);
            corners[1] = At(a, region);
            corners[2] = corners[3] = At(b, region);
            Quads.Corner At(Vector2 p, in Pictures.Region r) => new()
            {
                Place = Vector3.Transform(new Vector3(p * half, 0), place), Colour = colour,
                Picture = new(r.U + (r.U2 - r.U) * (p.X + 1) / 2, r.V + (r.V2 - r.V) * (1 - p.Y) / 2),
            };
        }

        static Vector2 Edge(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            return new Vector2(sin, cos) / Math.Max(Math.Abs(sin), Math.Abs(cos));
        }
    }

    static Vector2 Fit(Vector2 box, float width, float height)
    {
        float scale = Math.Min(box.X / Math.Max(width, 1), box.Y / Math.Max(height, 1));
        return new(width * scale, height * scale);
    }

    void Draw(Picture picture, float alpha)
    {
        if (!picture.HasPicture) return;
        var region = picture.Target is { } target ? TargetOf!(target)
            : picture.Bitmap is { } bitmap ? pictures.Painted.RegionOf(bitmap)
            : Path.IsPathRooted(picture.Image) ? pictures.LoadFile(picture.Image) : pictures.Find(picture.Image);
        var size = picture.Fit ? Fit(picture.Size, region.Width, region.Height) : picture.Size;
        float spanU = region.U2 - region.U;
        float spanV = region.V2 - region.V;
        var part = picture.Part;
        var u = region.U + spanU * part.X;
        var v = region.V + spanV * part.Y;
        uint colour = Pack(picture.Colour, alpha);
        if (picture.Round <= 0)
            Quad(region.Texture, -size.X / 2, -size.Y / 2, size.X / 2, size.Y / 2, u, v, u + spanU * part.Z,
                v + spanV * part.W, colour, colour);
        else
            Rounded(region.Texture, size, Math.Min(picture.Round, Math.Min(size.X, size.Y) / 2), u, v, spanU * part.Z,
                spanV * part.W, colour);
    }

    /// <summary>Horizontal strips whose ends follow the round corners.</summary>
    void Rounded(uint texture, Vector2 size, float radius, float u, float v, float spanU, float spanV, uint colour)
    {
        const int steps = 8;
        var half = size / 2;
        Vector2 before = default;
        for (int i = 0; i <= steps * 2 + 1; i++)
        {
            bool lower = i > steps;
            float angle = (lower ? i - 1 - steps : i) * MathF.PI / 2 / steps;
            var (sin, cos) = MathF.SinCos(angle);
            // going down: the upper corner opens, the lower one closes
            var edge = lower ? new Vector2(half.X - radius + radius * cos, -half.Y + radius - radius * sin)
                : new Vector2(half.X - radius + radius * sin, half.Y - radius + radius * cos);
            if (i > 0)
            {
                var corners = quads.Add(texture);
                corners[0] = At(-before.X, before.Y);
                corners[1] = At(before.X, before.Y);
                corners[2] = At(edge.X, edge.Y);
                corners[3] = At(-edge.X, edge.Y);
                Quads.Corner At(float x, float y) => new()
                {
                    Place = Vector3.Transform(new Vector3(x, y, 0), place), Colour = colour,
                    Picture = new(u + spanU * (x / size.X + 0.5f), v + spanV * (0.5f - y / size.Y)),
                };
            }
            before = edge;
        }
    }

    void Draw(Label label, float alpha)
    {
        if (label.Text == "" || label.Colour.A == 0) return;
        var letters = label.Glyphs;
        // letters are drawn at the size they have on the screen, whatever scales the node has
        float stretch = new Vector2(place.M21, place.M22).Length();
        float scale = (label.Swells ? 1 : stretch) * pixels;
        int size = (int)MathF.Round(label.FittedSize * scale);
        if (size <= 0) return;
        float unit = label.FittedSize / size;
        bool upright = place.M12 == 0 && place.M21 == 0 && (!label.Swells || stretch == 1);
        if (label.Outline.A > 0)
        {
            int outline = Math.Max(1, (int)MathF.Round(label.OutlineWidth * scale));
            uint colour = Pack(label.Outline, alpha);
            Letters(label, letters, size, unit, outline, upright, colour, colour, 1);
        }
        if (label.Gradient)
            Letters(label, letters, size, unit, 0, upright, Pack(label.GradientBottom, alpha),
                Pack(label.GradientTop, alpha), alpha);
        else { uint colour = Pack(label.Colour, alpha); Letters(label, letters, size, unit, 0, upright, colour, colour, alpha); }
    }

    void Letters(Label label, List<Label.Glyph> letters, int size, float unit, int outline, bool upright, uint colour,
        uint topColour, float alpha)
    {
        foreach (var letter in letters)
        {
            float x = letter.X, y = letter.Y;
            int phase = 0;
            if (upright)
            {
                // whole pixels keep the edges crisp; small letters carry the rest of their place inside their picture
                float column = (place.M41 + x * place.M11) * pixels + width / 2f;
                float row = (place.M42 + y * place.M22) * pixels + height / 2f;
                float whole = size < 48 ? MathF.Floor(column) : MathF.Round(column);
                phase = size < 48 ? (int)((column - whole) * 4) : 0;
                x = ((whole - width / 2f) / pixels - place.M41) / place.M11;
                y = ((MathF.Round(row) - height / 2f) / pixels - place.M42) / place.M22;
            }
            var glyph = glyphs.Find(letter.Rune, label.Bold, size, outline, phase);
            if (glyph.Width == 0) continue;
            float left = x + glyph.Left * unit;
            float top = y + glyph.Top * unit;
            float texel = glyphs.Texel;
            uint low = colour, high = topColour;
            if (outline == 0 && letter.Colour is { } own) low = high = Pack(own, alpha);
            Quad(glyphs.Texture.Id, left, top - glyph.Height * unit, left + glyph.Width * unit, top,
                glyph.X * texel, glyph.Y * texel, (glyph.X + glyph.Width) * texel, (glyph.Y + glyph.Height) * texel, low, high);
        }
    }

    void Draw(Particles particles, float alpha)
    {
        var region = pictures.Find(particles.Sprite);
        float scale = particles.Node.WorldScale.X;
        foreach (ref readonly var grain in particles.Grains)
        {
            var (half, tint) = particles.Look(grain);
            var (sin, cos) = MathF.SinCos(grain.Turn * Turns.ToRadians);
            Vector2 x = new Vector2(cos, sin) * half.X * scale;
            Vector2 y = new Vector2(-sin, cos) * half.Y * scale;
            var centre = particles.Free ? grain.Position : Vector3.Transform(grain.Position, place);
            uint colour = Pack(tint, alpha);
            var corners = quads.Add(region.Texture);
            corners[0] = new() { Place = centre + new Vector3(-x - y, 0), Picture = new(region.U, region.V2), Colour = colour };
            corners[1] = new() { Place = centre + new Vector3(x - y, 0), Picture = new(region.U2, region.V2), Colour = colour };
            corners[2] = new() { Place = centre + new Vector3(x + y, 0), Picture = new(region.U2, region.V), Colour = colour };
            corners[3] = new() { Place = centre + new Vector3(y - x, 0), Picture = new(region.U, region.V), Colour = colour };
        }
    }
}
