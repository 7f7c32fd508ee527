using Game;
using static Game.DeployVO;

namespace Server;

/// <summary>The zone that the player last asked about, since when, and when they last had it scattered anew.</summary>
[Stored("walk", CanBeginAnew = true)]
sealed class Walk
{
    public int X = -1, Y = -1;
    public bool IsPrivate;
    public DateTime Entered, Reset;

    /// <summary>The Kolva for a visit to a far field that the player has not reached yet.</summary>
    public int Fare;

    /// <summary>The day on which a unique guest was last caught.</summary>
    public DateTime MetUnique;

    /// <summary>The guest that the player was shown there, until it is caught. It outstays its day.</summary>
    public DeployVO? Guest;
}

[Stored("field-day")]
sealed class FieldDay : Daily
{
    /// <summary>The ids of all markers that the player has caught, opened or chased away today.</summary>
    public List<string> Taken = [];
    /// <summary>Boxes and traps, by their kind.</summary>
    public Dictionary<int, int> Opened = [];
    public int Catches, Boxes, Trees;
    /// <summary>The missions of which the player has been told that they are done: the sum of their numbers.</summary>
    public int Told;
    public bool IsPaid;
}

/// <summary>
/// What a player can find in the field today. The client scatters most markers itself, so a claim is held against the rules
/// by which it does: that zone, that kind, that creature, each id once, and only so many boxes a day.
/// </summary>
sealed class Finds(Player player)
{
    const int LongestId = 40;

    static readonly Dictionary<eType, SystemValue> mostADay = new()
    {
        [eType.Trap] = SystemValues.TrapsADay, [eType.ItemHeart] = SystemValues.HeartBoxesADay,
        [eType.ItemRecovery] = SystemValues.WaterBoxesADay,
    };

    readonly FieldDay day = player.Daily<FieldDay>();
    readonly Walk walk = player.Own<Walk>();

    public void Enter(int x, int y, bool isPrivate)
    {
        if ((x, y) != (walk.X, walk.Y)) walk.Entered = player.Now;
        walk.Fare = 0;
        walk.X = x;
        walk.Y = y;
        walk.IsPrivate = isPrivate;
    }

    /// <summary>
    /// The rare creature that visits the zone today, unless the player has it. It is a unique one, unless the player has
    /// caught one within a week, wherever that was.
    /// </summary>
    public List<DeployVO> Guests()
    {
        int date = (player.Today - DateTime.UnixEpoch).Days;
        var chance = new Random(unchecked((walk.X * 32771 + walk.Y) * 1009 + date));
        int group = HasMetUnique ? SystemValues.OtherGuestGroup : SystemValues.GuestGroup;
        var guest = Scatter.Make($"{walk.X}.{walk.Y}.{date}", eType.Roraz, Scatter.Group(group), (walk.X, walk.Y), chance);
        walk.Guest = guest is null || day.Taken.Contains(guest.uuid) ? null : guest;
        return walk.Guest is { } shown ? [shown] : [];
    }

    bool HasMetUnique => player.Today < walk.MetUnique.AddDays(7) && !player.IsFarAhead(walk.MetUnique);

    /// <summary>How many boxes and traps are left, by the kinds of the rules.</summary>
    public List<DeployInfoVO> Left() =>
        [.. mostADay.Keys.Select(kind => new DeployInfoVO { deploy_type = (int)kind + 1, deploy_count = Left(kind) })];

    int Left(eType kind) =>
        mostADay.TryGetValue(kind, out var most)
            ? Math.Max(0, most - day.Opened.GetValueOrDefault((int)kind))
            : int.MaxValue;

    /// <summary>The marker with its true values, if there can be such a one.</summary>
    public DeployVO Check(DeployVO? claimed, params eType[] kinds)
    {
        if (claimed is not { uuid.Length: > 0 and <= LongestId } || !kinds.Contains(claimed.type)) throw new Refusal(eResult.Failed);
        var place = new Coordinates(claimed.latitude, claimed.longitude);
        bool isHere = place.IsOnEarth && LocationManager.ZoneOf(place) == (walk.X, walk.Y);
        Refusal.If(!isHere || day.Taken.Contains(claimed.uuid) || Left(claimed.type) == 0, eResult.NotExist);
        bool isGuest = claimed.type == eType.Roraz && walk.Guest is { } guest
            && (guest.uuid, guest.deploy_key) == (claimed.uuid, claimed.deploy_key);
        Refusal.If(!isGuest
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
        if (mostADay.ContainsKey(marker.type)) day.Opened[(int)marker.type] = day.Opened.GetValueOrDefault((int)marker.type) + 1;
    }
}
