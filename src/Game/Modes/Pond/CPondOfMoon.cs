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
    /// <summary>The wins of a chain that was broken off and waits to go on, and of the one that the player has been asked about.</summary>
    public int nBrokenChain, nPutOffChain;
    /// <summary>That chain goes on for nothing.</summary>
    public bool bBrokenPaid;
    public int nMissionKey, nMissionSuccessCount;
}
