using Engine;

namespace Game;

public static partial class CommonUtil
{
    public static bool CheckIndex(int max, int index) => index >= 0 && index < max;

    public static string GetAttributeIcon(EAttribute type) =>
        type is >= EAttribute.Fire and <= EAttribute.Combine ? $"Attribute{(int)type}" : "None";

    /// <summary>Pictures in these are drawn from the model of their name: its head, or all of it.</summary>
    public const string PortraitFolder = "Bundle/roraz_deck_icon/";
    public const string FigureFolder = "Bundle/roraz_figure/";

    /// <summary>The picture of a creature or a person in lists.</summary>
    public static string GetPortrait(string icon) => PortraitFolder + icon;
    public static string GetPortrait(EPlayerType player) => GetPortrait(GetModel(player));

    /// <summary>Empty while the player has no summoner.</summary>
    public static string GetModel(EPlayerType player) => QZO.TBL.table_character.Data.GetItem((int)player)?._model ?? "";

    /// <summary>The first of a ranking shines in gold, the first ten in silver, the others in green.</summary>
    public static void ChangeAbsoluteRankTextColor(Label uiLabel, int ranking)
    {
        uiLabel.Gradient = ranking != 0;
        (uiLabel.GradientTop, uiLabel.GradientBottom, uiLabel.Outline) = ranking switch
        {
            1 => (new Colour(255, 240, 110), new Colour(255, 201, 17), new Colour(61, 29, 10)),
            > 10 => (new Colour(208, 255, 108), new Colour(136, 193, 0), new Colour(27, 49, 0)),
            _ => (Colour.White, new Colour(166, 166, 166), new Colour(26, 26, 26)),
        };
    }
}
