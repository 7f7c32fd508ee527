using Content.Sounds;
using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>
/// Compares sounds with what happens on the screen, for <c>./workbench listen</c>. It observes every journey that
/// runs. In the end it reports visible events without a sound, sounds without a visible event, and how often each is
/// heard.
/// </summary>
static class SoundAudit
{
    /// <param name="Name">The name of the clip, or what has appeared or been pressed.</param>
    readonly record struct Entry(string Scene, string Name, double Time);

    /// <summary>How many seconds a sound may come before or after its event.</summary>
    const double MaxEarly = 0.1, MaxLate = 0.3;

    /// <summary>Equal events that follow each other within this many seconds count as one.</summary>
    const double MergeInterval = 0.4;

    public static readonly bool IsEnabled = Environment.GetEnvironmentVariable("LISTEN") is not null;

    static readonly List<Entry> events = [], sounds = [];
    static readonly Dictionary<string, double> lastEventTimes = [];
    static readonly Dictionary<string, float[][]> clips = [];
    static readonly Dictionary<AudioSource, int> starts = [];
    static readonly HashSet<EUIPage> openPages = [];
    static readonly HashSet<Particles> liveParticles = [];
    static BattleView? battleView;

    /// <summary>Seconds of play since the first journey began.</summary>
    static double time;

    /// <summary>The current part of <see cref="EveningHeard"/>; null to name the game's scene instead.</summary>
    public static string? Scene { get; set; }

    /// <summary>Returns the samples of a clip, left and right; empty if there is no such clip.</summary>
    public static float[][] GetClip(string name)
    {
        if (clips.TryGetValue(name, out var clip)) return clip;
        string path = Path.Combine(Play.ContentFolder, "sounds", name + ".qoa");
        return clips[name] = File.Exists(path) ? [QoaFile.Read(path), QoaFile.Read(path, channel: 1)] : [[], []];
    }

    /// <summary>Observes a game from now on. The report is printed when the process exits.</summary>
    public static void Attach(GameHarness player)
    {
        if (events.Count == 0) AppDomain.CurrentDomain.ProcessExit += static (_, _) => PrintReport();
        AudioSource.ClipLength = static clip => (float)GetClip(clip)[0].Length / Synth.Rate;
        player.Stepped += () => OnFrame(player.FrameDelta);
    }

    static void OnFrame(float seconds)
    {
        time += seconds;
        foreach (var source in AudioSource.All)
            if (source.IsPlaying && starts.GetValueOrDefault(source) != source.Starts)
            {
                starts[source] = source.Starts;
                // the takes of one effect (NAME, NAME~2, NAME~3) count together
                sounds.Add(CreateEntry(Path.GetFileName(source.Clip).Split('~')[0]));
            }
        foreach (var page in Enum.GetValues<EUIPage>())
            if (!UIManager.Instance.IsOpen(page) || IsHidden(page)) openPages.Remove(page);
            else if (openPages.Add(page)) AddEvent($"page {page}");
        if (Pointer.Pressed && Pointer.Over is Button pressed)
            AddEvent($"press {pressed.Node.GetInParents<UIBase>()?.Name}/{pressed.Name}");
        foreach (var particles in Particles.All)
            if (!particles.Alive) liveParticles.Remove(particles);
            else if (liveParticles.Add(particles)) AddEvent($"sparks {NameOf(particles.Node)}");
        if (BattleView.Existing is not { } view || ReferenceEquals(battleView, view)) return;
        battleView = view;
        view.Shown += static (e, _) => AddEvent($"battle {e.Kind}");
    }

    /// <summary>
    /// True for the ticker below the loading screen: it shows and plays nothing until that has closed.
    /// </summary>
    static bool IsHidden(EUIPage page) => page == EUIPage.UIAlarm && UIManager.Instance.IsOpen(EUIPage.UILoading);

    /// <summary>Returns the name of the template from which a node was created, or else its own name.</summary>
    static string NameOf(Node node)
    {
        const string CloneSuffix = "(Clone)";
        for (var ancestor = node; ancestor != null; ancestor = ancestor.Parent)
            if (ancestor.Name.EndsWith(CloneSuffix)) return ancestor.Name[..^CloneSuffix.Length];
        return node.Name;
    }

    static Entry CreateEntry(string name) => new(Scene ?? Stage.SceneName, name, time);

    static void AddEvent(string name)
    {
        if (time - lastEventTimes.GetValueOrDefault(name, double.NegativeInfinity) > MergeInterval)
            events.Add(CreateEntry(name));
        lastEventTimes[name] = time;
    }

    static void PrintReport()
    {
        var lines = events
            .Select(static e => (e.Time, Text: $"{e.Scene}: {e.Name}"))
            .Concat(sounds.Select(static sound => (sound.Time, Text: $"    {sound.Name}")))
            .OrderBy(static line => line.Time)
            .Select(static line => $"{line.Time,8:0.00} {line.Text}");
        File.WriteAllLines(Path.Combine(Play.ContentFolder, "../listened.txt"), lines);

        Console.WriteLine($"\n{"visible events without a sound",-60} times  heard");
        foreach (var group in events.GroupBy(static e => e.Name).OrderByDescending(static group => group.Count()))
        {
            int heard = group.Count(e => sounds.Exists(sound => BelongTogether(e, sound)));
            if (heard < 0.5 * group.Count())
                Console.WriteLine($"{group.Key,-60} {group.Count(),5} {heard,6}  {ScenesOf(group)}");
        }

        Console.WriteLine($"\n{"sounds",-24} times  within a minute  without an event");
        foreach (var group in sounds
            .GroupBy(static sound => sound.Name)
            .OrderByDescending(static group => group.Count()))
        {
            int maxPerMinute = group.Max(first =>
                group.Count(sound => sound.Time >= first.Time && sound.Time < first.Time + 60));
            int withoutEvent = group.Count(sound => !events.Exists(e => BelongTogether(e, sound)));
            Console.WriteLine(
                $"{group.Key,-24} {group.Count(),5} {maxPerMinute,16} {withoutEvent,17}  {ScenesOf(group)}");
        }
    }

    static bool BelongTogether(Entry visibleEvent, Entry sound) =>
        sound.Time > visibleEvent.Time - MaxEarly && sound.Time < visibleEvent.Time + MaxLate;

    static string ScenesOf(IEnumerable<Entry> entries) =>
        string.Join(", ", entries.Select(static entry => entry.Scene).Distinct());
}
