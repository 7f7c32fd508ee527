namespace Game;

/// <summary>Where the tap on the title leads: to the lesson that waits, or to where the player feels at home.</summary>
static class FirstScene
{
    const int Renewed = 14;

    static readonly ETutorialType[] previews =
    [
        ETutorialType.Preview_1, ETutorialType.Preview_2, ETutorialType.Preview_3, ETutorialType.Preview_4,
    ];

    /// <summary>A new player sees the game in four lessons before anything else, by turns in the field and on the map.</summary>
    public static eSCENE_TYPE? ChoosePreview(GameManagerContainer progress) => Array.FindIndex(previews, progress.IsCheckTutorial) switch
    {
        < 0 => null,
        0 or 2 => eSCENE_TYPE.TUTORIALBRAKKAGO,
        _ => eSCENE_TYPE.GOOGLEMAP,
    };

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
        if (Waits(ETutorialType.BrakkaKing_1) && (renewed || Waits(ETutorialType.BrakkaKing_2))) return eSCENE_TYPE.LOBBY;
        if (Waits(ETutorialType.BrakkaKing_2)) return eSCENE_TYPE.GOOGLEMAP;
        if (Waits(ETutorialType.NewBrakkaGo_1)) return eSCENE_TYPE.TUTORIALBRAKKAGO;
        if (Waits(ETutorialType.BrakkaKing_3)) return eSCENE_TYPE.GOOGLEMAP;
        if (Waits(ETutorialType.NewBrakkaGo_2)) return Waits(ETutorialType.HomeToBrakka) ? eSCENE_TYPE.LOBBY : eSCENE_TYPE.TUTORIALBRAKKAGO;
        return renewed ? eSCENE_TYPE.LOBBY : eSCENE_TYPE.ATTACK;

        bool Waits(ETutorialType type) => progress.IsCheckTutorial(type);
    }

    public static void Open(eSCENE_TYPE scene)
    {
        if (scene == eSCENE_TYPE.GOOGLEMAP) UIManager.Instance.BrakkaKingToImperialScene(default);
        else UIManager.Instance.ChangeScene(scene);
    }
}
