using Engine;

namespace Game;

/// <summary>A tale: a title, and the texts that follow it as its pages.</summary>
public class Prologue : Component
{
    [Linked] Label m_txtProgTitle = null!, m_txtProgMsg = null!;

    int m_nPrologueTextID;

    /// <param name="title">0 ends it.</param>
    public void Begin(int title)
    {
        Node.SetActive(title != 0);
        if (title == 0) return;
        (m_nPrologueTextID, m_txtProgTitle.Text) = (title, TableManager.GetString(title));
        Next();
    }

    /// <summary>False after the last page.</summary>
    public bool Next()
    {
        m_txtProgMsg.Text = TableManager.GetString(++m_nPrologueTextID);
        Tween.Alpha(m_txtProgMsg.Node, 1, 0.3f).From(default).InRealTime();
        return m_txtProgMsg.Text != "";
    }
}
