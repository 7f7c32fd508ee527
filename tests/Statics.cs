using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Game;
using Library;
using QZO.TBL;
using Server;
using Tests;
using Tests.Engine;
using Xunit.v3;

[assembly: AssemblyFixture(typeof(Statics)), Statics.Watch]

namespace Tests;

/// <summary>
/// What can be set for the whole program: sources of luck, addresses, devices. Tests put it back, and the next one fails when they
/// have not: otherwise they would pass or fail by their order.
/// </summary>
public sealed class Statics : IDisposable
{
    const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly List<(FieldInfo Field, object? Before)> all =
    [
        .. from program in new[]
           {
               typeof(Stage), typeof(Log), typeof(GameServer), typeof(Desktop.Play), typeof(Workbench.Samples),
               typeof(CommonMath),
           }
           from type in program.Assembly.GetTypes()
           where !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute))
           from field in type.GetFields(Static)
           where !field.IsInitOnly && !field.IsLiteral && IsOpen(field)
           select (field, field.GetValue(null)),
    ];

    static string latest = "the first test";

    /// <summary>Others can set it. What a class keeps for itself is its own concern.</summary>
    static bool IsOpen(FieldInfo field) => field.Name.StartsWith('<')
        ? field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')],
            Static)?.SetMethod is { IsPrivate: false }
        : !field.IsPrivate;

    /// <summary>Everything as at the start of the program, with luck that is the same for each test.</summary>
    public static void Restore()
    {
        foreach (var (field, before) in all) if (!IsSame(before, field.GetValue(null))) field.SetValue(null, before);
        Dice.Source = new(1);
        ServerRandom.Source = new(1);
        TableManager.Load(static _ => [0, 0, 0, 0]);
    }

    /// <summary>Gone components count as none, and one plain source of chance is as good as another.</summary>
    static bool IsSame(object? before, object? now) =>
        Equals(before, now)
            || before is null && now is EngineObject gone && gone == null
            || before is Random && now?.GetType() == typeof(Random);

    static void Compare()
    {
        var changed = all
            .Where(static one => !IsSame(one.Before, one.Field.GetValue(null)))
            .Select(static one => $"{one.Field.DeclaringType}.{one.Field.Name}");
        if (table_string.Data._list.Count > 0) changed = changed.Append("the tables");
        if (string.Join(", ", changed) is not { Length: > 0 } names) return;
        Restore(); // so that only one test fails for it
        throw new InvalidOperationException($"{latest} has left changed: {names}");
    }

    public void Dispose() => Compare();

    /// <summary>Looks before each test that does not itself clean up first.</summary>
    [AttributeUsage(AttributeTargets.Assembly)]
    internal sealed class WatchAttribute : BeforeAfterTestAttribute
    {
        public override void Before(MethodInfo method, IXunitTest test)
        {
            if (!method.ReflectedType!.IsAssignableTo(typeof(StageTest))
                && !method.ReflectedType.IsAssignableTo(typeof(TempFolder)))
            {
                Compare();
            }
            latest = test.TestDisplayName;
        }
    }
}
