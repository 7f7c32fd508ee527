namespace Game;

public partial class DataManager
{
    /// <summary>Whom the next battle is against.</summary>
    public CUserAccount? m_cMatchUser;

    public CUserAccount? GetMatchPlayer() => m_cMatchUser;

    /// <param name="eDeckType">Where the battle takes place: some deck sets do not count there.</param>
    public void SetMatchPlayer(CUserAccount? cUser, ERorazDeckType eDeckType)
    {
        if (cUser is null) return;
        m_cMatchUser = cUser;
        cUser.InitMP();
        if (eDeckType != ERorazDeckType.MAX) cUser.SetDeckEffect(eDeckType);
    }

    public void SetBrakkaMatchPlayer(CUserAccount? cUser)
    {
        SetMatchPlayer(cUser, ERorazDeckType.MAX);
        cUser?.SetDeckEffect();
    }

    public void ResetMatchPlayer() => m_cMatchUser = null;
}
