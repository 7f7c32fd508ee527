using Engine;

namespace Game;

/// <summary>How the player last chose to log in; nothing after a logout.</summary>
public enum ELoginType { None, GameCenter, Guest }

/// <summary>Once signing in has failed the player chooses how to go on: try again, or play as a guest.</summary>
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
