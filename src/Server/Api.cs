using Engine;
using Game;

namespace Server;

/// <summary>Answers requests, one after another: each is one transaction.</summary>
sealed class Api(World world, TimeProvider clock)
{
    const int SessionExpired = 9999, LoggedInElsewhere = 1;

    /// <summary>
    /// If the client sends no idempotency key, an identical request within this time counts as a retry and gets the
    /// cached reply. With a key there is no time limit, because the client's machine may have been asleep in between.
    /// </summary>
    static readonly TimeSpan retryWindow = TimeSpan.FromSeconds(2);

    /// <summary>How often unused documents and expired sessions are removed from memory.</summary>
    static readonly TimeSpan sweepInterval = TimeSpan.FromMinutes(10);

    /// <summary>How often a running server makes a backup; it also makes one at its start and end.</summary>
    static readonly TimeSpan backupInterval = TimeSpan.FromDays(1);

    /// <summary>The number of replies that each session keeps for retries.</summary>
    const int MaxCachedReplies = 16;

    readonly Lock requestLock = new();
    readonly Sessions sessions = new();
    DateTime lastSweep, lastBackup;
    bool hasWarned;

    DateTime Now => WorldClock.Now(world, clock);

    /// <summary>Runs code on an account, in a transaction of its own. Sid 0 is for data that all share.</summary>
    public void RunTransaction(long sid, Action<Player> action)
    {
        lock (requestLock)
        {
            try
            {
                action(new Player(world, sessions, sid, Now));
                world.Save();
            }
            finally { world.Undo(); }
        }
    }

    public void EndSessions()
    {
        lock (requestLock) sessions.EndAll();
    }

    /// <param name="fieldCodes">The <see cref="Envelope"/> fields that the client wants, separated by "|".</param>
    /// <param name="idempotencyKey">The same for all retries of a request; "" if the client sends none.</param>
    public string Answer(
        string path, string sessionId, string fieldCodes, string idempotencyKey, string body, Language language)
    {
        var operation = Operation.All.GetValueOrDefault(path);
        // parsed before the lock is taken, so that nobody else waits for it
        var request = operation?.Read(body);
        var requestHash = Digest.Of(path + (idempotencyKey != "" ? idempotencyKey : body));
        lock (requestLock)
        {
            world.Language = language;
            var now = Now;
            RunHousekeeping(now);
            if (AllowsAnonymous(path))
                return Answer(operation, request, new Player(world, sessions, 0, now), fieldCodes);
            if (sessions.Find(sessionId, now) is not { } session) return SessionError(SessionExpired);
            if (session.IsReplaced) return SessionError(LoggedInElsewhere);
            world.TouchGuest(session.Account);

            var (window, replies) = idempotencyKey != ""
                ? (TimeSpan.MaxValue, session.CachedReplies)
                : (retryWindow, session.CachedReplies.TakeLast(1));
            if (replies.FirstOrDefault(reply =>
                reply.RequestHash == requestHash && (now - reply.Time).Duration() < window) is { } cached)
            {
                return cached.Reply;
            }
            bool hadEvents = Timeline.CatchUp(new Player(world, sessions, session.Account, now));
            if (hadEvents) fieldCodes += "|g"; // "g" is for goods: the events may have changed them
            int version = world.Version;
            var answer = Answer(operation, request, new Player(world, sessions, session.Account, now), fieldCodes);
            if (world.Version == version && !hadEvents) return answer; // a retry can simply run again
            session.CachedReplies.Enqueue(new(requestHash, answer, now));
            if (session.CachedReplies.Count > MaxCachedReplies) session.CachedReplies.Dequeue();
            return answer;
        }
    }

    static bool AllowsAnonymous(string path) => path is "check_version.do" or "account/login.do";

    static string SessionError(int error) => Json.Write(new ResData<ResSessionCheck> { error = error });

    string Answer(Operation? operation, ReqBase? request, Player player, string fieldCodes)
    {
        if (operation == null)
        {
            // only once, otherwise any client could fill the log
            if (!hasWarned) Logger.Warning("a client sent a request that this server does not know.");
            hasWarned = true;
            return Json.Write(new ResData<ResSessionCheck>());
        }
        string Complete(ResData reply)
        {
            Envelope.Fill(reply, fieldCodes, player);
            var answer = Json.Write(reply);
            world.Save();
            return answer;
        }

        eResult result;
        try
        {
            RefusedException.ThrowIf(player is { Sid: not 0, ProfileOrBlank.HasName: false }
                && !operation.IsForNameless);
            return Complete(operation.Run(player, request ?? throw new RefusedException(eResult.Failed)));
        }
        catch (Exception exception) { result = Undo(world, operation.Path, exception); }
        try { return Complete(operation.Refuse(result)); }
        catch (Exception exception) { Undo(world, operation.Path, exception); }
        return Json.Write(operation.Refuse(result));
    }

    /// <summary>Rolls back a failed operation, logs it unless it was refused, and returns the result code.</summary>
    public static eResult Undo(World world, string path, Exception exception)
    {
        world.Undo();
        if (exception is RefusedException refused) return refused.Result;
        Logger.Error($"{path}: {(exception is IOException ? exception.Message : exception)}");
        // UnknownError tells the client that nothing could be saved, so that it reports a battle again later
        return exception is IOException and not DamagedException ? eResult.UnknownError : eResult.Failed;
    }

    void RunHousekeeping(DateTime now)
    {
        if (world.EvictGuest() is { } guest) sessions.End(guest);
        if ((now - lastSweep).Duration() < sweepInterval) return;
        lastSweep = now;
        world.Sweep();
        sessions.Sweep(now);
        if ((now - lastBackup).Duration() < backupInterval) return;
        lastBackup = now;
        world.MakeBackup();
    }
}
