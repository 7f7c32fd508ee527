using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Offers a new player the summoners.</summary>
public class UICharacterSelect : UIBase
{
    [Linked] Label[] m_txtNames = [], m_txtDesc = [];

    public override void Init()
    {
        base.Init();
        foreach (var (i, row) in table_character.Data._list.Take(m_txtNames.Length).Index())
            (m_txtNames[i].Text, m_txtDesc[i].Text) = (TableManager.GetString(row._name_key), TableManager.GetString(row._desc_key));
    }

    public void OnClickSelect(int nIndex)
    {
        if (m_UIManager.GetUI<UICharSelectDetail>(EUIPage.UICharSelectDetail) is not { } detail) return;
        m_UIManager.ShowUIPage(EUIPage.UICharSelectDetail, true);
        detail.SetInfo(nIndex);
    }
}
