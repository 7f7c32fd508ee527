using System.Reflection;
using System.Text.Json;
using Game;

namespace Server;

/// <summary>
/// One operation of the interface. Each is a public static method of a class below Operations that takes the player
/// and a request, and returns the reply: the request's type says at which address it answers.
/// A reply counts as successful unless it says otherwise; a reply inside it needs a result of its own.
/// Whoever refuses throws a <see cref="Refusal"/>, which takes back what was done: Failed is what an unset result looks like.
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

    /// <summary>The request, or null when it is none, or has a list that is longer than it can mean.</summary>
    public abstract ReqBase? Read(string body);

    public abstract ResData Run(Player player, ReqBase request);

    public abstract ResData Refuse(eResult result);
}

sealed class Operation<TRequest, TReply>(MethodInfo method) : Operation
    where TRequest : ReqBase, new() where TReply : ResBase, new()
{
    readonly Func<Player, TRequest, TReply> run = method.CreateDelegate<Func<Player, TRequest, TReply>>();
    readonly bool isReport = method.IsDefined(typeof(ReportAttribute));

    static readonly FieldInfo[] lists =
        [.. typeof(TRequest).GetFields().Where(static field => field.IsDefined(typeof(AtMostAttribute)))];

    public override string Path { get; } = new TRequest().Path;
    public override bool IsForNameless { get; } = method.IsDefined(typeof(ForNamelessAttribute));

    public override ResData Run(Player player, ReqBase read)
    {
        var request = (TRequest)read;
        var reply = isReport ? player.Once(request, () => run(player, request)) : run(player, request);
        if (reply.result < eResult.Failed) throw new Refusal(reply.result); // so that nothing of it stays
        if (reply.result == eResult.Failed) reply.result = eResult.Success;
        return new ResData<TReply> { data = reply };
    }

    public override ReqBase? Read(string body)
    {
        try
        {
            return lists.Length > 0 && HasTooLongList(body) ? null : Json.Read<TRequest>(body);
        }
        catch (JsonException) { return null; }
    }

    /// <summary>Looks only at the text, as a record of each entry would take long to make.</summary>
    static bool HasTooLongList(string body)
    {
        using var json = JsonDocument.Parse(body);
        return json.RootElement.ValueKind == JsonValueKind.Object && Array.Exists(lists, list =>
            json.RootElement.TryGetProperty(list.Name, out var entries)
            && entries.ValueKind == JsonValueKind.Array
            && entries.GetArrayLength() > list.GetCustomAttribute<AtMostAttribute>()!.Count);
    }

    public override ResData Refuse(eResult result) => new ResData<TReply> { data = new() { result = result } };
}

/// <summary>
/// Marks an operation on the way to a name. An account without one may do nothing else: it costs nothing, and others
/// would pay for what it does.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ForNamelessAttribute : Attribute;
