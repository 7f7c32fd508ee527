/*
 * Turns the components that a camera shows into textured quads, in the order of the list. The
 * public Draw measures the area, fills the list and then, for each item, sets the clip and the
 * transform and calls the overload for the component's type. The overloads read these fields, so
 * they only work from within that loop. They add quads to the shared batch, through AddQuad or
 * directly, and the batch is flushed at the latest when the clip changes or the list ends.
 */
using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop.Ui;

/// <summary>Draws the widgets of an interface camera. Allocates no memory while the screen does not change.</summary>
public sealed class UiRenderer(QuadBatch quads, Glyphs glyphs, TextureCache textures)
{
    readonly UiDrawList list = new();
    /// <summary>
    /// Left, bottom, right and top, in interface units from the middle of the area. clip is the one
    /// in force.
    /// </summary>
    Vector4 clip, unclipped;
    int areaLeft, areaBottom, width, height;
    bool grey; // draws the current sprite in greyscale
    float pixelsPerUnit; // of the screen, per interface unit
    /// <summary>
    /// Leads from the current node's units to the world. Corners are transformed before they enter
    /// the batch, so items of different nodes can share one.
    /// </summary>
    Matrix4x4 transform;

    /// <summary>Returns the texture region of a render target.</summary>
    public Func<RenderTarget, TextureCache.Region>? RegionOfTarget;

    /// <summary>Preloads portraits that are about to be shown, so that a page does not appear without them.</summary>
    public void PreloadPictures(Camera camera)
    {
        list.Fill(camera.Mask);
        foreach (var item in list.Items)
            if (item.Component is Picture { HasPicture: true } picture) Picture.Preload(picture.Image);
    }

