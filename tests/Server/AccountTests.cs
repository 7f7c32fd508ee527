/*
 * Checks the life of an account on the server: its first login, name and summoner, a change of
 * login id, and progress in lessons. A test sends requests as a player and then usually logs in
 * again, because the login reply shows what was really saved. Login with an unknown id creates an
 * account that still lacks a name, while Join yields one that is ready to play and can be reached
 * again as "id of" and its name.
 */
using Game;

namespace Tests.Server;

public sealed class AccountTests : ServerTest
{
    [Fact]
    public void A_new_account_gets_a_name_and_is_ready_to_play()
    {
        // The first login already opens a session, which the two requests below need, although its
        // result asks for a character.
        var login = Login("guest-1");
        Assert.Equal(eResult.AccountNeedToCreateCharacter, login.result);
        Assert.Matches("^[0-9a-f]{32}$", login.session);
        // all lessons count as done
        Assert.Equal((1, 100, 14), (login.tutorial_preview_4, login.tutorial_normal, login.tutorial_renew));

        Ask(new ReqAccountCheckNickName { nick_name = "Mara마라" });
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = "Mara마라", character_key = 3 });

        login = Login("guest-1");
        Assert.Equal((eResult.Success, "Mara마라", 3, 1),
            (login.result, login.account_name, login.avatar_key, login.account_level));
        // The lists of monsters and decks come in the envelope of the second login, not in the
        // reply itself.
        var owned = envelope.resInvenAllList!.roraz_list.Select(monster => monster.sid).ToHashSet();
        var decks = envelope.resInvenDeckList!.deck_list;
        Assert.Equal(8, owned.Count);
        Assert.Equal([1, 2, 3, 4, 11, 12, 13, 14, 21, 22, 23, 24, 31, 32, 33, 34, 100],
            decks.Select(deck => deck.deck_type));
        // Requests name a deck by its sid, so no two of the 17 decks may share one.
        Assert.Equal(decks.Count, decks.Select(deck => deck.sid).Distinct().Count());
        Assert.All([decks[0].roraz1_inven_sid, decks[0].roraz2_inven_sid, decks[0].roraz3_inven_sid,
            decks[0].roraz4_inven_sid],
            sid => Assert.Contains(sid, owned));
        Assert.Equal("2026-03-04 12:00:00", envelope.resCurrentTime);
        // In milliseconds: 13 hours and one minute are 46,860,000.
        Assert.Equal(13 * 3600_000 + 60_000, envelope.resOneDayRemainTime); // from 12:00 until the next day at 01:01
    }

    /// <summary>
    /// "mara" collides with the "Mara" who joins below, so upper and lower case count as equal. The
    /// banned names contain a reserved word, a space, punctuation, color markup, an invisible
    /// direction mark or an emoji, or are empty or too long with 21 characters.
    /// </summary>
    [Theory]
    [InlineData("mara", eResult.NicknameDuplication)]
    [InlineData("Fluffkin", eResult.NicknameDuplication)] // a rival
    [InlineData("diri", eResult.NicknameDuplication)] // who guards free land
    [InlineData("디리", eResult.NicknameDuplication)]
    [InlineData("xADMINx", eResult.NicknameBan)]
    [InlineData("a b", eResult.NicknameBan)]
    [InlineData("a'--", eResult.NicknameBan)]
    [InlineData("[FF0000]a", eResult.NicknameBan)]
    [InlineData("a\u202Eb", eResult.NicknameBan)]
    [InlineData("a\U0001F600", eResult.NicknameBan)]
    [InlineData("", eResult.NicknameBan)]
    [InlineData("averyveryverylongname", eResult.NicknameBan)]
    public void An_invalid_name_is_refused_at_the_check_and_at_the_creation(string name, eResult result)
    {
        Join("Mara");
        Login("guest-2");
        // The creation has to refuse the name by itself, since a client could skip the check. The
        // login afterwards shows that neither request has completed the account.
        Assert.Equal(result, Send(new ReqAccountCheckNickName { nick_name = name }).data.result);
        Assert.Equal(result,
            Send(new ReqAccountUpdateCharacterInfo { nick_name = name, character_key = 1 }).data.result);
        Assert.Equal(eResult.AccountNeedToCreateCharacter, Login("guest-2").result);
    }

    [Fact]
    public void A_new_account_chooses_an_existing_summoner_once()
    {
        Login("guest-1");
        Assert.Equal(eResult.Failed,
            Send(new ReqAccountUpdateCharacterInfo { nick_name = "Mara", character_key = 99 }).data.result);
        Join("Mara");
        // Name and summoner are both valid here, so the refusal can only come from the character
        // that Mara already has.
        Assert.Equal(eResult.Failed,
            Send(new ReqAccountUpdateCharacterInfo { nick_name = "Lora", character_key = 2 }).data.result);
        Assert.Equal("Mara", Login("id of Mara").account_name);
    }

    /// <summary>
    /// In the second row the summoner 99 does not exist, and the avatar stays 1.
    /// </summary>
    [Theory]
    [InlineData(5, eResult.Success, 5)]
    [InlineData(99, eResult.Failed, 1)]
    public void A_player_can_only_change_to_an_existing_summoner(int key, eResult result, int avatar)
    {
        Join("Mara");
        Ask(new ReqSystemGetNotice());
        Assert.Equal(result, Result(new ReqAccountChangeCharacter { character_key = key }));
        Assert.Equal(avatar, Login("id of Mara").avatar_key);
    }

    [Fact]
    public void An_account_can_change_to_another_login_id_that_is_free()
    {
        Join("Lora");
        long mara = Join("Mara").sid;
        // Refused are an id in use, an empty one and one of 201 characters.
        Assert.All(["id of Lora", "", new string('a', 201)],
            id => Assert.Equal(eResult.Failed, Result(new ReqConnectAccount { account_id = id })));
        Ask(new ReqConnectAccount { account_id = "another id" });
        Assert.Equal(mara, Login("another id").sid);
        // The old id is free after the change, so logging in with it leads to a different account.
        Assert.NotEqual(mara, Login("id of Mara").sid);
    }

    [Fact]
    public void Progress_in_lessons_is_saved_and_never_decreases()
    {
        Join("Mara");
        // A new account starts with 14 here and 100 in the normal lessons. Reporting 20 raises the
        // first, whereas 5 is below 100 and the reply still says 100.
        Ask(new ReqTutorial { tutorial_type = ReqTutorial.TUTORIAL_TYPE_RENEW, complete_tutorial = 20 });
        Assert.Equal(100,
            Ask(new ReqTutorial
            {
                tutorial_type = ReqTutorial.TUTORIAL_TYPE_NORMAL, complete_tutorial = 5,
            }).data.complete_tutorial);
        Assert.Equal(eResult.Failed, Send(new ReqTutorial { tutorial_type = 77, complete_tutorial = 5 }).data.result);
        var login = Login("id of Mara");
        Assert.Equal((20, 100), (login.tutorial_renew, login.tutorial_normal));
    }

    [Fact]
    public void The_last_lesson_gives_its_reward_once_whatever_progress_is_reported()
    {
        Join("Mara");
        // Sets all monsters back to no awakening before it reports the progress, so the number it
        // returns counts just what this one report has awakened.
        int AwakenedBy(int progress)
        {
            // as if the first friend had been replaced by another monster of its kind
            Arrange(static player => player.Monsters.List.ForEach(static monster => monster.awakening = 0));
            Ask(new ReqTutorial { tutorial_type = ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_2, complete_tutorial = progress });
            int count = 0;
            Arrange(player => count = player.Monsters.List.Count(static monster => monster.awakening > 0));
            return count;
        }
        // Needed because a new account counts all lessons as done and would get no reward.
        Arrange(static player => player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_NEW_BRAKKA_GO_2] = 0);
        // The calls run from left to right: the first report awakens one monster, and the second
        // none, although its progress is higher.
        Assert.Equal((1, 0), (AwakenedBy(1), AwakenedBy(2)));
    }
}
