/*
 * Damages, removes or ages the database and its backups and checks that the server recovers the
 * data, limits the loss or explains why it cannot start. A test usually joins players, changes
 * them through Arrange, stops the server, edits the files and assigns a newly started server
 * before it logs in again. Stopping writes a backup, so the order matters: damage goes in after
 * the stop, and backups are deleted after that. The latest backup ends in .copy and the one before
 * in .older-copy. Messages of the server are collected in log.
 */
using Engine;
using Game;
using Microsoft.Data.Sqlite;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class StorageTests : ServerTest
{
    readonly List<string> log = [];

    /// <summary>
    /// The logger is static, so each test instance directs it to its own list. Tests read the
    /// latest message as log[^1].
    /// </summary>
    public StorageTests() => Logger.Write = log.Add;

    string DataFile => Path.Combine(folder, GameServer.DataFile);

    /// <summary>Stops the server and runs an SQL statement on its database.</summary>
    object? Sql(string statement)
    {
        // The server locks its folder, so it has to stop first. The backup written by stopping
        // holds the data from before the statement. Some tests have already stopped the server, so
        // a second Dispose must do no harm.
        server.Dispose();
        // A pooled connection would keep the file open after Dispose and get in the way of the
        // next start.
        using var file = new SqliteConnection($"Data Source={DataFile};Pooling=False");
        file.Open();
        using var command = file.CreateCommand();
        command.CommandText = statement;
        // Gives the first column of the first row, or null if the statement returns no rows.
        return command.ExecuteScalar();
    }

    void DeleteBackups()
    {
        // The pattern matches both .copy and .older-copy. Call this after Sql, since stopping the
        // server would write a new backup.
        foreach (var copy in Directory.GetFiles(folder, "*copy")) File.Delete(copy);
    }

    /// <summary>
    /// The bodies are a JSON text cut short, a JSON null, an object whose list is null, and an
    /// empty blob. Some of them are valid JSON, so parsing without an error is not enough to accept
    /// a document.
    /// </summary>
    [Theory]
    [InlineData("profile", "substr(body, 1, 100)")]
    [InlineData("purse", "'null'")]
    [InlineData("monsters", """'{"List":null}'""")]
    [InlineData("decks", "x''")]
    public void A_damaged_document_is_restored_from_a_backup_or_blocks_only_its_owner(string kind, string body)
    {
        Join("Lora");
        long mara = Join("Mara").sid;
        Arrange(player => player.Add(GOODS_TYPE_ALTAR_POINT, 1000));
        string damage = $"UPDATE document SET body = {body} WHERE kind = '{kind}' AND owner = {mara}";
        Sql(damage);
        server = Start(folder);
        // A new account has 8 creatures. The same sid with all 8 shows that the old account came
        // back and no new one took its place.
        Assert.Equal((mara, 8), (Login("id of Mara").sid, envelope.resInvenAllList!.roraz_list.Count));

        // Repeats the damage, now without any backup to restore from.
        Sql(damage);
        DeleteBackups();
        server = Start(folder);
        Assert.Equal(eResult.Failed, Login("id of Mara").result);
        Assert.Contains($"\"{kind}\" of {mara}", log[^1]);
        Assert.Equal(eResult.Success, Login("id of Lora").result);
        // These requests look at other players, so they must cope with one whose documents cannot
        // be read.
        Ask(new ReqAdventureGetHelperList());
        Ask(new ReqAltarGetInfo());
        Ask(new ReqAltarFindOpponent());
        Ask(new ReqRankingList { ranking_type = ReqRankingList.RANKING_TYPE_ALTAR, list_count = 100 });
        Assert.Equal(eResult.Success, Join("Nora").result);
    }

    [Fact]
    public void Land_can_be_taken_from_an_owner_whose_visits_are_damaged()
    {
        long mara = Join("Mara").sid;
        Sql($"UPDATE document SET body = 'null' WHERE kind = 'timeline' AND owner = {mara}");
        DeleteBackups();
        server = Start(folder);
        Join("Lora");
        // Passes if nothing is thrown. Lora is the acting player, so Mara's damaged document is
        // reached from outside, without her login.
        Arrange(player => LandRanking.RecordEndedWeeks(player.Other(mara)));
    }

    [Fact]
    public void An_account_that_has_lost_its_profile_is_restored_completely()
    {
        Join("Lora");
        long mara = Join("Mara").sid;
        // The rows are missing, not damaged. The rows that are left must be enough to notice that
        // the account existed, or the login would create a new one.
        Sql($"DELETE FROM document WHERE owner = {mara} AND kind IN ('profile', 'monsters')");
        server = Start(folder);
        Assert.Equal((mara, 8), (Login("id of Mara").sid, envelope.resInvenAllList!.roraz_list.Count));
    }

    /// <summary>The walk can start empty, but the bag cannot, and no backup has it.</summary>
    [Fact]
    public void Damaged_documents_of_one_player_do_not_stop_backups()
    {
        long lora = Join("Lora").sid;
        // Gives Lora a walk document, so that the statement below has one to damage.
        Ask(new ReqAttackGetList { user_latitude = 48.856, user_longitude = 2.352 });
        Join("Mara");
        Sql($"UPDATE document SET body = substr(body, 1, 10) WHERE owner = {lora} AND kind IN ('walk', 'bag')");
        DeleteBackups();
        // Each round starts and stops the server once, and the damaged documents of Lora must not
        // keep it from writing a new backup.
        for (int day = 0; day < 3; day++)
        {
            server = Start(folder);
            Login("id of Mara");
            Arrange(static player => player.Add(GOODS_TYPE_KOLVA, 100));
            server.Dispose();
        }
        // Makes the database useless, so the restored data can come only from a backup.
        File.WriteAllText(DataFile, "?");
        GameServer.Restore(folder);
        server = Start(folder);
        Login("id of Mara");
        // 100 at the start and 100 in each of three rounds. The last 100 are included because
        // stopping the server wrote the latest backup.
        Assert.Equal(400, Owned(GOODS_TYPE_KOLVA));
        Assert.Equal(eResult.Failed, Login("id of Lora").result);
        // The log names the bag, the document that blocks the login, and not the walk.
        Assert.Contains($"\"bag\" of {lora}", log[^1]);
    }

    [Fact]
    public void Restoring_does_not_change_a_database_that_can_be_used()
    {
        Join("Mara");
        // Stopping here leaves a backup with 100 kolva, older than the 500 that are added next.
        server.Dispose();
        server = Start(folder);
        Login("id of Mara");
        Arrange(static player => player.Add(GOODS_TYPE_KOLVA, 500));
        // Copied while the server runs, so the 500 are in the database but not in a backup.
        // Restoring the backup would lose them and leave 100 instead of 600.
        var copy = CopyOfRunningServer();
        Assert.Contains("was left as it is", GameServer.Restore(copy));
        server.Dispose();
        server = Start(copy);
        Login("id of Mara");
        Assert.Equal(600, Owned(GOODS_TYPE_KOLVA));
    }

    [Fact]
    public void A_backup_dated_in_the_future_is_replaced_like_any_other()
    {
        Join("Mara");
        var older = DataFile + ".older-copy";
        for (int start = 0; start < 3; start++)
        {
            server.Dispose();
            // The file does not exist in the first rounds. Once it does, its date is the newest,
            // so a server that chose the backup to replace by date alone would keep it forever.
            if (File.Exists(older)) File.SetLastWriteTime(older, DateTime.Now.AddYears(1));
            server = Start(folder);
            Login("id of Mara");
            // Changes the account in each round, so that there is something new to back up.
            Arrange(static player => player.Add(GOODS_TYPE_KOLVA, 1));
        }
        server.Dispose();
        Assert.True(File.GetLastWriteTime(older) < DateTime.Now.AddDays(1));
    }

    [Fact]
    public void A_player_with_one_damaged_document_can_use_the_rest()
    {
        Join("Mara");
        Arrange(player => Land.TrySetHome(player, AreaTile.Of(27940, 12690)));
        Sql("UPDATE document SET body = substr(body, 1, 10) WHERE kind = 'holdings'");
        DeleteBackups();
        server = Start(folder);
        Assert.Equal(eResult.Success, Login("id of Mara").result);
        // The login works without the holdings. This request must be answered as well, and the
        // damage appears in the log.
        Ask(new ReqAltarFindOpponent());
        Assert.Contains("\"holdings\"", log[^1]);
    }

    [Fact]
    public void Damaged_land_and_index_entries_are_recreated_and_the_owner_keeps_the_land()
    {
        long mara = Join("Mara").sid;
        var home = AreaTile.Of(27940, 12690);
        AreaTile[] held = [home, AreaTile.Of(27940, 12691)];
        Arrange(player =>
        {
            // Each tile gets its own guard deck, led by a different creature. The position of the
            // tree on the tile is needed to hand the land over.
            foreach (var (tile, i) in held.Select(static (tile, i) => (tile, i)))
            {
                var deck = GuardDecks.Add(player, 1);
                deck.roraz1_inven_sid = player.Read<Monsters>().List[i].sid;
                var (lat, lon) = new LandGenerator(player).TreePosition(tile);
                new Land(player, tile).HandTo(player, deck.deck_index, lat, lon);
            }
        });
        // Land is stored under a negative owner, -1 minus the number of the tile, apart from
        // players with positive sids and shared documents with 0. Only the first tile is damaged,
        // along with all signposts.
        Sql($"UPDATE document SET body = substr(body, 1, 10) WHERE kind = 'signpost' OR owner = {-1 - home.Number}");
        DeleteBackups();
        server = Start(folder);

        Join("Lora");
        // A stranger looks at the damaged land before its owner logs in, and this must not turn it
        // into land without an owner.
        Ask(new ReqKingAreaInfo { king_area_x = home.X, king_area_y = home.Y });
        // The name differs in case only, so the recreated index must still ignore case.
        Assert.Equal(eResult.NicknameDuplication, Result(new ReqAccountCheckNickName { nick_name = "mara" }));
        Assert.Equal(mara, Login("id of Mara").sid);
        Arrange(player =>
        {
            var lands = Land.Of(player);
            Assert.Equal(held.ToHashSet(), [.. lands.Select(static land => land.Tile)]);
            Assert.Equal([true, true], lands.Select(static land => land.IsMine));
            // The account already had deck 1, which guards nothing, so the added decks have the
            // indices 2 and 3 and are the ones in use.
            Assert.Equal([2, 3], lands.Select(static land => land.Tenure.DeckIndex).Order());
            Assert.Equal([false, true, true], player.Read<GuardDecks>().List.Select(static deck => deck.use_deck));
        });
    }

    /// <summary>Either backup is enough. With null there is none.</summary>
    [Theory]
    [InlineData(".copy")]
    [InlineData(".older-copy")]
    [InlineData(null)]
    public void Damaged_shared_documents_are_restored_from_a_backup_or_start_over(string? copy)
    {
        long mara = Join("Mara").sid;
        var home = AreaTile.Of(27940, 12690);
        Arrange(player =>
        {
            Ladder.RunChallenges(player);
            player.World.Edit<Ladder>(0).MoveUp(player, 7);
            Land.TrySetHome(player, home);
        });
        server.Dispose();
        // Leaves the only backup under the tested name. With null it becomes .lost, a name that is
        // not searched for. The server has already stopped above, so Sql does not write another
        // backup.
        if (copy != ".copy") File.Move(DataFile + ".copy", DataFile + (copy ?? ".lost"));
        // Owner 0 marks the documents that all players share.
        Sql("UPDATE document SET body = substr(body, 1, 10) WHERE owner = 0");
        server = Start(folder);

        Assert.Equal("Mara", Login("id of Mara").account_name);
        Arrange(player =>
        {
            // The rank is stored only in the shared ladder, so without a backup it starts over at
            // 0.
            Assert.Equal(copy != null ? 7 : 0, Ladder.Of(player).RankOf(player));
            // The home is found in all three cases, even without a backup, so it must be rebuilt
            // from the player's own documents.
            Assert.Equal(0, player.World.PlayerStats.Homes.DistanceTo(home));
        });
        Assert.True(Join("Lora").sid > mara + 1000); // sids that may have been used are skipped
    }

    [Fact]
    public void Damaged_documents_of_a_day_or_a_battle_start_empty()
    {
        Join("Mara");
        Ask(new ReqAttend());
        Ask(new ReqCommunityFriendBattle());
        Sql("UPDATE document SET body = substr(body, 1, 10) WHERE kind IN ('battle', 'purse-day', 'missions-day')");
        server = Start(folder);
        Assert.Equal("Mara", Login("id of Mara").account_name);
        // These repeat kinds of requests that use the damaged documents. An answer is all that is
        // checked.
        Ask(new ReqMissionList());
        Ask(new ReqCommunityFriendBattle());
    }

    /// <summary>Whatever a bad disk changes, the account is complete or fails to load, but never resets.</summary>
    [Fact]
    public void A_damaged_byte_never_resets_an_account()
    {
        long mara = Join("Mara").sid;
        var login = "";
        // The profile stores the login id in a converted form, and the index is searched by that
        // form, so it is read while the server still runs.
        Arrange(player => login = player.Profile.Login);
        server.Dispose();
        var intact = File.ReadAllBytes(DataFile);
        var random = new Random(1);
        for (int i = 0; i < 150; i++)
        {
            var file = Path.Combine(folder, $"damaged {i}");
            var bytes = intact.ToArray();
            // Flips a single bit of one byte. The fixed seed makes the 150 damaged files the same
            // in each run.
            bytes[random.Next(bytes.Length)] ^= (byte)(1 << random.Next(8));
            File.WriteAllBytes(file, bytes);
            // Opens the store directly, without a server. An IOException is an accepted result
            // because it refuses the file openly. A wrong account, missing creatures or another
            // exception fails the test.
            try
            {
                using var store = new Store(file);
                var world = new World(store);
                world.Repair();
                Assert.Equal((mara, 8), (AccountIndex.AccountOf(world, login), world.Read<Monsters>(mara).List.Count));
            }
            catch (IOException) { }
        }
    }

    [Theory]
    [InlineData("head")]
    [InlineData("page")]
    [InlineData("cut")]
    [InlineData("emptied")]
    [InlineData("gone")]
    public void A_damaged_database_is_named_in_the_error_and_never_replaces_its_backup(string damage)
    {
        Join("Mara");
        server.Dispose();
        var bytes = File.ReadAllBytes(DataFile);
        // Overwrites 64 bytes, either in the header at the start of the file or at 4096, where the
        // second page begins with SQLite's default page size.
        if (damage is "head" or "page") bytes.AsSpan(damage == "head" ? 0 : 4096, 64).Fill(0xAB);
        File.WriteAllBytes(DataFile,
            bytes[..(damage == "cut" ? bytes.Length / 2 : damage == "emptied" ? 0 : bytes.Length)]);
        // A missing database must be an error too while a backup exists. Starting with an empty
        // one would look like a reset of all accounts.
        if (damage == "gone") File.Delete(DataFile);

        // The second attempt shows that the first has neither created a usable empty database nor
        // changed the backup with the good data.
        for (int attempt = 0; attempt < 2; attempt++)
            Assert.Matches(@"server\.db is damaged .* --restore",
                Assert.ThrowsAny<IOException>(() => Start(folder)).Message);
        GameServer.Restore(folder);
        server = Start(folder);
        Assert.Equal("Mara", Login("id of Mara").account_name);
        // Restoring leaves a file with this suffix in all five cases, even where the database had
        // been deleted.
        Assert.True(File.Exists(DataFile + ".damaged-1"));
    }

    [Fact]
    public void Restoring_fails_without_changes_if_all_backups_are_damaged()
    {
        Join("Mara");
        server.Dispose();
        var bytes = File.ReadAllBytes(DataFile);
        var damaged = new string('?', 5000);
        foreach (var file in new[] { DataFile, DataFile + ".copy" }) File.WriteAllText(file, damaged);
        var message = Assert.ThrowsAny<IOException>(() => GameServer.Restore(folder)).Message;
        Assert.Contains("backups are damaged too", message);
        // Restoring is what has just failed, so the message must not recommend it.
        Assert.DoesNotContain("--restore", message);
        Assert.Equal(damaged, File.ReadAllText(DataFile));
        // With the intact database back, damaged backups must not prevent a start.
        File.WriteAllBytes(DataFile, bytes);
        server = Start(folder);
        Assert.Equal("Mara", Login("id of Mara").account_name);
    }

    [Fact]
    public void The_older_backup_is_restored_if_the_latest_is_damaged()
    {
        Join("Mara");
        server.Dispose();
        // The good backup has to be copied before the loop overwrites the latest one.
        File.Copy(DataFile + ".copy", DataFile + ".older-copy", true);
        foreach (var file in new[] { DataFile, DataFile + ".copy" }) File.WriteAllText(file, "?");
        GameServer.Restore(folder);
        server = Start(folder);
        Assert.Equal("Mara", Login("id of Mara").account_name);
    }

    [Fact]
    public void A_truncated_bundle_of_tables_is_named_in_the_error()
    {
        var name = "bundles/Android.bundle/textassets.bundle";
        var cut = Path.Combine(folder, "cut");
        // Creates the folders of the path, which WriteAllBytes does not do.
        Write("cut/" + name, "");
        File.WriteAllBytes(Path.Combine(cut, name), File.ReadAllBytes(Path.Combine(content.Value, name))[..5000]);
        // The running server still uses this folder, but the error is about the bundle, so the
        // tables are read before the folder is claimed.
        Assert.Contains("textassets.bundle is damaged",
            Assert.ThrowsAny<IOException>(() => GameServer.Start(0, folder, cut)).Message);
    }

    [Fact]
    public void A_log_that_cannot_be_written_does_not_change_replies()
    {
        Join("Mara");
        // The unknown request fails and is logged. An exception from the logger must not replace
        // the regular reply.
        Logger.Write = static _ => throw new IOException("No space left on device");
        Assert.Equal(eResult.Failed, Result(new ReqUnknown()));
    }

    [Fact]
    public void A_database_of_a_newer_version_is_not_changed()
    {
        Join("Mara");
        Sql("PRAGMA user_version = 999");
        // Both ways to open the data must refuse it. A backup would not help either, so the
        // message must not suggest restoring.
        foreach (Action begin in new Action[] { () => Start(folder), () => GameServer.Restore(folder) })
        {
            var message = Assert.ThrowsAny<IOException>(begin).Message;
            Assert.Contains("written by a newer version of Roraz", message);
            Assert.DoesNotContain("--restore", message);
        }
        // SQLite integers arrive as long, hence 999L.
        Assert.Equal(999L, Sql("PRAGMA user_version"));
    }

    [Fact]
    public void A_running_server_backs_up_its_accounts_every_day()
    {
        Join("Mara");
        for (int day = 0; day < 3; day++)
        {
            clock.Time = clock.Time.AddDays(1);
            // The session does not outlast a day. The daily backup is made after the clock moves
            // and before the next line adds to the purse.
            Login("id of Mara");
            Arrange(static player => player.Add(GOODS_TYPE_KOLVA, 100));
        }
        // Taken while the server runs, so it contains only the daily backups and not the one that
        // stopping would write.
        var copy = CopyOfRunningServer();
        File.WriteAllText(Path.Combine(copy, GameServer.DataFile), "?");
        GameServer.Restore(copy);
        server.Dispose();
        server = Start(copy);
        Login("id of Mara");
        Assert.Equal(300, Owned(GOODS_TYPE_KOLVA)); // 100 at the start, and 100 for each day except the last
    }

    /// <summary>Rows as the first version wrote them. This fails if a kind or a member was renamed.</summary>
    [Fact]
    public void An_account_of_the_first_version_loads()
    {
        // Recreates the old layout: no sum column, full type names as kinds, and user_version 0,
        // which makes the next start convert the rows. The values in the rows are the ones
        // expected below.
        Sql("""
            DELETE FROM document;
            ALTER TABLE document DROP COLUMN sum;
            INSERT INTO document VALUES
            ('Server.World+Numbers', 0, '{"Last":9956}'),
            ('Server.Profile', 9901, '{"Login":"cba06b5736faf67e54b07b561eae94395e774c517a7d910a54369e1263ccfbd4","Name":"Oldie","Avatar":2,"Level":3,"Exp":20,"Tutorials":{"6":100},"Changes":{"MAIL":3,"FRIEND":1},"KnownChanges":{"FRIEND":1}}'),
            ('Server.Purse', 9901, '{"Counts":{"1":10300,"702":1234},"Growing":{"3":"2026-03-04T11:54:00"},"Boosts":{}}'),
            ('Server.Monsters', 9901, '{"List":[{"roraz_key":1021215,"exp":20,"skill_level":1,"sid":9902}],"Representative":9902}'),
            ('Server.Bag', 9901, '{"List":[{"item_key":7400001,"item_type":30,"count":5,"sid":9923}],"Widened":{}}'),
            ('Server.Decks', 9901, '{"List":[{"sid":9906,"deck_type":1,"roraz1_inven_sid":9902}]}'),
            ('Server.Mailbox', 9901, '{"List":[{"sid":9956,"mailbox_type":5,"expire_date":"2027-01-25 12:02:19"}]}'),
            ('Server.Operations.AdventureOperations+Journey', 9901, '{"Stages":[{"stage_key":10010101,"star":3,"clear_flag":1}],"Running":0}'),
            ('Server.Profile', 1, '{"NameKey":209000001,"Level":42}'),
            ('Server.Monsters', 1, '{"List":[{"roraz_key":1021215,"sid":2}],"Representative":2}'),
            ('Server.Friends', 9901, '{"Since":{"1":"2026-03-01T12:00:00"}}'),
            ('Server.Operations.AbsoluteRanking+Places', 0, '{"List":[1]}'),
            ('Game.KingMyInfoVO', 9901, '{"adventure_play_count":7}');
            PRAGMA user_version = 0
            """);
        server = Start(folder);

        // Finds the row only as long as login ids are converted to their stored form in the same
        // way as before.
        var login = Login("old");
        Assert.Equal(("Oldie", 2, 3, 20, 100),
            (login.account_name, login.avatar_key, login.account_level, login.account_exp_value,
                login.tutorial_new_renew));
        // The coins are stored as a count. The stored counts contain no 2, so the bananas must
        // come from the time since which they have been growing.
        Assert.Equal((10300, 2), (Goods(GOODS_TYPE_COIN), Goods(GOODS_TYPE_BANANA)));
        Assert.Equal((20, 5),
            (envelope.resInvenAllList!.roraz_list[0].exp, envelope.resInvenAllList.item_list[0].count));
        Assert.Equal(9902, envelope.resInvenDeckList!.deck_list[0].roraz1_inven_sid);
        Assert.Equal(9902, Ask(new ReqCommunityFriendList()).data.inven_sid);
        // the list of friends has changed three times since, with each new friend
        Arrange(player =>
            Assert.Equal([3L, 4L],
                new[] { ERefreshType.MAIL, ERefreshType.FRIEND }.Select(list => player.Profile.Changes[(int)list])));
        // The row has one friend, and two more have been added since.
        Assert.Equal(3, Ask(new ReqCommunityFriendList()).data.friendList.Count(friend => friend.account_name != ""));
        // The stored row gives player 1 a creature, but creatures of this player are no longer
        // kept.
        Arrange(player => Assert.Empty(player.Other(1).Read<Monsters>().List));
        Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList);
        Assert.Equal(3, Ask(new ReqAdventureGetStageList()).data.stage_list[0].star);
        Assert.Equal(7, Ask(new ReqKingMyInfo()).data.kingmyInfo.adventure_play_count);
        // New sids must start above the last number that the old data had given out, or they would
        // collide with existing items.
        Assert.True(Join("Mara").sid > 9956);
        Assert.Equal(1234, Ask(new ReqCommunityFindFriend { account_name = "OLDIE" }).data.find_vo.altar_point);
        Arrange(player => Assert.Equal(1234, player.World.PlayerStats.Figures[9901].AltarPoint));
        // An empty log shows that no row was reported as unreadable.
        Assert.Empty(log);
    }

    /// <summary>Hundreds of such reports made the database so large that it was no longer repaired.</summary>
    [Fact]
    public void A_long_report_of_an_earlier_version_still_counts_and_no_longer_takes_space()
    {
        Join("Mara");
        var report = new ReqAttackTodayMissionResult
        {
            complete_mission_type = ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE,
        };
        Ask(report);
        // Earlier versions kept the path and the whole body of a report. Within the namespace
        // Tests.Server, plain Server would mean Tests.Server, hence global.
        Arrange(player => player.Edit<global::Server.Battle>().Report = report.Path + Json.Write(report));
        Join("Lora");
        Arrange(static player => player.Edit<global::Server.Battle>().Report = new('"', 10_000_000));
        // Marks the database as an earlier version, so that the next start converts it.
        Sql("PRAGMA user_version = 9");
        server = Start(folder);
        // The file itself must shrink, so it is not enough to free the space inside the database.
        Assert.InRange(new FileInfo(DataFile).Length, 1, 1_000_000);
        Login("id of Mara");
        Ask(report);
        // The repeated report must be recognised from the converted one, so there is still 1 tree
        // and not 2.
        Arrange(static player => Assert.Equal(1, player.Read<FieldDay>().Trees));
    }

    [Fact]
    public void A_pond_run_of_an_earlier_version_whose_next_battle_was_paid_for_is_paid_in_full()
    {
        Join("Mara");
        Arrange(static player =>
            player.Edit<Pond>().Run = new() { Day = player.Today, State = PondState.Ready, Wins = 4 });
        Sql("PRAGMA user_version = 7");
        server = Start(folder);
        Login("id of Mara");
        // The player had not fought the next battle yet, so the four wins are paid at the rate for
        // resting.
        Assert.Equal(PondRules.Coins(4, resting: true), Ask(new ReqMoonPondGetInfo()).data.moonpond_paidCoins);
    }

    [Fact]
    public void An_account_is_saved_once_it_has_a_name_and_nameless_ones_evict_each_other()
    {
        long first = Login("first").sid;
        // A nameless account is not saved yet, but it is found again in memory under the same sid.
        Assert.Equal(first, Login("first").sid);
        var firstSession = session;
        Login("chooses a name");
        var chooserSession = session;
        Ask(new ReqAccountCheckNickName { nick_name = "Lora" });
        // As many newer guests as fit push out the first one. The guest who has just checked a
        // name must stay, as the request under chooserSession shows.
        for (int i = 0; i < World.MaxGuests; i++) Login($"flood {i}");
        var lastSession = session;
        session = chooserSession;
        Ask(new ReqAccountCheckNickName { nick_name = "Nora" });
        session = lastSession;
        // Choosing a name turns the last guest into an account that is saved.
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = "Mara", character_key = 1 });
        Ask(new ReqAttend());
        Assert.DoesNotContain("",
            Ask(new ReqAdventureGetHelperList()).data.noFriendList.Select(helper => helper.account_name));

        session = firstSession;
        Send(new ReqAttend());
        Assert.Equal(9999, envelope.error); // the session has ended
        Arrange(player => Assert.False(player.World.IsInMemory<Monsters>(first)));

        // Of all accounts since the first guest, one has documents in the database. Signposts are
        // left out because they are index entries.
        Assert.Equal(1L,
            Sql($"SELECT count(DISTINCT owner) FROM document WHERE owner >= {first} AND kind <> 'signpost'"));
        server = Start(folder);
        // The last guest of the flood had this login id and is now called Mara.
        Assert.Equal(("Mara", 8),
            (Login($"flood {World.MaxGuests - 1}").account_name, envelope.resInvenAllList!.roraz_list.Count));
        Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList);
    }

    [Fact]
    public void An_idle_player_is_evicted_from_memory_and_loads_completely()
    {
        long mara = Join("Mara").sid;
        long guest = Login("nameless").sid;
        // Mara is idle for 22 minutes in all, while the guest, whose session is the current one,
        // sends a request after each 11.
        for (int i = 0; i < 2; i++)
        {
            clock.Time = clock.Time.AddMinutes(11);
            Ask(new ReqSessionCheck());
        }
        Arrange(player => Assert.False(player.World.IsInMemory<Monsters>(mara)));
        Assert.Equal((mara, 8), (Login("id of Mara").sid, envelope.resInvenAllList!.roraz_list.Count));
        // The guest has no name and so is not saved. Getting the same sid shows that the active
        // guest stayed in memory.
        Assert.Equal((guest, 8), (Login("nameless").sid, envelope.resInvenAllList!.roraz_list.Count));
    }
}
