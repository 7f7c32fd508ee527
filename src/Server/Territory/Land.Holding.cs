using Game;
using static Game.AccountMailboxVO;

namespace Server;

// How an area changes hands, and who comes and goes with it.
sealed partial class Land
{
    /// <summary>In seconds: less than the shortest battle with its introduction and its result.</summary>
    const int ShortestStay = 5;

    /// <summary>The holder's deck that guards the area, if a person holds it.</summary>
    public AccountKingDeckVO? GuardDeck(GuardDecks decks) => decks.List.Find(deck => deck.deck_index == Tenure.DeckIndex);

    /// <summary>Books a challenge that the guards have won.</summary>
    public void Repel(IPerson challenger)
    {
        if (Holder is not Player holder) return;
        Change().Tenure.Defences++;
        Tell(holder, MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS, challenger);
    }

    /// <summary>
    /// The guards are beaten: for a time only the winner can take the area, and it is not drawn anew.
    /// </summary>
    public void Yield(IPerson winner, TimeSpan time)
    {
        StayFor(time);
        Tenure.Winner = winner.Sid;
        Tenure.GuardStart = viewer.Now;
        Tenure.GuardEnd = viewer.Now + time;
        if (Tell(Holder, MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL, winner) is not { } warning) return;
        Date(warning);
        warning.is_taken_at_once = winner is Player;
    }

    /// <summary>Lets the guard time begin at a moment, if it was to begin later.</summary>
    void MoveDanger(DateTime start)
    {
        var ahead = Tenure.GuardStart - start;
        if (!IsBeaten || ahead <= TimeSpan.Zero) return;
        Change();
        var warnings = viewer.Own<Mailbox>().List.FindAll(WarnsOfNow);
        Tenure.GuardStart -= ahead;
        Tenure.GuardEnd -= ahead;
        warnings.ForEach(Date);
    }

    /// <summary>A warning leaves the mailbox with its danger: then nothing can be done about it any more.</summary>
    void Date(AccountMailboxVO warning)
    {
        warning.message = Player.Text(Tenure.GuardEnd);
        warning.expire_date = warning.message;
    }

    /// <summary>Whether a mail warns of a danger in which the area still is.</summary>
    bool WarnsOfNow(AccountMailboxVO mail) =>
        mail.mailbox_type == MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL
            && mail.Area == Thing.SidOf(Tile, 0)
            && string.CompareOrdinal(mail.message, Player.Text(viewer.Now)) > 0;

    /// <summary>
    /// Free land goes to who has been on it long enough for a battle with Diri, held land to who has just beaten its
    /// guards, also when its holder has left since.
    /// </summary>
    public void CheckClaim()
    {
        if (Holder == null && !IsBeaten)
        {
            var stay = viewer.Now - viewer.Read<Walk>().Entered;
            Refusal.If(stay.TotalSeconds is >= 0 and < ShortestStay, eResult.KingNotBattleStatusNormal);
            return;
        }
        Refusal.If(Tenure.Winner == 0 || IsMine, eResult.KingAlreadyZoneObject);
        Refusal.If(Tenure.Winner != viewer.Sid, eResult.KingNotEqualNextAccountsid);
        Refusal.If(!IsBeaten, eResult.KingExceedTreetime);
    }

    /// <summary>
    /// Gives the area to a new holder, whose tree grows at a place. A square has its tower instead, which gets a new
    /// number: who still fights for it has fought the guards of another.
    /// </summary>
    public void HandTo(IPerson next, int deckIndex, double lat, double lon)
    {
        if (Holder is Player loser)
        {
            // no other mail tells of the loss, so one brings a coin even when no tax is due
            SendHarvest(MAILBOX_ITEM_TYPE_COIN, Math.Max(1, Tax));
            if (Ripe(TreeOf(loser.Sid)) is > 0 and var kolva) SendHarvest(MAILBOX_ITEM_TYPE_KOLVA, kolva);

            void SendHarvest(int goods, int amount)
            {
                var mail = loser.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD, goods, 0, amount);
                var news = About(mail.From(next));
                news.message = Player.Text(Tenure.GuardStart);
            }
        }
        // a tree may stand where the last one stood, however near its holder has built
        bool isOldPlace = Find(Tenure.Seat) is { } last && AreaTile.CellAt(last.Lat, last.Lon) == AreaTile.CellAt(lat, lon);
        Vacate(next);
        var seat = IsPublic ? plot.Things[0] : isOldPlace ? Place(Thing.Tree, next.Sid, lat, lon) : SetUp(Thing.Tree, next.Sid, lat, lon);
        if (IsPublic) seat.Sid = NextSid();
        seat.Taxed = viewer.Now;
        seat.Earned = new();
        plot.Tenure = new() { Holder = next.Sid, Seat = seat.Sid, Since = viewer.Now, DeckIndex = deckIndex };
        if (next is not Player player) return;

