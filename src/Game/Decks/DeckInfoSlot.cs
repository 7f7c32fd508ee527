using Engine;

namespace Game;

/// <summary>A card with a player's summoner, ranks and deck.</summary>
public class DeckInfoSlot : Component
{
    [Text] const int Territory = 81144, RankIn = 7024;
    const int SlotCount = 4;

    [Linked] Standee m_Character = null!;
    [Linked] Sprite m_sprPlate = null!, m_sprGrade = null!;
    [Linked] Label m_txtNickname = null!, m_txtAbsRanking = null!, m_txtBrakkaRanking = null!;
    [Linked] Node m_goReward = null!, m_goAbsRanking = null!, m_goBrakkaRanking = null!;
    [Linked] Amount m_Coin = null!, m_Mana = null!, m_Power = null!;
    [Linked] Layout m_DeckSlots = null!;

    /// <summary>Shows another player with their deck.</summary>
    /// <param name="deckIndex">Index of the deck in the pond, which decides how many slots are open.</param>
    /// <param name="showsDetails">True to show the deck's power, and to open a monster's page on a tap.</param>
    /// <param name="type">Attack for a battle in the field, which shows territory ranks. Others do not matter.</param>
    /// <param name="isLandDiri">True if Diri guards the land: territory ranks are hidden, as Diri has none.</param>
    public void SetUserDeckInfo(CUserAccount user, int deckIndex, bool showsDetails,
        ERorazDeckType type = ERorazDeckType.MAX, bool isLandDiri = false)
    {
        ShowPlayer(user, "ribbon-red", type, isLandDiri);
        m_Coin.Show(EGoodsType.Coin, AltarRules.Winnings(user));
        m_Mana.Show(EGoodsType.ManaPiece, user.nGetManaPiece);
        ShowReward(user.nGetCoin > 0 || user.nGetManaPiece > 0);
        ShowDeck(user.listRoraz, deckIndex, showsDetails);
    }

    /// <summary>Shows the player with their own deck of the given type and index.</summary>
    public void SetMyDeckInfo(ERorazDeckType type, int deckIndex, bool showsDetails, bool isLandDiri = false)
    {
        var data = DataManager.Instance;
        ShowPlayer(data.GetAccount(), "ribbon-blue", type, isLandDiri);
        ShowReward(false);
        var deck = type == ERorazDeckType.Attack ? data.GetBrakkaDeck() : data.GetDeck(type, deckIndex);
        ShowDeck(deck?.Slots ?? [], deckIndex, showsDetails);
    }

    public void ShowReward(bool show) => m_goReward.SetActive(show);
    public void SetHideGrade() => m_sprGrade.Image = "";

    void ShowPlayer(CAccount account, string plate, ERorazDeckType type, bool isLandDiri)
    {
        bool isFieldBattle = type == ERorazDeckType.Attack;
        int rank = isFieldBattle ? 0 : account.nAbsoluteRank;
        m_Character.Show(CommonUtil.GetModel(account.ePlayerType));
        m_sprPlate.Image = plate;
        m_txtNickname.Text = (account.nLevel > 0 ? $"{NumberFormat.Level(account.nLevel)} " : "")
            + account.strNickname;
        m_sprGrade.Image = isFieldBattle ? "" : account.eAltarGrade.Emblem();
        m_goAbsRanking.SetActive(rank != 0);
        m_txtAbsRanking.Text = AltarRules.AbsoluteTitle(rank);
        CommonUtil.ChangeAbsoluteRankTextColor(m_txtAbsRanking, rank);
        m_goBrakkaRanking.SetActive(isFieldBattle && !isLandDiri && account.nBrakkaKingRank > 0);
        m_txtBrakkaRanking.Text =
            CommonUtil.Format(RankIn, TableManager.GetString(Territory), account.nBrakkaKingRank);
    }

    void ShowDeck(IReadOnlyList<CRorazData?> slots, int deckIndex, bool showsDetails)
    {
        m_Power.Show("icon-sword", $"{slots.Sum(static roraz => roraz?.m_nCombatPoint ?? 0):N0}");
        m_Power.Node.SetActive(showsDetails);
        bool inPond = UIManager.Instance.m_eCurrBattleType == EBattleType.PondMoon;
        int openSlots = inPond ? deckIndex + 1 : SlotCount; // the pond's first deck has one slot, the second two, …
        m_DeckSlots.Fill(Enumerable.Range(0, SlotCount), (RorazSlot tile, int slot) =>
        {
            if (slots.ElementAtOrDefault(slot) is { m_nKey: not 0 } roraz)
                tile.SetData(roraz, showsDetails ? () => ShowDetails(roraz) : null);
            else if (slot >= openSlots) tile.SetClosed();
            else tile.SetEmpty();
        });
    }

    static void ShowDetails(CRorazData roraz) => UIPopupRorazInfo.Open(roraz, hideButton: true);
}
