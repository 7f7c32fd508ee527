using Engine;

namespace Game;

/// <summary>How the player last chose to log in; nothing after a logout.</summary>
public enum ELoginType { None, GameCenter, Guest }

/// <summary>Once signing in has failed the player chooses how to go on: try again, or play as a guest.</summary>
public sealed class UILogin : Component
{
    public void OnButtonPress(int nIndex)
    {
        switch (nIndex)
        {
            case 0: Login(ELoginType.GameCenter); break;
            case 1: Login(ELoginType.Guest); break;
        }
    }

    void Login(ELoginType eType)
    {
        Node.Destroy();
        GamePlayer.LoginType = eType;
        GamePlayer.Instance.Login(isGuest: eType == ELoginType.Guest);
    }
}
