using System.Runtime.ExceptionServices;

namespace Game.Country;

/// <summary>Runs work on a background thread, in the order in which it was requested.</summary>
sealed class WorkerThread<TOrder, TWork> : IDisposable where TOrder : struct where TWork : class
{
    readonly object gate = new();
    readonly Queue<TOrder> pending = [];
    /// <summary>Orders in progress, or finished and not taken yet.</summary>
    readonly HashSet<TOrder> inProgress = [];
    readonly Queue<(TOrder Order, TWork? Work, ExceptionDispatchInfo? Fault)> finished = [];
    readonly Func<TOrder, TWork> run;
    Thread? thread;
    bool closed;

    public WorkerThread(Func<TOrder, TWork> run) => this.run = run;

    /// <summary>Replaces all orders that have not begun yet.</summary>
    public void Request(params ReadOnlySpan<TOrder> orders)
    {
        lock (gate)
        {
            pending.Clear();
            foreach (var order in orders) if (!inProgress.Contains(order)) pending.Enqueue(order);
            if (pending.Count == 0) return;
            if (thread is null)
            {
                thread = new(Run)
                {
                    Name = typeof(TWork).Name, IsBackground = true, Priority = ThreadPriority.BelowNormal,
                };
                thread.Start();
            }
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>Returns the next finished work, or null. If it has failed, its exception is thrown here.</summary>
    /// <param name="wait">True to wait while any orders are pending.</param>
    public (TOrder Order, TWork Work)? TryTake(bool wait)
    {
        lock (gate)
        {
            while (wait && finished.Count == 0 && pending.Count + inProgress.Count > 0) Monitor.Wait(gate);
            if (!finished.TryDequeue(out var next)) return null;
            inProgress.Remove(next.Order);
            next.Fault?.Throw();
            return (next.Order, next.Work!);
        }
    }

    void Run()
    {
        while (Next() is { } order)
        {
            TWork? work = null;
            ExceptionDispatchInfo? fault = null;
            try { work = run(order); }
            catch (Exception error) { fault = ExceptionDispatchInfo.Capture(error); }
            lock (gate)
            {
                finished.Enqueue((order, work, fault));
                Monitor.PulseAll(gate);
            }
        }
    }

    TOrder? Next()
    {
        lock (gate)
        {
            while (!closed && pending.Count == 0) Monitor.Wait(gate);
            if (closed) return null;
            inProgress.Add(pending.Peek());
            return pending.Dequeue();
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
