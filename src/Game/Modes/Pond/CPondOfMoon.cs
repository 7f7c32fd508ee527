namespace Game;

/// <summary>The Moon Pond: yesterday's best player, and the player's own records, challenges and mission.</summary>
public class CPondOfMoon
{
    public string strWinnerNickname = "";
    public EPlayerType eWinnerAvata = EPlayerType.Ziro;
    public int nWinnerScore, nWinnerLevel;
    public int nMyMaxHighScore, nMyHighScore;
    /// <summary>The challenges per day, and those left today.</summary>
    public int nMaxChallengeCount, nCurChallengeCount;
    public int nMissionKey, nMissionSuccessCount;
}
