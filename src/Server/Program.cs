/*
 * Runs the game server from the command line until a signal ends it. The options are read first,
 * as pairs of name and value; then a restore, if asked for, runs before the server starts on the
 * same data folder. The exit code is 0 after a normal end, 1 when files or access fail, and 2 for
 * wrong options.
 */
using System.Globalization;
using System.Net;
using Server;

CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
ushort port = 18080;
string data = "server-data", content = "";
IPAddress? listen = null;
var lessons = Lessons.All;
bool restore = args.Contains("--restore");
// This option has no value, so it must go before the rest is read in pairs.
args = [.. args.Where(word => word != "--restore")];
for (int i = 0; i + 1 < args.Length; i += 2)
    switch (args[i])
    {
        case "--port" when ushort.TryParse(args[i + 1], out port): break;
        case "--data": data = args[i + 1]; break;
        case "--content": content = args[i + 1]; break;
        case "--listen" when IPAddress.TryParse(args[i + 1], out listen): break;
        // TryParse also takes numbers: "2" gives Tour, while "7" parses too and only IsDefined
        // rejects it.
        case "--lessons" when Enum.TryParse(args[i + 1], ignoreCase: true, out lessons) && Enum.IsDefined(lessons): break;
        default: return Usage($"{args[i]} {args[i + 1]}");
    }
// A last word without a partner, such as a lone --help, is not seen by the loop.
if (args.Length % 2 != 0) return Usage(args[^1]);

try
{
    if (restore) Console.WriteLine(GameServer.Restore(data));
    using var ended = new ManualResetEventSlim();
    using var signals = new EndSignals(ended.Set);
    bool isNew = !File.Exists(Path.Combine(data, GameServer.DataFile));
    using var server = GameServer.Start(port, data, content != "" ? content : FindContent(), listen, lessons: lessons);
    Console.WriteLine($"Roraz is running at {server.Address} with {(isNew ? "a new world" : "the accounts")} in {Path.GetFullPath(data)}");
    ended.Wait();
    return 0;
}
catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine("The server could not start: " + exception.Message);
    return 1;
}

static int Usage(string invalidOption)
{
    if (invalidOption != "--help") Console.Error.WriteLine($"Invalid option: {invalidOption}");
    Console.Error.WriteLine("Options: [--data DIR] [--listen ADDRESS] [--port N] [--lessons none|all|tour] [--restore] [--content DIR]");
    return 2;
}

static string FindContent()
{
    // Climbs from the program's folder to the root, where GetDirectoryName returns null.
    for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        if (Directory.Exists(Path.Combine(folder, "artifacts/content/bundles")))
            return Path.Combine(folder, "artifacts/content");
    throw new DirectoryNotFoundException("the game's content is not built. Build it with: dotnet run -c Release --project src/Content");
}
