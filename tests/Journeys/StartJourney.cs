/*
 * Checks the way from the title to the lobby: a first start in Korean, the daily news, signing
 * out, linking an account, and recovery from broken templates or a missing session. Tests that
 * need an existing player call StartInLobby and then return to the title or change the scene. The
 * tests with broken templates call Damage, which switches the game to a copied folder, and later
 * invoke the action it returned before they retry.
 */
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>The start in Korean, and the start when something is missing.</summary>
public sealed class StartJourney : Journey
{
    // keys of button texts
    const int ThatsMe = 3012, CheckName = 3023, Done = 3024;

    [Fact]
    public void A_Korean_player_reads_status_terms_and_news_in_Korean()
    {
        Start(Language.Korean);
        See("버전을 확인하고 있어요");
        Assert.False(Shows("Check Version"));
        // The template still contains the English text on its label, but hidden. Together with the
        // line above, this proves that the words were really there to leak through.
        Assert.Equal("Check Version", Stage.Find<ProgressBar>()!.Node.GetInChildren<Label>(inactive: true)!.Text);

        // From here the status, the terms and the privacy page must manage without the usual
        // tables. They are needed again from the first GetString below, after the terms were
        // accepted.
        TableManager.Load(static _ => [0, 0, 0, 0]); // a remote server sends the tables after the terms
        Press("보기");
        // Reads the expected text from the same file and in the same language, so changes to its
        // wording do not break the test.
        See(WebPage.Read(File.ReadAllText(Path.Combine(Templates.Folder, "web/privacy.html")), Language.Korean).Text);
        Back();
        Press("이용약관");
        Press("개인정보 처리방침");
        Press("동의하고 시작");

        Press("지로");
        Assert.Equal(1, Stage.Find<Morning>()!.Progress); // the title's animation has ended
        Press(TableManager.GetString(ThatsMe));
        Type("미나");
        Press(TableManager.GetString(CheckName));
        Press(TableManager.GetString(Done));
        See("날마다 보상이 와요");
        Press("닫기");
        Press("화면을 눌러 시작하세요");
        See("출석부");
        Press("확인");
        Until(() => CanPress("모험"), "the lobby");
    }

    [Fact]
    public void The_news_appear_at_every_start_until_they_are_hidden_for_the_day()
    {
        StartInLobby();
        // Goes from the lobby to the title and back again. The clock moves before the title is
        // ready, so the news is decided on the later day; hide makes sense only together with
        // news, as its button belongs to them.
        void Restart(bool news, bool hide = false, int daysLater = 0)
        {
            Until(() => CanPress("Adventure"), "the lobby");
            GamePlayer.Instance.ReturnToLoading();
            Player.ServerClock.Now += TimeSpan.FromDays(daysLater);
            See("Tap to play");
            RunFor(0.1f); // the news appear together with their text
            Assert.Equal(news, Shows("What's new"));
            if (hide) Press("Hide for today");
            if (news) Press("Close");
            Press("Tap to play");
        }

        // Closing the news is not hiding them, so they return at the second start. Hidden there,
        // they stay away at the third and return a day later.
        Restart(news: true);
        Restart(news: true, hide: true);
        Restart(news: false);
        Restart(news: true, daysLater: 1);
    }

    [Fact]
    public void The_player_has_the_same_account_after_signing_out_or_linking_it()
    {
        StartInLobby();
        // The same word is on the button and in the question it opens, hence the two presses.
        // Seeing the player's name afterwards shows that no new account was created.
        void RestartThrough(string button, string question)
        {
            Press("Options");
            Press(button);
            See(question);
            Press(button);
            PassTitleScreen();
            See("Skylar");
        }

        RestartThrough("Sign out", "You won't lose anything.");
        // Linking applies to a guest, so the type of login has to be set before the options are
        // opened again.
        GamePlayer.LoginType = ELoginType.Guest;
        Device.SignIn = static () => "an id that was no player's yet";
        RestartThrough("Link account", "Link it now?");
    }

    [Fact]
    public void The_title_can_be_tapped_again_if_the_next_scene_cannot_open()
    {
        StartInLobby();
        // Cutting the file after 200 characters leaves elements unclosed, so the scene cannot be
        // parsed.
        var repair = Damage("Scenes/Scene_Lobby.xml", static xml => xml[..200]);
        GamePlayer.Instance.ReturnToLoading();
        PassTitleScreen();
        See("get a new copy of the game");
        Press("OK");

        repair();
        // This test goes on from the title without a Try again button, so it discards the loaded
        // templates itself.
        Templates.Clear();
        Press("Tap to play");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Fact]
    public void The_lobby_stays_usable_if_the_cards_cannot_open()
    {
        StartInLobby();
        Damage("Scenes/Scene_SummonCard.xml", static xml => xml[..200]);
        Stage.Find<UILobby>()!.SetSummon();
        See("get a new copy of the game");
        Press("OK");
        RunFor(2);
        Assert.True(CanPress("Adventure"));
    }

