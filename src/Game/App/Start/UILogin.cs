using Engine;

namespace Game;

/// <summary>How the player last chose to log in; None after a logout.</summary>
public enum ELoginType { None, GameCenter, Guest }

/// <summary>Shown after signing in has failed: the player tries again or plays as a guest.</summary>
public sealed class UILogin : Component
{
    public void OnButtonPress(int index)
    {
        switch (index)
        {
            case 0: Login(ELoginType.GameCenter); break;
            case 1: Login(ELoginType.Guest); break;
        }
    }

    void Login(ELoginType type)
    {
        Node.Destroy();
        GamePlayer.LoginType = type;
        GamePlayer.Instance.Login(isGuest: type == ELoginType.Guest);
    }
}
