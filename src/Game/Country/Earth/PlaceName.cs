using Engine;

namespace Game.Country;

/// <summary>The name of an area: any front, and an ending that tells of its ground. Both are keys of texts.</summary>
public readonly record struct PlaceName(int Front, int Ending)
{
    public const int AreaZoom = 15;
    const int Fronts = 40, Endings = 5;
    [Text(Count = Fronts)] const int FirstFront = 100000;
    [Text(Count = Endings)]
    const int BySea = 100100, ByWater = 100110, OnHeights = 100120, InWood = 100130, OnSand = 100140, OnMeadow = 100150;

    public static PlaceName OfArea(int x, int y)
    {
        const int Threads = 1 << Cloth.Zoom - AreaZoom;
        x &= (1 << AreaZoom) - 1;
        var land = new Terrain(Cloth.Smooth((x + 0.5) * Threads, (y + 0.5) * Threads));
        double warmth = land.Warmth, wet = land.Wet;
        int ground = land.Sea < 700 ? BySea : land.Dry < 130 ? ByWater : land.Height > 0.3 ? OnHeights
            : land.Wood(warmth, wet) > 0 ? InWood : warmth > 0.74 && wet < 0.42 ? OnSand : OnMeadow;
        // the steps of 3 and 7 keep the fronts of neighbours apart
        int front = (3 * x + 7 * y + Chance.Pick(x, y, Seeds.Name, 3)) % Fronts;
        return new(FirstFront + (front + Fronts) % Fronts, ground + Chance.Pick(x, y, Seeds.Name + 1, Endings));
    }

    public string In(Language language) => TableManager.GetString(Front, language) + TableManager.GetString(Ending, language);

    /// <summary>In the player's language.</summary>
    public override string ToString() => In(Device.Language);
}
