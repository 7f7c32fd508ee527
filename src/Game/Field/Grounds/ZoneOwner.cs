namespace Game;

/// <summary>The holder of a zone. Zones without one belong to Diri.</summary>
/// <param name="Sid">Account sid of the holder; 0 if there is none.</param>
/// <param name="Seat">Sid of the holder's tree or tower; 0 if there is none.</param>
/// <param name="Winner">Sid of the player who has beaten the guards, and can take the zone until GuardEnd.</param>
/// <param name="GuardEnd">Server time; "" if the guards have not been beaten.</param>
public readonly record struct ZoneOwner(long Sid, string AccountName, bool IsPrivate, int Level, int Avatar, long Seat,
    long Winner, string GuardEnd)
{
    [Text] const int Diri = 108032530;

    public static ZoneOwner Here => BrakkaAttackContainer.Instance switch
    {
        { IsPrivateZone: true, kingFieldZoneInfo: { } land } => new(
            land.owner_account_sid, land.owner_account_name, true, land.owner_account_level, land.owner_avatar_key,
            land.owner_tree_sid, land.next_owner_account_sid, EndOf(land.owner_status, land.guard_end_time)),
        { IsPrivateZone: false, kingAreaJoin: { } square } => new(
            square.owner_account_sid, square.owner_account_name, false, square.owner_account_level,
            square.owner_avatar_key, square.deploy_sid, square.next_owner_account_sid,
            EndOf(square.owner_status, square.guard_end_time)),
        var zone => new(0, "", zone.IsPrivateZone, 0, 0, 0, 0, ""),
    };

    static string EndOf(int status, string end) => (EAreaStatus)status == EAreaStatus.OwnerChange ? end : "";

    public bool IsNobody => Sid <= 0;
    public bool IsMe => !IsNobody && Sid == DataManager.Instance.GetAccount().nSid;
    public string Name => IsNobody ? TableManager.GetString(Diri) : AccountName;

    /// <summary>Seconds for which the winner can still take the zone; 0 if its guards have not been beaten.</summary>
    public int GuardSeconds => GuardEnd == "" ? 0 : Math.Max(0, CommonUtil.GetRemainTime(GuardEnd));

    /// <summary>True if the player has beaten the guards or Diri here, and can still take the zone.</summary>
    public bool IsMineToTake => GuardSeconds > 0
        ? Winner == DataManager.Instance.GetAccount().nSid
        : IsNobody && BrakkaAttackContainer.Instance.isDiriBattleWin;

    /// <summary>The model of the tree or tower that the zone is fought for.</summary>
    public string SeatModel => IsPrivate ? Seat > 0 ? KolvaTree.Green : KolvaTree.Dark
        : Decorations.Model(BrakkaAttackContainer.Instance.Tower?.deploy_key ?? 0);
}
