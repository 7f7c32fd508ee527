using Engine;

namespace Game;

/// <summary>Describes a kind of card, material or other item.</summary>
public class UIPopupBasicOptionCard : UIBase
{
    [Linked] Label m_txtOptCardName = null!, m_txtOptCardInfo = null!;
    [Linked] ItemTile m_iconOptCard = null!;

    /// <summary>Opens the popup, unless the key is unknown.</summary>
    /// <param name="volume">How many are offered or were received, not how many the player has.</param>
    public static void Open(int itemKey, int volume = 0)
    {
        if (DataManager.Instance.GetBaseItem(itemKey) is { } item)
            UIManager.Instance.GetUI<UIPopupBasicOptionCard>()!.SetData(item, volume);
    }

    void SetData(CBaseItem item, int volume)
    {
        m_txtOptCardName.Text = item.strName;
        m_txtOptCardInfo.Text = DropOdds.Describe(item);
        m_iconOptCard.SetData(item, volume);
        Show(true);
    }
}
