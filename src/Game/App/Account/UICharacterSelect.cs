/*
 * Fills one entry per summoner from the first rows of the character table, and passes the index of
 * a clicked entry on to the detail page. Label arrays, friend nodes and table rows are matched by
 * position, so their order has to agree. FriendsOf also serves the detail page.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Lets a new player choose a summoner.</summary>
public class UICharacterSelect : UIBase
{
    [Linked] Label[] m_txtNames = [], m_txtDesc = [];
    [Linked] Node[] m_tfFriends = [];

    public override void Init()
    {
        base.Init();
        foreach (var (i, row) in table_character.Data._list.Take(m_txtNames.Length).Index())
        {
            m_txtNames[i].Text = TableManager.GetString(row._name_key);
            m_txtDesc[i].Text = TableManager.GetString(row._desc_key);
            // Zip ends at the shorter side: with two models found, a third picture keeps its
            // image.
            foreach (var (face, model) in m_tfFriends[i].GetAllInChildren<Picture>().Zip(FriendsOf(row)))
                face.Image = CommonUtil.GetPortrait(model);
        }
        foreach (var picture in Node.GetAllInChildren<Picture>()) Picture.Preload(picture.Image);
    }

    /// <summary>Returns the models of the monsters whose skills a summoner has.</summary>
    public static string[] FriendsOf(table_character.Data.Values row) =>
    [
        .. ((int[])[row._skill_key_1, row._skill_key_2, row._skill_key_3])
            .Select(static skill => table_roraz.Data._list.Find(creature => creature._skill_key == skill)?._model).OfType<string>(),
    ];

    public void OnClickSelect(int index)
    {
        if (m_UIManager.GetUI<UICharSelectDetail>() is not { } detail) return;
        m_UIManager.ShowUIPage(EUIPage.UICharSelectDetail, stack: true);
        detail.SetInfo(index);
    }
}
