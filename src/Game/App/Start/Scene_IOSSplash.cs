using Engine;

namespace Game;

/// <summary>The splash screen, shown for four seconds.</summary>
public sealed class Scene_IOSSplash : Component
{
    protected override void OnStart() => CallAfter(4, static () => Stage.LoadScene("Scene_Loading"));
}
