using Game;

namespace Server;

/// <summary>One tile of the map. Who holds it follows from where it lies; only what players did there is stored.</summary>
sealed class Land(Player viewer, int x, int y)
{
    const int Tiles = 1 << 16, Private = 2, Guarded = 1, Beaten = 3, HeldPercent = 60;

    /// <summary>How long the winner of a challenge has it to themselves.</summary>
    static readonly TimeSpan guardTime = TimeSpan.FromMinutes(10);

    [Stored("land")]
    sealed class Challenge
    {
        public long Winner;
        public DateTime Won;
    }

    readonly long tile = x is >= 0 and < Tiles && y is >= 0 and < Tiles ? (long)x * Tiles + y : throw new Refusal(eResult.NotExist);

    /// <summary>Lands own their documents under numbers below 0, where no account has one.</summary>
    long Owner => -1 - tile;

    /// <summary>Null for free land.</summary>
    public Rival? Holder
    {
        get
        {
            int chance = (int)(unchecked((ulong)(tile + 1) * 0x9E3779B97F4A7C15) >> 40);
            var rivals = viewer.Rivals.Settled;
            return chance % 100 < HeldPercent ? rivals[chance / 100 % rivals.Count] : null;
        }
    }

    /// <summary>The number of the holder's tree, far above those that are given out one by one; 0 for free land.</summary>
    public long Tree => Holder == null ? 0 : (1L << 48) + tile;

    /// <summary>Its guards have just been beaten: nobody can challenge them for now.</summary>
    public bool IsBeaten => viewer.World.Read<Challenge>(Owner) is { Winner: not 0 } challenge && viewer.Now < challenge.Won + guardTime;

    public void Win()
    {
        var challenge = viewer.World.Edit<Challenge>(Owner);
        (challenge.Winner, challenge.Won) = (viewer.Sid, viewer.Now);
    }

    public ZoneAreaVO Zone => new() { area_x = x, area_y = y, area_condition = Private };

    /// <summary>A beaten holder stays in the record, beside who may take their place.</summary>
    public KingAreaVO Area()
    {
        var area = new KingAreaVO { area_x = x, area_y = y, area_condition = Private };
        if (Holder is not { } holder) return area;
        (area.owner_account_sid, area.owner_tree_sid, area.owner_status) = (holder.Sid, Tree, Guarded);
        (area.owner_account_name, area.owner_account_level, area.owner_avatar_key) = (holder.Name, holder.Level, holder.Avatar);
        if (!IsBeaten) return area;
        var challenge = viewer.World.Read<Challenge>(Owner);
        (area.owner_status, area.next_owner_account_sid) = (Beaten, challenge.Winner);
        (area.guard_start_time, area.guard_end_time) = (Player.Text(challenge.Won), Player.Text(challenge.Won + guardTime));
        return area;
    }
}
