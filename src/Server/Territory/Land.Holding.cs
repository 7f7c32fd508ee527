using Game;
using static Game.AccountMailboxVO;

namespace Server;

// How an area changes hands, and who joins and leaves its family.
sealed partial class Land
{
    /// <summary>Seconds that a player must have been in free land to claim it: less than any battle takes.</summary>
    const int MinStaySeconds = 5;

    /// <summary>The owner's deck that guards the area; null unless a player owns it.</summary>
    public AccountKingDeckVO? GuardDeck(GuardDecks decks) =>
        decks.List.Find(deck => deck.deck_index == Tenure.DeckIndex);

    /// <summary>Books a challenge that the guards have won, and mails their owner.</summary>
    public void RecordDefence(IPerson challenger)
    {
        if (Owner is not Player owner) return;
        Edit().Tenure.Defences++;
        SendNews(owner, MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS, challenger);
    }

    /// <summary>
    /// Books a challenge that the guards have lost, and warns their owner. For a time only the winner can take the
    /// area, and it is not regenerated.
    /// </summary>
    public void MarkBeaten(IPerson winner, TimeSpan time)
    {
        DelayRegeneration(time);
        Tenure.Winner = winner.Sid;
        Tenure.GuardStart = viewer.Now;
        Tenure.GuardEnd = viewer.Now + time;
        if (SendNews(Owner, MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL, winner) is not { } warning) return;
        SetExpiry(warning);
        warning.is_taken_at_once = winner is Player;
    }

    /// <summary>Lets the time in which the winner can take the area begin earlier, and updates the warnings.</summary>
    void CorrectDangerTime(DateTime start)
    {
        var change = Tenure.GuardStart - start;
        if (!IsBeaten || change <= TimeSpan.Zero) return;
        Edit();
        var warnings = viewer.Edit<Mailbox>().List.FindAll(IsCurrentWarning);
        Tenure.GuardStart -= change;
        Tenure.GuardEnd -= change;
        warnings.ForEach(SetExpiry);
    }

    /// <summary>Lets a warning expire when the danger ends: nothing can be done about it after that.</summary>
    void SetExpiry(AccountMailboxVO warning)
    {
        warning.message = Player.FormatTime(Tenure.GuardEnd);
        warning.expire_date = warning.message;
    }

    /// <summary>True if a mail is a warning about this area that still applies.</summary>
    bool IsCurrentWarning(AccountMailboxVO mail) =>
        mail.mailbox_type == MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL
            && mail.Area == Thing.SidOf(Tile, 0)
            && string.CompareOrdinal(mail.message, Player.FormatTime(viewer.Now)) > 0;

    /// <summary>
    /// Refuses the request unless the player may take the area now. On free land they must have been there for long
    /// enough to beat Diri. On other land they must have just beaten the guards, even if the owner has given it up
    /// since.
    /// </summary>
    public void CheckClaim()
    {
        if (Owner == null && !IsBeaten)
        {
            var stay = viewer.Now - viewer.Read<Walk>().Entered;
            RefusedException.ThrowIf(stay.TotalSeconds is >= 0 and < MinStaySeconds,
                eResult.KingNotBattleStatusNormal);
            return;
        }
        RefusedException.ThrowIf(Tenure.Winner == 0 || IsMine, eResult.KingAlreadyZoneObject);
        RefusedException.ThrowIf(Tenure.Winner != viewer.Sid, eResult.KingNotEqualNextAccountsid);
        RefusedException.ThrowIf(!IsBeaten, eResult.KingExceedTreetime);
    }

    /// <summary>
    /// Gives the area to a new owner and plants their tree. A square has a tower instead, which gets a new sid, so
    /// that a battle against the previous owner's guards no longer counts.
    /// </summary>
    public void HandTo(IPerson next, int deckIndex, double lat, double lon)
    {
        if (Owner is Player loser)
        {
            // the loser gets no other mail about the loss, so this one is always sent, with at least one coin
            SendHarvest(MAILBOX_ITEM_TYPE_COIN, Math.Max(1, Tax));
            if (RipeKolva(TreeOf(loser.Sid)) is > 0 and var kolva) SendHarvest(MAILBOX_ITEM_TYPE_KOLVA, kolva);

            void SendHarvest(int rewardType, int amount)
            {
                var mail = loser.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD, rewardType, 0, amount);
                SetArea(mail.From(next));
                mail.message = Player.FormatTime(Tenure.GuardStart);
            }
        }
        // the cell of the old tree can always be used again, even if a building is in it too
        bool isSameCell = Find(Tenure.Seat) is { } oldTree
            && AreaTile.CellAt(oldTree.Lat, oldTree.Lon) == AreaTile.CellAt(lat, lon);
        Vacate(next);
        var seat = IsPublic ? plot.Things[0]
            : isSameCell ? AddThingUnchecked(Thing.Tree, next.Sid, lat, lon)
            : AddThing(Thing.Tree, next.Sid, lat, lon);
        if (IsPublic) seat.Sid = NextSid();
        seat.Taxed = viewer.Now;
        seat.Earned = new();
        plot.Tenure = new() { Holder = next.Sid, Seat = seat.Sid, Since = viewer.Now, DeckIndex = deckIndex };
        if (next is not Player player) return;

