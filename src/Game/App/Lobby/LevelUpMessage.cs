using Engine;

namespace Game;

/// <summary>A line of the level-up popup, with one benefit of the new level.</summary>
public class LevelUpMessage : Component
{
    [Linked] Label m_txtMessage = null!;

    public void SetMessage(string message) => m_txtMessage.Text = message;
}
