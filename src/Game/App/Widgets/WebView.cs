using Engine;

namespace Game;

/// <summary>Shows the words of a web page. What it cannot show, or not all of, it offers to open in the player's browser.</summary>
public class WebView : Component
{
    const float Instant = 0.05f;

    [Linked] Label m_txtHeadline = null!, m_txtBody = null!;
    [Linked] Node m_goOpen = null!;
    readonly Stack<string> visited = [];

    /// <summary>Tells the address of every page that is shown.</summary>
    public event Action<string>? Loaded;

    public string Url => visited.TryPeek(out var url) ? url : "";

    public void Load(string url)
    {
        visited.Push(url);
        StopAllRoutines();
        StartRoutine(Fetch(url));
        Loaded?.Invoke(url);
    }

    IEnumerator<Wait> Fetch(string url)
    {
        var loading = WebPage.Load(url, Device.Language);
        // nearly every page is there at once: its popup comes with the words
        var popup = Node.GetInParents<Panel>()!;
        popup.Alpha = 0;
        for (float waited = 0; waited < Instant && !loading.IsCompleted; waited += Clock.RealDelta) yield return Wait.Frame;
        popup.Alpha = 1;
        if (!loading.IsCompleted)
        {
            Show(new("", CommonUtil.ByLanguage("불러오는 중...", "Loading...")));
            yield return Wait.For(loading);
        }
        if (loading.Result is { Text: not "" } page) Show(page);
        else Show(new("", CommonUtil.ByLanguage("이 페이지를 여기에서 보여 줄 수 없어요.", "This page cannot be shown here.")), whole: false);
    }

    void Show(WebPage page, bool whole = true)
    {
        m_txtHeadline.Text = page.Headline;
        m_txtBody.Text = page.Text;
        m_txtHeadline.Node.SetActive(page.Headline != "");
        m_goOpen.SetActive(!whole || m_txtBody.IsCut);
    }

    public void GoBack()
    {
        if (visited.Count < 2) return;
        visited.Pop();
        Load(visited.Pop());
    }

    public void OnClickOpen() => Device.OpenWebPage(Url);

    protected override void OnDisabled() => visited.Clear();
}
