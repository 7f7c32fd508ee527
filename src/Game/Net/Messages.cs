using Engine;
using GalderEvent;

namespace Game;

/// <summary>
/// A request. Its public fields are sent in the order of declaration; its properties stay here, as context for the
/// handler of the reply. A coroutine can wait for it: if no reply arrives, the session ends, and with it the scene.
/// </summary>
public abstract class ReqBase(string path = "", string envelope = "") : IWaitable
{
    /// <summary>Address of the operation below the server's base address.</summary>
    public string Path { get; } = path;

    /// <summary>
    /// Codes of the optional fields of <see cref="ResData"/> that the reply should carry, separated by "|":
    /// <list type="bullet">
    /// <item>"g" goods, "i" inventory, "d" decks</item>
    /// <item>"t" server time, "r" time until the daily reset</item>
    /// <item>"bt", "at", "st" start of the regeneration of bananas, altar tickets and the field's water</item>
    /// <item>"s" shop refreshes and "b" banana refills of today</item>
    /// <item>"sr" shop rating, "ranking" the player's ranks (the server does not send them yet)</item>
    /// </list>
    /// </summary>
    public string EnvelopeCodes { get; } = envelope;

    /// <summary>True if the connecting overlay blocks the player's input until the reply has arrived.</summary>
    public bool BlocksInput { get; internal set; }

    /// <summary>
    /// For a list that is requested in the background: how often the player's data of this kind had changed by then.
    /// Null if input is blocked until the reply arrives, so that nothing can change, and for all other requests.
    /// </summary>
    public long? Changes { get; internal set; }

    /// <summary>True if the field has sent the request and handles the reply itself.</summary>
    public bool IsFromField { get; internal set; }

    /// <summary>True if the sender reports the result to the player, so that no general error appears.</summary>
    public bool SenderReportsResult { get; internal set; }

    /// <summary>A follow-up that the reply's handler has started. Waiting for the request includes it.</summary>
    public IWaitable? FollowUp { get; set; }

    /// <summary>The result that the server returned; null until the reply has been handled.</summary>
    public eResult? Result { get; private protected set; }

    public bool Done => Result is not null && FollowUp is not { Done: false };

    public virtual void SendRequest() { }

    internal virtual void Finish(ResponseEvent reply) => Result = reply.Payload.result;
}

/// <summary>Maximum number of entries in a list of a request. The server refuses longer lists.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AtMostAttribute(int count) : Attribute
{
    public int Count => count;
}

/// <summary>A request whose reply is raised on the response bus as <typeparamref name="TEvent"/>.</summary>
public abstract class ReqBase<TEvent>(string path, string envelope = "") : ReqBase(path, envelope)
    where TEvent : ResponseEvent, new()
{
    Action? onSuccess;

    /// <summary>The reply; empty until the request is <see cref="ReqBase.Done"/>.</summary>
    public TEvent Reply => field ??= new() { Request = this };

    public override void SendRequest() => WebAgent.SendRequest(this, Reply);

    /// <summary>
    /// Calls back after a success, once the player's data is updated, unless the asking component has been destroyed.
    /// </summary>
    public void Then(Component asker, Action<TEvent> callback) =>
        onSuccess += () => { if (asker != null) callback(Reply); };

    internal override void Finish(ResponseEvent reply)
    {
        base.Finish(reply);
        if (Result == eResult.Success) onSuccess?.Invoke();
    }
}

/// <summary>A reply's payload, or a record inside one.</summary>
public abstract class ResBase
{
    public eResult result = eResult.Failed;

    /// <inheritdoc cref="ReqBase.SenderReportsResult"/>
    internal bool SenderReportsResult { get; set; }

    /// <summary>Called once after reading, before the reply is raised as an event.</summary>
    public virtual void finishDeserialize() { }
}

/// <summary>A record that messages carry, such as one owned monster.</summary>
public abstract class VOBase
{
    public virtual void finishDeserialize() { }
}

public abstract class ResponseEvent : CBaseEvent
{
    internal ReqBase? Request { get; set; }

    /// <summary>True if a module has handled the reply, including a failure.</summary>
    internal bool Handled { get; set; }

    internal abstract ResBase Payload { get; }

    /// <summary>Parses a reply, keeps its payload, and returns the envelope.</summary>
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
    /// <summary>Calls finishDeserialize for every record of a list.</summary>
    public static void Finish(this IEnumerable<VOBase> records)
    {
        foreach (var record in records) record.finishDeserialize();
    }

    /// <summary>Finishes changed inventory stacks and adds them to the player's data.</summary>
    public static void Store(this List<AccountInventoryVO> stacks)
    {
        foreach (var stack in stacks)
        {
            stack.finishDeserialize();
            IEnvelopeSink.Current?.AddInvenItem(stack);
        }
    }
}
