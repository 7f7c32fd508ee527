namespace Game;

/// <summary>Where the tap on the title leads: to the lesson that waits, or to where the player feels at home.</summary>
static class FirstScene
{
    const int Renewed = 14;

    public static eSCENE_TYPE Choose(GameManagerContainer progress)
    {
        bool renewed = progress.m_nTutorialStep[(int)ETutorialType.Renew] >= Renewed;
        if (!renewed && Waits(ETutorialType.NewRenew))
            return progress.m_nTutorialStep[(int)ETutorialType.NewRenew] switch
            {
                <= 0 => eSCENE_TYPE.GAME,
                >= 4 => eSCENE_TYPE.LOBBY,
                _ => eSCENE_TYPE.TUTORIALBRAKKAGO,
            };
        if (renewed && Waits(ETutorialType.BrakkaKing_1)) return eSCENE_TYPE.LOBBY;
        if (Waits(ETutorialType.BrakkaKing_2)) return eSCENE_TYPE.GOOGLEMAP;
        if (Waits(ETutorialType.NewBrakkaGo_1)) return eSCENE_TYPE.TUTORIALBRAKKAGO;
        if (Waits(ETutorialType.BrakkaKing_3)) return eSCENE_TYPE.GOOGLEMAP;
        if (Waits(ETutorialType.NewBrakkaGo_2)) return eSCENE_TYPE.TUTORIALBRAKKAGO;
        return renewed ? eSCENE_TYPE.LOBBY : eSCENE_TYPE.ATTACK;

        bool Waits(ETutorialType eType) => progress.IsCheckTutorial(eType);
    }

    public static void Open()
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_ui_title);
        var eScene = Choose(GameManagerContainer.Instance);
        if (eScene == eSCENE_TYPE.GOOGLEMAP) UIManager.Instance.BrakkaKingToImperialScene(default);
        else UIManager.Instance.ChangeScene(eScene);
    }
}