    /// <param name="area">The part of the window to draw into, in pixels from its lower left corner.</param>
    public void Draw(Camera camera, Rectangle area)
    {
        areaLeft = (int)area.X;
        areaBottom = (int)area.Y;
        width = (int)area.Width;
        height = (int)area.Height;
        // The camera's size is half the visible height: 640 in an area 1280 pixels high gives 1
        // pixel per unit.
        pixelsPerUnit = height / (camera.Size * 2);
        unclipped = clip = new(-1e6f, -1e6f, 1e6f, 1e6f);
        list.Fill(camera.Mask);
        // Without the depth test later quads cover earlier ones, so the order of the list alone
        // decides what is in front.
        Rlgl.DisableDepthTest();
        quads.SetView(camera.View * camera.Projection);
        foreach (ref readonly var item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Clip != clip) Clip(item.Clip);
            transform = item.Component.Node.WorldMatrix;
            switch (item.Component)
            {
                case Label label: Draw(label, item.Alpha); break;
                case Sprite sprite:
                    // AddQuad reads this flag, and labels and pictures use AddQuad too, so it must
                    // be off again before the next item.
                    grey = sprite.Grey;
                    Draw(sprite, item.Alpha);
                    grey = false;
                    break;
                case Picture picture: Draw(picture, item.Alpha); break;
                case Particles particles: Draw(particles, item.Alpha); break;
            }
        }
        if (clip != unclipped) Clip(unclipped);
        quads.Flush();
    }

    void Clip(Vector4 next)
    {
        // Scissoring acts when quads are drawn, not when they are added, so those still waiting
        // must go out under the old clip.
        quads.Flush();
        clip = next;
        if (clip == unclipped) { Rlgl.DisableScissorTest(); return; }
        // Rounds the edges rather than the size, so that clips which share an edge meet at the
        // same pixel. With a width of 720 and 2 pixels per unit, -100 gives 360 - 200 = 160.
        int left = (int)MathF.Round(width / 2f + clip.X * pixelsPerUnit);
        int bottom = (int)MathF.Round(height / 2f + clip.Y * pixelsPerUnit);
        int right = (int)MathF.Round(width / 2f + clip.Z * pixelsPerUnit);
        int top = (int)MathF.Round(height / 2f + clip.W * pixelsPerUnit);
        Rlgl.EnableScissorTest();
        // An inverted clip becomes an empty rectangle, which hides everything; OpenGL rejects
        // negative sizes.
        Rlgl.Scissor(areaLeft + left, areaBottom + bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }

    /// <summary>
    /// Red goes into the lowest byte and alpha into the highest: opaque red becomes 0xFF0000FF.
    /// </summary>
    static uint Pack(Colour colour, float alpha)
    {
        colour = colour.MultiplyAlpha(alpha);
        return (uint)(colour.R | colour.G << 8 | colour.B << 16 | colour.A << 24);
    }

    /// <summary>
    /// Takes the edges in the node's units. u and v belong to the upper left corner, u2 and v2 to
    /// the lower right one. The two colours blend from bottom to top, which makes a label's
    /// gradient.
    /// </summary>
    void AddQuad(uint texture, float left, float bottom, float right, float top, float u, float v, float u2, float v2,
        uint colour, uint topColour)
    {
        var vertices = quads.Add(texture, grey);
        var lowerLeft = Vector3.Transform(new Vector3(left, bottom, 0), transform);
        var lowerRight = Vector3.Transform(new Vector3(right, bottom, 0), transform);
        var upperRight = Vector3.Transform(new Vector3(right, top, 0), transform);
        var upperLeft = Vector3.Transform(new Vector3(left, top, 0), transform);
        vertices[0] = new() { Position = lowerLeft, TexCoord = new(u, v2), Colour = colour };
        vertices[1] = new() { Position = lowerRight, TexCoord = new(u2, v2), Colour = colour };
        vertices[2] = new() { Position = upperRight, TexCoord = new(u2, v), Colour = topColour };
        vertices[3] = new() { Position = upperLeft, TexCoord = new(u, v), Colour = topColour };
    }

    void Draw(Sprite sprite, float alpha)
    {
        if (sprite.Image == "" || sprite.Colour.A == 0
            || sprite.Fill != Sprite.FillKind.None && sprite.Amount <= 0) return;
        var region = textures.Find(sprite.Image);
        var size = sprite.Size == default ? new(region.Width, region.Height) : sprite.Size;
        if (sprite.Fit) size = Fit(size, region.Width, region.Height);
        // Needs the final width, so it follows Fit. It returns the region used from here on, so
        // the flips come after it.
        region = textures.Sharpen(sprite.Image, region, size.X);
        uint colour = Pack(sprite.Colour, alpha);
        if (sprite.FlipX) region = region with { U = region.U2, U2 = region.U };
        if (sprite.FlipY) region = region with { V = region.V2, V2 = region.V };
        if (sprite.Fill == Sprite.FillKind.Clockwise) { DrawSector(region, size / 2, sprite.Amount, colour); return; }
        if (sprite.Fill == Sprite.FillKind.None && !region.Slice.IsEmpty)
        {
            DrawNineSlice(region, size, colour);
            return;
        }

        // The filled part, in fractions from the lower left corner. Position and texture are cut
        // alike, so the image is uncovered, not squeezed: LeftToRight with 0.25 and a width of 200
        // draws the left quarter from -100 to -50.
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
        AddQuad(region.Texture,
            (left - 0.5f) * size.X, (bottom - 0.5f) * size.Y, (right - 0.5f) * size.X, (top - 0.5f) * size.Y,
            region.U + spanU * left, region.V + spanV * (1 - top), region.U + spanU * right,
            region.V + spanV * (1 - bottom), colour, colour);
    }

    /// <summary>
    /// Draws a nine-slice sprite: corners keep their size, edges stretch in one direction. If the size is too small
    /// for the borders, they shrink in proportion.
    /// </summary>
    void DrawNineSlice(in TextureCache.Region region, Vector2 size, uint colour)
    {
        var slice = region.Slice;
        float shrinkX = size.X / Math.Max(1, slice.Left + slice.Right);
        float shrinkY = size.Y / Math.Max(1, slice.Top + slice.Bottom);
        // One factor for both directions keeps the corners' proportions. Borders of 20 and 20 in a
        // width of 30 give 0.75: each becomes 15 wide and the middle column is skipped below.
        float shrink = Math.Min(1, Math.Min(shrinkX, shrinkY));
        Span<float> x =
            [-size.X / 2, -size.X / 2 + slice.Left * shrink, size.X / 2 - slice.Right * shrink, size.X / 2];
        Span<float> y =
            [size.Y / 2, size.Y / 2 - slice.Top * shrink, -size.Y / 2 + slice.Bottom * shrink, -size.Y / 2];
        // The borders are not shrunk in the texture, so a smaller corner still shows its whole
        // image.
        Span<float> u =
            [region.U, region.U + slice.Left * region.SliceU, region.U2 - slice.Right * region.SliceU, region.U2];
        Span<float> v =
            [region.V, region.V + slice.Top * region.SliceV, region.V2 - slice.Bottom * region.SliceV, region.V2];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                if (x[column + 1] > x[column] && y[row] > y[row + 1])
                    AddQuad(region.Texture, x[column], y[row + 1], x[column + 1], y[row], u[column], v[row],
                        u[column + 1], v[row + 1], colour, colour);
    }

    /// <summary>Draws a clockwise sector of the sprite, starting at the top, as cooldowns show it.</summary>
    void DrawSector(in TextureCache.Region region, Vector2 half, float amount, uint colour)
    {
        // Must be a multiple of 8: the square's corners lie at odd eighths of a turn, and a step
        // that passed over one would cut it off.
        const int steps = 32;
        int full = (int)MathF.Ceiling(Math.Min(amount, 1) * steps);
        for (int i = 0; i < full; i++)
        {
            var a = Edge(i / (float)steps);
            // The last step ends at the amount itself: 0.26 takes 9 steps, and the ninth runs from
            // 0.25 to 0.26.
            var b = Edge(Math.Min((i + 1) / (float)steps, amount));
            var vertices = quads.Add(region.Texture);
            vertices[0] = At(Vector2.Zero, region);
            vertices[1] = At(a, region);
            // A triangle from the centre, as a quad whose last two corners coincide.
            vertices[2] = vertices[3] = At(b, region);
            QuadBatch.Vertex At(Vector2 p, in TextureCache.Region r) => new()
            {
                Position = Vector3.Transform(new Vector3(p * half, 0), transform), Colour = colour,
                TexCoord = new(r.U + (r.U2 - r.U) * (p.X + 1) / 2, r.V + (r.V2 - r.V) * (1 - p.Y) / 2),
            };
        }

        // Finds where a ray from the centre meets the square from -1 to 1; a turn of 0 points up.
        // Dividing by the larger part pushes the circle out to the square: 0.125 gives (0.707,
        // 0.707), which becomes the corner (1, 1).
        static Vector2 Edge(float turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            return new Vector2(sin, cos) / Math.Max(Math.Abs(sin), Math.Abs(cos));
        }
    }

    /// <summary>
    /// Gives the largest size that fits into the box and keeps the image's proportions: 200 by 50
    /// in a box of 100 by 100 becomes 100 by 25. Smaller images are enlarged. Max prevents a
    /// division by zero.
    /// </summary>
    static Vector2 Fit(Vector2 box, float width, float height)
    {
        float scale = Math.Min(box.X / Math.Max(width, 1), box.Y / Math.Max(height, 1));
        return new(width * scale, height * scale);
    }

    void Draw(Picture picture, float alpha)
    {
        if (!picture.HasPicture) return;
        // A render target goes before a bitmap, and a bitmap before the image's name or path.
        // RegionOfTarget must be set before a picture with a target is drawn.
        var region = picture.Target is { } target ? RegionOfTarget!(target)
            : picture.Bitmap is { } bitmap ? textures.Bitmaps.RegionOf(bitmap)
            : Path.IsPathRooted(picture.Image) ? textures.LoadFile(picture.Image) : textures.Find(picture.Image);
        var size = picture.Fit ? Fit(picture.Size, region.Width, region.Height) : picture.Size;
        float spanU = region.U2 - region.U;
        float spanV = region.V2 - region.V;
        // Left, top, width and height as fractions of the picture, with y counted downwards.
        var part = picture.Part;
        var u = region.U + spanU * part.X;
        var v = region.V + spanV * part.Y;
        uint colour = Pack(picture.Colour, alpha);
        // The region may be only a piece of its texture, so the texture's own wrapping could not
        // repeat it. The margin of 0.001 keeps a rounding error from adding a sliver of another
        // copy.
        if (part.X < 0 || part.Y < 0 || part.X + part.Z > 1.001f || part.Y + part.W > 1.001f)
            DrawRepeated(region, size, part, colour);
        else if (picture.Round <= 0)
            AddQuad(region.Texture, -size.X / 2, -size.Y / 2, size.X / 2, size.Y / 2, u, v, u + spanU * part.Z,
                v + spanV * part.W, colour, colour);
        else
            DrawRounded(region.Texture, size, Math.Min(picture.Round, Math.Min(size.X, size.Y) / 2),
                u, v, spanU * part.Z, spanV * part.W, colour);
    }

    /// <summary>Draws a part that extends beyond the picture, which repeats there: one quad for each copy.</summary>
    void DrawRepeated(in TextureCache.Region region, Vector2 size, Vector4 part, uint colour)
    {
        float spanU = region.U2 - region.U, spanV = region.V2 - region.V;
        for (float row = MathF.Floor(part.Y); row < part.Y + part.W; row++)
        {
            float top = Math.Max(part.Y, row), bottom = Math.Min(part.Y + part.W, row + 1);
            // Whole numbers are the borders between copies. A part that starts at -0.25 and is 1.5
            // wide touches columns -1, 0 and 1: the last quarter of a copy, a whole one and the
            // first quarter of another.
            for (float column = MathF.Floor(part.X); column < part.X + part.Z; column++)
            {
                float left = Math.Max(part.X, column), right = Math.Min(part.X + part.Z, column + 1);
                AddQuad(region.Texture, PositionX(left), PositionY(bottom), PositionX(right), PositionY(top),
                    region.U + spanU * (left - column), region.V + spanV * (top - row),
                    region.U + spanU * (right - column), region.V + spanV * (bottom - row), colour, colour);
            }
        }

        float PositionX(float x) => ((x - part.X) / part.Z - 0.5f) * size.X;
        float PositionY(float y) => (0.5f - (y - part.Y) / part.W) * size.Y;
    }

    /// <summary>Draws a picture with round corners, in horizontal strips.</summary>
    void DrawRounded(uint texture, Vector2 size, float radius, float u, float v, float spanU, float spanV, uint colour)
    {
        const int steps = 8;
        var half = size / 2;
        Vector2 previousEdge = default;
        // Makes 18 edges and so 17 strips. Edges 0 to 8 go down the upper corners and 9 to 17 down
        // the lower ones; between 8 and 9 lies the straight middle at full width.
        for (int i = 0; i <= steps * 2 + 1; i++)
        {
            bool lower = i > steps;
            float angle = (lower ? i - 1 - steps : i) * MathF.PI / 2 / steps;
            var (sin, cos) = MathF.SinCos(angle);
            // from top to bottom: the strips widen in the upper corners and narrow in the lower ones
            var edge = lower ? new Vector2(half.X - radius + radius * cos, -half.Y + radius - radius * sin)
                : new Vector2(half.X - radius + radius * sin, half.Y - radius + radius * cos);
            if (i > 0)
            {
                var vertices = quads.Add(texture);
                vertices[0] = At(-previousEdge.X, previousEdge.Y);
                vertices[1] = At(previousEdge.X, previousEdge.Y);
                vertices[2] = At(edge.X, edge.Y);
                vertices[3] = At(-edge.X, edge.Y);
                QuadBatch.Vertex At(float x, float y) => new()
                {
                    Position = Vector3.Transform(new Vector3(x, y, 0), transform), Colour = colour,
                    TexCoord = new(u + spanU * (x / size.X + 0.5f), v + spanV * (0.5f - y / size.Y)),
                };
            }
            previousEdge = edge;
        }
    }

    void Draw(Label label, float alpha)
    {
        if (label.Text == "" || label.Colour.A == 0) return;
        var letters = label.Glyphs;
        // letters are rendered at their size on the screen, including the node's scale (unless the label swells)
        float stretch = new Vector2(transform.M21, transform.M22).Length();
        // A label that swells has its glyphs stretched, so that its changing scale does not ask
        // for new glyph sizes.
        float scale = (label.Swells ? 1 : stretch) * pixelsPerUnit;
        int size = (int)MathF.Round(label.FittedSize * scale);
        // A size of 0 would also divide by zero below.
        if (size <= 0) return;
        // The label's units per glyph pixel: a fitted size of 20 at a scale of 1.5 gives 30 pixels
        // and a unit of 2/3.
        float unit = label.FittedSize / size;
        // Letters can only be aligned to pixels if nothing turns or stretches their glyphs.
        bool upright = transform.M12 == 0 && transform.M21 == 0 && (!label.Swells || stretch == 1);
        if (label.Outline.A > 0)
        {
            int outline = Math.Max(1, (int)MathF.Round(label.OutlineWidth * scale));
            uint colour = Pack(label.Outline, alpha);
            DrawLetters(label, letters, size, unit, outline, upright, colour, colour, alpha);
        }
        if (label.Gradient)
            DrawLetters(label, letters, size, unit, 0, upright, Pack(label.GradientBottom, alpha),
                Pack(label.GradientTop, alpha), alpha);
        else
        {
            uint colour = Pack(label.Colour, alpha);
            DrawLetters(label, letters, size, unit, 0, upright, colour, colour, alpha);
        }
    }

    void DrawLetters(Label label, List<Label.Glyph> letters, int size, float unit, int outline, bool upright,
        uint colour, uint topColour, float alpha)
    {
        foreach (var letter in letters)
        {
            float x = letter.X, y = letter.Y;
            int phase = 0;
            if (upright)
            {
                // whole pixels keep the edges crisp; small letters have the remaining fraction in their glyph
                float column = (transform.M41 + x * transform.M11) * pixelsPerUnit + width / 2f;
                float row = (transform.M42 + y * transform.M22) * pixelsPerUnit + height / 2f;
                // A column of 100.6 becomes pixel 100 and phase 2, which is two quarters of a
                // pixel. From a size of 48 on, the nearest pixel is used and the phase stays 0.
                float whole = size < 48 ? MathF.Floor(column) : MathF.Round(column);
                phase = size < 48 ? (int)((column - whole) * 4) : 0;
                // Goes back from pixels to the label's units, since AddQuad applies the transform
                // again. World position 0 counts as the middle of the area.
                x = ((whole - width / 2f) / pixelsPerUnit - transform.M41) / transform.M11;
                y = ((MathF.Round(row) - height / 2f) / pixelsPerUnit - transform.M42) / transform.M22;
            }
            var glyph = glyphs.Find(letter.Rune, label.Bold, size, outline, phase);
            if (glyph.Width == 0) continue;
            float left = x + glyph.Left * unit;
            float top = y + glyph.Top * unit;
            float texel = glyphs.TexelSize;
            uint low = colour, high = topColour;
            // A letter's own colour replaces the label's colour or gradient but not the outline,
            // and it fades with the label.
            if (outline == 0 && letter.Colour is { } own) low = high = Pack(own, alpha);
            AddQuad(glyphs.Texture.Id, left, top - glyph.Height * unit, left + glyph.Width * unit, top,
                glyph.X * texel, glyph.Y * texel, (glyph.X + glyph.Width) * texel, (glyph.Y + glyph.Height) * texel,
                low, high);
        }
    }

    void Draw(Particles particles, float alpha)
    {
        var region = textures.Find(particles.Sprite);
        float scale = particles.Node.WorldScale.X;
        foreach (ref readonly var particle in particles.LiveParticles)
        {
            var (half, tint) = particles.AppearanceOf(particle);
            var (sin, cos) = MathF.SinCos(particle.Angle * Rotations.ToRadians);
            // Half the width and height as turned vectors in world units. They bypass the
            // transform, so the node's scale reaches each particle's shape but its rotation does
            // not.
            Vector3 x = new Vector3(cos, sin, 0) * half.X * scale;
            Vector3 y = new Vector3(-sin, cos, 0) * half.Y * scale;
            var centre = particles.WorldSpace ? particle.Position : Vector3.Transform(particle.Position, transform);
            uint colour = Pack(tint, alpha);
            var vertices = quads.Add(region.Texture);
            vertices[0] = new() { Position = centre + (-x - y), TexCoord = new(region.U, region.V2), Colour = colour };
            vertices[1] = new() { Position = centre + (x - y), TexCoord = new(region.U2, region.V2), Colour = colour };
            vertices[2] = new() { Position = centre + (x + y), TexCoord = new(region.U2, region.V), Colour = colour };
            vertices[3] = new() { Position = centre + (y - x), TexCoord = new(region.U, region.V), Colour = colour };
        }
    }
}