        var deck = GuardDeck(player.Own<GuardDecks>());
        Refusal.If(deck is null or { roraz1_inven_sid: 0 }, eResult.NotExist);
        Refusal.If(deck!.use_deck, eResult.KingInUseDeck);
        deck.use_deck = true;
        plot.Lapses = DateTime.MaxValue;
        player.Own<Holdings>().Held.Add(Tile);
    }

    /// <summary>
    /// Land whose document was lost has been drawn anew: who held it holds it again, behind the same guards. Only a person
    /// who has won it since keeps it.
    /// </summary>
    public static void TakeBack(Player holder)
    {
        var all = Of(holder);
        if (all.TrueForAll(static land => land.IsMine)) return;
        var posted = all.Where(static land => land.IsMine).Select(static land => land.Tenure.DeckIndex).ToList();
        var idle = holder.Own<GuardDecks>().List.FindAll(deck => deck.use_deck && !posted.Contains(deck.deck_index));
        foreach (var deck in idle) deck.use_deck = false;
        foreach (var land in all.Where(static land => !land.IsMine))
        {
            holder.Own<Holdings>().Held.Remove(land.Tile);
            if (land.Holder is Player || idle.Count == 0) continue;
            var (lat, lon) = land.natives.PlaceOfTree(land.Tile);
            land.HandTo(holder, idle[0].deck_index, lat, lon);
            idle.RemoveAt(0);
        }
    }

    /// <summary>
    /// The holder leaves with the tax that is due and what is ripe. Their buildings stay theirs, as on land that is
    /// lost. A player who has just beaten the guards may still take it.
    /// </summary>
    public void GiveUp()
    {
        CollectTax();
        Harvest();
        var winner = IsBeaten ? viewer.Find(Tenure.Winner) as Player : null;
        var left = Tenure.GuardEnd - viewer.Now;
        Vacate(viewer);
        if (winner != null) Yield(winner, left);
    }

    /// <summary>Leaves the area without holder and trees until its next draw.</summary>
    void Vacate(IPerson cause)
    {
        Change();
        SendAllAway(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, cause);
        plot.Things.RemoveAll(thing => thing.Kind == Thing.Tree);
        if (Holder is Player holder)
        {
            LandRanking.KeepEnded(holder);
            holder.Own<Holdings>().Held.Remove(Tile);
            // a warning that still runs has nothing more to warn of
            if (holder.Own<Mailbox>().List.RemoveAll(WarnsOfNow) > 0) holder.Announce(ERefreshType.MAIL);
            if (GuardDeck(holder.Own<GuardDecks>()) is { } deck) deck.use_deck = false;
        }
        plot.Tenure = new();
        plot.Lapses = natives.NextDraw(Tile);
    }

    public void Rename(string name)
    {
        Tenure.Name = name;
        Tenure.Renames++;
    }

    /// <summary>Lets a tree of the family grow in the first free place.</summary>
    public Thing Admit(IPerson kin, double lat, double lon)
    {
        int place = Array.IndexOf(Tenure.Family, 0);
        Refusal.If(!Tenure.AllowsFamily, eResult.KingNotUseFamily);
        Refusal.If(TreeOf(kin.Sid) != null, eResult.KingAreaAlreadyFamily);
        Refusal.If(place < 0, eResult.KingZoneAreaFullFamilayTree);
        HarvestFor(Things.Where(thing => thing.Kind == Thing.Tree));
        var tree = SetUp(Thing.Tree, kin.Sid, lat, lon);
        Tenure.Family[place] = tree.Sid;
        if (kin is Player player) player.Own<Holdings>().Joined.Add(Tile);
        return tree;
    }

    public void SendAllAway(int mail, IPerson cause)
    {
        HarvestFor(Family);
        for (int place = 0; place < Plot.FamilyPlaces; place++) SendAway(place, mail, cause);
    }

    public void SendAway(int place, int mail, IPerson cause)
    {
        if (Find(Tenure.Family[place]) is not { } tree) return;
        HarvestFor([tree]);
        Remove(tree);
        Tenure.Family[place] = 0;
        if (viewer.Find(tree.Owner) is not Player kin) return;
        kin.Own<Holdings>().Joined.Remove(Tile);
        if (kin.Sid == cause.Sid) kin.AddItem(Attack_Item.Seed, 1);
        else SendSeedBack(kin, mail, cause);
    }

    /// <summary>Whose tree had to leave is told so, and may plant another one.</summary>
    /// <param name="cause">Nobody where Diri has the land.</param>
    public void SendSeedBack(Player kin, int mail, IPerson? cause)
    {
        var news = cause is null ? About(kin.SendMail(mail)) : Tell(kin, mail, cause)!;
        news.mailbox_item_type = MAILBOX_ITEM_TYPE_ITEM;
        news.mailbox_item_key = Attack_Item.Seed;
        news.mailbox_item_value = 1;
    }

    /// <summary>Mails a person what another has done in this area.</summary>
    public AccountMailboxVO? Tell(IPerson? reader, int type, IPerson doer) =>
        reader is Player player ? About(player.SendMail(type).From(doer)) : null;

    AccountMailboxVO About(AccountMailboxVO mail)
    {
        mail.Area = Thing.SidOf(Tile, 0);
        mail.king_area_name = Tenure.Name;
        return mail;
    }
}
