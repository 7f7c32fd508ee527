using Game;

namespace Server;

/// <summary>An area at a given time, as a player finds it: stored, or from the <see cref="LandGenerator"/>.</summary>
sealed partial class Land
{
    readonly Player viewer;
    readonly LandGenerator generator;
    Plot plot;

    public AreaTile Tile { get; }

    public Land(Player viewer, AreaTile tile)
        : this(viewer, tile, new(viewer), viewer.World.Read<Plot>(DocumentOwner(tile))) { }

    public Land(Player viewer, int x, int y) : this(viewer, AreaTile.Of(x, y)) { }

    Land(Player viewer, AreaTile tile, LandGenerator generator, Plot? stored)
    {
        this.viewer = viewer;
        this.generator = generator;
        Tile = tile;
        if (stored != null && viewer.Now < stored.Lapses)
        {
            plot = stored;
            return;
        }
        plot = generator.Generate(tile);
        if (stored == null) return;
        plot.Made = stored.Made;
        if (plot.IsPublic) return;
        // players have paid for their buildings, so these stay when the area is regenerated
        plot.Things.AddRange(stored.Things.Where(thing => thing.Kind == Thing.Building
            && viewer.Find(thing.Owner) is Player));
    }

    /// <summary>Returns the area that a player has entered. The first one becomes their home.</summary>
    public static Land Visit(Player viewer, AreaTile tile)
    {
        TrySetHome(viewer, tile);
        return new(viewer, tile);
    }

    /// <summary>Returns the area if the player is there (the client has loaded it last), otherwise refuses.</summary>
    public static Land AtPlayer(Player viewer, AreaTile tile) =>
        viewer.Read<Walk>() is var walk && tile == new AreaTile(walk.X, walk.Y)
            ? new(viewer, tile)
            : throw new RefusedException(eResult.NotExist);

    public static Land OfThing(Player viewer, long thing) => new(viewer, Thing.TileOf(thing));

    /// <summary>
    /// Returns a rectangle of areas, for reading only. It may extend beyond the date line, and is cut off at the
    /// poles.
    /// </summary>
    public static IEnumerable<Land> Block(Player viewer, int west, int north, int east, int south)
    {
        var generator = new LandGenerator(viewer, skipTerrain: true);
        var stored = viewer.World.Owners<Plot>();
        for (int y = Math.Max(north, 0); y <= Math.Min(south, AreaTile.TilesPerSide - 1); y++)
            for (int x = west; x <= east; x++)
            {
                var tile = new AreaTile(x & AreaTile.TilesPerSide - 1, y);
                yield return new(viewer, tile, generator,
                    stored.Contains(DocumentOwner(tile)) ? viewer.World.ReadOrBlank<Plot>(DocumentOwner(tile)) : null);
            }
    }

    /// <summary>The areas that a player owns.</summary>
    public static List<Land> Of(Player owner) =>
        owner.Read<Holdings>().Held.ConvertAll(tile => new Land(owner, tile));

    /// <summary>
    /// Corrects times that were stored while the clock was ahead, so that tax and Kolva grow again from now on, and
    /// the danger of losing land does not last longer than usual.
    /// </summary>
    public static void CorrectTimes(Player player)
    {
        foreach (var tile in player.Read<Holdings>().Held.Concat(player.Read<Holdings>().Joined))
        {
            var land = new Land(player, tile);
            if (land.Things.Any(thing => thing.Harvested > player.Now || thing.Taxed > player.Now))
                foreach (var thing in land.Edit().Things)
                {
                    thing.Harvested = Player.Earlier(thing.Harvested, player.Now);
                    thing.Taxed = Player.Earlier(thing.Taxed, player.Now);
                }
            if (land.IsMine) land.CorrectDangerTime(player.Read<Visits>().Settled);
        }
    }