    /// <summary>
    /// The first case keeps the XML valid but renames something that the lobby looks for; the
    /// second removes the closing tags and makes the file unreadable. Both must end at the same
    /// question.
    /// </summary>
    [Theory]
    [InlineData("m_txtStage", "m_txtNone")]
    [InlineData("</panel>", "")]
    public void A_lobby_that_fails_to_start_can_be_retried(string original, string damaged)
    {
        StartInLobby();
        var repair = Damage("Prefabs/Lobby/UILobby.xml", xml => xml.Replace(original, damaged));
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        Until(() => CanPress("Try again"), "the question");

        repair();
        Press("Try again");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Theory]
    [InlineData("Field/UIAttackField", eSCENE_TYPE.ATTACK)]
    [InlineData("Summon/Panel_SummonCard", eSCENE_TYPE.SUMMON_CARD)]
    [InlineData("Battle/Panel_battle_Hud", eSCENE_TYPE.GAME)]
    [InlineData("Battle/UI_StageLoading", eSCENE_TYPE.GAME)]
    public void A_scene_with_a_damaged_template_can_be_retried(string file, eSCENE_TYPE scene)
    {
        StartInLobby();
        var repair = Damage($"Prefabs/{file}.xml", static xml => xml[..200]);
        // A battle needs to know who fights, so it is entered with a setup; the other scenes can
        // be changed to directly.
        if (scene == eSCENE_TYPE.GAME) Scene_Game.Enter(SkillTest.CreateSetup(SkillTest.Monsters[0].m_nKey));
        else Screens.ChangeScene(scene);
        Until(() => CanPress("Try again"), "the question");

        repair();
        Press("Try again");
        // The scenes have no common sign of being ready, so each is recognised by its own state:
        // an entered field, an existing panel or a battle under way.
        Until(() => scene switch
        {
            eSCENE_TYPE.ATTACK => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter,
            eSCENE_TYPE.SUMMON_CARD => Stage.Find<Panel_SummonCard>() is not null,
            _ => BattleManager.Existing is { IsUnderWay: true },
        }, "the scene");
    }

    [Fact]
    public void A_lobby_without_a_session_leads_to_the_title_which_asks_before_quitting()
    {
        StartInLobby();
        Session.End();
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        Press("Close"); // the news
        Until(() => CanPress("Tap to play"), "the title");
        Back();
        See("Are you sure you want to quit the game?");
        Press("No");
        Assert.True(CanPress("Tap to play"));
        // Opens the question again and waits: the title behind it must not react meanwhile, and a
        // second Back must close the question rather than quit.
        Back();
        RunFor(1);
        Assert.False(CanPress("Tap to play"));
        Back(); // closes the question
        Assert.True(CanPress("Tap to play"));
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }

    [Theory]
    [InlineData(12, false)]
    [InlineData(19, true)]
    [InlineData(26, true)]
    public void The_village_adapts_to_the_time_of_day(int hour, bool dark)
    {
        StartInLobby();
        Player.ServerClock.Now += TimeSpan.FromHours(hour - 12); // the clock starts at noon
        RunFor(1.1f);
        Assert.Equal((dark, dark), (Camera.Main!.Light != Colour.White, Stage.Find<GlowDisc>() is not null));
    }

    /// <summary>
    /// Continues with a copy of the templates in which one is damaged, and tolerates exceptions like the real game.
    /// Returns an action that repairs the template.
    /// </summary>
    static Action Damage(string file, Func<string, string> damage)
    {
        string copy = Path.Combine(Device.DataFolder, "templates");
        foreach (string path in Directory.EnumerateFiles(Templates.Folder, "*.xml", SearchOption.AllDirectories))
        {
            string to = Path.Combine(copy, Path.GetRelativePath(Templates.Folder, path));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            // Copy does not overwrite, so this method can run once per data folder; a second call
            // would fail on the first file.
            File.Copy(path, to);
        }
        Templates.Folder = copy;
        Stage.Rethrow = false;
        Logger.Write = static _ => { };
        // Has to follow the change of folder. Templates that were loaded from the old one would
        // otherwise hide the damage.
        Templates.Clear();
        string damaged = Path.Combine(copy, file);
        string original = File.ReadAllText(damaged);
        File.WriteAllText(damaged, damage(original));
        // Puts back the text of this one file. The copied folder stays in use, and exceptions stay
        // tolerated.
        return () => File.WriteAllText(damaged, original);
    }
}
