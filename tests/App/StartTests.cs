using Engine;
using Game;
using Server;
using Tests.Server;
using Session = Game.Session;

namespace Tests.App;

/// <summary>From the loading scene to the title, against a server of our own.</summary>
public sealed class StartTests : ScreenTest
{
    const string Nowhere = "http://127.0.0.1:1/";

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("roraz");
    readonly GameServer server;

    public StartTests()
    {
        Device.DataFolder = folder.FullName;
        Device.SignIn = () => "player";
        server = GameServer.Start(0, Path.Combine(folder.FullName, "server"), ServerTest.content.Value);
        Connect();
        GameManagerContainer.Instance.m_SettingInfo = new();
    }

    public override void Dispose()
    {
        Session.End();
        server.Dispose(); // before its tables go
        base.Dispose();
        folder.Delete(true);
    }

    void Connect()
    {
        WebAgent.url = server.Address + "brakka/api/";
        WebAgent.maintenanceUrl = server.Address + "content/maintenance.json";
        ResourceManager.AssetBundleServerURL = server.Address + "content/";
    }

    static UIManager Now => UIManager.Instance;
    static UIPopup? Popup => Stage.Find<UIPopup>() is { IsActivate: true } popup ? popup : null;
    static Panel_MessageDialog? Box => Stage.Find<Panel_MessageDialog>();
    static string BoxText => Box?.labelMessage.Text ?? "";
    static bool Title => Stage.Find<Panel_Intro>() is not null;

    static void Enter() => Now.ChangeScene(eSCENE_TYPE.LOADING);

    static void Until(Func<bool> done) => WebAgentTests.StepUntil(done);

    /// <summary>Gives the account its summoner and name, so that nothing is asked on the way.</summary>
    static void EnterNamed()
    {
        Enter();
        Until(() => Now.bNoNickname);
        NetManager.Instance.RequestCreateCharacter(1, "Mina");
        Until(() => Title);
    }

    [Fact]
    public void A_new_player_chooses_a_summoner_and_a_name_and_comes_to_the_lobby()
    {
        Enter();
        Until(() => Now.IsOpen(EUIPage.UICharacterSelect));
        Now.GetUI<UICharacterSelect>()!.OnClickSelect(1);
        Now.GetUI<UICharSelectDetail>()!.OnClickSelect();
        var name = Now.GetUI<UIPopupNickname>()!;
        name.Node.GetInChildren<TextInput>()!.Value = "Mina";
        name.OnClickDuplicationCheck();
        Until(() => name.Node.GetAllInChildren<Label>().Exists(label => label.Text == TableManager.GetString(3018)));
        Assert.False(Title);
        name.OnClickComplete();
        Until(() => Title);
        Assert.Equal(("Mina", EPlayerType.Kai),
            (DataManager.Instance.GetAccount().strNickname, DataManager.Instance.GetAccount().ePlayerType));

        Stage.Find<Panel_Intro>()!.Click_TapToPlay();
        Until(() => Now.IsOpen(EUIPage.UILobby));
    }

    [Theory]
    [InlineData("version")]
    [InlineData("maintenance")]
    [InlineData("address of the bundles")]
    [InlineData("login")]
    public void When_a_server_is_away_the_player_is_told_and_tries_again(string step)
    {
        switch (step)
        {
            case "version": WebAgent.url = Nowhere; break;
            case "maintenance": WebAgent.maintenanceUrl = Nowhere; break;
            case "address of the bundles": ResourceManager.AssetBundleServerURL = Nowhere; break;
            case "login":
                Device.SignIn = () =>
                {
                    WebAgent.url = Nowhere;
                    return "player";
                };
                break;
        }
        Enter();
        Until(() => Popup is not null);

        Connect();
        Device.SignIn = () => "player";
        Popup!.OnButtonPress(0);
        Until(() => Now.bNoNickname);
    }

