/*
 * Shows the table row that SetInfo is given by list position and remembers its key, which
 * OnClickSelect hands to the nickname popup before showing it. SetInfo therefore has to run before
 * a selection. Back returns to the selection page.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>One summoner with name and story, as a model that the player can turn.</summary>
public class UICharSelectDetail : UIBase
{
    [Linked] Label m_txtTitleName = null!, m_txtSkillDesc = null!;
    [Linked] ModelView m_texModel = null!;
    [Linked] Standee[] m_Friends = [];
    int m_nCharKey;

    public void SetInfo(int index)
    {
        // The index counts rows from 0 and is not a key; out of range, the page keeps its previous
        // content.
        if (table_character.Data._list.ElementAtOrDefault(index) is not { } row) return;
        m_nCharKey = row._key;
        m_txtTitleName.Text = TableManager.GetString(row._name_key);
        m_txtSkillDesc.Text = TableManager.GetString(row._desc_key);
        foreach (var (friend, model) in m_Friends.Zip(UICharacterSelect.FriendsOf(row))) friend.Show(model);
        m_texModel.ShowCharacter(row._key, m_txtTitleName.Text);
        if (m_texModel.Animator is { } animator) animator.SetTrigger("anim_lobby");
    }

    public void OnClickPrev() => m_UIManager.ShowUIPage(EUIPage.UICharacterSelect, stack: true);

    public void OnClickSelect()
    {
        if (m_UIManager.GetUI<UIPopupNickname>() is not { } nickname) return;
        nickname.SetData(m_nCharKey);
        nickname.Show(true);
    }
}
