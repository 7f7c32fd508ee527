using Engine;
using Engine.Models;
using QZO.TBL;

namespace Game;

/// <summary>Covers scene changes with a character who gives a tip.</summary>
public class UILoading : UIBase
{
    /// <summary>Maximum height of the character, so that it does not cover its own words.</summary>
    const float MaxHeight = 1.7f;

    [Linked] Node m_tfToys = null!;
    [Linked] Figure m_texCard = null!;
    [Linked] Label m_txtTip = null!;

    /// <param name="page">The page that opens next.</param>
    public void SetLoading(EUIPage page)
    {
        m_tfToys.SetLayer(Layers.Of("Loading")); // creating the page has moved them to its layer
        if (FindTip(page) is not { } tip) return;
        m_texCard.ModelName = Speech.ModelToShow(tip._image);
        if (m_texCard.Model is { } model)
            m_texCard.Node.LocalScale = new(Math.Min(1, MaxHeight / model.Bounds.High.Y));
        m_txtTip.Text = TableManager.GetString(tip._text_key);
    }

    /// <summary>Returns a random tip, general or about the page that opens next; null if there is none.</summary>
    public static table_loading_tip.Data.Values? FindTip(EUIPage page)
    {
        // the types of table_loading_tip; 0 is general
        int type = page switch { EUIPage.UIAltar => 2, EUIPage.UIAdventure => 1, _ => 0 };
        var tips = table_loading_tip.Data._list.FindAll(tip => tip._type == 0 || tip._type == type);
        return tips.Count == 0 ? null : tips[Random.Shared.Next(tips.Count)];
    }
}
