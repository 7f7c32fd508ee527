using System.Runtime.ExceptionServices;

namespace Game.Country;

/// <summary>Runs jobs on a background thread, in the order in which they were requested.</summary>
sealed class WorkerThread<TJob, TResult> : IDisposable where TJob : struct where TResult : class
{
    readonly object gate = new();
    readonly Queue<TJob> pending = [];
    /// <summary>Jobs that have begun and whose results have not been taken yet.</summary>
    readonly HashSet<TJob> started = [];
    readonly Queue<(TJob Job, TResult? Result, ExceptionDispatchInfo? Error)> finished = [];
    readonly Func<TJob, TResult> run;
    Thread? thread;
    bool isDisposed;

    public WorkerThread(Func<TJob, TResult> run) => this.run = run;

    /// <summary>Replaces all jobs that have not begun yet.</summary>
    public void Request(params ReadOnlySpan<TJob> jobs)
    {
        lock (gate)
        {
            pending.Clear();
            foreach (var job in jobs) if (!started.Contains(job)) pending.Enqueue(job);
            if (pending.Count == 0) return;
            if (thread is null)
            {
                thread = new(Run)
                {
                    Name = typeof(TResult).Name, IsBackground = true, Priority = ThreadPriority.BelowNormal,
                };
                thread.Start();
            }
            Monitor.PulseAll(gate);
        }
    }

    /// <summary>Returns the next finished job, or null. If it has failed, its exception is thrown here.</summary>
    /// <param name="wait">True to wait for a job if any is pending or in progress.</param>
    public (TJob Job, TResult Result)? TryTake(bool wait)
    {
        lock (gate)
        {
            while (wait && finished.Count == 0 && pending.Count + started.Count > 0) Monitor.Wait(gate);
            if (!finished.TryDequeue(out var next)) return null;
            started.Remove(next.Job);
            next.Error?.Throw();
            return (next.Job, next.Result!);
        }
    }

    void Run()
    {
        while (Next() is { } job)
        {
            TResult? result = null;
            ExceptionDispatchInfo? error = null;
            try { result = run(job); }
            catch (Exception exception) { error = ExceptionDispatchInfo.Capture(exception); }
            lock (gate)
            {
                finished.Enqueue((job, result, error));
                Monitor.PulseAll(gate);
            }
        }
    }

    TJob? Next()
    {
        lock (gate)
        {
            while (!isDisposed && pending.Count == 0) Monitor.Wait(gate);
            if (isDisposed) return null;
            started.Add(pending.Peek());
            return pending.Dequeue();
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            isDisposed = true;
            Monitor.PulseAll(gate);
        }
        thread?.Join();
    }
}
