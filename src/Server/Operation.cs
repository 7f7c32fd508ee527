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

    public abstract ResData Run(Player player, string body);

    public abstract ResData Refuse(eResult result);
}

sealed class Operation<TRequest, TReply>(MethodInfo method) : Operation
    where TRequest : ReqBase, new() where TReply : ResBase, new()
{
    readonly Func<Player, TRequest, TReply> run = method.CreateDelegate<Func<Player, TRequest, TReply>>();
    readonly bool isReport = method.IsDefined(typeof(ReportAttribute));

    public override string Path { get; } = new TRequest().Path;
    public override bool IsForNameless { get; } = method.IsDefined(typeof(ForNamelessAttribute));

    public override ResData Run(Player player, string body)
    {
        var request = Read(body);
        var reply = isReport ? player.Once(request, () => run(player, request)) : run(player, request);
        if (reply.result < eResult.Failed) throw new Refusal(reply.result); // so that nothing of it stays
        if (reply.result == eResult.Failed) reply.result = eResult.Success;
        return new ResData<TReply> { data = reply };
    }

    static TRequest Read(string body)
    {
        try { return Json.Read<TRequest>(body); }
        catch (JsonException) { throw new Refusal(eResult.Failed); }
    }

    public override ResData Refuse(eResult result) => new ResData<TReply> { data = new() { result = result } };
}

/// <summary>
/// Marks an operation on the way to a name. An account without one may do nothing else: it costs nothing, and others
/// would pay for what it does.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class ForNamelessAttribute : Attribute;
