using Game;

namespace Server;

/// <summary>One area as a player finds it now.</summary>
sealed partial class Land
{
    readonly Player viewer;
    readonly Natives natives;
    Plot plot;

    public AreaTile Tile { get; }

    public Land(Player viewer, AreaTile tile) : this(viewer, tile, new(viewer), viewer.World.Read<Plot>(OwnerOf(tile))) { }

    public Land(Player viewer, int x, int y) : this(viewer, AreaTile.Of(x, y)) { }

    Land(Player viewer, AreaTile tile, Natives natives, Plot? stored)
    {
        this.viewer = viewer;
        this.natives = natives;
        Tile = tile;
        if (stored != null && viewer.Now < stored.Lapses)
        {
            plot = stored;
            return;
        }
        plot = natives.Draw(tile);
        if (stored == null) return;
        plot.Made = stored.Made;
        if (plot.IsPublic) return;
        // what people have paid for outlasts a draw
        plot.Things.AddRange(stored.Things.Where(thing => thing.Kind == Thing.Building && viewer.Find(thing.Owner) is Player));
    }

    /// <summary>The area in which the player stands. The first one is their home.</summary>
    public static Land Visit(Player viewer, AreaTile tile)
    {
        Arrive(viewer, tile);
        return new(viewer, tile);
    }

    /// <summary>For what is only done on the spot: the area must be the one that the field has last listed for the player.</summary>
    public static Land Underfoot(Player viewer, AreaTile tile) =>
        viewer.Read<Walk>() is var walk && tile == new AreaTile(walk.X, walk.Y) ? new(viewer, tile) : throw new Refusal(eResult.NotExist);

    /// <summary>The area in which a thing stands.</summary>
    public static Land Around(Player viewer, long thing) => new(viewer, Thing.TileOf(thing));

    /// <summary>The areas of a block, only to be listed. It may reach over the date line, and ends at the poles.</summary>
    public static IEnumerable<Land> Block(Player viewer, int west, int north, int east, int south)
    {
        var natives = new Natives(viewer, isFromAfar: true);
        var stored = viewer.World.Owners<Plot>();
        for (int y = Math.Max(north, 0); y <= Math.Min(south, AreaTile.Across - 1); y++)
            for (int x = west; x <= east; x++)
            {
                var tile = new AreaTile(x & AreaTile.Across - 1, y);
                yield return new(viewer, tile, natives, stored.Contains(OwnerOf(tile)) ? viewer.World.Glance<Plot>(OwnerOf(tile)) : null);
            }
    }

    /// <summary>The areas that a player holds.</summary>
    public static List<Land> Of(Player holder) => holder.Read<Holdings>().Held.ConvertAll(tile => new Land(holder, tile));

    /// <summary>
    /// Has tax and fruit grow again that were last taken by a clock that was ahead, and a danger that began by it last
    /// no longer than others.
    /// </summary>
    public static void GrowFromNow(Player player)
    {
        foreach (var tile in player.Read<Holdings>().Held.Concat(player.Read<Holdings>().Joined))
        {
            var land = new Land(player, tile);
            if (land.Things.Any(thing => thing.Harvested > player.Now || thing.Taxed > player.Now))
                foreach (var thing in land.Change().Things)
                {
                    thing.Harvested = Player.Earlier(thing.Harvested, player.Now);
                    thing.Taxed = Player.Earlier(thing.Taxed, player.Now);
                }
            if (land.IsMine) land.MoveDanger(player.Read<Visits>().Settled);
        }
    }

    /// <summary>How many areas each rival holds around the player's home.</summary>
    public static Dictionary<long, int> HeldNear(Player player)
    {
        if (player.Glance<Holdings>().Home is not var (x, y)) return [];
        int reach = SystemValues.HomeReach;
        return Block(player, x - reach, y - reach, x + reach, y + reach).Where(land => land.Holder is Rival)
            .CountBy(land => land.Tenure.Holder).ToDictionary();
    }

