/*
 * Brings the game up from the parsed options and keeps it running until its window closes. Run
 * prepares the device, locks the player's folder, loads the content, starts a local server if no
 * address was given, and then opens the window and the first scene. Prepare does the device and
 * content steps alone, without the lock, log, server or window. The results are held in static
 * state, such as the addresses in WebAgent and the store in Models, so a later call replaces what
 * an earlier one set.
 */
using System.Diagnostics;
using System.Globalization;
using Engine;
using Engine.Models;
using Game;
using Server;

namespace Desktop;

/// <summary>Starts the game in its window.</summary>
static class Play
{
    /// <summary>
    /// Returns the exit code: 1 if the folder is locked, 0 once the window has closed. The using
    /// variables are disposed in reverse order, so the server goes first and the folder lock last,
    /// when nothing here uses the folder any more.
    /// </summary>
    public static int Run(Options options)
    {
        SetDevice(options);
        Device.DataFolder = options.Data;
        using var folderLock = Files.LockFolder(options.Data);
        if (folderLock is null)
        {
            Notice.Show(CommonUtil.ByLanguage($"로라즈가 이미 켜져 있어요. 같은 플레이어로 두 번 켤 수는 없어요: {options.Data}",
                $"Roraz is already running with the player in {options.Data}."));
            return 1;
        }
        // Begun only once the lock is held, so that a second start doesn't touch the log of the
        // running game.
        using var log = LogFile.Begin(options.Data);
        LoadContent();
        Identity.Check();
        string accounts = Path.Combine(options.Data, "server");
        if (options.Restore) Notice.Show(GameServer.Restore(accounts));
        // Starts on another thread while the window opens. Any restore has finished by then,
        // because both work on the same accounts folder.
        var serverTask = options.Server is null
            ? Task.Run(() => GameServer.Start(0, accounts, ContentFolder, lessons: options.Lessons ?? Lessons.All))
            : null;
        using var signals = new EndSignals(Stage.Quit);
        using var window = new GameWindow(options.Width, options.Height, keepsPlacement: !options.HasSize);
        // Waits for the server. GetResult rethrows a failure as it was, not wrapped in an
        // AggregateException, so the filter in the main program still recognises an IOException.
        using var server = serverTask?.GetAwaiter().GetResult();
        Connect(options.Server ?? server!.Address);
        Stage.LoadScene("Scene_Splash");
        window.Run();
        Stage.Shutdown();
        return 0;
    }

    public static void Connect(Uri server)
    {
        WebAgent.url = new Uri(server, "brakka/api/").AbsoluteUri;
        WebAgent.maintenanceUrl = new Uri(server, "content/maintenance.json").AbsoluteUri;
        ResourceManager.AssetBundleServerURL = new Uri(server, "content/").AbsoluteUri;
    }

    /// <summary>The content folder: next to the program, or in the project that built it.</summary>
    public static string ContentFolder => field ??= FindContent();

    static string FindContent()
    {
        // Climbs from the program's folder to the root, where GetDirectoryName returns null. In
        // each folder "content" is tried before "artifacts/content", and only one with a
        // models.bin counts.
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
            foreach (var name in new[] { "content", "artifacts/content" })
                if (File.Exists(Path.Combine(folder, name, "models.bin"))) return Path.Combine(folder, name);
        throw new FileNotFoundException(CommonUtil.ByLanguage("프로그램 옆에 content 폴더가 없어요.",
            "the \"content\" folder next to the program is missing."));
    }

    public static ModelStore Models { get; private set; } = new();

    /// <summary>
    /// An unknown name is logged and replaced by the model "missing". If that one is absent too,
    /// the check for its name ends the recursion and the result is null.
    /// </summary>
    static Model? FindModel(string name)
    {
        Model? model = null;
        Logger.TryRead("models.bin", () => model = Models.Find(name));
        if (model is not null || name is "" or "missing") return model;
        Logger.WarnOnce($"no model \"{name}\"");
        return FindModel("missing");
    }

    /// <summary>
    /// Sets up the device and loads the content, but leaves the player's folder alone: only the game itself writes
    /// there.
    /// </summary>
    public static void Prepare(Options options)
    {
        SetDevice(options);
        LoadContent();
    }

    static void SetDevice(Options options)
    {
        // Numbers are then written and parsed alike on every system, also on threads started
        // later. The interface language is not affected: it comes from the options.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        Device.Language = options.Language;
        SensorManager.StartPosition = options.At is var (latitude, longitude) ? new(latitude, longitude) : null;
        Device.OpenUri = OpenInBrowser;
        Device.SignIn = static () => Identity.Player; // a computer has no account with a games service
    }

    static void LoadContent()
    {
        ComponentNames.Register(typeof(Log).Assembly);
        Templates.Folder = ContentFolder;
        Logger.TryRead("theme.xml",
            static () => Templates.LoadTheme(File.ReadAllText(Path.Combine(ContentFolder, "theme.xml"))));
        Logger.TryRead("models.bin", static () => Models = ModelStore.Open(Path.Combine(ContentFolder, "models.bin")));
        Figure.Find = FindModel;
        MARCam.Vision = new Cards.CardVision();
        Fonts.Advance = Ui.Typefaces.Advance;
    }

    static void OpenInBrowser(Uri page)
    {
        // Windows can't open a folder whose path is URL-encoded
        string target = page.IsFile ? page.LocalPath : page.AbsoluteUri;
        // Windows needs the shell to open an address or folder. Elsewhere the target goes through
        // ArgumentList, so spaces in it need no quoting.
        var start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(target) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open") { ArgumentList = { target } };
        try { Process.Start(start); }
        catch (System.ComponentModel.Win32Exception) { Logger.Warning($"open this page in a browser: {page}"); }
    }
}
