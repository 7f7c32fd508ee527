using Content.Sounds;
using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>
/// Compares what is heard with what is seen, for <c>./workbench listen</c>: every journey that is played then is listened to, and in the
/// end it names the pictures without a sound, the sounds without a picture, and what is heard too often.
/// </summary>
static class Ear
{
    readonly record struct Moment(string Scene, string What, double Time);

    /// <summary>Seconds by which a sound may come before or after its picture, and within which equal pictures are one.</summary>
    const double Early = 0.1, Late = 0.3, AtOnce = 0.4;

    public static readonly bool IsOpen = Environment.GetEnvironmentVariable("LISTEN") is not null;

    static readonly List<Moment> seen = [], heard = [];
    static readonly Dictionary<string, double> lately = [];
    static readonly Dictionary<string, float[][]> clips = [];
    static readonly Dictionary<AudioSource, int> starts = [];
    static readonly HashSet<EUIPage> pages = [];
    static readonly HashSet<Particles> sparks = [];
    static BattleView? view;

    /// <summary>Seconds of play since the first journey began.</summary>
    public static double Time { get; private set; }

    /// <summary>The part of an evening, where one is played.</summary>
    public static string? Scene { get; set; }

    /// <summary>Left and right.</summary>
    public static float[][] Clip(string name)
    {
        if (clips.TryGetValue(name, out var clip)) return clip;
        string path = Path.Combine(Play.ContentFolder, "sounds", name + ".qoa");
        return clips[name] = File.Exists(path) ? [QoaFile.Read(path), QoaFile.Read(path, channel: 1)] : [[], []];
    }

    public static void Follow(GameHarness player)
    {
        if (seen.Count == 0) AppDomain.CurrentDomain.ProcessExit += static (_, _) => Compare();
        AudioSource.ClipLength = static clip => (float)Clip(clip)[0].Length / Synth.Rate;
        player.Stepped += () => Look(player.FrameDelta);
    }

    static void Look(float seconds)
    {
        Time += seconds;
        foreach (var source in AudioSource.All)
            if (source.IsPlaying && starts.GetValueOrDefault(source) != source.Starts)
            {
                starts[source] = source.Starts;
                heard.Add(Now(Path.GetFileName(source.Clip).Split('~')[0]));
            }
        foreach (var page in Enum.GetValues<EUIPage>())
            if (!UIManager.Instance.IsOpen(page) || IsHeldBack(page)) pages.Remove(page);
            else if (pages.Add(page)) See($"page {page}");
        if (Pointer.Pressed && Pointer.Over is Button pressed) See($"press {pressed.Node.GetInParents<UIBase>()?.Name}/{pressed.Name}");
        foreach (var one in Particles.All)
            if (!one.Alive) sparks.Remove(one);
            else if (sparks.Add(one)) See($"sparks {NameOf(one.Node)}");
        if (BattleView.Existing is not { } now || ReferenceEquals(view, now)) return;
        (view = now).Shown += static (e, _) => See($"battle {e.Kind}");
    }

    /// <summary>The ticker shows and plays nothing until the loading screen has gone.</summary>
    static bool IsHeldBack(EUIPage page) => page == EUIPage.UIAlarm && UIManager.Instance.IsOpen(EUIPage.UILoading);

    /// <summary>That of the template to which it belongs.</summary>
    static string NameOf(Node node)
    {
        const string Copy = "(Clone)";
        for (var at = node; at != null; at = at.Parent)
            if (at.Name.EndsWith(Copy)) return at.Name[..^Copy.Length];
        return node.Name;
    }

    static Moment Now(string what) => new(Scene ?? Stage.SceneName, what, Time);

    static void See(string what)
    {
        if (Time - lately.GetValueOrDefault(what, double.NegativeInfinity) > AtOnce) seen.Add(Now(what));
        lately[what] = Time;
    }

    static void Compare()
    {
        var all = seen
            .Select(static one => (one.Time, Line: $"{one.Scene}: {one.What}"))
            .Concat(heard.Select(static one => (one.Time, Line: $"    {one.What}")));
        File.WriteAllLines(Path.Combine(Play.ContentFolder, "../listened.txt"),
            all.OrderBy(static one => one.Time).Select(static one => $"{one.Time,8:0.00} {one.Line}"));
        Console.WriteLine($"\n{"pictures without a sound",-60} times  heard");
        foreach (var kind in seen.GroupBy(static moment => moment.What).OrderByDescending(static kind => kind.Count()))
            if (kind.Count(picture => heard.Exists(sound => Belong(picture, sound))) is var told && told < 0.5 * kind.Count())
                Console.WriteLine($"{kind.Key,-60} {kind.Count(),5} {told,6}  {Scenes(kind)}");

        Console.WriteLine($"\n{"sounds",-24} times  within a minute  without a picture");
        foreach (var kind in heard.GroupBy(static moment => moment.What).OrderByDescending(static kind => kind.Count()))
        {
            int most = kind.Max(first => kind.Count(sound => sound.Time >= first.Time && sound.Time < first.Time + 60));
            Console.WriteLine(
                $"{kind.Key,-24} {kind.Count(),5} {most,16} {kind.Count(sound => !seen.Exists(picture => Belong(picture, sound))),18}  {Scenes(kind)}");
        }
    }

    static bool Belong(Moment picture, Moment sound) => sound.Time > picture.Time - Early && sound.Time < picture.Time + Late;

    static string Scenes(IEnumerable<Moment> moments) => string.Join(", ", moments.Select(static moment => moment.Scene).Distinct());
}
