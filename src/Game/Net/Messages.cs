using Engine;
using GalderEvent;

namespace Game;

/// <summary>
/// A request. Its public fields travel, in the order of their declaration; its properties stay here, as the context for
/// whoever handles the reply. A routine can wait for it: while no reply comes the session ends, and with it the scene.
/// </summary>
public abstract class ReqBase(string path = "", string envelope = "") : IWaitable
{
    /// <summary>Address of the operation below the server's base address.</summary>
    public string Path { get; } = path;

    /// <summary>Codes of the optional envelope fields that the reply should carry, such as "g|t".</summary>
    public string Envelope { get; } = envelope;

    /// <summary>The connecting overlay keeps the player from doing more until the reply is there.</summary>
    public bool Covered { get; internal set; }

    /// <summary>The field has asked, and hears the reply itself.</summary>
    public bool ByField { get; internal set; }

    /// <summary>Who has sent it tells the player what becomes of it, and nobody else does.</summary>
    public bool IsToldBySender { get; internal set; }

    /// <summary>What the reply's handler has begun; who waits for the request waits for that too.</summary>
    public IWaitable? Sequel { get; set; }

    /// <summary>How the server has answered; nothing until the reply has been handled.</summary>
    public eResult? Result { get; private protected set; }

    public bool Done => Result is not null && Sequel is not { Done: false };

    public virtual void SendRequest() { }

    internal virtual void Finish(ResponseEvent reply) => Result = reply.Payload.result;
}

/// <summary>How many entries a list in a request can have at most: a server refuses a longer one.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AtMostAttribute(int count) : Attribute
{
    public int Count => count;
}

/// <summary>A request whose reply is raised on the response bus as <typeparamref name="TEvent"/>.</summary>
public abstract class ReqBase<TEvent>(string path, string envelope = "") : ReqBase(path, envelope)
    where TEvent : ResponseEvent, new()
{
    Action? then;

    /// <summary>Empty until it is <see cref="ReqBase.Done"/>.</summary>
    public TEvent Reply => field ??= new() { Request = this };

    public override void SendRequest() => WebAgent.SendRequest(this, Reply);

    /// <summary>Tells the one who asked of a success, once the player's data has taken it in, unless they are gone by then.</summary>
    public void Then(Component asker, Action<TEvent> succeeded) => then += () => { if (asker != null) succeeded(Reply); };

    internal override void Finish(ResponseEvent reply)
    {
        base.Finish(reply);
        if (Result == eResult.Success) then?.Invoke();
    }
}

/// <summary>A reply's payload, or a record inside one.</summary>
public abstract class ResBase
{
    public eResult result = eResult.Failed;

    /// <inheritdoc cref="ReqBase.IsToldBySender"/>
    internal bool IsToldBySender { get; set; }

    /// <summary>Runs once after reading, before anyone hears of the reply.</summary>
    public virtual void finishDeserialize() { }
}

/// <summary>A record that replies carry, such as one owned monster.</summary>
public abstract class VOBase
{
    public virtual void finishDeserialize() { }
}

public abstract class ResponseEvent : CBaseEvent
{
    internal ReqBase? Request { get; set; }

    /// <summary>A module has heard it, and has seen to its failure.</summary>
    internal bool Handled { get; set; }

    internal abstract ResBase Payload { get; }

    /// <summary>Reads a reply and takes its payload.</summary>
    internal abstract ResData Read(string text);
}

/// <summary>A reply with the request that it answers.</summary>
public abstract class ResponseEvent<TRequest, T> : ResponseEvent where TRequest : ReqBase, new() where T : ResBase, new()
{
    public T data = new();

    public TRequest request { get => (TRequest)(Request ??= new TRequest()); init => Request = value; }

    internal override ResBase Payload => data;

    internal override ResData Read(string text)
    {
        var reply = Json.Read<ResData<T>>(text, forLabels: true);
        data = reply.data;
        return reply;
    }
}

public static class Records
{
    /// <summary>Finishes every record of a list.</summary>
    public static void Finish(this IEnumerable<VOBase> records)
    {
        foreach (var record in records) record.finishDeserialize();
    }

    /// <summary>Finishes changed inventory stacks and hands them to the player's data store.</summary>
    public static void Store(this List<AccountInventoryVO> stacks)
    {
        foreach (var stack in stacks)
        {
            stack.finishDeserialize();
            IEnvelopeSink.Current?.AddInvenItem(stack);
        }
    }
}
