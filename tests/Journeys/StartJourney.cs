using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>The start in Korean, and the start when something is missing.</summary>
public sealed class StartJourney : Journey
{
    [Fact]
    public void A_Korean_player_reads_status_terms_and_news_in_Korean()
    {
        Start(Language.Korean);
        See("버전을 확인하고 있어요");
        Assert.False(Shows("Check Version"));
        Assert.Equal("Check Version", Stage.Find<ProgressBar>()!.Node.GetInChildren<Label>(inactive: true)!.Text);

        TableManager.Load(static _ => [0, 0, 0, 0]); // as with a server elsewhere: the tables come after the terms
        Press("보기");
        See(WebPage.Read(File.ReadAllText(Path.Combine(Templates.Folder, "web/privacy.html")), Language.Korean).Text);
        Back();
        Press("이용약관");
        Press("개인정보 처리방침");
        Press("동의하고 시작");

        Press("지로");
        Assert.Equal(1, Stage.Find<Morning>()!.Progress);
        Press(TableManager.GetString(3012));
        Type("미나");
        Press(TableManager.GetString(3023));
        Press(TableManager.GetString(3024));
        See("날마다 보상이 와요");
        Press("닫기");
        Press("화면을 눌러 시작하세요");
        See("출석부");
        Press("확인");
        Until(() => CanPress("모험"), "the lobby");
    }

    [Fact]
    public void News_come_at_every_start_until_they_are_put_away_for_the_day()
    {
        StartInLobby();
        void Restart(bool news, bool putAway = false, int later = 0)
        {
            Until(() => CanPress("Adventure"), "the lobby");
            GamePlayer.Instance.ReturnToLoading();
            Player.ServerClock.Now += TimeSpan.FromDays(later);
            See("Tap to play");
            RunFor(0.1f); // the news come with their words
            Assert.Equal(news, Shows("What's new"));
            if (putAway) Press("Hide for today");
            if (news) Press("Close");
            Press("Tap to play");
        }

        Restart(news: true);
        Restart(news: true, putAway: true);
        Restart(news: false);
        Restart(news: true, later: 1);
    }

    [Fact]
    public void Who_signs_out_or_links_the_account_has_it_at_the_next_start()
    {
        StartInLobby();
        void BeginAnewBy(string button, string question)
        {
            Press("Options");
            Press(button);
            See(question);
            Press(button);
            PassTheGate();
            See("Skylar");
        }

        BeginAnewBy("Sign out", "You won't lose anything.");
        GamePlayer.LoginType = ELoginType.Guest;
        Device.SignIn = static () => "an id that was no player's yet";
        BeginAnewBy("Link account", "Link it now?");
    }

    [Fact]
    public void The_title_takes_another_tap_when_its_scene_cannot_open()
    {
        StartInLobby();
        var mend = Damage("Scenes/Scene_Lobby.xml", static xml => xml[..200]);
        GamePlayer.Instance.ReturnToLoading();
        PassTheGate();
        Press("OK");

        mend();
        Templates.Clear();
        Press("Tap to play");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Theory]
    [InlineData("m_txtStage", "m_txtNone")]
    [InlineData("</panel>", "")]
    public void A_lobby_that_breaks_while_it_starts_offers_to_try_again(string whole, string damaged)
    {
        StartInLobby();
        var mend = Damage("Prefabs/Lobby/UILobby.xml", xml => xml.Replace(whole, damaged));
        Screens.ChangeScene(eSCENE_TYPE.LOBBY);
        Until(() => CanPress("Try again"), "the question");

        mend();
        Press("Try again");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Theory]
    [InlineData("Field/UIAttackField", eSCENE_TYPE.ATTACK)]
    [InlineData("Summon/Panel_SummonCard", eSCENE_TYPE.SUMMON_CARD)]
    [InlineData("Battle/Panel_battle_Hud", eSCENE_TYPE.GAME)]
    [InlineData("Battle/UI_StageLoading", eSCENE_TYPE.GAME)]
    public void A_scene_whose_picture_cannot_be_made_offers_to_try_again(string file, eSCENE_TYPE scene)
    {
        StartInLobby();
        var mend = Damage($"Prefabs/{file}.xml", static xml => xml[..200]);
        if (scene == eSCENE_TYPE.GAME) Scene_Game.Enter(SkillTest.Setup(SkillTest.Monsters[0].m_nKey));
        else Screens.ChangeScene(scene);
        Until(() => CanPress("Try again"), "the question");

        mend();
        Press("Try again");
        Until(() => scene switch
        {
            eSCENE_TYPE.ATTACK => BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter,
            eSCENE_TYPE.SUMMON_CARD => Stage.Find<Panel_SummonCard>() is not null,
            _ => BattleManager.Existing is { IsUnderWay: true },
        }, "the scene");
    }

    [Fact]
    public void A_lobby_without_a_session_leads_to_a_title_with_one_way_to_quit()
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
        Back();
        RunFor(1);
        Assert.False(CanPress("Tap to play"));
        Back(); // takes the question back
        Assert.True(CanPress("Tap to play"));
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }

    [Theory]
    [InlineData(12, false)]
    [InlineData(19, true)]
    [InlineData(26, true)]
    public void The_village_follows_the_clock(int hour, bool dark)
    {
        StartInLobby();
        Player.ServerClock.Now += TimeSpan.FromHours(hour - 12);
        RunFor(1.1f);
        Assert.Equal((dark, dark), (Camera.Main!.Light != Colour.White, Stage.Find<GlowDisc>() is not null));
    }

    /// <summary>Goes on with a copy of the templates in which one is damaged, and lets faults pass as the game does.</summary>
    static Action Damage(string file, Func<string, string> damage)
    {
        string copy = Path.Combine(Device.DataFolder, "templates");
        foreach (string path in Directory.EnumerateFiles(Templates.Folder, "*.xml", SearchOption.AllDirectories))
        {
            string to = Path.Combine(copy, Path.GetRelativePath(Templates.Folder, path));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(path, to);
        }
        Templates.Folder = copy;
        Stage.Rethrow = false;
        Logger.Write = static _ => { };
        Templates.Clear();
        string damaged = Path.Combine(copy, file);
        string whole = File.ReadAllText(damaged);
        File.WriteAllText(damaged, damage(whole));
        return () => File.WriteAllText(damaged, whole);
    }
}
