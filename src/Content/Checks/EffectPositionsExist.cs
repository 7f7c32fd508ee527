/*
 * Collects the part names of each monster model and looks up the start positions of skill actions
 * among them. Any action may be paired with any monster here, so a part has to exist in all the
 * models.
 */
using Content.Models;

namespace Content;

/// <summary>Checks that every creature has the body parts at which skill effects and shots start.</summary>
sealed class EffectPositionsExist : ICheck
{
    static readonly string[] fields = ["position_1", "position_2", "position_3"];

    public IEnumerable<string> Run(Design design)
    {
        var folder = Path.Combine(design.Folder, "models");
        if (!Directory.Exists(folder)) return [];
        var recipes = RecipeReader.ReadAll(folder);
        // Monsters often share a recipe, so each is examined once. Names without a recipe are
        // skipped.
        var bodies = design.Sheet("monsters").Rows
            .Select(monster => monster["recipe"])
            .Distinct()
            .Where(recipes.ContainsKey)
            .Select(name => (Name: name, Parts: PartNames(recipes, recipes[name]).ToHashSet()))
            .ToList();
        // Take(1) keeps it to one problem per cell, which names the first model that lacks the
        // part.
        return from action in design["table_roraz_skill_action"].Rows
               from field in fields
               where action[field] is not ("" or "0")
               from body in bodies.Where(body => !body.Parts.Contains(action[field])).Take(1)
               select action.Problem($"starts at the part {action[field]}, which the model {body.Name} does not have");
    }

    /// <summary>
    /// Parts of an attachment count only if it has no When condition, since others may be absent.
    /// Attachments of attachments are not followed.
    /// </summary>
    static IEnumerable<string> PartNames(Dictionary<string, Recipe> recipes, Recipe body) =>
        body.Parts
            .Concat(body.Attachments.Where(worn => worn.When.Length == 0 && recipes.ContainsKey(worn.Recipe))
                .SelectMany(worn => recipes[worn.Recipe].Parts))
            .Select(part => part.Name);
}
