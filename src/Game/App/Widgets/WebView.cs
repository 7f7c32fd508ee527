using Engine;

namespace Game;

/// <summary>Stands for a web page: says where it is and opens it in the player's browser.</summary>
public class WebView : Component
{
    [Linked] Label m_txtAddress = null!;
    readonly Stack<string> visited = [];

    /// <summary>Tells the address of every page that is shown.</summary>
    public event Action<string>? Loaded;

    public string Url => visited.TryPeek(out var url) ? url : "";

    public void Load(string url)
    {
        visited.Push(url);
        m_txtAddress.Text = url.Split('?')[0];
        Loaded?.Invoke(url);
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
