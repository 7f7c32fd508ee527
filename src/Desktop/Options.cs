using System.Globalization;
using Engine;
using Server;

namespace Desktop;

/// <summary>What the player says on the command line.</summary>
sealed record Options
{
    const string usage =
        "play [--server URL] [--data DIR] [--language ko|en] [--size WxH] [--at LAT,LON]"
            + " [--lessons none|all|tour] [--restore]";

    public Uri? Server { get; private init; }
    /// <summary>Where the player is kept. The usual folder is only looked for when the player names no other.</summary>
    public string Data
    {
        get => field ??= Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            "roraz");
        private init;
    }
    public Language Language { get; private init; } =
        CultureInfo.CurrentUICulture.TwoLetterISOLanguageName == "ko" ? Language.Korean : Language.English;
    /// <summary>A size was asked for; otherwise the window is as it was left.</summary>
    public bool HasSize { get; private init; }
    public int Width { get; private init; } = 540;
    public int Height { get; private init; } = 960;
    /// <summary>Where on earth this machine is said to be.</summary>
    public (double Latitude, double Longitude)? At { get; private init; }
    /// <summary>The local server is to go back to its copy of the accounts.</summary>
    public bool Restore { get; private init; }
    /// <summary>What a new account on the local server has before it; null when the player does not say.</summary>
    public Lessons? Lessons { get; private init; }

    public static Options? Read(string[] args)
    {
        var options = new Options();
        for (int i = 0; i < args.Length; i++)
        {
            string value = i + 1 < args.Length ? args[i + 1] : "";
            switch (args[i])
            {
                case "--server" when Uri.TryCreate(value, UriKind.Absolute, out var server) && server.Scheme is "http" or "https":
                    options = options with { Server = server };
                    break;
                case "--restore": options = options with { Restore = true }; continue;
                case "--lessons" when value is "none" or "all" or "tour":
                    options = options with { Lessons = Enum.Parse<Lessons>(value, ignoreCase: true) };
                    break;
                case "--data" when value != "": options = options with { Data = Path.GetFullPath(value) }; break;
                case "--language" when value is "ko" or "en":
                    options = options with { Language = value == "ko" ? Language.Korean : Language.English };
                    break;
                case "--size" when value.Split('x') is [var w, var h] && int.TryParse(w, out int width) && int.TryParse(h, out int height)
                    && width is >= 180 and <= 4320 && height is >= 320 and <= 7680:
                    options = options with { HasSize = true, Width = width, Height = height };
                    break;
                case "--at" when value.Split(',') is [var north, var east]
                    && Degrees(north, 90) is { } lat
                    && Degrees(east, 180) is { } lon:
                    options = options with { At = (lat, lon) };
                    break;
                default:
                    string unclear = usage.Contains($"[{args[i]} ") ? $"{args[i]} {value}".TrimEnd() : args[i];
                    Notice.Tell(args[i] == "--help" ? usage : $"I do not understand \"{unclear}\".\n{usage}");
                    return null;
            }
            i++;
        }
        if (options.Server is null || options is { Restore: false, Lessons: null }) return options;
        Notice.Tell(options.Language == Language.Korean
            ? "--restore와 --lessons는 게임에 딸린 서버에만 통해요. --server와 함께는 쓸 수 없어요."
            : "--restore and --lessons are for the game's own server, and do not go with --server.");
        return null;
    }

    /// <summary>A plain 0 would mean that the place is not known, so it is missed by a hair.</summary>
    static double? Degrees(string text, double most) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out double value) && Math.Abs(value) <= most ? value == 0 ? 1e-7 : value : null;
}
