using Engine;

namespace Game;

/// <summary>A player's card: the summoner, their standing and their deck.</summary>
public class DeckInfoSlot : Component
{
    [Text] const int Territory = 81144, RankIn = 7024;
    const int Slots = 4;

    [Linked] Standee m_Character = null!;
    [Linked] Sprite m_sprPlate = null!, m_sprGrade = null!;
    [Linked] Label m_txtNickname = null!, m_txtAbsRanking = null!, m_txtBrakkaRanking = null!;
    [Linked] Node m_goReward = null!, m_goAbsRanking = null!, m_goBrakkaRanking = null!;
    [Linked] Amount m_Coin = null!, m_Mana = null!;
    [Linked] Layout m_DeckSlots = null!;

    /// <param name="nDeckIndex">In the pond, the last slot that is open.</param>
    /// <param name="bCallback">A tap on a monster shows it closer.</param>
    /// <param name="isLandDiri">The land's keeper is no player, so there are no ranks to compare.</param>
    public void SetUserDeckInfo(CUserAccount cUser, int nDeckIndex, bool bCallback, ERorazDeckType eType = ERorazDeckType.MAX, bool isLandDiri = false)
    {
        ShowPlayer(cUser, "ribbon-red", eType, isLandDiri);
        m_Coin.Show(EGoodsType.Coin, cUser.nGetCoin);
        m_Mana.Show(EGoodsType.ManaPiece, cUser.nGetManaPiece);
        ShowReward(cUser.nGetCoin > 0 || cUser.nGetManaPiece > 0);
        ShowDeck(cUser.listRoraz, nDeckIndex, bCallback);
    }

    public void SetMyDeckInfo(ERorazDeckType eType, int nDeckIndex, bool bCallback, bool isLandDiri = false)
    {
        var data = DataManager.Instance;
        ShowPlayer(data.GetAccount(), "ribbon-blue", eType, isLandDiri);
        ShowReward(false);
        var deck = eType == ERorazDeckType.Attack ? data.GetBrakkaDeck() : data.GetDeck(eType, nDeckIndex);
        ShowDeck(deck?.Slots ?? [], nDeckIndex, bCallback);
    }

    public void ShowReward(bool bShow) => m_goReward.SetActive(bShow);
    public void SetHideGrade() => m_sprGrade.Image = "";

    void ShowPlayer(CAccount cAccount, string strPlate, ERorazDeckType eType, bool isLandDiri)
    {
        bool bForLand = eType == ERorazDeckType.Attack;
        int nRank = bForLand ? 0 : cAccount.nAbsoluteRank;
        m_Character.Show(CommonUtil.GetModel(cAccount.ePlayerType));
        (m_sprPlate.Image, m_txtNickname.Text) = (strPlate, (cAccount.nLevel > 0 ? $"LV.{cAccount.nLevel} " : "") + cAccount.strNickname);
        m_sprGrade.Image = bForLand ? "" : cAccount.eAltarGrade.Emblem();
        m_goAbsRanking.SetActive(nRank != 0);
        m_txtAbsRanking.Text = AltarRules.AbsoluteTitle(nRank);
        CommonUtil.ChangeAbsoluteRankTextColor(m_txtAbsRanking, nRank);
        m_goBrakkaRanking.SetActive(bForLand && !isLandDiri && cAccount.nBrakkaKingRank > 0);
        m_txtBrakkaRanking.Text = CommonUtil.Format(RankIn, TableManager.GetString(Territory), cAccount.nBrakkaKingRank);
    }

    void ShowDeck(IReadOnlyList<CRorazData?> slots, int nDeckIndex, bool bCallback)
    {
        bool bInPond = UIManager.Instance.m_eCurrBattleType == EBattleType.PondMoon;
        m_DeckSlots.Fill(Enumerable.Range(0, Slots), (RorazSlot tile, int nSlot) =>
        {
            if (slots.ElementAtOrDefault(nSlot) is { m_nKey: not 0 } roraz) tile.SetData(roraz, bCallback ? () => LookAt(roraz) : null);
            else if (bInPond && nSlot > nDeckIndex) tile.SetClosed();
            else tile.SetEmpty();
        });
    }

    static void LookAt(CRorazData roraz) => UIPopupRorazInfo.Open(roraz, bHideButton: true);
}
