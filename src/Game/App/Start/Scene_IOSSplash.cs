using Engine;

namespace Game;

/// <summary>The first picture of the program.</summary>
public sealed class Scene_IOSSplash : Component
{
    protected override void OnStart() => CallAfter(4, static () => Stage.LoadScene("Scene_Loading"));
}
