using Engine;

namespace Game;

public static partial class CommonUtil
{
    public static bool CheckIndex(int max, int index) => index >= 0 && index < max;

    public static string GetAttributeIcon(EAttribute type) =>
        type is >= EAttribute.Fire and <= EAttribute.Combine ? $"Attribute{(int)type}" : "None";

    /// <summary>Images in these folders are rendered from the model of that name: its head, or all of it.</summary>
    public const string PortraitFolder = "Bundle/roraz_deck_icon/";
    public const string FigureFolder = "Bundle/roraz_figure/";

    /// <summary>Returns the portrait of a monster or character.</summary>
    public static string GetPortrait(string icon) => PortraitFolder + icon;
    public static string GetPortrait(EPlayerType player) => GetPortrait(GetModel(player));

    /// <summary>Returns the model of a summoner; empty if the player has none yet.</summary>
    public static string GetModel(EPlayerType player) =>
        QZO.TBL.table_character.Data.GetItem((int)player)?._model ?? "";

    /// <summary>Colours a rank: gold for the first, silver up to the tenth, green for the others.</summary>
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
