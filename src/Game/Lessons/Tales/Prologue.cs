using Engine;

namespace Game;

/// <summary>A tale as a picture book: its title, and a page for each text that follows it. The pages turn by themselves.</summary>
public class Prologue : Component
{
    /// <summary>Seconds from the end of picture and words to the next page.</summary>
    const float Rest = 1.5f;
    /// <summary>Seconds for a letter: some 200 English words a minute.</summary>
    const float Latin = 0.052f, Hangul = 0.095f;

    [Linked] Label m_txtProgTitle = null!, m_txtProgMsg = null!;
    [Linked] Picture picture = null!;
    [Linked] Layout dots = null!;

    int title, page;
    Tale? tale;
    float read, rest;

    /// <param name="title">0 ends it.</param>
    /// <param name="stage">The template that plays its pictures.</param>
    public void Begin(int title, string stage = "")
    {
        if (tale != null) tale.Node.Destroy();
        tale = null;
        Node.SetActive(title != 0);
        if (title == 0) return;
        this.title = title;
        page = -1;
        m_txtProgTitle.Text = TableManager.GetString(title);
        tale = PrefabLoader.GetPrefab(stage)!.Instantiate(Node).Get<Tale>()!;
        tale.ShowOn(picture);
        Next();
    }

    string Text(int page) => TableManager.GetString(title + 1 + page);

    /// <summary>False after the last page.</summary>
    public bool Next()
    {
        string words = Text(++page);
        if (words == "") return false;
        m_txtProgMsg.Text = words;
        Tween.Alpha(m_txtProgMsg.Node, 1, 0.3f).From(default).InRealTime();
        read = words.Length * (Device.Language == Language.Korean ? Hangul : Latin);
        rest = Rest;
        int pages = 1;
        while (Text(pages) != "") pages++;
        dots.Fill(Enumerable.Range(0, pages), (Sprite dot, int one) => dot.Colour = Colour.Names[one == page ? "gold" : "line"]);
        tale!.Turn(page);
        return true;
    }

    void OnClickPage() => Node.GetInParents<UILobbyTutorial>()!.OnClickMsgBoxButton();

    protected override void OnUpdate()
    {
        read -= Clock.RealDelta;
        if (read > 0 || !tale!.IsOver || (rest -= Clock.RealDelta) > 0) return;
        rest = float.MaxValue;
        OnClickPage();
    }
}
