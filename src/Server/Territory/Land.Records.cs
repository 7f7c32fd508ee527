/*
 * Describes one area, as its viewer sees it, in the records that the client reads. AreaRecord
 * gathers nearly everything about the tenure, and SquareRecord copies its result into another
 * type, so a value changed there changes in both. Describe picks between the two by IsPublic and
 * adds the things in the area. Names pass through NameOf, which depends on the viewer's language,
 * so two viewers can get different names for one tile. Localise works apart from any Land, on a
 * mail and its reader. No method here calls Edit: a record shows the plot as it is at the call, so
 * make changes first.
 */
using Game;
using Game.Country;

namespace Server;

// Converts an area to the records of the client's messages.
sealed partial class Land
{
    /// <summary>
    /// Looked up in each language to recognise a stored name, then in the reader's language to show
    /// it.
    /// </summary>
    [Text] const int LessonHill = 81264;

    public string Name => NameOf(Tile, Tenure.Name, viewer.World.Language);

    /// <summary>The name that the owner has given to the area, otherwise its own one in this language.</summary>
    static string NameOf(AreaTile tile, string chosen, Engine.Language language) =>
        chosen == "" ? PlaceName.OfArea(tile.X, tile.Y).In(language)
        : IsLessonHillName(chosen) ? TableManager.GetString(LessonHill, language)
        : chosen;

    /// <summary>
    /// True for the name of the hill that earlier lessons gave away. The owner has not chosen it, so it is translated
    /// like the name of any other place.
    /// </summary>
    static bool IsLessonHillName(string name) =>
        Enum.GetValues<Engine.Language>().Any(language => name == TableManager.GetString(LessonHill, language));

    /// <summary>Returns a mail with the names of places and rivals in the language of its reader.</summary>
    public static AccountMailboxVO Localise(Player reader, AccountMailboxVO mail)
    {
        // Null for a sender who is not found or is a player, in which case the stored account name
        // stays.
        var sender = reader.Find(mail.Sender) as Rival;
        // Here the caller gets the same object back, not a copy.
        if (mail.Area == 0 && sender is null) return mail;
        // Writing and reading the mail as JSON makes a separate copy, so the translated names do
        // not get into the mail that was passed in.
        var copy = Json.Read<AccountMailboxVO>(Json.Write(mail));
        if (sender is not null) copy.account_name = sender.Name;
        // Starts from the name stored in the mail, not from the area's present one, so a later
        // renaming does not show in old mail.
        if (mail.Area != 0)
            copy.king_area_name = NameOf(Thing.TileOf(mail.Area), mail.king_area_name, reader.World.Language);
        return copy;
    }

    int Condition => (int)(IsPublic ? EAreaType.Public : EAreaType.Private);

    public ZoneAreaVO ZoneRecord =>
        new() { area_x = Tile.X, area_y = Tile.Y, area_condition = Condition, area_name = Name };

    /// <summary>Fills the reply about the area in which the player is.</summary>
    public void Describe(ResAttackGetList reply)
    {
        reply.area_condition = Condition;
        reply.area_name = Name;
        reply.accountAreaZoneObj = ThingRecords();
        reply.userRoraz = DirisTeam();
        // Either the two square records are filled or kingArea is, never both.
        if (IsPublic)
        {
            reply.king_area_join = SquareRecord();
            reply.king_area_join_detail = SquareTiles();
        }
        else reply.kingArea = AreaRecord();
    }

