/*
 * Walks the same template folders as TemplatesAreValid and applies the same rules with messages of
 * its own, so a new rule or component type has to be added to both. Run swaps the static settings
 * of Templates for those of the design, Templates.Check passes components to Look, and the finally
 * block puts the settings back. Faults are made distinct by their text, so one in a shared
 * template is listed once, with the first page that showed it.
 */
using System.Xml;
using Engine;
using Engine.Models;
using Game;

namespace Content;

/// <summary>
/// Every template can be set up: its XML is sound, fields are linked, handlers, parts and styles exist, and so do the
/// pictures, texts, models and sounds that it shows.
/// </summary>
sealed class TemplatesAreWhole : ICheck
{
    // the kit's parts are seen where they are used
    static readonly string[] folders = ["Gallery", "Prefabs", "Scenes", "Bundle"];

    public IEnumerable<string> Run(Design design)
    {
        if (!File.Exists(Path.Combine(design.Folder, "theme.xml"))) return [];
        // These static values outlive the check, so they are kept here for the finally block. They
        // must be read before the try assigns new ones.
        var folder = Templates.Folder;
        var textOf = Templates.TextOf;
        // Nothing in this method assigns Figure.Find, but it too is put back to its value on
        // entry.
        var find = Figure.Find;
        var drawn = SpriteList.Load(design.Folder).Select(sprite => sprite.Name).ToHashSet(StringComparer.OrdinalIgnoreCase);
        var models = Models.Cast
            .Read(design, Models.RecipeReader.ReadAll(Path.Combine(design.Folder, "models")))
            .Select(order => order.Name)
            .ToHashSet();
        var sounds = Sounds.SoundFiles.Names(Path.Combine(design.Folder, "sounds"));
        try
        {
            ComponentNames.Register(typeof(UIBase).Assembly);
            Templates.Clear();
            Templates.Folder = design.Folder;
            Templates.LoadTheme(File.ReadAllText(Path.Combine(design.Folder, "theme.xml")));
            // The text source returns the key instead of the text, so that Missing can tell which
            // row of table_string a label needs.
            Templates.TextOf = static key => "#" + key;
            // what a page gives to a part of the kit goes wrong in that part's file
            return [.. folders.SelectMany(Templates.Paths)
                .SelectMany(path => Templates.Check(path, Look), (path, fault) => (Page: $"{path}.xml", Fault: fault))
                .DistinctBy(found => found.Fault)
                .Select(found => found.Fault.StartsWith(found.Page) ? found.Fault : $"{found.Fault}, in {found.Page}")];
        }
        catch (XmlException e)
        {
            // Broken XML ends the run with this single message, as no list of faults has been
            // completed by then.
            return [$"theme.xml:{e.LineNumber}: {e.Message}"];
        }
        finally
        {
            Templates.Clear();
            Templates.Folder = folder;
            Templates.TextOf = textOf;
            Figure.Find = find;
        }

        // The arms are tried in order and the first match decides. An empty Cell or ModelName
        // means that none is set, and is no fault. Components of other types give null.
        string? Look(Component component) => component switch
        {
            Layout { Cell: not "" } layout when Templates.Find(layout.Cell) is null => $"no template \"{layout.Cell}\"",
            UIScrollViewReuse { Cell: not "" } list when Templates.Find(list.Cell) is null => $"no template \"{list.Cell}\"",
            Label label when Missing(label.Text) => $"there is no text {label.Text}",
            Engine.Sprite sprite when !Drawn(sprite.Image) => $"nobody has drawn \"{sprite.Image}\"",
            Picture picture when !Drawn(picture.Image) => $"nobody has drawn \"{picture.Image}\"",
            Particles particles when !Drawn(particles.Sprite) => $"nobody has drawn \"{particles.Sprite}\"",
            Figure { ModelName: not "" } figure when !models.Contains(figure.ModelName) => $"no recipe makes \"{figure.ModelName}\"",
            Gesture gesture => Unheard(gesture.Sound) ?? gesture.OtherEffects.Select(Unseen).FirstOrDefault(fault => fault is not null),
            Sign sign => Unheard(sign.Sound),
            _ => null,
        };

        string? Unheard(string sound) => sound == "" || sounds.Contains(sound) ? null : $"the sound {sound} has no recipe";
        // An effect counts as present if ResourceManager can load its prefab, so this depends on
        // more than the sets collected above.
        string? Unseen(string effect) =>
            effect == "" || ResourceManager.LoadEffectPrefab(effect) is not null
                ? null
                : $"there is no effect {effect}";
        // The && binds more tightly than the ||, so the model names count only for the portrait
        // and figure folders. There a path that ends in a slash passes as well. For an image
        // without a slash, LastIndexOf gives -1, so the cut starts at 0 and keeps the whole name.
        bool Drawn(string image) => image == "" || drawn.Contains(image) || drawn.Contains(image[(image.LastIndexOf('/') + 1)..])
            || image[..(image.LastIndexOf('/') + 1)] is CommonUtil.PortraitFolder or CommonUtil.FigureFolder
                && (image.EndsWith('/') || models.Contains(Path.GetFileName(image)));
        // A label with plain text passes, since it lacks the "#" that the text source puts before
        // a key.
        bool Missing(string text) =>
            text.StartsWith('#')
                && int.TryParse(text.AsSpan(1), out int key)
                && design["table_string"].Find(key) is null;
    }
}
