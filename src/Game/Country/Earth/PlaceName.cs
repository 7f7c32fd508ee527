using Engine;

namespace Game.Country;

/// <summary>The name of an area: a random prefix, and a suffix that fits the terrain. Both are text keys.</summary>
public readonly record struct PlaceName(int Prefix, int Suffix)
{
    public const int AreaZoom = 15;
    const int Prefixes = 40, Suffixes = 5;
    [Text(Count = Prefixes)] const int FirstPrefix = 100000;
    [Text(Count = Suffixes)]
    const int BySea = 100100, ByWater = 100110, OnHeights = 100120, InWood = 100130, OnSand = 100140,
        OnMeadow = 100150;

    public static PlaceName OfArea(int x, int y)
    {
        const int GridUnits = 1 << WarpedGrid.Zoom - AreaZoom;
        x &= (1 << AreaZoom) - 1;
        var land = new Terrain(WarpedGrid.Unwarp((x + 0.5) * GridUnits, (y + 0.5) * GridUnits));
        double warmth = land.Warmth, humidity = land.Humidity;
        int firstSuffix = land.Sea < 700 ? BySea
            : land.WaterDistance < 130 ? ByWater
            : land.Height > 0.3 ? OnHeights
            : land.Wood(warmth, humidity) > 0 ? InWood
            : warmth > 0.74 && humidity < 0.42 ? OnSand
            : OnMeadow;
        // the factors 3 and 7 give adjacent areas different prefixes
        int prefix = (3 * x + 7 * y + HashRandom.Pick(x, y, Seeds.Name, 3)) % Prefixes;
        return new(FirstPrefix + prefix, firstSuffix + HashRandom.Pick(x, y, Seeds.Name + 1, Suffixes));
    }

    public string In(Language language) =>
        TableManager.GetString(Prefix, language) + TableManager.GetString(Suffix, language);

    /// <summary>Returns the name in the player's language.</summary>
    public override string ToString() => In(Device.Language);
}
