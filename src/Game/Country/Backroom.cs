using System.Runtime.ExceptionServices;

namespace Game.Country;

/// <summary>A thread that makes things in the order in which they are wanted, while the frames go on.</summary>
sealed class Backroom<TOrder, TWork> : IDisposable where TOrder : struct where TWork : class
{
    readonly object gate = new();
    readonly Queue<TOrder> wanted = [];
    /// <summary>Being made, or made and not taken yet.</summary>
    readonly HashSet<TOrder> begun = [];
    readonly Queue<(TOrder Order, TWork? Work, ExceptionDispatchInfo? Fault)> made = [];
    readonly Func<TOrder, TWork> make;
    Thread? thread;
    bool closed;

    public Backroom(Func<TOrder, TWork> make) => this.make = make;

    /// <summary>Takes the place of all that was wanted before and is not begun.</summary>
    public void Want(params ReadOnlySpan<TOrder> orders)
    {
        lock (gate)
        {
            wanted.Clear();
            foreach (var order in orders) if (!begun.Contains(order)) wanted.Enqueue(order);
            if (wanted.Count == 0) return;
            if (thread is null)
                (thread = new(Work) { Name = typeof(TWork).Name, IsBackground = true, Priority = ThreadPriority.BelowNormal }).Start();
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>The next thing that is done. A fault in making it is thrown here.</summary>
    /// <param name="wait">For as long as anything is still wanted.</param>
    public (TOrder Order, TWork Work)? Take(bool wait)
    {
        lock (gate)
        {
            while (wait && made.Count == 0 && wanted.Count + begun.Count > 0) Monitor.Wait(gate);
            if (!made.TryDequeue(out var next)) return null;
            begun.Remove(next.Order);
            next.Fault?.Throw();
            return (next.Order, next.Work!);
        }
    }

    void Work()
    {
        while (Next() is { } order)
        {
            TWork? work = null;
            ExceptionDispatchInfo? fault = null;
            try { work = make(order); }
            catch (Exception error) { fault = ExceptionDispatchInfo.Capture(error); }
            lock (gate)
            {
                made.Enqueue((order, work, fault));
                Monitor.PulseAll(gate);
            }
        }
    }

    TOrder? Next()
    {
        lock (gate)
        {
            while (!closed && wanted.Count == 0) Monitor.Wait(gate);
            if (closed) return null;
            begun.Add(wanted.Peek());
            return wanted.Dequeue();
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            closed = true;
            Monitor.PulseAll(gate);
        }
        thread?.Join();
    }
}
