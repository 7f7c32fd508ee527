/*
 * Runs the start of the game against a server in the same process, including its failures and
 * their retries. The constructor starts the server in a temporary folder, points the web addresses
 * at it and resets the settings. A test usually breaks or changes one thing first, loads the start
 * scene, and lets Until step the game until a certain page, dialog or flag appears. In the retry
 * tests, Connect and a working Device.SignIn repair the damage before the button is pressed.
 */
using Engine;
using Game;
using Server;
using Tests.Server;
using Session = Game.Session;

namespace Tests.App;

/// <summary>The start of the game from the loading scene to the title, with a real server.</summary>
public sealed class StartTests : ScreenTest
{
    /// <summary>
    /// A loopback address on which no server is expected to listen, so connecting fails without
    /// leaving the machine.
    /// </summary>
    const string Nowhere = "http://127.0.0.1:1/";
    /// <summary>Key of the text for a name that no other player has.</summary>
    const int NameIsFree = 3018;
    const int SignIn = 0, PlayAsGuest = 1; // buttons after a failed sign-in

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("roraz");
    readonly GameServer server;

    public StartTests()
    {
        Device.DataFolder = folder.FullName;
        Device.SignIn = () => "player";
        server = GameServer.Start(0, Path.Combine(folder.FullName, "server"), ServerTest.content.Value);
        // Needs the address of the running server, so it can only follow the start.
        Connect();
        // Fresh settings keep choices such as accepted terms from leaking in from an earlier test.
        GameManagerContainer.Instance.m_SettingInfo = new();
    }

    public override void Dispose()
    {
        Session.End();
        server.Dispose(); // before the base class clears the tables that it uses
        base.Dispose();
        folder.Delete(true);
    }

    /// <summary>
    /// Also called in the middle of tests, to restore addresses that were broken on purpose.
    /// </summary>
    void Connect()
    {
        WebAgent.url = server.Address + "brakka/api/";
        WebAgent.maintenanceUrl = server.Address + "content/maintenance.json";
        ResourceManager.AssetBundleServerURL = server.Address + "content/";
    }

    static UIManager UI => UIManager.Instance;
    /// <summary>
    /// A popup that exists but is closed counts as null, so waiting for a value means waiting for a
    /// visible message.
    /// </summary>
    static UIPopup? Popup => Stage.Find<UIPopup>() is { IsActivate: true } popup ? popup : null;
    static Panel_MessageDialog? Box => Stage.Find<Panel_MessageDialog>();
    static string BoxText => Box?.labelMessage.Text ?? "";
    static bool IsAtTitle => Stage.Find<Panel_Intro>() is not null;

    static void LoadStartScene() => UI.ChangeScene(eSCENE_TYPE.LOADING);

    static void Until(Func<bool> done) => WebAgentTests.StepUntil(done);

    /// <summary>Opens the title with an account that already has a summoner and a name.</summary>
    static void OpenTitleWithNamedAccount()
    {
        LoadStartScene();
        // The flag is set once the login has succeeded for an account without a name. Other tests
        // wait for it as the sign that the start got through.
        Until(() => UI.bNoNickname);
        NetManager.Instance.RequestCreateCharacter(1, "Mina");
        Until(() => IsAtTitle);
    }

    [Fact]
    public void A_new_player_chooses_a_summoner_and_a_name_and_reaches_the_lobby()
    {
        LoadStartScene();
        Until(() => UI.IsOpen(EUIPage.UICharacterSelect));
        UI.GetUI<UICharacterSelect>()!.OnClickSelect(1);
        UI.GetUI<UICharSelectDetail>()!.OnClickSelect();
        var name = UI.GetUI<UIPopupNickname>()!;
        name.Node.GetInChildren<TextInput>()!.Value = "Mina";
        name.OnClickDuplicationCheck();
        Until(() =>
            name.Node.GetAllInChildren<Label>().Exists(label => label.Text == TableManager.GetString(NameIsFree)));
        // A free name alone must not finish the registration; that takes the confirmation below.
        Assert.False(IsAtTitle);
        name.OnClickComplete();
        Until(() => IsAtTitle);
        Assert.Equal(("Mina", EPlayerType.Kai),
            (DataManager.Instance.GetAccount().strNickname, DataManager.Instance.GetAccount().ePlayerType));

        Stage.Find<Panel_Intro>()!.Click_TapToPlay();
        Until(() => UI.IsOpen(EUIPage.UILobby));
    }

