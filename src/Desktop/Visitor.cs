/*
 * Starts a local server in a temporary folder, connects the game to it, logs in and gives the
 * player a name. Ask and EnterLobby look like plain blocking calls: FramesUntil keeps the window's
 * frames running until the reply or the scene has come. Dispose stops the server before it deletes
 * the folder with its data.
 */
using Engine;
using GalderEvent;
using Game;
using Server;

namespace Desktop;

/// <summary>
/// A new player on a server of their own, already logged in. Lets pages be drawn and measured with real data,
/// without the start-up and its lessons.
/// </summary>
sealed class Visitor : IDisposable
{
    public const string Id = "visitor";

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("roraz");
    readonly GameServer server;
    readonly GameWindow window;

    public Visitor(GameWindow window)
    {
        this.window = window;
        Device.DataFolder = folder.FullName;
        server = GameServer.Start(0, Path.Combine(folder.FullName, "server"), Play.ContentFolder);
        Play.Connect(server.Address);
        GameManagerContainer.Instance.Init();
        _ = UIManager.Instance;
        Login();
        Ask(new ReqAccountUpdateCharacterInfo { nick_name = Device.Language == Language.Korean ? "하늘이" : "Skylar", character_key = 1 });
        // Loads the account again, so that DataManager receives it as it is after the update.
        Login();
        GameManagerContainer.Instance.CompulsionTutorialComplete();
        GameManagerContainer.Instance.m_listEventTutorial.Add(1);
    }

    void Login() => DataManager.Instance.InitAccount(Ask(new ReqAccountLogin { account_id = Id }).data);

    public TReply Ask<TReply>(ReqBase<TReply> request) where TReply : ResponseEvent, new()
    {
        _ = NetManager.Instance;
        TReply? heard = null;
        // Listens before the request is sent, so that the reply cannot be missed.
        EventManager.Instance.AddListener<TReply>(reply => heard = reply, once: true);
        request.SendRequest();
        FramesUntil(() => heard is not null);
        return heard!;
    }

    public void EnterLobby()
    {
        UIManager.Instance.ChangeScene(eSCENE_TYPE.LOBBY);
        FramesUntil(() => NetManager.Instance.bInitialized);
    }

    void FramesUntil(Func<bool> done)
    {
        // Gives up after 10,000 frames with a pause of at least 1 ms after each, so a silent
        // server cannot block the caller forever.
        for (int i = 0; !done(); i++, Thread.Sleep(1))
        {
            if (i == 10_000) throw new TimeoutException("the local server does not answer");
            window.Frame(1 / 60f);
        }
    }

    public void Dispose()
    {
        Stage.Reset();
        server.Dispose();
        folder.Delete(true);
    }
}