    /// <summary>
    /// The record of the area. If the guards are beaten, it has both the owner and the winner who may take the area.
    /// Free land has no owner.
    /// </summary>
    public KingAreaVO AreaRecord()
    {
        var area = new KingAreaVO { area_x = Tile.X, area_y = Tile.Y, area_condition = Condition, area_name = Name };
        // This comes before the check for an owner, so a winner is reported even if the land has
        // none. The guard times are only filled in here.
        if (IsBeaten)
        {
            area.owner_status = (int)EAreaStatus.OwnerChange;
            area.next_owner_account_sid = Tenure.Winner;
            // If the winner cannot be found, the sid is still sent, with a blank name.
            area.next_owner_account_name = viewer.Find(Tenure.Winner)?.Name ?? "";
            area.guard_start_time = Player.FormatTime(Tenure.GuardStart);
            area.guard_end_time = Player.FormatTime(Tenure.GuardEnd);
        }
        // Without an owner, all fields below keep their defaults, and so does the status unless it
        // was set above.
        if (Owner is not { } owner) return area;
        // Whoever sets a holder must also set the seat to a thing in the plot, otherwise the next
        // lines throw.
        var seat = Find(Tenure.Seat)!;
        area.owner_account_sid = owner.Sid;
        area.owner_account_name = owner.Name;
        area.owner_avatar_key = owner.Avatar;
        area.owner_account_level = owner.Level;
        // Anyone who is not a Player must be a Rival, so a third kind of IPerson would fail at
        // this cast.
        area.owner_account_exp_value = (owner as Player)?.ProfileOrBlank.Exp ?? ((Rival)owner).Exp;
        area.owner_tree_sid = seat.Sid;
        area.owner_deck_index = Tenure.DeckIndex;
        area.guard_count = Tenure.Defences;
        area.use_family = Tenure.AllowsFamily;
        area.zonename_change_count = Tenure.Renames;
        area.reg_date = Player.FormatTime(Tenure.Since);
        // Counts the seat only, while the coins below include the family: with 300 from the seat
        // and 50 from each of two family trees, the coin sum is 400.
        area.owner_harvest_count = area.owner_kolva_sum_count = seat.Earned.Kolva;
        area.owner_coin_sum_count = TaxSources.Sum(thing => thing.Earned.Coins);
        area.owner_today_coin_count = TaxSources.Sum(thing => thing.Earned.CoinsOn(viewer.Today));
        // Tax not yet collected is shown to the owner alone.
        area.owner_coin_count = IsMine ? Tax : 0;
        // Concerns the viewer's own tree, not the owner's: 0 if they have none here or it is not
        // ripe.
        area.area_kolva_count = RipeKolva(TreeOf(viewer.Sid));
        // The condition keeps OwnerChange from being overwritten.
        if (!IsBeaten) area.owner_status = (int)EAreaStatus.Normal;
        area.hold_percent = HoldPercent;
        AddFamily(area);
        return area;
    }

    (Thing Tree, IPerson Owner)? FamilyMember(int slot) =>
        Find(Tenure.Family[slot]) is { } tree && viewer.Find(tree.Owner) is { } owner ? (tree, owner) : null;

    void AddFamily(KingAreaVO area)
    {
        // The pattern matches only if both the tree and its owner are found. Slots do not move up:
        // if only the second is taken, only the fields ending in _2 are filled.
        if (FamilyMember(0) is var (tree1, member1))
        {
            area.tree_sid_1 = tree1.Sid;
            area.tree_account_sid_1 = tree1.Owner;
            area.tree_account_name_1 = member1.Name;
            area.tree_account_level_1 = member1.Level;
            area.tree_avatar_key_1 = member1.Avatar;
            area.tree_harvest_count_1 = tree1.Earned.Kolva;
            area.tree_coin_sum_count_1 = tree1.Earned.Coins;
            area.tree_coin_count_1 = tree1.Earned.CoinsOn(viewer.Today);
        }
        if (FamilyMember(1) is var (tree2, member2))
        {
            area.tree_sid_2 = tree2.Sid;
            area.tree_account_sid_2 = tree2.Owner;
            area.tree_account_name_2 = member2.Name;
            area.tree_account_level_2 = member2.Level;
            area.tree_avatar_key_2 = member2.Avatar;
            area.tree_harvest_count_2 = tree2.Earned.Kolva;
            area.tree_coin_sum_count_2 = tree2.Earned.Coins;
            area.tree_coin_count_2 = tree2.Earned.CoinsOn(viewer.Today);
        }
        if (FamilyMember(2) is var (tree3, member3))
        {
            area.tree_sid_3 = tree3.Sid;
            area.tree_account_sid_3 = tree3.Owner;
            area.tree_account_name_3 = member3.Name;
            area.tree_account_level_3 = member3.Level;
            area.tree_avatar_key_3 = member3.Avatar;
            area.tree_harvest_count_3 = tree3.Earned.Kolva;
            area.tree_coin_sum_count_3 = tree3.Earned.Coins;
            area.tree_coin_count_3 = tree3.Earned.CoinsOn(viewer.Today);
        }
        if (FamilyMember(3) is var (tree4, member4))
        {
            area.tree_sid_4 = tree4.Sid;
            area.tree_account_sid_4 = tree4.Owner;
            area.tree_account_name_4 = member4.Name;
            area.tree_account_level_4 = member4.Level;
            area.tree_avatar_key_4 = member4.Avatar;
            area.tree_harvest_count_4 = tree4.Earned.Kolva;
            area.tree_coin_sum_count_4 = tree4.Earned.Coins;
            area.tree_coin_count_4 = tree4.Earned.CoinsOn(viewer.Today);
        }
    }

