/*
 * Creates the design's templates and inspects their components for names that lead nowhere. Run
 * first collects the known images, models and sounds, then points the static Templates class at
 * the design and lets Templates.Check call Inspect, whose helpers compare with those sets.
 * Templates is shared by the whole process, so other code that uses it during a run would see this
 * design's folder and texts.
 */
using System.Xml;
using Engine;
using Engine.Models;
using Game;

namespace Content;

/// <summary>
/// Checks that every template can be created: its XML is valid, its fields are linked, and the handlers, parts,
/// styles, images, texts, models and sounds that it names exist.
/// </summary>
sealed class TemplatesAreValid : ICheck
{
    // the templates of the kit are checked where others use them
    static readonly string[] folders = ["Gallery", "Prefabs", "Scenes", "Bundle"];

    public IEnumerable<string> Run(Design design)
    {
        if (!File.Exists(Path.Combine(design.Folder, "theme.xml"))) return [];
        var previousFolder = Templates.Folder;
        var previousTextOf = Templates.TextOf;
        // Image names are compared without regard to case, but model names must match exactly.
        var images = SpriteList.Load(design.Folder)
            .Select(sprite => sprite.Name)
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        var models = Models.Cast
            .Read(design, Models.RecipeReader.ReadAll(Path.Combine(design.Folder, "models")))
            .Select(variant => variant.Name)
            .ToHashSet();
        var sounds = Sounds.SoundFiles.Names(Path.Combine(design.Folder, "sounds"));
        // The collection expression runs the whole query inside the try. A lazily returned query
        // would only run after finally had put back the former folder and text source.
        try
        {
            ComponentNames.Register(typeof(UIBase).Assembly);
            Templates.Clear();
            Templates.Folder = design.Folder;
            Templates.LoadTheme(File.ReadAllText(Path.Combine(design.Folder, "theme.xml")));
            // Each text stands for its own key, which lets IsMissingText recognise it later: key
            // 1204 becomes "#1204" and is looked up in table_string.
            Templates.TextOf = static key => "#" + key;
            // a wrong value that a page passes to a kit template is reported with the kit's file only, so add the page
            return [.. folders.SelectMany(Templates.Paths)
                .SelectMany(
                    path => Templates.Check(path, Inspect),
                    (path, fault) => (Page: $"{path}.xml", Fault: fault))
                .DistinctBy(found => found.Fault)
                .Select(found => found.Fault.StartsWith(found.Page) ? found.Fault : $"{found.Fault}, in {found.Page}")];
        }
        catch (XmlException e)
        {
            return [$"theme.xml:{e.LineNumber}: {e.Message}"];
        }
        finally
        {
            // Runs after success and failure alike, so that later users of Templates get the
            // folder and text source they had before.
            Templates.Clear();
            Templates.Folder = previousFolder;
            Templates.TextOf = previousTextOf;
        }

        // Returns one fault at most, or null. A component whose guard fails falls through to the
        // last arm. For a Gesture the sound comes first, and a missing effect is named only if the
        // sound is in order.
        string? Inspect(Component component) => component switch
        {
            Layout { Cell: not "" } layout when Templates.Find(layout.Cell) is null => $"no template \"{layout.Cell}\"",
            UIScrollViewReuse { Cell: not "" } list when Templates.Find(list.Cell) is null => $"no template \"{list.Cell}\"",
            Label label when IsMissingText(label.Text) => $"there is no text {label.Text}",
            Engine.Sprite sprite when !ImageExists(sprite.Image) => $"there is no image \"{sprite.Image}\"",
            Picture picture when !ImageExists(picture.Image) => $"there is no image \"{picture.Image}\"",
            Particles particles when !ImageExists(particles.Sprite) => $"there is no image \"{particles.Sprite}\"",
            Figure { ModelName: not "" } figure when !models.Contains(figure.ModelName) => $"there is no model \"{figure.ModelName}\"",
            Gesture gesture => CheckSound(gesture.Sound)
                ?? gesture.OtherEffects.Select(CheckEffect).FirstOrDefault(fault => fault is not null),
            Sign sign => CheckSound(sign.Sound),
            _ => null,
        };

        string? CheckSound(string sound) =>
            sound == "" || sounds.Contains(sound) ? null : $"the sound {sound} has no recipe";
        string? CheckEffect(string effect) =>
            effect == "" || ResourceManager.LoadEffectPrefab(effect) is not null
                ? null
                : $"there is no effect {effect}";
        // Accepts an image by its full path or by the part after the last slash, so "a/b" passes
        // if either "a/b" or "b" is a sprite. In the portrait and figure folders the last part may
        // also be a model, or be empty, which leaves just the folder.
        bool ImageExists(string image)
        {
            var folder = image[..(image.LastIndexOf('/') + 1)];
            var name = image[folder.Length..];
            var showsModel = folder is CommonUtil.PortraitFolder or CommonUtil.FigureFolder;
            return image == "" || images.Contains(image) || images.Contains(name)
                || showsModel && (name == "" || models.Contains(name));
        }
        // Only "#" followed by a whole number counts as a key. Other texts, such as "#new", are
        // taken literally and pass.
        bool IsMissingText(string text) =>
            text.StartsWith('#')
                && int.TryParse(text.AsSpan(1), out int key)
                && design["table_string"].Find(key) is null;
    }
}
