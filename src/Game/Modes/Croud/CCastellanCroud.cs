/*
 * Holds a castle owner in two steps: the constructor copies the ranking entry, and DeckUpdate adds
 * the deck when it arrives.
 */
namespace Game;

/// <summary>The owner of the Croud Castle in one season.</summary>
public class CCastellanCroud
{
    public long nSID;
    public int nLevel, nSeason;
    public string strNickname = "";
    public EPlayerType ePlayerType = EPlayerType.MAX;
    public readonly CRorazData?[] cDeck = new CRorazData?[10];
    /// <summary>True if the owner's deck has been received.</summary>
    public bool bRecvDeck;

    public CCastellanCroud(AccountCrowdRankVO vo)
    {
        nSID = vo.account_sid;
        nLevel = vo.account_level;
        nSeason = vo.season_id;
        strNickname = vo.account_name;
        ePlayerType = (EPlayerType)vo.avatar_key;
    }

    /// <summary>
    /// Overwrites all ten slots in place, so nothing of an earlier deck remains.
    /// </summary>
    public void DeckUpdate(AccountCrowdDeckRorazVO vo)
    {
        bRecvDeck = true;
        SlotsOf(vo).CopyTo(cDeck, 0);
    }

    /// <summary>
    /// Turns the numbered fields into an array by slot: voRoraz1 lands at index 0, voRoraz10 at 9.
    /// More entries than cDeck holds would make CopyTo throw.
    /// </summary>
    public static CRorazData?[] SlotsOf(AccountCrowdDeckRorazVO vo) => Array.ConvertAll<RorazVO, CRorazData?>(
        [
            vo.voRoraz1, vo.voRoraz2, vo.voRoraz3, vo.voRoraz4, vo.voRoraz5,
            vo.voRoraz6, vo.voRoraz7, vo.voRoraz8, vo.voRoraz9, vo.voRoraz10,
        ],
        CommonUtil.GetRorazInfo);
}
