/*
 * Checks rules that hold for whole groups of requests and operations, by reflection and by reading
 * the operations' source text, without starting a server. New request types and operations are
 * therefore covered without a change here. The scans expect an empty result, so a failure names
 * the offenders.
 */
using System.Collections;
using System.Reflection;
using Game;
using Server;

namespace Tests.Server;

public sealed class ServerOperationTests
{
    /// <summary>Requests that are returned with files, not by an operation.</summary>
    static readonly Type[] downloads = [typeof(ReqSystemCheckMaintenance), typeof(ReqSystemBundleUrl)];

    [Fact]
    public void The_server_knows_every_request_that_the_game_sends()
    {
        // The path is only known from an instance, so types without a parameterless constructor
        // are skipped, as are those with an empty path.
        var unknown = typeof(ReqBase).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(ReqBase)) && !type.IsAbstract && type.GetConstructor([]) is not null)
            .Where(static type =>
                ((ReqBase)Activator.CreateInstance(type)!).Path is { Length: > 0 } path
                    && !Operation.All.ContainsKey(path));
        Assert.Equal("", Names(unknown.Except(downloads)));
    }

    /// <summary>Failed is the value of an unset result, so returning it would count as a success.</summary>
    [Fact]
    public void Operations_refuse_by_throwing_so_that_their_changes_are_rolled_back()
    {
        // Searches plain text, so any line with the word counts, even a comment, unless it is part
        // of the allowed throw.
        var returned = Directory.EnumerateFiles(Path.Combine(Content.Build.Root, "src/Server/Operations"), "*.cs",
            SearchOption.AllDirectories)
            .SelectMany(static file => File.ReadLines(file)
                .Where(static line => line.Replace("new RefusedException(eResult.Failed)", "").Contains("Failed"))
                .Select(line => $"{Path.GetFileName(file)}: {line.Trim()}"));
        Assert.Empty(returned);

        // Returns its refusal instead of throwing; Run must turn that into the exception. It never
        // touches the player, so null will do.
        static ResMissionList Refuse(Player player, ReqMissionList request) => new() { result = eResult.NotExist };
        Assert.Throws<RefusedException>(() =>
            new Operation<ReqMissionList, ResMissionList>(
                ((Func<Player, ReqMissionList, ResMissionList>)Refuse).Method).Run(null!,
                new ReqMissionList()));
    }

    [Fact]
    public void Every_list_in_a_request_has_a_maximum_length()
    {
        var unlimited =
            from operation in Operation.All.Values
            from list in Lists(operation.GetType().GenericTypeArguments[0])
            where !list.IsDefined(typeof(AtMostAttribute), false)
            select $"{list.DeclaringType!.Name}.{list.Name}";
        Assert.Empty(unlimited);

        // Finds arrays and lists, and searches nested value objects too. A value object with a
        // field of its own type would make this recursion endless.
        static IEnumerable<FieldInfo> Lists(Type record) => record.GetFields().SelectMany(static field =>
            field.FieldType.IsAssignableTo(typeof(ICollection)) ? [field]
            : field.FieldType.IsSubclassOf(typeof(VOBase)) ? Lists(field.FieldType) : []);
    }

    static string Names(IEnumerable<Type> types) => string.Join('\n', types.Select(static type => type.Name).Order());
}
