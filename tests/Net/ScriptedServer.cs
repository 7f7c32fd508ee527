/*
 * Plays the server for the network tests over a real local socket. The constructor starts
 * listening and runs Accept in the background, which gives each connection its own Answer task.
 * Answer reads one whole request, publishes it in Requests, waits for Gate, writes one answer and
 * closes the connection. Tests on another thread share the queues and the gate with it, and
 * Dispose cancels whatever is still waiting.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests;

/// <summary>A server that answers each connection with the next prepared text, even if that is invalid HTTP.</summary>
public sealed class ScriptedServer : IDisposable
{
    /// <summary>
    /// As an answer, this keeps the connection open without sending anything until the server is
    /// disposed.
    /// </summary>
    public const string Silence = "silence";

    /// <summary>
    /// Port 0 lets the system choose a free port.
    /// </summary>
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly ConcurrentQueue<string> script = new();
    readonly CancellationTokenSource ended = new();

    public ConcurrentQueue<string> Requests { get; } = new();
    public string Address { get; }

    /// <summary>Returns the answer to a request, instead of the next prepared text.</summary>
    public Func<string, string>? CreateAnswer { get; init; }

    /// <summary>Answers are delayed until it is set.</summary>
    public ManualResetEventSlim Gate { get; } = new(true);

    public ScriptedServer(params string[] answers)
    {
        foreach (var answer in answers) script.Enqueue(answer);
        listener.Start();
        // Read after Start, because the chosen port is known only then.
        Address = $"http://{listener.LocalEndpoint}/brakka/api/";
        _ = Task.Run(Accept);
    }

    /// <summary>
    /// The length counts UTF-8 bytes, not characters: "쿠키" counts as 6.
    /// </summary>
    public static string Reply(string body, string status = "200 OK") =>
        $"HTTP/1.1 {status}\r\nContent-Length: {Encoding.UTF8.GetByteCount(body)}\r\nConnection: close\r\n\r\n{body}";

    async Task Accept()
    {
        while (!ended.IsCancellationRequested)
        {
            var connection = await listener.AcceptTcpClientAsync(ended.Token);
            _ = Task.Run(() => Answer(connection));
        }
    }

    async Task Answer(TcpClient connection)
    {
        using var _ = connection;
        var stream = connection.GetStream();
        var request = await ReadRequest(stream);
        // Published before the gate, so a test can see a request whose answer is still held back.
        Requests.Enqueue(request);
        Gate.Wait(ended.Token);
        // A null from CreateAnswer falls back to the script. If that is empty too, the connection
        // closes without an answer.
        if (CreateAnswer?.Invoke(request) is not { } answer && !script.TryDequeue(out answer)) return;
        if (answer == Silence) await Task.Delay(Timeout.Infinite, ended.Token);
        await stream.WriteAsync(Encoding.UTF8.GetBytes(answer), ended.Token);
    }

    static async Task<string> ReadRequest(NetworkStream stream)
    {
        var text = new StringBuilder();
        var buffer = new byte[4096];
        // A request may arrive in several pieces. Reading also ends when the client closes the
        // connection, which returns 0 bytes.
        while (!IsWhole(text.ToString()) && await stream.ReadAsync(buffer) is > 0 and var count)
            text.Append(Encoding.UTF8.GetString(buffer, 0, count));
        return text.ToString();
    }

    static bool IsWhole(string text)
    {
        var parts = text.Split("\r\n\r\n", 2);
        if (parts.Length < 2) return false;
        var length = parts[0].Split("\r\n")
            .FirstOrDefault(line => line.StartsWith("Content-Length: "))?["Content-Length: ".Length..];
        // Without a Content-Length the body counts as empty, so the request is whole once its
        // headers have ended.
        return Encoding.UTF8.GetByteCount(parts[1]) >= int.Parse(length ?? "0");
    }

    public void Dispose()
    {
        // Releases the gate, the silent answers and the accept loop, all of which wait on this
        // token.
        ended.Cancel();
        listener.Stop();
    }
}
