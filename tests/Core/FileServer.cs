using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests.Core;

/// <summary>Serves the files of a folder, some of them badly.</summary>
public sealed class FileServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly string folder;

    public ConcurrentQueue<string> Asked { get; } = new();
    public string Address { get; }

    /// <summary>Makes the answer for a file of this name from its content.</summary>
    public (string Name, Func<byte[], byte[]> Answer)? Fault { get; set; }

    public FileServer(string folder)
    {
        this.folder = folder;
        listener.Start();
        Address = $"http://{listener.LocalEndpoint}/";
        _ = Task.Run(Serve);
    }

    /// <summary>Leaves a connection open after its answer, and hears no other.</summary>
    public volatile bool HoldsOn;

    public static byte[] Answer(ReadOnlySpan<byte> body, long? length) =>
        [
            .. Encoding.ASCII.GetBytes(
                $"HTTP/1.1 200 OK\r\n{(length is null ? "" : $"Content-Length: {length}\r\n")}Connection: close\r\n\r\n"),
            .. body,
        ];

    async Task Serve()
    {
        while (true)
        {
            using var connection = await listener.AcceptTcpClientAsync();
            var stream = connection.GetStream();
            using var reader = new StreamReader(stream, leaveOpen: true);
            var path = (await reader.ReadLineAsync())!.Split(' ')[1];
            while (await reader.ReadLineAsync() is { Length: > 0 }) { }
            Asked.Enqueue(Path.GetFileName(path));
            await stream.WriteAsync(AnswerTo(path));
            if (HoldsOn) await Task.Delay(Timeout.Infinite);
        }
    }

    byte[] AnswerTo(string path)
    {
        var file = Path.Combine(folder, path[1..]);
        if (!File.Exists(file)) return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8.ToArray();
        var body = File.ReadAllBytes(file);
        return Fault is { } fault && fault.Name == Path.GetFileName(path) ? fault.Answer(body) : Answer(body, body.Length);
    }

    public void Dispose() => listener.Stop();
}
