using Engine;

namespace Game;

/// <summary>One thing that a new level brings.</summary>
public class LevelUpMessage : Component
{
    [Linked] Label m_txtMessage = null!;

    public void SetMessage(string message) => m_txtMessage.Text = message;
}
