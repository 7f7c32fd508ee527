namespace Game;

public partial class DataManager
{
    /// <summary>Whom the next battle is against.</summary>
    public CUserAccount? m_cMatchUser;

    public CUserAccount? GetMatchPlayer() => m_cMatchUser;

    /// <param name="deckType">Where the battle takes place: some deck sets do not count there.</param>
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