        var deck = GuardDeck(player.Edit<GuardDecks>());
        RefusedException.ThrowIf(deck is null or { roraz1_inven_sid: 0 }, eResult.NotExist);
        RefusedException.ThrowIf(deck!.use_deck, eResult.KingInUseDeck);
        deck.use_deck = true;
        plot.Lapses = DateTime.MaxValue;
        player.Edit<Holdings>().Held.Add(Tile);
        LeaveRegeneratedFamily(player);
    }

    /// <summary>
    /// Gives land back whose document was lost, so that it was generated again. It gets the same guards. If another
    /// player has won it since, it stays theirs.
    /// </summary>
    public static void RestoreLostLand(Player owner)
    {
        var all = Of(owner);
        if (all.TrueForAll(static land => land.IsMine)) return;
        var onGuard = all.Where(static land => land.IsMine).Select(static land => land.Tenure.DeckIndex).ToList();
        var idle = owner.Edit<GuardDecks>().List.FindAll(deck => deck.use_deck && !onGuard.Contains(deck.deck_index));
        foreach (var deck in idle) deck.use_deck = false;
        foreach (var land in all.Where(static land => !land.IsMine))
        {
            owner.Edit<Holdings>().Held.Remove(land.Tile);
            if (land.Owner is Player || idle.Count == 0) continue;
            var (lat, lon) = land.generator.TreePosition(land.Tile);
            land.HandTo(owner, idle[0].deck_index, lat, lon);
            idle.RemoveAt(0);
        }
    }

    /// <summary>
    /// Gives up the area. The owner gets the tax and the harvest that are due, and keeps their buildings, as on land
    /// that is lost. A player who has just beaten the guards may still take it.
    /// </summary>
    public void GiveUp()
    {
        CollectTax();
        Harvest();
        var winner = IsBeaten ? viewer.Find(Tenure.Winner) as Player : null;
        var remaining = Tenure.GuardEnd - viewer.Now;
        Vacate(viewer);
        if (winner != null) MarkBeaten(winner, remaining);
    }

    /// <summary>Removes the owner and all trees. Until the area is regenerated, any player can take it.</summary>
    void Vacate(IPerson cause)
    {
        Edit();
        RemoveFamily(MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, cause);
        plot.Things.RemoveAll(thing => thing.Kind == Thing.Tree);
        if (Owner is Player owner)
        {
            LandRanking.RecordEndedWeeks(owner);
            owner.Edit<Holdings>().Held.Remove(Tile);
            // warnings about this area are pointless now
            if (owner.Edit<Mailbox>().List.RemoveAll(IsCurrentWarning) > 0) owner.MarkChanged(ERefreshType.MAIL);
            if (GuardDeck(owner.Edit<GuardDecks>()) is { } deck) deck.use_deck = false;
        }
        plot.Tenure = new();
        plot.Lapses = generator.NextRegeneration(Tile);
    }

    public void Rename(string name)
    {
        Tenure.Name = name;
        Tenure.Renames++;
    }

    /// <summary>Adds a player or rival to the area's family and plants their tree, or refuses.</summary>
    public Thing AddToFamily(IPerson member, double lat, double lon)
    {
        int slot = Array.IndexOf(Tenure.Family, 0);
        RefusedException.ThrowIf(!Tenure.AllowsFamily, eResult.KingNotUseFamily);
        RefusedException.ThrowIf(TreeOf(member.Sid) != null, eResult.KingAreaAlreadyFamily);
        RefusedException.ThrowIf(slot < 0, eResult.KingZoneAreaFullFamilayTree);
        HarvestForOwners(Things.Where(thing => thing.Kind == Thing.Tree));
        var tree = AddThing(Thing.Tree, member.Sid, lat, lon);
        Tenure.Family[slot] = tree.Sid;
        if (member is not Player player) return tree;
        LeaveRegeneratedFamily(player);
        player.Edit<Holdings>().Joined.Add(Tile);
        return tree;
    }

    public void RemoveFamily(int mailType, IPerson cause)
    {
        HarvestForOwners(Family);
        for (int slot = 0; slot < Plot.FamilySlots; slot++) RemoveFromFamily(slot, mailType, cause);
    }

    public void RemoveFromFamily(int slot, int mailType, IPerson cause)
    {
        if (Find(Tenure.Family[slot]) is not { } tree) return;
        HarvestForOwners([tree]);
        Remove(tree);
        Tenure.Family[slot] = 0;
        if (viewer.Find(tree.Owner) is not Player member) return;
        member.Edit<Holdings>().Joined.Remove(Tile);
        if (member.Sid == cause.Sid) member.AddItem(Attack_Item.Seed, 1);
        else ReturnSeed(member, mailType, cause);
    }

    /// <summary>
    /// Removes a player from the family that the area had before it was regenerated, and returns their tree's seed.
    /// Does nothing if they were not in it.
    /// </summary>
    public void LeaveRegeneratedFamily(Player player)
    {
        if (!player.Edit<Holdings>().Joined.Remove(Tile)) return;
        ReturnSeed(player, MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY, Owner?.Sid == player.Sid ? null : Owner);
    }

    /// <summary>Tells a player by mail that their tree had to go, and returns its seed.</summary>
    /// <param name="cause">The one who removed it or owns the land now; null if the land is free.</param>
    void ReturnSeed(Player player, int mailType, IPerson? cause)
    {
        var mail = cause is null ? SetArea(player.SendMail(mailType)) : SendNews(player, mailType, cause)!;
        mail.mailbox_item_type = MAILBOX_ITEM_TYPE_ITEM;
        mail.mailbox_item_key = Attack_Item.Seed;
        mail.mailbox_item_value = 1;
    }

    /// <summary>Mails a player what the sender has done in this area. Null if the recipient is no player.</summary>
    public AccountMailboxVO? SendNews(IPerson? recipient, int type, IPerson sender) =>
        recipient is Player player ? SetArea(player.SendMail(type).From(sender)) : null;

    AccountMailboxVO SetArea(AccountMailboxVO mail)
    {
        mail.Area = Thing.SidOf(Tile, 0);
        mail.king_area_name = Tenure.Name;
        return mail;
    }
}
