using System.Reflection;
using Game;

namespace Server;

/// <summary>
/// One operation of the interface. Each is a public static method of a class below Operations that takes the player
/// and a request, and returns the reply: the request's type says at which address it answers.
/// </summary>
abstract class Operation
{
    public static readonly Dictionary<string, Operation> All = Assembly.GetExecutingAssembly().GetTypes()
        .Where(type => type.Namespace == "Server.Operations")
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly))
        .Where(method => method.GetParameters() is [{ ParameterType: var player }, _] && player == typeof(Player))
        .Select(method => (Operation)Activator.CreateInstance(typeof(Operation<,>).MakeGenericType(method.GetParameters()[1].ParameterType, method.ReturnType), method)!)
        .ToDictionary(operation => operation.Path);

    public abstract string Path { get; }

    public abstract ResData Run(Player player, string body);

    public abstract ResData Refuse(eResult result);
}

sealed class Operation<TRequest, TReply>(MethodInfo method) : Operation
    where TRequest : ReqBase, new() where TReply : ResBase, new()
{
    readonly Func<Player, TRequest, TReply> run = method.CreateDelegate<Func<Player, TRequest, TReply>>();

    public override string Path { get; } = new TRequest().Path;

    public override ResData Run(Player player, string body)
    {
        var reply = run(player, Json.Read<TRequest>(body));
        Approval.Give(reply);
        return new ResData<TReply> { data = reply };
    }

    public override ResData Refuse(eResult result) => new ResData<TReply> { data = new() { result = result } };
}
