namespace Game;

/// <summary>The field, which hears the replies to its own requests itself.</summary>
public interface IFieldReplies
{
    /// <summary>The field that runs now, also through a battle started from it.</summary>
    static IFieldReplies? Current { get; set; }

    /// <summary>Map tile of the zone in which the player stands.</summary>
    (int X, int Y) ZoneArea { get; }

    /// <summary>Hears the next reply of that kind, and only that one.</summary>
    void ListenOnce<TEvent>() where TEvent : ResponseEvent;
}