    /// <summary>Makes a tile the player's home, unless they have one. Who has no name yet is only passing through.</summary>
    public static void Arrive(Player player, AreaTile tile)
    {
        if (!player.Card.HasName || player.Read<Holdings>().Home != null) return;
        player.Own<Holdings>().Home = tile;
    }

    /// <summary>Areas own their documents under numbers below 0, where no account has one.</summary>
    static long OwnerOf(AreaTile tile) => -1L - tile.Number;

    public bool IsPublic => plot.IsPublic;

    /// <summary>To look at; <see cref="Change"/> comes before any change of it or of a thing.</summary>
    public Tenure Tenure => plot.Tenure;

    /// <summary>When it is drawn anew: at some midnight, or a little later if it is being fought for.</summary>
    public DateTime Lapses => plot.Lapses;

    public IReadOnlyList<Thing> Things => plot.Things;
    public IPerson? Holder => viewer.Find(Tenure.Holder);
    public bool IsMine => Tenure.Holder == viewer.Sid;

    /// <summary>Its guards have just been beaten: nobody can challenge them for now.</summary>
    public bool IsBeaten => Tenure.Winner != 0 && viewer.Now < Tenure.GuardEnd;

    /// <summary>Nobody can challenge for its tree. Rivals, who once hid theirs too, no longer do.</summary>
    public bool IsHidden => viewer.Now < Tenure.HiddenUntil && Holder is Player;

    public Thing? Find(long sid) => plot.Things.Find(thing => thing.Sid == sid);

    public Thing? TreeOf(long player) => plot.Things.Find(thing => thing.Kind == Thing.Tree && thing.Owner == player);

    /// <summary>
    /// Has the area stored as it will stand after the operation. If it has been drawn anew since it was stored, people
    /// get what was ripe by then on the trees that are gone.
    /// </summary>
    public Land Change()
    {
        var stored = viewer.World.Edit<Plot>(OwnerOf(Tile));
        if (stored.Lapses <= viewer.Now)
            foreach (var tree in stored.Things.Where(thing => thing.Kind == Thing.Tree))
                if (viewer.Find(tree.Owner) is Player owner)
                    new Land(owner.At(stored.Lapses.AddTicks(-1)), Tile).Harvest();
        stored.Lapses = plot.Lapses;
        stored.IsPublic = plot.IsPublic;
        stored.Tenure = plot.Tenure;
        stored.Things = plot.Things;
        stored.Made = plot.Made;
        plot = stored;
        return this;
    }

    /// <summary>The same, and the area is not drawn anew before that time has passed.</summary>
    public void StayFor(TimeSpan time)
    {
        Change();
        if (plot.Lapses < viewer.Now + time) plot.Lapses = viewer.Now + time;
    }

    /// <summary>Has the area stored for what only its holder may do.</summary>
    public Land AsHolder() => IsMine ? Change() : throw new Refusal(eResult.KingNotPermission);

    /// <summary>Sets a thing up in a cell of its own.</summary>
    public Thing SetUp(int kind, long owner, double lat, double lon)
    {
        Refusal.If(IsPublic || !IsFree(lat, lon), eResult.NotLocationObjectOrTree);
        return Place(kind, owner, lat, lon);
    }

    Thing Place(int kind, long owner, double lat, double lon)
    {
        Change();
        var thing = new Thing { Sid = NextSid(), Kind = kind, Owner = owner, Lat = lat, Lon = lon };
        thing.Harvested = thing.Taxed = viewer.Now;
        plot.Things.Add(thing);
        return thing;
    }

    long NextSid() => Thing.SidOf(Tile, Natives.Serials + plot.Made++);

    public bool IsFree(double lat, double lon) =>
        plot.Things.TrueForAll(thing => AreaTile.CellAt(thing.Lat, thing.Lon) != AreaTile.CellAt(lat, lon));

    public void Remove(Thing thing) => Change().plot.Things.Remove(thing);
}
