using GalderEvent;

namespace Game;

/// <summary>A request body: its public fields, in the order of their declaration.</summary>
public abstract class ReqBase(string path = "", string envelope = "")
{
    /// <summary>Address of the operation below the server's base address.</summary>
    public string Path { get; } = path;

    /// <summary>Codes of the optional envelope fields that the reply should carry, such as "g|t".</summary>
    public string Envelope { get; } = envelope;

    public virtual void SendRequest() { }
}

/// <summary>A request whose reply is raised on the response bus as <typeparamref name="TEvent"/>.</summary>
public abstract class ReqBase<TEvent>(string path, string envelope = "") : ReqBase(path, envelope)
    where TEvent : ResponseEvent, new()
{
    public override void SendRequest() => WebAgent.SendRequest(this, new TEvent());
}

/// <summary>A reply's payload, or a record inside one.</summary>
public abstract class ResBase
{
    public eResult result = eResult.Failed;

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
    internal abstract ResBase Payload { get; }

    /// <summary>Reads a reply and takes its payload.</summary>
    internal abstract ResData Read(string text);
}

public abstract class ResponseEvent<T> : ResponseEvent where T : ResBase, new()
{
    public T data = new();

    internal override ResBase Payload => data;

    internal override ResData Read(string text)
    {
        var reply = Json.Read<ResData<T>>(text);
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
