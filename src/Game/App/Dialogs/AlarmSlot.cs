using Engine;

namespace Game;

/// <summary>A line of the message ticker, which fades in, stays for a moment and fades out.</summary>
public class AlarmSlot : Component
{
    [Linked] Label m_txtMsg = null!;

    public void Init(string msg, bool isBrakkaKing)
    {
        m_txtMsg.Text = msg;
        if (isBrakkaKing)
        {
            if (Get<Sprite>() is { } frame) frame.Image = "Frame_Brakka";
            m_txtMsg.Colour = new(74, 97, 106);
            m_txtMsg.Outline = Colour.Clear;
        }
        Get<Widget>()!.Alpha = 0;
        Tween.Alpha(Node, 1, 0.3f);
        Tween.MoveY(Node, 0, 0.3f).With(Ease.OutBack);
        Tween.Alpha(Node, 0, 0.3f).After(2.5f).Then(Node.Destroy);
    }
}