    [Theory]
    [InlineData("Back at noon", "Back at noon")]
    [InlineData("", "The server is under maintenance.")]
    public void Maintenance_is_told_in_the_words_of_the_server(string message, string told)
    {
        File.WriteAllText(Path.Combine(folder.FullName, "server", GameServer.MaintenanceFile), message);
        Enter();
        Until(() => BoxText == told);
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_server_that_does_not_know_its_state_is_asked_again()
    {
        using var unsure = new ScriptedServer(ScriptedServer.Reply("""{"data":{"result":1,"error":7}}"""));
        WebAgent.maintenanceUrl = unsure.Address;
        Enter();
        Until(() => Box is not null);
        Connect();
        Box!.Click_OK();
        Until(() => Now.bNoNickname);
    }

    [Fact]
    public void An_old_program_goes_no_further()
    {
        GameOption.appversion = [0, 0, 9];
        Enter();
        Until(() => Popup is not null);
        Popup!.OnButtonPress(0); // nobody has said where the new one is
        Assert.Equal((true, false), (Stage.Quitting, GameManagerContainer.Instance.ResourceManager.loadComplete));
    }

    [Fact]
    public void A_refused_login_can_be_tried_again()
    {
        Device.SignIn = () => "";
        Enter();
        Until(() => Box is not null);
        Device.SignIn = () => "player";
        Box!.Click_OK();
        Until(() => Now.bNoNickname);
    }

    [Fact]
    public void Without_its_content_the_game_says_so_and_ends()
    {
        using var elsewhere = new ScriptedServer(ScriptedServer.Reply("""{"data":{"result":1,"bundle_url":"http://127.0.0.1:1/"}}"""));
        ResourceManager.AssetBundleServerURL = elsewhere.Address;
        Enter();
        Until(() => BoxText.StartsWith("Failed to install"));
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_disk_that_takes_no_content_is_told_from_a_bad_line()
    {
        Directory.CreateDirectory(Path.Combine(Device.DataFolder, "AssetBundles", BundleManifest.Folder, TableManager.BundleName + ".new"));
        Enter();
        Until(() => BoxText.StartsWith("The game's data couldn't be saved"));
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_guest_comes_back_as_the_same_one()
    {
        GamePlayer.Instance.Login(isGuest: true);
        Until(() => Session.isLogin);
        long first = Session.accountInfo!.sid;
        Session.End();
        GamePlayer.Instance.Login(isGuest: true);
        Until(() => Session.isLogin);
        Assert.Equal(first, Session.accountInfo!.sid);
    }

    [Fact]
    public void After_the_third_failed_sign_in_the_game_gives_up()
    {
        int tries = 0;
        Device.SignIn = () =>
        {
            tries++;
            return null;
        };
        Enter();
        for (int i = 0; i < 2; i++) ChooseLogin(0);
        Until(() => Popup is not null);
        Assert.Equal(3, tries);
        Popup!.OnButtonPress(0);
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void Who_cannot_sign_in_plays_as_a_guest()
    {
        Device.SignIn = () => null;
        Enter();
        ChooseLogin(1);
        Until(() => Now.bNoNickname);
        Assert.Equal(ELoginType.Guest, GamePlayer.LoginType);

        NetManager.Instance.RequestLogout();
        Until(() => GamePlayer.LoginType == ELoginType.None);
        ChooseLogin(1);
        Until(() => Session.isLogin);
    }

    static void ChooseLogin(int way)
    {
        Until(() => Stage.Find<UILogin>() is not null);
        Stage.Find<UILogin>()!.OnButtonPress(way);
    }

    [Fact]
    public void Only_Korean_players_agree_to_the_terms_and_only_once()
    {
        int logins = 0;
        Device.SignIn = () => $"player {logins++}";
        Device.Language = Language.Korean;
        Enter();
        Until(() => Stage.Find<Panel_AgreeTerms>() is not null);
        var terms = Stage.Find<Panel_AgreeTerms>()!;
        terms.OnClickAgreeGameTerms();
        terms.OnClickConfirm();
        Frames(3);
        Assert.NotNull(Stage.Find<Panel_AgreeTerms>());
        terms.OnClickAgreePersonalDataTerms();
        terms.OnClickConfirm();
        Until(() => logins == 1);

        CommonUtil.LoadSettingFile();
        Session.End();
        Enter();
        Until(() => logins == 2);
    }

    [Fact]
    public void The_back_key_leads_from_the_name_back_to_the_summoners()
    {
        Enter();
        Until(() => Now.IsOpen(EUIPage.UICharacterSelect));
        Now.GetUI<UICharacterSelect>()!.OnClickSelect(1);
        Now.GetUI<UICharSelectDetail>()!.OnClickSelect();
        PressBack();
        Assert.Equal((false, true), (Now.IsOpen(EUIPage.UIPopupNickname), Now.IsOpen(EUIPage.UICharSelectDetail)));
        PressBack();
        PressBack();
        Assert.True(Now.IsOpen(EUIPage.UICharacterSelect));
    }

    [Fact]
    public void At_the_title_the_back_key_asks_once_before_it_quits()
    {
        EnterNamed();
        Until(static () => !Keys.IsCovered); // by the wait for the server
        PressBack();
        PressBack();
        Assert.Single(Stage.FindAll<Panel_MessageDialog>());
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }
}
