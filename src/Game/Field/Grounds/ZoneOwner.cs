namespace Game;

/// <summary>Who holds a zone. What nobody holds is Diri's.</summary>
/// <param name="Seat">The holder's tree or tower; 0 where there is none.</param>
/// <param name="Winner">Who has beaten the guards, and may take the zone until the guard time ends.</param>
public readonly record struct ZoneOwner(long Sid, string AccountName, bool IsPrivate, int Level, int Avatar, long Seat,
    long Winner, string GuardEnd)
{
    [Text] const int Diri = 108032530;

    public static ZoneOwner Here => BrakkaAttackContainer.Instance switch
    {
        { IsPrivateZone: true, kingFieldZoneInfo: { } land } => new(land.owner_account_sid, land.owner_account_name, true,
            land.owner_account_level, land.owner_avatar_key, land.owner_tree_sid, land.next_owner_account_sid,
            EndOf(land.owner_status, land.guard_end_time)),
        { IsPrivateZone: false, kingAreaJoin: { } square } => new(square.owner_account_sid, square.owner_account_name, false,
            square.owner_account_level, square.owner_avatar_key, square.deploy_sid, square.next_owner_account_sid,
            EndOf(square.owner_status, square.guard_end_time)),
        var zone => new(0, "", zone.IsPrivateZone, 0, 0, 0, 0, ""),
    };

    static string EndOf(int status, string end) => (EAreaStatus)status == EAreaStatus.OwnerChange ? end : "";

    public bool IsNobody => Sid <= 0;
    public bool IsMe => !IsNobody && Sid == DataManager.Instance.GetAccount().nSid;
    public string Name => IsNobody ? TableManager.GetString(Diri) : AccountName;

    /// <summary>What is left of the guard time.</summary>
    public int GuardSeconds => GuardEnd == "" ? 0 : Math.Max(0, CommonUtil.GetRemainTime(GuardEnd));

    /// <summary>The player has beaten Diri here, or the holder's guards, and time is left to plant.</summary>
    public bool IsMineToTake => GuardSeconds > 0
        ? Winner == DataManager.Instance.GetAccount().nSid
        : IsNobody && BrakkaAttackContainer.Instance.isDiriBattleWin;

    /// <summary>The model of what is fought for.</summary>
    public string SeatModel => IsPrivate ? Seat > 0 ? KolvaTree.Green : KolvaTree.Dark
        : Decorations.Model(BrakkaAttackContainer.Instance.Tower?.deploy_key ?? 0);
}
