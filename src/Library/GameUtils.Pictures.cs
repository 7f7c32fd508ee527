using Engine;

namespace QizoUtilities;

public static partial class GameUtils
{
    static readonly Colour[] heat =
        [new(0, 0, 255), new(0, 255, 255), new(0, 255, 0), new(255, 235, 4), new(255, 0, 0)];

    /// <summary>Returns a colour from blue (0) through cyan, green and yellow to red (1), in 200 steps.</summary>
    public static Colour GetBlendedColor(float ratio) => Blend(ratio, [0, 50, 100, 150, 200]);

    /// <summary>Returns a colour from blue (0) to red (1), with the colours in between close together.</summary>
    public static Colour GetBlendedColorForGolfGame(float ratio) => Blend(ratio, [0, 75, 100, 125, 200]);

    static Colour Blend(float ratio, ReadOnlySpan<int> stops)
    {
        int step = (int)(Math.Clamp(ratio, 0, 1) * 199), segment = 0;
        while (step >= stops[segment + 1]) segment++;
        float progress = (step - stops[segment]) / (float)(stops[segment + 1] - stops[segment]);
        return Colour.Lerp(heat[segment], heat[segment + 1], progress);
    }

    /// <summary>Rotates an image about its centre by degrees. Uncovered pixels are transparent.</summary>
    public static Colour[,] rotateTexture(Colour[,] tex, float angle)
    {
        int w = tex.GetLength(0);
        int h = tex.GetLength(1);
        var rotated = new Colour[w, h];
        for (int x = 0; x < w; x++)
            for (int y = 0; y < h; y++)
            {
                float fromX = x + 0.5f - w / 2f;
                float fromY = y + 0.5f - h / 2f; // the middle of the pixel
                float sourceX = rot_x(angle, fromX, fromY) + w / 2f;
                float sourceY = rot_y(angle, fromX, fromY) + h / 2f;
                rotated[x, y] = getPixel(tex, sourceX, sourceY);
            }
        return rotated;
    }

    public static float rot_x(float angle, float x, float y) =>
        MathF.Cos(angle * Rotations.ToRadians) * x - MathF.Sin(angle * Rotations.ToRadians) * y;
    public static float rot_y(float angle, float x, float y) =>
        MathF.Cos(angle * Rotations.ToRadians) * y + MathF.Sin(angle * Rotations.ToRadians) * x;

    public static Colour getPixel(Colour[,] tex, float x, float y)
    {
        int xi = (int)MathF.Floor(x);
        int yi = (int)MathF.Floor(y);
        return (uint)xi < tex.GetLength(0) && (uint)yi < tex.GetLength(1) ? tex[xi, yi] : default;
    }
}
