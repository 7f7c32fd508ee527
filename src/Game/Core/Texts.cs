using System.Globalization;

namespace Game;

public static partial class CommonUtil
{
    /// <summary>A text of the string table with its places filled in.</summary>
    public static string Format(int nKey, params object[] args) => string.Format(CultureInfo.InvariantCulture, TableManager.GetString(nKey), args);
}
