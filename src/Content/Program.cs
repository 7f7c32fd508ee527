using System.Globalization;
using Content;

// Converts content/ to the files that the game loads:  Content [step] [output folder]
// Without a step, all in the first list run in this order. "check" reports mistakes, and "balance [SURVEY]" simulates
// battles; neither writes files. "notices" collects the licences for a published program, and takes the folders that
// the program's files come from after the output folder.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
(string Name, IStep Step)[] steps =
[
    ("tables", new TablesStep()),
    ("bundles", new BundlesStep()),
    ("templates", new TemplatesStep()),
    ("web", new WebStep()),
    ("icon", new IconStep()),
    ("sprites", new SpritesStep()),
    ("sounds", new SoundsStep()),
    ("models", new ModelsStep()),
];

var name = args.ElementAtOrDefault(0) ?? "all";
(string Name, IStep Step)[] extra =
[
    ("check", new CheckStep()),
    ("balance", new BalanceStep(args.ElementAtOrDefault(1) ?? "")),
    ("notices", new NoticesStep(args.ElementAtOrDefault(2) ?? "")),
];
var chosen = name == "all" ? steps : [.. steps.Concat(extra).Where(s => name == s.Name)];
if (chosen.Length == 0)
{
    Console.Error.WriteLine(
        $"There is no step \"{name}\", only all, {string.Join(", ", steps.Concat(extra).Select(s => s.Name))}.");
    return 2;
}

var output = args.ElementAtOrDefault(1) ?? Path.Combine(Build.Root, "artifacts/content");
var build = new Build(Path.Combine(Build.Root, "content"), output);
try
{
    foreach (var (stepName, step) in chosen)
    {
        if (Array.Exists(steps, one => one.Name == stepName)) Console.WriteLine($"building {stepName} …");
        step.Run(build);
    }
    return 0;
}
catch (ContentException e)
{
    Console.Error.WriteLine(e.Message);
    return e.ExitCode;
}
