using Engine;
using Game;

namespace Library;

/// <summary>Opens a web page when its button is pressed.</summary>
public sealed class GotoURLButton : Component
{
    public string website = "";

    public void OpenWebsite() => Device.OpenWebPage(website);
}