    /// <summary>How many areas each rival owns around the player's home.</summary>
    public static Dictionary<long, int> CountOwnedNear(Player player)
    {
        if (player.ReadOrBlank<Holdings>().Home is not var (x, y)) return [];
        int reach = SystemValues.HomeRadius;
        return Block(player, x - reach, y - reach, x + reach, y + reach).Where(land => land.Owner is Rival)
            .CountBy(land => land.Tenure.Holder).ToDictionary();
    }

    /// <summary>Makes a tile the player's home, unless they have one already or have no name yet.</summary>
    public static void TrySetHome(Player player, AreaTile tile)
    {
        if (!player.ProfileOrBlank.HasName || player.Read<Holdings>().Home != null) return;
        player.Edit<Holdings>().Home = tile;
    }

    /// <summary>The owner of an area's document: a negative number, which no account has.</summary>
    static long DocumentOwner(AreaTile tile) => -1L - tile.Number;

    public bool IsPublic => plot.IsPublic;

    /// <summary>For reading. Call <see cref="Edit"/> before you change this or one of the things.</summary>
    public Tenure Tenure => plot.Tenure;

    /// <summary>
    /// When the area is regenerated: at a midnight, or later if it is being fought for then.
    /// <see cref="DateTime.MaxValue"/> while a player owns it.
    /// </summary>
    public DateTime RegenerationTime => plot.Lapses;

    public IReadOnlyList<Thing> Things => plot.Things;
    public IPerson? Owner => viewer.Find(Tenure.Holder);
    public bool IsMine => Tenure.Holder == viewer.Sid;

    /// <summary>True while the winner over its guards has time to take it, and nobody else can challenge.</summary>
    public bool IsBeaten => Tenure.Winner != 0 && viewer.Now < Tenure.GuardEnd;

    /// <summary>
    /// True while a player has hidden the tree, so that nobody can challenge for the area. In earlier versions rivals
    /// hid theirs too, which no longer counts.
    /// </summary>
    public bool IsHidden => viewer.Now < Tenure.HiddenUntil && Owner is Player;

    public Thing? Find(long sid) => plot.Things.Find(thing => thing.Sid == sid);

    public Thing? TreeOf(long player) => plot.Things.Find(thing => thing.Kind == Thing.Tree && thing.Owner == player);

    /// <summary>
    /// Call this before any change: the area is then saved with the operation. If it was regenerated since it was last
    /// stored, players first get what was ripe on their trees, which are gone.
    /// </summary>
    public Land Edit()
    {
        var stored = viewer.World.Edit<Plot>(DocumentOwner(Tile));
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

    /// <summary>Like <see cref="Edit"/>, and keeps the area from being regenerated for at least this long.</summary>
    public void DelayRegeneration(TimeSpan time)
    {
        Edit();
        if (plot.Lapses < viewer.Now + time) plot.Lapses = viewer.Now + time;
    }

    /// <summary>Like <see cref="Edit"/>, but refuses anybody except the owner.</summary>
    public Land EditAsOwner() => IsMine ? Edit() : throw new RefusedException(eResult.KingNotPermission);

    /// <summary>Adds a tree or building. Refuses if its cell is taken, or if the area is a square.</summary>
    public Thing AddThing(int kind, long owner, double lat, double lon)
    {
        RefusedException.ThrowIf(IsPublic || !IsFree(lat, lon), eResult.NotLocationObjectOrTree);
        return AddThingUnchecked(kind, owner, lat, lon);
    }

    Thing AddThingUnchecked(int kind, long owner, double lat, double lon)
    {
        Edit();
        var thing = new Thing { Sid = NextSid(), Kind = kind, Owner = owner, Lat = lat, Lon = lon };
        thing.Harvested = thing.Taxed = viewer.Now;
        plot.Things.Add(thing);
        return thing;
    }

    long NextSid() => Thing.SidOf(Tile, LandGenerator.GeneratedSerials + plot.Made++);

    public bool IsFree(double lat, double lon) =>
        plot.Things.TrueForAll(thing => AreaTile.CellAt(thing.Lat, thing.Lon) != AreaTile.CellAt(lat, lon));

    public void Remove(Thing thing) => Edit().plot.Things.Remove(thing);
}
