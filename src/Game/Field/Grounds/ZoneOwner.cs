namespace Game;

/// <summary>The owner of a zone. Zones without one belong to Diri.</summary>
/// <param name="Sid">Account sid of the owner; 0 if there is none.</param>
/// <param name="Seat">Sid of the owner's tree or tower; 0 if there is none.</param>
/// <param name="Winner">Sid of the player who has beaten the owner's guards, and can take the zone for a time.</param>
/// <param name="TakeoverEnd">
/// Server time until which the winner can take the zone; "" if the guards have not been beaten.
/// </param>
public readonly record struct ZoneOwner(long Sid, string AccountName, bool IsPrivate, int Level, int Avatar, long Seat,
    long Winner, string TakeoverEnd)
{
    [Text] const int Diri = 108032530;

    /// <summary>The owner of the zone that the player is in.</summary>
    public static ZoneOwner Here => BrakkaAttackContainer.Instance switch
    {
        { IsPrivateZone: true, kingFieldZoneInfo: { } area } => new(
            area.owner_account_sid, area.owner_account_name, true, area.owner_account_level, area.owner_avatar_key,
            area.owner_tree_sid, area.next_owner_account_sid, TakeoverEndOf(area.owner_status, area.guard_end_time)),
        { IsPrivateZone: false, kingAreaJoin: { } square } => new(
            square.owner_account_sid, square.owner_account_name, false, square.owner_account_level,
            square.owner_avatar_key, square.deploy_sid, square.next_owner_account_sid,
            TakeoverEndOf(square.owner_status, square.guard_end_time)),
        var zone => new(0, "", zone.IsPrivateZone, 0, 0, 0, 0, ""),
    };

    static string TakeoverEndOf(int areaStatus, string guardEndTime) =>
        (EAreaStatus)areaStatus == EAreaStatus.OwnerChange ? guardEndTime : "";

    public bool IsNobody => Sid <= 0;
    public bool IsMe => !IsNobody && Sid == DataManager.Instance.GetAccount().nSid;
    public string Name => IsNobody ? TableManager.GetString(Diri) : AccountName;

    /// <summary>Seconds for which the winner can still take the zone; 0 if its guards have not been beaten.</summary>
    public int TakeoverSeconds => TakeoverEnd == "" ? 0 : Math.Max(0, CommonUtil.GetRemainTime(TakeoverEnd));

    /// <summary>True if the player has beaten the owner's guards or Diri here, and can still take the zone.</summary>
    public bool IsMineToTake => TakeoverSeconds > 0
        ? Winner == DataManager.Instance.GetAccount().nSid
        : IsNobody && BrakkaAttackContainer.Instance.isDiriBattleWin;

    /// <summary>The model of the tree or tower that the zone is fought for.</summary>
    public string SeatModel
    {
        get
        {
            if (!IsPrivate) return Decorations.Model(BrakkaAttackContainer.Instance.Tower?.deploy_key ?? 0);
            return Seat > 0 ? KolvaTree.Green : KolvaTree.Dark;
        }
    }
}
