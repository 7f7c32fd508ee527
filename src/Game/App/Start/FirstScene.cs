namespace Game;

/// <summary>Chooses the scene that follows the title: the pending tutorial, or else the lobby or the field.</summary>
static class FirstScene
{
    static readonly ETutorialType[] previews =
    [
        ETutorialType.Preview_1, ETutorialType.Preview_2, ETutorialType.Preview_3, ETutorialType.Preview_4,
    ];

    /// <summary>
    /// Returns the scene of the next preview tutorial; null if there is none. A new player starts with four of them,
    /// alternately in the field and on the map.
    /// </summary>
    public static eSCENE_TYPE? ChoosePreview(GameManagerContainer progress)
    {
        int firstPending = Array.FindIndex(previews, progress.IsCheckTutorial);
        return firstPending switch
        {
            < 0 => null,
            0 or 2 => eSCENE_TYPE.TUTORIALBRAKKAGO,
            _ => eSCENE_TYPE.GOOGLEMAP,
        };
    }

    /// <summary>Returns the scene of the next lesson; see Lessons/README.md. Renew ends with the last one.</summary>
    public static eSCENE_TYPE Choose(GameManagerContainer progress)
    {
        bool isRenewComplete = !IsPending(ETutorialType.Renew);
        if (!isRenewComplete && IsPending(ETutorialType.NewRenew))
            return progress.m_nTutorialStep[(int)ETutorialType.NewRenew] switch
            {
                <= 0 => eSCENE_TYPE.GAME,
                >= 4 => eSCENE_TYPE.LOBBY,
                _ => eSCENE_TYPE.TUTORIALBRAKKAGO,
            };
        if (IsPending(ETutorialType.BrakkaKing_1) && (isRenewComplete || IsPending(ETutorialType.BrakkaKing_2)))
            return eSCENE_TYPE.LOBBY;
        if (IsPending(ETutorialType.BrakkaKing_2)) return eSCENE_TYPE.GOOGLEMAP;
        if (IsPending(ETutorialType.NewBrakkaGo_1)) return eSCENE_TYPE.TUTORIALBRAKKAGO;
        if (IsPending(ETutorialType.BrakkaKing_3)) return eSCENE_TYPE.GOOGLEMAP;
        if (IsPending(ETutorialType.NewBrakkaGo_2))
            return IsPending(ETutorialType.HomeToBrakka) ? eSCENE_TYPE.LOBBY : eSCENE_TYPE.TUTORIALBRAKKAGO;
        return isRenewComplete ? eSCENE_TYPE.LOBBY : eSCENE_TYPE.ATTACK;

        bool IsPending(ETutorialType type) => progress.IsCheckTutorial(type);
    }

    public static void Open(eSCENE_TYPE scene)
    {
        if (scene == eSCENE_TYPE.GOOGLEMAP) UIManager.Instance.BrakkaKingToImperialScene(default);
        else UIManager.Instance.ChangeScene(scene);
    }
}
