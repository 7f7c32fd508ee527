using System.Globalization;
using Engine;
using Server;

namespace Desktop;

/// <summary>The options from the command line.</summary>
sealed record Options
{
    const string usage =
        "Options: [--data DIR] [--language ko|en] [--size WxH] [--at LAT,LON] [--lessons none|all|tour] [--server URL]"
            + " [--restore]";

    public Uri? Server { get; private init; }
    /// <summary>The folder with the player's data. The default is only determined if no other is given.</summary>
    public string Data
    {
        get => field ??= Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.Create),
            "roraz");
        private init;
    }
    public Language Language { get; private init; } =
        CultureInfo.CurrentUICulture.TwoLetterISOLanguageName == "ko" ? Language.Korean : Language.English;
    /// <summary>True if a window size was given. Otherwise the window opens as it was left.</summary>
    public bool HasSize { get; private init; }
    public int Width { get; private init; } = 540;
    public int Height { get; private init; } = 960;
    /// <summary>The player's location at the start, in degrees; null if none was given.</summary>
    public (double Latitude, double Longitude)? At { get; private init; }
    /// <summary>True if the local server should restore its accounts from their backup.</summary>
    public bool Restore { get; private init; }
    /// <summary>The lessons that a new account on the local server starts with; null if none were given.</summary>
    public Lessons? Lessons { get; private init; }

    public static Options? Read(string[] args)
    {
        var options = new Options();
        for (int i = 0; i < args.Length; i++)
        {
            string value = i + 1 < args.Length ? args[i + 1] : "";
            switch (args[i])
            {
                case "--server" when Uri.TryCreate(value, UriKind.Absolute, out var server)
                    && server.Scheme is "http" or "https":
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
                case "--size" when value.Split('x') is [var w, var h]
                    && int.TryParse(w, out int width) && int.TryParse(h, out int height)
                    && width is >= 180 and <= 4320 && height is >= 320 and <= 7680:
                    options = options with { HasSize = true, Width = width, Height = height };
                    break;
                case "--at" when value.Split(',') is [var north, var east]
                    && ParseDegrees(north, 90) is { } lat
                    && ParseDegrees(east, 180) is { } lon:
                    options = options with { At = (lat, lon) };
                    break;
                default:
                    // with its value, if it takes one
                    string invalid = usage.Contains($"[{args[i]} ") ? $"{args[i]} {value}".TrimEnd() : args[i];
                    Notice.Show(args[i] == "--help" ? usage : $"Invalid option: {invalid}\n{usage}");
                    return null;
            }
            i++;
        }
        if (options.Server is null || options is { Restore: false, Lessons: null }) return options;
        Notice.Show(options.Language == Language.Korean
            ? "--restore와 --lessons는 게임에 딸린 서버에만 통해요. --server와 함께는 쓸 수 없어요."
            : "--restore and --lessons are for the game's own server, and can't be used with --server.");
        return null;
    }

    /// <summary>
    /// Parses an angle; null if it is invalid. A 0 becomes a tiny value, because a latitude and longitude of 0 stand
    /// for an unknown location.
    /// </summary>
    static double? ParseDegrees(string text, double max) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out double value) && Math.Abs(value) <= max
            ? value == 0 ? 1e-7 : value
            : null;
}
