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
/// Restores static state that tests have changed, such as sources of random numbers, addresses and devices. If a test
/// leaves it changed, the next one fails; otherwise results would depend on the order of the tests.
/// </summary>
public sealed class Statics : IDisposable
{
    const BindingFlags Static =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>All static fields that other classes can set, with their values at the start of the program.</summary>
    static readonly List<(FieldInfo Field, object? Initial)> fields =
    [
        .. from typeInAssembly in new[]
           {
               typeof(Stage), typeof(Log), typeof(GameServer), typeof(Desktop.Play), typeof(Workbench.Samples),
               typeof(CommonMath),
           }
           from type in typeInAssembly.Assembly.GetTypes()
           where !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute))
           from field in type.GetFields(Static)
           where !field.IsInitOnly && !field.IsLiteral && IsSettable(field)
           select (field, field.GetValue(null)),
    ];

    static string previousTest = "the first test";

    /// <summary>True if other classes can set a field, or the property that is stored in it.</summary>
    static bool IsSettable(FieldInfo field) => field.Name.StartsWith('<')
        ? field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')],
            Static)?.SetMethod is { IsPrivate: false }
        : !field.IsPrivate;

    /// <summary>
    /// Sets everything as at the start of the program, and gives each test the same random numbers and no tables.
    /// </summary>
    public static void Restore()
    {
        foreach (var (field, initial) in fields)
            if (!IsSame(initial, field.GetValue(null)))
                field.SetValue(null, initial);
        Dice.Source = new(1);
        ServerRandom.Source = new(1);
        TableManager.Load(static _ => [0, 0, 0, 0]);
    }

    /// <summary>
    /// Compares two values. A destroyed component equals null, and all plain random number generators are equal.
    /// </summary>
    static bool IsSame(object? initial, object? current) =>
        Equals(initial, current)
            || initial is null && current is EngineObject destroyed && destroyed == null
            || initial is Random && current?.GetType() == typeof(Random);

    static void FailIfChanged()
    {
        var changed = fields
            .Where(static one => !IsSame(one.Initial, one.Field.GetValue(null)))
            .Select(static one => $"{one.Field.DeclaringType}.{one.Field.Name}");
        if (table_string.Data._list.Count > 0) changed = changed.Append("the tables");
        if (string.Join(", ", changed) is not { Length: > 0 } names) return;
        Restore(); // so that only one test fails because of it
        throw new InvalidOperationException($"{previousTest} has left changed: {names}");
    }

    public void Dispose() => FailIfChanged();

    /// <summary>Checks the state before each test, except where the base class restores it first.</summary>
    [AttributeUsage(AttributeTargets.Assembly)]
    internal sealed class WatchAttribute : BeforeAfterTestAttribute
    {
        public override void Before(MethodInfo method, IXunitTest test)
        {
            if (!method.ReflectedType!.IsAssignableTo(typeof(StageTest))
                && !method.ReflectedType.IsAssignableTo(typeof(TempFolder)))
            {
                FailIfChanged();
            }
            previousTest = test.TestDisplayName;
        }
    }
}
