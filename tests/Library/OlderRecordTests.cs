/*
 * Tests records built from JSON rows, the player's card lists, notices and the saved versions. Row
 * and Card make the rows, and UserCards is filled and changed through its own methods before its
 * lists are compared. The constructor points the device's data folder at a temporary one, which
 * Dispose deletes after StoreTest has cleaned up.
 */
using System.Text.Json.Nodes;
using Engine;
using Game;
using Library;
using QZO.TBL;

namespace Tests.Library;

public sealed class OlderRecordTests : StoreTest
{
    readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;

    public OlderRecordTests() => Device.DataFolder = folder;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, true);
    }

    static JsonObject Row(string json) => JsonNode.Parse(json)!.AsObject();
    /// <summary>
    /// The count is quoted, so the record has to read numbers from text as well.
    /// </summary>
    static JsonObject Card(int key, int count) => Row($$"""{"id": {{key}}, "card_id": {{key}}, "card_count": "{{count}}"}""");

    [Fact]
    public void A_player_record_is_read_from_a_reply_and_ignores_a_negative_number_of_coins()
    {
        var cards = new UserCards();
        // Without a player, even 0 coins are not available.
        Assert.False(cards.HasGold(0));
        cards.SetPlayer(new(Row("""
            {"sid": 7, "player_name": "Mina", "player_avatar": 2, "player_level": 3, "player_exp": 4, "player_jpoint": 50, "player_rank": 9,
             "player_playcount": 8, "player_wincount": 5, "player_score": 60, "player_start_roraz_key": 1021215}
            """)));
        cards.SetGold(-1);
        // 70 becomes the score and 2 the rank. The negative amount was ignored, so 50 coins
        // remain: enough for 50, not for 51.
        cards.SetSinglePlayInfo(70, 9, 6, 2);
        var user = cards.userData!;
        Assert.Equal(("Mina", "", 50, 70, 2),
            (user.player_name, user.userid, user.player_jpoint, user.player_score, user.player_rank));
        Assert.Equal((true, false), (cards.HasGold(50), cards.HasGold(51)));
    }

    /// <summary>
    /// With 0 minutes the limit has passed when the card is used: 2 becomes 1, while 1 and 0 end at
    /// 0. With 90 minutes nothing is consumed, and the card stays usable even at a count of 0. The
    /// last number counts cards, not pieces: 3 pieces of one card give 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(1, 0, 0, 0)]
    [InlineData(2, 0, 1, 1)]
    [InlineData(0, 90, 0, 1)]
    [InlineData(3, 90, 3, 1)]
    public void Using_a_card_consumes_it_unless_its_time_limit_is_still_running(
        int count, int minutes, int remaining, int usable)
    {
        var cards = new UserCards();
        cards.AddCard(new TBUserItemCards(Card(5, 1)));
        var sent = new TBUserItemCards(Card(5, count));
        sent.SetTimelimit(DateTime.Now.AddMinutes(minutes));
        // Replaces the card with the same id, so the list keeps a single entry.
        cards.SetCard(sent);
        cards.UseItemCard(5);
        // The player has no card 6, so this must change nothing.
        cards.UseItemCard(6);
        Assert.Equal((remaining, usable),
            (Assert.Single(cards.userItemCardList).card_count, cards.GetAllCardsCount()));
    }

    [Theory]
    [InlineData(Language.English, 1, "1 h 2 min left")]
    [InlineData(Language.Korean, 1, "1시간 2분 남음")]
    [InlineData(Language.English, -1, "")]
    public void A_card_shows_its_remaining_time(Language language, int sign, string expected)
    {
        Device.Language = language;
        var card = new TBUserItemCards(Card(5, 1));
        // The five spare seconds keep the text at 2 minutes while the test runs.
        card.SetTimelimit(DateTime.Now + sign * new TimeSpan(1, 2, 5));
        string text = card.remain_time_string;
        // Set back before the comparison, because a failed assertion would otherwise leave the
        // language changed for later tests.
        Device.Language = Language.English;
        Assert.Equal(expected, text);
    }

    [Fact]
    public void Equal_cards_are_stacked_and_can_be_converted_to_table_rows()
    {
        table_roraz.Data.Values known = new() { _key = 20 };
        AddRows(known);
        var cards = new UserCards();
        cards.AddCard(new TBUserRorazCards(Card(20, 1)));
        cards.AddCard(new TBUserRorazCards(Card(20, 1)));
        cards.AddCard(new TBUserRorazCards(Card(21, 1)));
        Assert.Equal([2, 1], cards.userRorazCardList.Select(static card => card.card_count));
        // Key 21 has no table row, so the conversion leaves it out.
        Assert.Equal([known], cards.ConvertCharacterCards());
        cards.Reset();
        Assert.Empty(cards.userRorazCardList);
    }

    [Fact]
    public void A_notice_contains_the_session_and_saves_that_it_should_not_be_shown_again()
    {
        var row = Row("""{"id": 7, "open_url": "http://x/?a={session}&b={session}", "banner_url": "http://x/Sale.PNG", "is_popup": 1}""");
        // Before the session begins the marks stay as they are; afterwards both are replaced.
        Assert.Equal("http://x/?a={session}&b={session}", new TBNotice(row).open_url);
        Session.Begin(new() { session = "key" });
        var notices = GameNoticeManager.Instance;
        notices.AddNotice(new(row));
        notices.SetShowAgain(7, false);
        notices.SetShowAgain(8, false);
        // Another record with id 7 adds no second entry and leaves show_again at false. Id 8 above
        // is unknown and has no effect.
        notices.SetNoticeID(new(row));
        var notice = Assert.Single(notices.GetNotice());
        Assert.Equal(("http://x/?a=key&b=key", false, "sale.png"),
            (notice.open_url, notice.show_again, notice.name_banner));

        // The banner is already in the cache, so two frames suffice to find it. Its path keeps the
        // capitals that name_banner loses. The row has no address for an image, so that text stays
        // empty.
        var cachedFile = Path.Combine(PictureCache.Folder, "Sale.PNG");
        Files.WriteAtomic(cachedFile, [1]);
        notices.StartRoutine(notices.AddNoticeBanner(notice));
        notices.StartRoutine(notices.AddNoticeImage(notice));
        Frames(2);
        Assert.Equal((cachedFile, ""), (notice.texture_banner, notice.texture_image));
    }

    [Fact]
    public void Versions_are_saved_in_a_file_and_a_damaged_file_has_none()
    {
        var path = Path.Combine(folder, "versions");
        var versions = VersionFilerHelper.Open(path);
        versions.ReplaceVersion("지도", "1");
        versions.ReplaceVersion("지도", "2");
        versions.Save();
        // Each text follows its length in UTF-8 bytes: the two Korean syllables take 6, "2" takes
        // 1. The second ReplaceVersion overwrote "1", so only "2" is stored.
        Assert.Equal([1, 0, 0, 0, 6, .. "지도"u8, 1, .. "2"u8], File.ReadAllBytes(path));
        versions = VersionFilerHelper.Open(path);
        Assert.Equal(("2", ""), (versions.GetVersion("지도"), versions.GetVersion("else")));
        // The file breaks off where a text should follow; opening it must give no versions rather
        // than fail.
        File.WriteAllBytes(path, [9, 0, 0, 0, 1]);
        Assert.Equal("", VersionFilerHelper.Open(path).GetVersion("지도"));
    }
}
