/*
 * Renders templates, then samples, in one hidden window, and saves the pictures as PNG files. For
 * a plain template, the stage is reset, gets a camera and an instance, and Picture runs it before
 * saving; samples go through a shared Visitor, and end in Picture or, if they have several
 * pictures, in Strip. Picture also passes its stage to the shared TextFit, whose report is
 * therefore read only after the samples. Those findings join the faults from FilmGallery, and any
 * fault turns the exit code into 1.
 */
using Engine;
using Game;

namespace Desktop;

/// <summary>Draws every page, panel, slot, creature and effect, filled with data, into artifacts/gallery, and names texts that do not fit.</summary>
static class Gallery
{
    public static int Run(Options options)
    {
        Play.Prepare(options);
        using var window = new GameWindow(Play.ContentFolder, options.Width, options.Height, visible: false, sound: false);
        string folder = Path.GetFullPath(Path.Combine(Play.ContentFolder, "../gallery"));
        var texts = new TextFit();
        bool Wanted(Template template) => template.Path.Contains(options.Name, StringComparison.OrdinalIgnoreCase);

        // Templates that have a sample are left out here, because the sample loop below draws
        // them.
        foreach (var template in Templates.FindAll("Gallery").Where(Wanted).ExceptBy(Samples.All.Select(static sample => sample.Template), static one => one.Path))
        {
            Stage.Reset();
            SetCamera();
            template.Instantiate();
            Picture(template.Name);
        }
        // A sample is chosen by part of its template's path in any case, or by its own exact,
        // case-sensitive name.
        var samples = Samples.All.Where(sample => Wanted(PrefabLoader.GetPrefab(sample.Template)!) || sample.Name == options.Name).ToList();
        if (samples.Count > 0)
        {
            using var visitor = new Visitor(window.Frame);
            foreach (bool overfull in (bool[])[false, true])
                foreach (var sample in samples)
                {
                    if (overfull && sample.Pictures > 1) continue;
                    visitor.Overfull = overfull;
                    Samples.Show(sample, visitor);
                    if (sample.Pictures > 1) Strip(sample);
                    else Picture(overfull ? sample.Name + "-overfull" : sample.Name, sample.Seconds);
                }
        }
        CastGallery.Draw(Play.Models, options.Name, folder);
        var faults = FilmGallery.Draw(window, options.Name, folder);
        CatchFilms.Draw(window, options.Name, folder);
        CountryGallery.Draw(window, options.Name, folder);
        EffectGallery.Draw(window, options.Name, folder);
        faults.AddRange(texts.Report);
        faults.ForEach(Console.Error.WriteLine);
        Console.WriteLine(folder);
        return faults.Count == 0 ? 0 : 1;

        void Strip(Sample sample)
        {
            List<Raylib_cs.Image> pictures = [];
            // Time runs on between pictures: with 3 pictures and 0.5 seconds, each follows 30 more
            // steps, at 0.5, 1 and 1.5 seconds. Only the last step draws, since TakePicture reads
            // the last drawn frame.
            for (; pictures.Count < sample.Pictures; pictures.Add(window.TakePicture()))
                for (int left = (int)MathF.Round(sample.Seconds * 60); left > 0; left--)
                {
                    Routine.AwaitWork();
                    if (left > 1) Stage.Step(1 / 60f); else window.Frame(1 / 60f);
                }
            GameWindow.Save(FilmGallery.Sheet(pictures, Cut.Small, i => (i + 1) * sample.Seconds), Path.Combine(folder, sample.Name + ".png"));
        }

        void Picture(string name, float seconds = 0.8f)
        {
            // only the last frames are drawn: enough for the portraits, which come a few a frame
            for (int left = (int)(seconds * 60); left > 0; left--)
            {
                Routine.AwaitWork();
                // The default 0.8 seconds gives 48 steps: 36 without drawing, then 12 drawn. At 12
                // steps or fewer, all are drawn.
                if (left > 12) Stage.Step(1 / 60f); else window.Frame(1 / 60f);
            }
            window.SavePicture(Path.Combine(folder, name + ".png"));
            texts.Look(name);
        }
    }

    static void SetCamera()
    {
        var camera = new Node("UICamera") { LocalPosition = new(0, 0, -500) }.Add<Camera>();
        (camera.Interface, camera.Orthographic, camera.Size, camera.Mask) = (true, true, 960, ~0ul);
    }
}
