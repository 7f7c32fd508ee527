using System.Reflection;
using System.Text.Json;
using Game;

namespace Server;

/// <summary>
/// An operation of the API. Each one is a public static method in the namespace Server.Operations that takes the
/// player and a request and returns the reply; the request's type determines the path. A reply without a result counts
/// as a success, but replies nested in it need a result of their own. To refuse a request, throw a
/// <see cref="RefusedException"/>, which also rolls back all changes. Returning Failed does not work: it is the value
/// of an unset result, and becomes Success.
/// </summary>
abstract class Operation
{
    public static readonly Dictionary<string, Operation> All = Assembly.GetExecutingAssembly().GetTypes()
        .Where(type => type.Namespace == "Server.Operations")
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
        .Where(method => method.GetParameters() is [{ ParameterType: var player }, _] && player == typeof(Player))
        .Select(method => (Operation)Activator.CreateInstance(typeof(Operation<,>)
            .MakeGenericType(method.GetParameters()[1].ParameterType, method.ReturnType), method)!)
        .ToDictionary(operation => operation.Path);

    public abstract string Path { get; }

    public abstract bool IsForNameless { get; }

    /// <summary>Parses a request. Null if it is malformed or a list has too many entries.</summary>
    public abstract ReqBase? Read(string body);

    public abstract ResData Run(Player player, ReqBase request);

    public abstract ResData Refuse(eResult result);
}

sealed class Operation<TRequest, TReply>(MethodInfo method) : Operation
    where TRequest : ReqBase, new() where TReply : ResBase, new()
{
    readonly Func<Player, TRequest, TReply> run = method.CreateDelegate<Func<Player, TRequest, TReply>>();
    readonly bool isReport = method.IsDefined(typeof(ReportAttribute));

    /// <summary>The lists of a request whose length is limited.</summary>
    static readonly FieldInfo[] limitedLists =
        [.. typeof(TRequest).GetFields().Where(static field => field.IsDefined(typeof(AtMostAttribute)))];

    public override string Path { get; } = new TRequest().Path;
    public override bool IsForNameless { get; } = method.IsDefined(typeof(ForNamelessAttribute));

    public override ResData Run(Player player, ReqBase read)
    {
        var request = (TRequest)read;
        var reply = isReport ? player.BookOnce(request, () => run(player, request)) : run(player, request);
        if (reply.result < eResult.Failed) throw new RefusedException(reply.result); // rolls back all changes
        if (reply.result == eResult.Failed) reply.result = eResult.Success;
        return new ResData<TReply> { data = reply };
    }

    public override ReqBase? Read(string body)
    {
        try
        {
            return limitedLists.Length > 0 && HasTooLongList(body) ? null : Json.Read<TRequest>(body);
        }
        catch (JsonException) { return null; }
    }

    /// <summary>Counts entries in the raw JSON: creating an object for each could take very long.</summary>
    static bool HasTooLongList(string body)
    {
        using var json = JsonDocument.Parse(body);
        return json.RootElement.ValueKind == JsonValueKind.Object && Array.Exists(limitedLists, list =>
            json.RootElement.TryGetProperty(list.Name, out var entries)
            && entries.ValueKind == JsonValueKind.Array
            && entries.GetArrayLength() > list.GetCustomAttribute<AtMostAttribute>()!.Count);
    }

    public override ResData Refuse(eResult result) => new ResData<TReply> { data = new() { result = result } };
}

/// <summary>
/// Marks an operation that an account may use before it has a name. All others are refused until then: anybody can
/// create any number of nameless accounts, and could use them at the expense of other players.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ForNamelessAttribute : Attribute;
