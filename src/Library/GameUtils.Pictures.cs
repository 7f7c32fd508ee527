using Engine;

namespace QizoUtilities;

public static partial class GameUtils
{
    static readonly Colour[] heat = [new(0, 0, 255), new(0, 255, 255), new(0, 255, 0), new(255, 235, 4), new(255, 0, 0)];

    /// <summary>From blue over cyan, green and yellow to red, in 200 steps from 0 to 1.</summary>
    public static Colour GetBlendedColor(float ratio) => Blend(ratio, [0, 50, 100, 150, 200]);

    /// <summary>The same with a narrow middle.</summary>
    public static Colour GetBlendedColorForGolfGame(float ratio) => Blend(ratio, [0, 75, 100, 125, 200]);

    static Colour Blend(float ratio, ReadOnlySpan<int> stops)
    {
        int step = (int)(Math.Clamp(ratio, 0, 1) * 199), part = 0;
        while (step >= stops[part + 1]) part++;
        return Colour.Lerp(heat[part], heat[part + 1], (step - stops[part]) / (float)(stops[part + 1] - stops[part]));
    }

    /// <summary>Turns a picture about its centre by degrees; what it does not cover is clear.</summary>
    public static Colour[,] rotateTexture(Colour[,] tex, float angle)
    {
        int w = tex.GetLength(0);
        int h = tex.GetLength(1);
        var turned = new Colour[w, h];
        for (int x = 0; x < w; x++)
            for (int y = 0; y < h; y++)
            {
                float fromX = x + 0.5f - w / 2f;
                float fromY = y + 0.5f - h / 2f; // the middle of the pixel
                turned[x, y] = getPixel(tex, rot_x(angle, fromX, fromY) + w / 2f, rot_y(angle, fromX, fromY) + h / 2f);
            }
        return turned;
    }

    public static float rot_x(float angle, float x, float y) =>
        MathF.Cos(angle * Turns.ToRadians) * x - MathF.Sin(angle * Turns.ToRadians) * y;
    public static float rot_y(float angle, float x, float y) =>
        MathF.Cos(angle * Turns.ToRadians) * y + MathF.Sin(angle * Turns.ToRadians) * x;

    public static Colour getPixel(Colour[,] tex, float x, float y)
    {
        int xi = (int)MathF.Floor(x);
        int yi = (int)MathF.Floor(y);
        return (uint)xi < tex.GetLength(0) && (uint)yi < tex.GetLength(1) ? tex[xi, yi] : default;
    }
}
