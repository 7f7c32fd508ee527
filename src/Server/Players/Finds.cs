using Game;
using static Game.DeployVO;

namespace Server;

/// <summary>The player's zone in the field, when they entered it, and when they last reset its finds.</summary>
[Stored("walk", IsExpendable = true)]
sealed class Walk
{
    public int X = -1, Y = -1;
    public bool IsPrivate;
    public DateTime Entered, Reset;

    /// <summary>The Kolva paid for a visit to a distant zone, refunded unless the player gets there.</summary>
    public int Fare;

    /// <summary>The day on which the player last caught a unique guest.</summary>
    public DateTime MetUnique;

    /// <summary>The zone's rare monster, as last sent to the client; null if none. It stays after midnight.</summary>
    public DeployVO? Guest;
}

[Stored("field-day")]
sealed class FieldDay : Daily
{
    /// <summary>The ids of all markers that were used up today: caught, opened or chased away.</summary>
    public List<string> Taken = [];
    /// <summary>The number of boxes and traps opened today, by type of marker.</summary>
    public Dictionary<int, int> Opened = [];
    public int Catches, Boxes, Trees;
    /// <summary>The missions that the client was told are done, as flags.</summary>
    public int Told;
    public bool IsPaid;
}

/// <summary>
/// What a player can find in the field today. The client places most markers itself, so the server checks each claim
/// by the same rules: zone, type and monster must fit, each id counts once, and boxes have a daily limit.
/// </summary>
sealed class Finds(Player player)
{
    const int MaxIdLength = 40;

    static readonly Dictionary<eType, SystemValue> dailyLimits = new()
    {
        [eType.Trap] = SystemValues.TrapsADay, [eType.ItemHeart] = SystemValues.HeartBoxesADay,
        [eType.ItemRecovery] = SystemValues.WaterBoxesADay,
    };

    readonly FieldDay day = player.EditDaily<FieldDay>();
    readonly Walk walk = player.Edit<Walk>();

    public void Enter(int x, int y, bool isPrivate)
    {
        if ((x, y) != (walk.X, walk.Y)) walk.Entered = player.Now;
        walk.Fare = 0;
        walk.X = x;
        walk.Y = y;
        walk.IsPrivate = isPrivate;
    }

    /// <summary>
    /// Returns the rare monster that is in the zone today, unless the player has caught it. It is a unique one, unless
    /// the player has caught one of those within a week, in any zone.
    /// </summary>
    public List<DeployVO> Guests()
    {
        int date = (player.Today - DateTime.UnixEpoch).Days;
        var random = new Random(unchecked((walk.X * 32771 + walk.Y) * 1009 + date));
        int group = HasMetUnique ? SystemValues.OtherGuestGroup : SystemValues.GuestGroup;
        var guest = Scatter.Make($"{walk.X}.{walk.Y}.{date}", eType.Roraz, Scatter.Group(group), (walk.X, walk.Y), random);
        walk.Guest = guest is null || day.Taken.Contains(guest.uuid) ? null : guest;
        return walk.Guest is { } shown ? [shown] : [];
    }

    bool HasMetUnique => player.Today < walk.MetUnique.AddDays(7) && !player.IsFarAhead(walk.MetUnique);

    /// <summary>Returns how many boxes and traps can still be opened today, by type number of the rules.</summary>
    public List<DeployInfoVO> Left() =>
        [.. dailyLimits.Keys.Select(
            kind => new DeployInfoVO { deploy_type = (int)kind + 1, deploy_count = Left(kind) })];

    int Left(eType kind) =>
        dailyLimits.TryGetValue(kind, out var most)
            ? Math.Max(0, most - day.Opened.GetValueOrDefault((int)kind))
            : int.MaxValue;

    /// <summary>Returns a claimed marker with its real values, or refuses if it cannot exist.</summary>
    public DeployVO Check(DeployVO? claimed, params eType[] kinds)
    {
        if (claimed is not { uuid.Length: > 0 and <= MaxIdLength } || !kinds.Contains(claimed.type))
            throw new RefusedException(eResult.Failed);
        var place = new Coordinates(claimed.latitude, claimed.longitude);
        bool isHere = place.IsOnEarth && LocationManager.ZoneOf(place) == (walk.X, walk.Y);
        RefusedException.ThrowIf(!isHere || day.Taken.Contains(claimed.uuid) || Left(claimed.type) == 0,
            eResult.NotExist);
        bool isGuest = claimed.type == eType.Roraz && walk.Guest is { } guest
            && (guest.uuid, guest.deploy_key) == (claimed.uuid, claimed.deploy_key);
        RefusedException.ThrowIf(!isGuest
            && !Scatter.Rules(walk.IsPrivate).Any(rule =>
                Scatter.KindOf(rule) == claimed.type && Scatter.Choices(rule).Contains(claimed.deploy_key)),
            eResult.NotExist);
        return Scatter.Rated(claimed);
    }

    public void Take(DeployVO marker)
    {
        if (marker.uuid == walk.Guest?.uuid)
        {
            walk.Guest = null;
            if (Scatter.Group(SystemValues.GuestGroup).Contains(marker.deploy_key)) walk.MetUnique = player.Today;
        }
        day.Taken.Add(marker.uuid);
        if (dailyLimits.ContainsKey(marker.type))
            day.Opened[(int)marker.type] = day.Opened.GetValueOrDefault((int)marker.type) + 1;
    }
}
