using Engine;
using Game;
using Workbench;

// first the tool and its argument, then the options of the game
string[] words = [.. args.TakeWhile(static word => !word.StartsWith('-'))];
if (Options.Read(args[words.Length..]) is not { } options) return 2;
string name = words.ElementAtOrDefault(1) ?? "";
// a temporary folder, so that the player's own data stays untouched
string folder = Device.DataFolder = Directory.CreateTempSubdirectory("roraz").FullName;
AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
switch (words)
{
    case ["gallery"] or ["gallery", _]: return Gallery.Run(options, name);
    case ["bench"] or ["bench", _]: return Bench.Run(options, name);
    case ["skills"]: return TrySkills(options);
    default:
        Console.Error.WriteLine("Use gallery [NAME], bench [NAME] or skills, followed by options of the game.");
        return 2;
}

// a battle of a test player: the player's own account is not touched
static int TrySkills(Options options)
{
    Play.Prepare(options);
    using var window = new GameWindow(options.Width, options.Height);
    using var harness = new GameHarness(static seconds => Stage.Step(seconds));
    harness.EnterBattle(SkillTest.CreateSetup(SkillTest.Monsters[0].m_nKey));
    using var signals = new Server.EndSignals(Stage.Quit);
    window.Run();
    return 0;
}
