/*
 * Draws whatever matches a search text and turns the outcome into an exit code. Run prepares the
 * game, opens a hidden window and draws templates, samples and chains through an instance, then
 * passes the same text to the other galleries. The drawing methods set up a scene, let Wait run it
 * until it has settled, and save a picture; DrawPicture also checks the layout. The faults of
 * layouts and films are collected and printed at the end.
 */
using Engine;
using Game;

namespace Workbench;

/// <summary>
/// Draws every page, panel, slot, creature and effect, filled with data, into artifacts/gallery, and reports what does
/// not fit.
/// </summary>
sealed class Gallery(GameWindow window, string wanted, string folder)
{
    readonly LayoutFaults layoutFaults = new();

    public static int Run(Options options, string wanted)
    {
        Play.Prepare(options);
        // In a chain, each name must be exactly that of a sample. This is checked before the
        // window opens, and DrawChains relies on it when it looks up its links with First.
        if (wanted.Contains('+') && Array.Find(wanted.Split('+', ','), IsUnknown) is { } unknown)
            return ReportUnknown(unknown);
        var begun = DateTime.UtcNow;
        using var window = new GameWindow(options.Width, options.Height, visible: false);
        var folder = Path.GetFullPath(Path.Combine(Play.ContentFolder, "../gallery"));
        var pages = new Gallery(window, wanted, folder);
        pages.DrawTemplates();
        pages.DrawSamples();
        pages.DrawChains();
        CastGallery.Draw(Play.Models, wanted, folder);
        var faults = FilmGallery.Draw(window, wanted, folder);
        CatchFilms.Draw(window, wanted, folder);
        CountryGallery.Draw(window, wanted, folder);
        EffectGallery.Draw(window, wanted, folder);
        var files = Directory.CreateDirectory(folder).EnumerateFiles("*", SearchOption.AllDirectories);
        // Nothing written since the start means that no gallery knew the text. Pictures from
        // earlier runs stay in the folder, so their times are compared; an empty folder counts as
        // nothing drawn, too.
        if (files.All(file => file.LastWriteTimeUtc < begun)) return ReportUnknown(wanted);
        faults.AddRange(pages.layoutFaults.Report);
        faults.ForEach(Console.Error.WriteLine);
        Console.WriteLine(folder);
        // 0 means no faults, 1 means that some were printed, and 2, from ReportUnknown, that there
        // was nothing to draw.
        return faults.Count == 0 ? 0 : 1;

        static bool IsUnknown(string name) => Samples.All.All(sample => sample.Name != name);
    }

    static int ReportUnknown(string name)
    {
        Console.Error.WriteLine(
            $"There is nothing called \"{name}\" to draw. Use a name or a part of one, such as UIInven or creatures/people.");
        return 2;
    }

    bool IsWanted(Template template) => template.Path.Contains(wanted, StringComparison.OrdinalIgnoreCase);

    /// <summary>Draws the templates that exist only for the gallery.</summary>
    void DrawTemplates()
    {
        // Templates that a sample shows are left out, because DrawSamples draws them with data.
        foreach (var template in Templates
            .FindAll("Gallery")
            .Where(IsWanted)
            .ExceptBy(Samples.All.Select(static sample => sample.Template), static one => one.Path))
        {
            Stage.Reset();
            // No game runs here to provide a camera, so each reset stage gets its own.
            var camera = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
            camera.Interface = true;
            camera.Orthographic = true;
            template.Instantiate();
            DrawPicture(template.Name);
        }
    }

    void DrawSamples()
    {
        var samples = Samples.All.Where(sample => IsWanted(PrefabLoader.GetPrefab(sample.Template)!)
            || sample.Name == wanted).ToList();
        if (samples.Count == 0) return;
        using var harness = new GameHarness(window.Frame);
        // The ordinary pass comes first because both share one harness, and
        // GameHarness.FillWithMaxValues leaves its values in the client's data.
        foreach (bool usesMaxValues in (bool[])[false, true])
            foreach (var sample in samples)
            {
                // Strips are drawn only in the first pass; other samples give two files, such as
                // "UIInven" and "UIInven-overfull".
                if (usesMaxValues && sample.Pictures > 1) continue;
                harness.UsesMaxValues = usesMaxValues;
                Samples.Show(sample, harness);
                if (sample.Pictures > 1) DrawStrip(sample);
                else DrawPicture(usesMaxValues ? sample.Name + "-overfull" : sample.Name, sample.Seconds);
            }
    }

    /// <summary>Draws pages opened from one another, such as "UIInven+UIPopupRorazInfo".</summary>
    void DrawChains()
    {
        if (!wanted.Contains('+')) return;
        using var harness = new GameHarness(window.Frame);
        foreach (string chain in wanted.Split(','))
        {
            var links = chain.Split('+').Select(static name => Samples.All.First(sample => sample.Name == name))
                .ToList();
            Samples.Show(links[0], harness);
            foreach (var next in links.Skip(1))
            {
                // Gives the page below half a second, 30 simulated frames, to open before the next
                // one is opened on top of it.
                Wait(0.5f, drawn: 0);
                next.Open();
            }
            DrawPicture(chain);
        }
    }

    void DrawStrip(Sample sample)
    {
        List<Raylib_cs.Image> pictures = [];
        // Waits before each picture, so the first shows the moment after one interval, not 0;
        // hence i + 1 in the captions. Only the last frame of each wait is drawn, as that is the
        // one taken.
        for (; pictures.Count < sample.Pictures; pictures.Add(window.TakePicture())) Wait(sample.Seconds, drawn: 1);
        GameWindow.Save(FilmGallery.CreateSheet(pictures, Crop.Small, i => (i + 1) * sample.Seconds),
            Path.Combine(folder, sample.Name + ".png"));
    }

    void DrawPicture(string name, float seconds = 0.8f)
    {
        Wait(seconds, drawn: 12); // enough for the portraits, of which a few are drawn per frame
        window.SavePicture(Path.Combine(folder, name + ".png"));
        layoutFaults.Check(name);
    }

    /// <param name="drawn">How many of the last frames are drawn; the others are only simulated.</param>
    void Wait(float seconds, int drawn)
    {
        // With 0.8 seconds and 12 drawn frames, 36 of the 48 frames are simulated and the rest
        // drawn. If the wait is shorter than the drawn count, all its frames are drawn.
        for (int remaining = (int)MathF.Round(seconds * 60); remaining > 0; remaining--)
        {
            // Lets pending work finish before the frame, as GameHarness.Step does. Unlike that
            // method, this loop does not advance the server's clock.
            Routine.AwaitWork();
            if (remaining > drawn) Stage.Step(GameHarness.FrameSeconds); else window.Frame(GameHarness.FrameSeconds);
        }
    }
}
