namespace Game;

/// <summary>The pond of moon: the best player of the day before, and the player's own run.</summary>
public class CPondOfMoon
{
    public string strWinnerNickname = "";
    public EPlayerType eWinnerAvata = EPlayerType.Ziro;
    public int nWinnerScore, nWinnerLevel;
    public int nMyMaxHighScore, nMyHighScore;
    /// <summary>Challenges of a day, and those left today.</summary>
    public int nMaxChallengeCount, nCurChallengeCount;
    public int nMissionKey, nMissionSuccessCount;
}
