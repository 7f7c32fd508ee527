using System.Globalization;

namespace Game;

/// <summary>One live event.</summary>
public class CGameEventData(EventVO vo)
{
    public readonly bool bAlways = vo.date_always;
    public readonly string strBeginDate = vo.date_begin, strEndDate = vo.date_end;
    /// <summary>Seconds until one more unit, such as a banana or an altar ticket.</summary>
    public int nTime;
    /// <summary>The shop product, chapter or stage that the event is about.</summary>
    public int nTblKey;
    public int nAddVolume;
    public float fRatio = 1, fRatio2 = 1;
    /// <summary>Address of the banner, and the file in which it is cached.</summary>
    public string strURL = "", texture = "";

    /// <summary>Reads the ratios from "first/second". A missing part leaves its ratio unchanged.</summary>
    public CGameEventData SetRatios(string value)
    {
        var parts = value.Split('/');
        fRatio = Ratio(parts[0]);
        if (parts.Length > 1) fRatio2 = Ratio(parts[1]);
        return this;
    }

    static float Ratio(string part) =>
        float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out float ratio) ? ratio : 1;
}
