using Engine;
using Game;

namespace Server;

/// <summary>Answers requests, one after another: each is one transaction.</summary>
sealed class Api(World world, TimeProvider clock)
{
    const int SessionExpired = 9999, LoggedInElsewhere = 1;

    /// <summary>
    /// A client that did not get an answer asks again, and gets the one that was kept for it, however long its machine
    /// has slept since. Where requests have no numbers, the same one within this time counts as asked again.
    /// </summary>
    static readonly TimeSpan sameBodyPatience = TimeSpan.FromSeconds(2);

    /// <summary>What nobody has asked for between two sweeps leaves the memory.</summary>
    static readonly TimeSpan sweepInterval = TimeSpan.FromMinutes(10);

    /// <summary>How often a server that runs on renews the backup of its accounts.</summary>
    static readonly TimeSpan copyInterval = TimeSpan.FromDays(1);

    const int AnswersKept = 16;

    readonly Lock turn = new();
    readonly Sessions sessions = new();
    DateTime swept, copied;
    bool hasWarned;

    DateTime Now => WorldClock.Now(world, clock);

    /// <summary>Does something to an account, or with 0 to the world, between two requests.</summary>
    public void Act(long sid, Action<Player> act)
    {
        lock (turn)
        {
            try
            {
                act(new Player(world, sessions, sid, Now));
                world.Save();
            }
            finally { world.Undo(); }
        }
    }

    public void EndSessions()
    {
        lock (turn) sessions.EndAll();
    }

    /// <param name="asked">Codes of the envelope's fields that the client wants.</param>
    /// <param name="number">What all attempts at one request share, "" when the client does not tell.</param>
    public string Answer(string path, string session, string asked, string number, string body, Language language)
    {
        var operation = Operation.All.GetValueOrDefault(path);
        // before its turn, as nobody is to wait for that
        var read = operation?.Read(body);
        var request = Digest.Of(path + (number != "" ? number : body));
        lock (turn)
        {
            world.Language = language;
            var now = Now;
            Tidy(now);
            if (IsOpen(path)) return Answer(operation, read, new Player(world, sessions, 0, now), asked);
            if (sessions.Find(session, now) is not { } known) return Ended(SessionExpired);
            if (known.IsReplaced) return Ended(LoggedInElsewhere);
            world.Heed(known.Account);

            var (patience, answers) = number != ""
                ? (TimeSpan.MaxValue, known.Answers)
                : (sameBodyPatience, known.Answers.TakeLast(1));
            if (answers.FirstOrDefault(answered =>
                answered.Request == request && (now - answered.Time).Duration() < patience) is { } given)
            {
                return given.Answer;
            }
            bool isEventful = Timeline.Pass(new Player(world, sessions, known.Account, now));
            if (isEventful) asked += "|g"; // a rival may have been at the purse
            int version = world.Version;
            var answer = Answer(operation, read, new Player(world, sessions, known.Account, now), asked);
            if (world.Version == version && !isEventful) return answer;
            known.Answers.Enqueue(new(request, answer, now));
            if (known.Answers.Count > AnswersKept) known.Answers.Dequeue();
            return answer;
        }
    }

    /// <summary>What one may ask without being logged in.</summary>
    static bool IsOpen(string path) => path is "check_version.do" or "account/login.do";

    static string Ended(int error) => Json.Write(new ResData<ResSessionCheck> { error = error });

    string Answer(Operation? operation, ReqBase? request, Player player, string asked)
    {
        if (operation == null)
        {
            // once, or any client could fill the log
            if (!hasWarned) Journal.Warning("a client asks for something that this server does not know.");
            hasWarned = true;
            return Json.Write(new ResData<ResSessionCheck>());
        }
        string Complete(ResData reply)
        {
            Envelope.Fill(reply, asked, player);
            var answer = Json.Write(reply);
            world.Save();
            return answer;
        }

        eResult result;
        try
        {
            Refusal.If(player is { Sid: not 0, Card.HasName: false } && !operation.IsForNameless);
            return Complete(operation.Run(player, request ?? throw new Refusal(eResult.Failed)));
        }
        catch (Exception fault) { result = Undo(world, operation.Path, fault); }
        try { return Complete(operation.Refuse(result)); }
        catch (Exception fault) { Undo(world, operation.Path, fault); }
        return Json.Write(operation.Refuse(result));
    }

    /// <summary>Forgets what an operation did before it failed, and tells what the client is to hear.</summary>
    public static eResult Undo(World world, string path, Exception fault)
    {
        world.Undo();
        if (fault is Refusal refusal) return refusal.Result;
        Journal.Error($"{path}: {(fault is IOException ? fault.Message : fault)}");
        return fault is IOException and not DamagedException ? eResult.UnknownError : eResult.Failed;
    }

    void Tidy(DateTime now)
    {
        if (world.DismissGuest() is { } guest) sessions.End(guest);
        if ((now - swept).Duration() < sweepInterval) return;
        swept = now;
        world.Sweep();
        sessions.Sweep(now);
        if ((now - copied).Duration() < copyInterval) return;
        copied = now;
        world.KeepCopy();
    }
}
