using Engine;
using Game.Country;

namespace Game;

/// <summary>
/// Shows an area that was picked on the map, and offers to go there: free if the player is there or owns it, otherwise
/// for Kolva.
/// </summary>
public class UIPopupBrakkaAreaMove : TerritoryPopup
{
    [Text] const int OthersLand = 81000, FreeLand = 81002, OthersSquare = 81048, FreeSquare = 81049, Earnings = 103001;
    [Text] const int ComeBackLater = 81033, WonLand = 81034, WonSquare = 81053;

    [Linked] Label m_txtAreaName = null!, m_txtMessage = null!;
    [Linked] AreaOwner owner = null!;
    /// <summary>The button for a free move. For a paid one, there is <see cref="GPS_Off"/>.</summary>
    [Linked] Node GPS_On = null!;
    [Linked] PriceButton GPS_Off = null!;

    Geo position;

    public void Open(ResKingAreaInfo info, Geo position, bool isHere)
    {
        var area = info.zoneArea.area_condition == (int)EAreaType.Private
            ? info.kingarea
            : AsArea(info.king_area_join);
        if (area is null) return;
        if (info.zoneArea.area_name != "") area.area_name = info.zoneArea.area_name;
        Open(area, position, isHere, info.accountAreaZoneObj.Exists(static one => one.hidden_flag == 1));
    }

    /// <param name="isHere">True if the player's real position is in the area.</param>
    /// <param name="isHidden">True if the tree is hidden, so that nobody can challenge for it now.</param>
    public void Open(KingAreaVO area, Geo position, bool isHere, bool isHidden = false)
    {
        this.position = position;
        bool isMine = AreaOwner.IsMine(area);
        bool hasOwner = area.owner_account_name != "";
        bool isBeaten = (EAreaStatus)area.owner_status == EAreaStatus.OwnerChange
            && CommonUtil.GetRemainTime(area.guard_end_time) > 0;
        bool isWon = isBeaten && area.next_owner_account_sid == m_DataManager.GetAccount().nSid;
        bool canFight = !isMine && !isBeaten && !isHidden;
        m_txtAreaName.Text = area.area_name;
        m_txtAreaName.MayCut = true;
        owner.Show(area);
        var (privateText, squareText) = isWon ? (WonLand, WonSquare)
            : !canFight ? (ComeBackLater, ComeBackLater)
            : hasOwner ? (OthersLand, OthersSquare) : (FreeLand, FreeSquare);
        m_txtMessage.Text = isMine
            ? CommonUtil.Format(Earnings, area.owner_today_coin_count, area.owner_coin_sum_count)
            : TableManager.GetString(area.area_condition == (int)EAreaType.Public ? squareText : privateText);
        if (canFight) m_txtMessage.Text += Challenge.DeckNote;
        GPS_On.SetActive(isHere || isMine);
        GPS_Off.Node.SetActive(!GPS_On.Active);
        GPS_Off.Show(EGoodsType.Kolva, SystemValues.FarVisitPrice);
        Show(true);
    }

    /// <summary>Copies the record of a square into that of an area.</summary>
    static KingAreaVO? AsArea(KingAreaJoinVO? square) => square is null ? null : new()
    {
        area_condition = (int)EAreaType.Public, area_name = square.area_name,
        owner_account_sid = square.owner_account_sid,
        owner_account_name = square.owner_account_name, owner_account_level = square.owner_account_level,
        owner_account_exp_value = square.owner_account_exp_value, owner_avatar_key = square.owner_avatar_key,
        owner_today_coin_count = square.owner_today_coin_count, owner_coin_sum_count = square.owner_coin_sum_count,
        owner_status = square.owner_status, next_owner_account_sid = square.next_owner_account_sid,
        guard_end_time = square.guard_end_time,
    };

    public void OnClickGPSOn() => Go(paid: false);
    public void OnClickGPSOff() => Go(paid: true);

    void Go(bool paid)
    {
        Show(false);
        Scene_GoogleMap.LeaveForField(NearestDryPosition(position), paid, visit: true);
    }

    /// <summary>Returns the position itself, or the nearest dry one in its area.</summary>
    static Geo NearestDryPosition(Geo position)
    {
        const int PointsPerSide = 8;
        if (Country.Terrain.IsDry(position)) return position;
        var area = MapCell.At(position);
        var origin = new WorldOrigin(position);
        return Enumerable.Range(0, PointsPerSide * PointsPerSide)
            .Select(i => Geo.OfTile(area.X + (i % PointsPerSide + 0.5) / PointsPerSide,
                area.Y + (i / PointsPerSide + 0.5) / PointsPerSide, area.Zoom))
            .OrderBy(candidate => origin.ToWorld(candidate).LengthSquared())
            .FirstOrDefault(Country.Terrain.IsDry, position);
    }
}
