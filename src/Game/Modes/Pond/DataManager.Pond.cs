/*
 * Copies the server's reply about the Moon Pond into the single record that GetPondInfo hands out.
 * The mission fields stay as they are, since other replies set them.
 */
namespace Game;

public partial class DataManager
{
    readonly CPondOfMoon m_cPondInfo = new();

    public void InitPondOfMoonData(ResMoonPondGetInfo info)
    {
        Changed(EData.Modes);
        var pond = m_cPondInfo;
        pond.nMyHighScore = info.moonpond_chainPoint;
        pond.nMyMaxHighScore = info.moonpond_maxChainPoint;
        pond.nMaxChallengeCount = SystemValues.PondChallenges;
        // With 3 challenges per day and 4 games played, the difference of -1 becomes 0.
        pond.nCurChallengeCount = Math.Max(0, pond.nMaxChallengeCount - info.moonpond_today_gameCount);
        pond.eWinnerAvata = (EPlayerType)info.mbackday_avatar_key;
        pond.nWinnerLevel = info.mbackday_account_level;
        pond.nWinnerScore = (int)info.mbackday_maxChainCount;
        pond.strWinnerNickname = info.mbackday_account_name;
    }

    public CPondOfMoon GetPondInfo() => m_cPondInfo;
}
