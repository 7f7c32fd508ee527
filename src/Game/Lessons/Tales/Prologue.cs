using Engine;

namespace Game;

/// <summary>
/// Shows a story as a picture book: a title, and a page for each text after it. The pages turn automatically, or with
/// a tap.
/// </summary>
public class Prologue : Component
{
    /// <summary>Seconds until the next page, once the scene has ended and the reading time is over.</summary>
    const float PageDelay = 1.5f;
    /// <summary>Reading time in seconds per letter: about 200 English words per minute.</summary>
    const float SecondsPerLatinLetter = 0.052f, SecondsPerHangulLetter = 0.095f;

    [Linked] Label m_txtProgTitle = null!, m_txtProgMsg = null!;
    [Linked] Picture picture = null!;
    [Linked] Layout dots = null!;

    int title, page;
    Tale? tale;
    float readingTime, delay;

    /// <param name="title">The key of the title; 0 ends the story.</param>
    /// <param name="stage">The template that acts out the pages.</param>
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

    /// <summary>Shows the next page. Returns false after the last one.</summary>
    public bool Next()
    {
        page++;
        string words = Text(page);
        if (words == "") return false;
        m_txtProgMsg.Text = words;
        Tween.Alpha(m_txtProgMsg.Node, 1, 0.3f).From(default).InRealTime();
        readingTime = words.Length
            * (Device.Language == Language.Korean ? SecondsPerHangulLetter : SecondsPerLatinLetter);
        delay = PageDelay;
        int pages = 1;
        while (Text(pages) != "") pages++;
        dots.Fill(Enumerable.Range(0, pages),
            (Sprite dot, int one) => dot.Colour = Colour.Names[one == page ? "gold" : "line"]);
        tale!.Turn(page);
        return true;
    }

    void OnClickPage() => Node.GetInParents<UILobbyTutorial>()!.OnClickMsgBoxButton();

    protected override void OnUpdate()
    {
        readingTime -= Clock.RealDelta;
        if (readingTime > 0 || !tale!.IsOver) return;
        delay -= Clock.RealDelta;
        if (delay > 0) return;
        delay = float.MaxValue;
        OnClickPage();
    }
}
