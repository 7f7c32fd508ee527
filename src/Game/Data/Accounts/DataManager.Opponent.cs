namespace Game;

public partial class DataManager
{
    /// <summary>The opponent of the next battle.</summary>
    public CUserAccount? m_cMatchUser;

    public CUserAccount? GetMatchPlayer() => m_cMatchUser;

    /// <param name="deckType">The purpose of the battle. Some set effects do not apply to every purpose.</param>
    public void SetMatchPlayer(CUserAccount? user, ERorazDeckType deckType)
    {
        if (user is null) return;
        m_cMatchUser = user;
        user.InitMP();
        if (deckType != ERorazDeckType.MAX) user.SetDeckEffect(deckType);
    }

    public void SetBrakkaMatchPlayer(CUserAccount? user)
    {
        SetMatchPlayer(user, ERorazDeckType.MAX);
        user?.SetDeckEffect();
    }

    public void ResetMatchPlayer() => m_cMatchUser = null;
}
