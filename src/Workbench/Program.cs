using Engine;
using Game;
using Workbench;

// first what to do and with what, then whatever a player may say too
string[] words = [.. args.TakeWhile(static word => !word.StartsWith('-'))];
if (Options.Read(args[words.Length..]) is not { } options) return 2;
string name = words.ElementAtOrDefault(1) ?? "";
// the player's own folder is only for the game itself
string folder = Device.DataFolder = Directory.CreateTempSubdirectory("roraz").FullName;
AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
switch (words.FirstOrDefault())
{
    case "gallery": return Gallery.Run(options, name);
    case "bench": return Bench.Run(options, name);
    case "skills": return TrySkills(options);
    default:
        Console.Error.WriteLine("gallery [PAGE] | bench [NAME] | skills, and then the options of the game");
        return 2;
}

// a battle of a visitor: the player's own account is not touched
static int TrySkills(Options options)
{
    Play.Prepare(options);
    using var window = new GameWindow(options.Width, options.Height);
    using var visitor = new Visitor(static seconds => Stage.Step(seconds));
    visitor.EnterBattle(SkillTest.Order(SkillTest.Monsters[0].m_nKey));
    using var signals = new Server.EndSignals(Stage.Quit);
    window.Run();
    return 0;
}