    [Theory]
    [InlineData("version")]
    [InlineData("maintenance")]
    [InlineData("address of the bundles")]
    [InlineData("login")]
    public void When_a_server_cannot_be_reached_the_player_can_retry(string step)
    {
        switch (step)
        {
            case "version": WebAgent.url = Nowhere; break;
            case "maintenance": WebAgent.maintenanceUrl = Nowhere; break;
            case "address of the bundles": ResourceManager.AssetBundleServerURL = Nowhere; break;
            case "login":
                // The version check and the login share WebAgent.url. Breaking it only inside the
                // sign-in callback lets the version check pass first and makes the login the step
                // that fails.
                Device.SignIn = () =>
                {
                    WebAgent.url = Nowhere;
                    return "player";
                };
                break;
        }
        LoadStartScene();
        Until(() => Popup is not null);

        // The addresses are repaired before the button is pressed, because the press starts the
        // retry.
        Connect();
        Device.SignIn = () => "player";
        Popup!.OnButtonPress(0);
        Until(() => UI.bNoNickname);
    }

    [Theory]
    [InlineData("Back at noon", "Back at noon")]
    [InlineData("", "The server is under maintenance.")]
    public void During_maintenance_the_servers_message_is_shown(string message, string shown)
    {
        // The server counts as under maintenance while this file exists. Its content is the
        // message, and an empty file leads to the default text.
        File.WriteAllText(Path.Combine(folder.FullName, "server", GameServer.MaintenanceFile), message);
        LoadStartScene();
        Until(() => BoxText == shown);
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_failed_maintenance_check_can_be_retried()
    {
        // Here the server does answer, but with an error in its reply, unlike the unreachable
        // address in the test above.
        using var failingServer = new ScriptedServer(ScriptedServer.Reply("""{"data":{"result":1,"error":7}}"""));
        WebAgent.maintenanceUrl = failingServer.Address;
        LoadStartScene();
        Until(() => Box is not null);
        Connect();
        Box!.Click_OK();
        Until(() => UI.bNoNickname);
    }

    [Fact]
    public void An_outdated_program_does_not_start()
    {
        // Lower than the version that the server accepts. The last assertion shows that the start
        // stops before any resources are loaded.
        GameOption.appversion = [0, 0, 9];
        LoadStartScene();
        Until(() => Popup is not null);
        Popup!.OnButtonPress(0); // there is no download page, so the button quits
        Assert.Equal((true, false), (Stage.Quitting, GameManagerContainer.Instance.ResourceManager.loadComplete));
    }

    [Fact]
    public void A_refused_login_can_be_retried()
    {
        Device.SignIn = () => "";
        LoadStartScene();
        Until(() => Box is not null);
        Device.SignIn = () => "player";
        Box!.Click_OK();
        Until(() => UI.bNoNickname);
    }

    [Fact]
    public void Without_its_content_the_game_shows_an_error_and_quits()
    {
        // The lookup of the bundle address succeeds but names a place where nothing answers, so it
        // is the download itself that fails.
        using var otherServer = new ScriptedServer(
            ScriptedServer.Reply("""{"data":{"result":1,"bundle_url":"http://127.0.0.1:1/"}}"""));
        ResourceManager.AssetBundleServerURL = otherServer.Address;
        LoadStartScene();
        Until(() => BoxText.StartsWith("Failed to install"));
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_disk_error_is_distinguished_from_a_network_error()
    {
        // A directory occupies the path at which the new bundle file has to be written. The
        // download works, and only the saving fails.
        Directory.CreateDirectory(Path.Combine(Device.DataFolder, "AssetBundles", BundleManifest.Folder, TableManager.BundleName + ".new"));
        LoadStartScene();
        Until(() => BoxText.StartsWith("The game's data couldn't be saved"));
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    /// <summary>
    /// Calls the login directly, without the loading scene. The ID must survive the end of the
    /// session, so the second login has to find the first account instead of creating another.
    /// </summary>
    [Fact]
    public void A_guest_keeps_the_same_account()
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
    public void After_the_third_failed_sign_in_the_game_can_only_be_closed()
    {
        int tries = 0;
        Device.SignIn = () =>
        {
            tries++;
            return null;
        };
        // Loading the scene makes the first attempt by itself, and the two choices below make the
        // second and third. After that a popup appears whose button quits.
        LoadStartScene();
        for (int i = 0; i < 2; i++) ChooseLogin(SignIn);
        Until(() => Popup is not null);
        Assert.Equal(3, tries);
        Popup!.OnButtonPress(0);
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_player_who_cannot_sign_in_can_play_as_a_guest()
    {
        // A null means that the sign-in failed on the device, which brings up the choice between
        // signing in and playing as a guest.
        Device.SignIn = () => null;
        LoadStartScene();
        ChooseLogin(PlayAsGuest);
        Until(() => UI.bNoNickname);
        Assert.Equal(ELoginType.Guest, GamePlayer.LoginType);

        NetManager.Instance.RequestLogout();
        Until(() => GamePlayer.LoginType == ELoginType.None);
        // Logging out resets the login type and must offer the choice again, so that the guest can
        // return.
        ChooseLogin(PlayAsGuest);
        Until(() => Session.isLogin);
    }

    /// <summary>
    /// Waits for the choice to appear before pressing, since it comes up only after a sign-in has
    /// failed or the player has logged out.
    /// </summary>
    static void ChooseLogin(int button)
    {
        Until(() => Stage.Find<UILogin>() is not null);
        Stage.Find<UILogin>()!.OnButtonPress(button);
    }

    [Fact]
    public void Korean_players_must_accept_the_terms_once()
    {
        int logins = 0;
        // Counts the sign-ins and gives a new name each time, "player 0" and then "player 1". The
        // second start thus shows that the acceptance belongs to the settings and not to the
        // account.
        Device.SignIn = () => $"player {logins++}";
        Device.Language = Language.Korean;
        LoadStartScene();
        Until(() => Stage.Find<Panel_AgreeTerms>() is not null);
        var terms = Stage.Find<Panel_AgreeTerms>()!;
        terms.OnClickAgreeGameTerms();
        terms.OnClickConfirm();
        // Only one of the two terms is accepted so far, so the panel must still be there after a
        // few frames.
        Frames(3);
        Assert.NotNull(Stage.Find<Panel_AgreeTerms>());
        terms.OnClickAgreePersonalDataTerms();
        terms.OnClickConfirm();
        Until(() => logins == 1);

        // Reads the settings back from disk, so the second start skips the terms only if their
        // acceptance was saved.
        CommonUtil.LoadSettingFile();
        Session.End();
        LoadStartScene();
        Until(() => logins == 2);
    }

    /// <summary>
    /// The first press closes the name popup and uncovers the chosen summoner; the next two must
    /// end at the list of summoners.
    /// </summary>
    [Fact]
    public void The_back_key_leads_from_the_name_back_to_the_summoners()
    {
        LoadStartScene();
        Until(() => UI.IsOpen(EUIPage.UICharacterSelect));
        UI.GetUI<UICharacterSelect>()!.OnClickSelect(1);
        UI.GetUI<UICharSelectDetail>()!.OnClickSelect();
        PressBack();
        Assert.Equal((false, true), (UI.IsOpen(EUIPage.UIPopupNickname), UI.IsOpen(EUIPage.UICharSelectDetail)));
        PressBack();
        PressBack();
        Assert.True(UI.IsOpen(EUIPage.UICharacterSelect));
    }

    [Fact]
    public void At_the_title_the_back_key_asks_once_before_it_quits()
    {
        OpenTitleWithNamedAccount();
        Until(static () => !Keys.IsBlocked); // by the connecting overlay
        // The first press opens the question, and the second must not stack another one on top.
        PressBack();
        PressBack();
        Assert.Single(Stage.FindAll<Panel_MessageDialog>());
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }
}
