using Engine;
using Engine.Models;
using QZO.TBL;

namespace Game;

/// <summary>Covers the change between scenes with somebody who tells a tip.</summary>
public class UILoading : UIBase
{
    /// <summary>With a taller hat he would stand in his own words.</summary>
    const float Tallest = 1.7f;

    [Linked] Node m_tfToys = null!;
    [Linked] Figure m_texCard = null!;
    [Linked] Label m_txtTip = null!;

    /// <param name="page">The page that opens next.</param>
    public void SetLoading(EUIPage page)
    {
        m_tfToys.SetLayer(Layers.Of("Loading")); // the page has brought them to its own
        if (FindTip(page) is not { } tip) return;
        m_texCard.ModelName = Speech.Cast(tip._image);
        if (m_texCard.Model is { } teller) m_texCard.Node.LocalScale = new(Math.Min(1, Tallest / teller.Bounds.High.Y));
        m_txtTip.Text = TableManager.GetString(tip._text_key);
    }

    /// <summary>A tip for everyone, or for who goes to that page.</summary>
    public static table_loading_tip.Data.Values? FindTip(EUIPage page)
    {
        int type = page switch { EUIPage.UIAltar => 2, EUIPage.UIAdventure => 1, _ => 0 };
        var tips = table_loading_tip.Data._list.FindAll(tip => tip._type == 0 || tip._type == type);
        return tips.Count == 0 ? null : tips[Random.Shared.Next(tips.Count)];
    }
}
