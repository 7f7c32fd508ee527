namespace Game;

/// <summary>Signs the player in and out.</summary>
public class GamePlayer : SingletonBehaviour<GamePlayer>
{
    public void Logout() => Session.End();
}