    /// <summary>The record of a square: like that of any area, but identified by the sid of its tower.</summary>
    public KingAreaJoinVO SquareRecord()
    {
        var area = AreaRecord();
        // The tower is taken to be the first thing of a square, as the generator adds it before
        // all else. When a generated square has an owner, the tower is also the seat, so sid and
        // deploy_sid are equal.
        return new()
        {
            sid = IsPublic ? plot.Things[0].Sid : 0, deploy_sid = area.owner_tree_sid, area_x = Tile.X,
            area_y = Tile.Y, area_name = area.area_name,
            owner_account_sid = area.owner_account_sid, owner_account_name = area.owner_account_name,
            owner_avatar_key = area.owner_avatar_key,
            owner_account_level = area.owner_account_level, owner_account_exp_value = area.owner_account_exp_value,
            owner_deck_index = area.owner_deck_index, owner_status = area.owner_status,
            owner_coin_sum_count = area.owner_coin_sum_count, owner_coin_count = area.owner_coin_count,
            owner_today_coin_count = area.owner_today_coin_count, guard_count = area.guard_count,
            hold_percent = area.hold_percent, reg_time = area.reg_date,
            guard_start_time = area.guard_start_time, guard_end_time = area.guard_end_time,
            next_owner_account_sid = area.next_owner_account_sid, next_owner_account_name = area.next_owner_account_name,
        };
    }

    /// <summary>
    /// Has the same sid as SquareRecord, and is empty for land that is not a square.
    /// </summary>
    public List<KingAreaJoinDetailVO> SquareTiles() =>
        IsPublic ? [new() { sid = plot.Things[0].Sid, area_x = Tile.X, area_y = Tile.Y }] : [];

    public List<AccountZoneObjVO> ThingRecords() => plot.Things.ConvertAll(ThingRecord);

    /// <summary>
    /// The thing must belong to this area, since its coordinates, holder and hidden flag are taken
    /// from here.
    /// </summary>
    public AccountZoneObjVO ThingRecord(Thing thing)
    {
        // Null for a tower, which has owner 0: name, level and avatar then fall back to blank or
        // 0.
        var owner = viewer.Find(thing.Owner);
        return new()
        {
            sid = thing.Sid, king_area_x = Tile.X, king_area_y = Tile.Y, deploy_lat = thing.Lat,
            deploy_lon = thing.Lon, deploy_angle_y = thing.Angle,
            deploy_type = thing.Kind, deploy_key = thing.Key, deploy_name = thing.Name, deploy_name_change_count = thing.Renames,
            account_sid = thing.Owner, account_name = owner?.Name ?? "", account_level = owner?.Level ?? 0, avatar_key = owner?.Avatar ?? 0,
            harvest_time = Player.FormatTime(thing.Harvested), get_kolva_count = thing.Earned.Kolva,
            deploy_king_account_sid = Tenure.Holder,
            hidden_flag = thing.Sid == Tenure.Seat && IsHidden ? 1 : 0,
        };
    }
}
