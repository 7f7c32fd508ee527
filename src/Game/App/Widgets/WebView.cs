using Engine;

namespace Game;

/// <summary>
/// Shows the text of a web page. If it is cut off or cannot be shown, the player can open the page in the browser.
/// </summary>
public class WebView : Component
{
    const float MaxHiddenTime = 0.05f;

    [Linked] Label m_txtHeadline = null!, m_txtBody = null!;
    [Linked] Node m_goOpen = null!;
    readonly Stack<string> visited = [];

    /// <summary>Raised with the address of every page that is opened.</summary>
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
        // nearly every page arrives immediately, so the popup waits a moment to appear together with the text
        var popup = Node.GetInParents<Panel>()!;
        popup.Alpha = 0;
        for (float elapsed = 0; elapsed < MaxHiddenTime && !loading.IsCompleted; elapsed += Clock.RealDelta)
            yield return Wait.Frame;
        popup.Alpha = 1;
        if (!loading.IsCompleted)
        {
            Show(new("", CommonUtil.ByLanguage("불러오는 중...", "Loading...")));
            yield return Wait.For(loading);
        }
        if (loading.Result is { Text: not "" } page) Show(page);
        else
        {
            string message = CommonUtil.ByLanguage("이 페이지를 여기에서 보여 줄 수 없어요.", "This page can't be shown here.");
            Show(new("", message), isComplete: false);
        }
    }

    void Show(WebPage page, bool isComplete = true)
    {
        m_txtHeadline.Text = page.Headline;
        m_txtBody.Text = page.Text;
        m_txtHeadline.Node.SetActive(page.Headline != "");
        m_goOpen.SetActive(!isComplete || m_txtBody.IsCut);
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
