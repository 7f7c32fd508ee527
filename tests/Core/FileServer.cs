using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests.Core;

/// <summary>An HTTP server for the files of a folder, which can send one of them incorrectly.</summary>
public sealed class FileServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly string folder;

    public ConcurrentQueue<string> RequestedFiles { get; } = new();
    public string Address { get; }

    /// <summary>Creates the response for a file of this name from its content; null to send all correctly.</summary>
    public (string Name, Func<byte[], byte[]> CreateResponse)? Fault { get; set; }

    public FileServer(string folder)
    {
        this.folder = folder;
        listener.Start();
        Address = $"http://{listener.LocalEndpoint}/";
        _ = Task.Run(Serve);
    }

    /// <summary>True to keep the connection open after a response, and to accept no other.</summary>
    public volatile bool KeepsConnectionOpen;

    public static byte[] CreateResponse(ReadOnlySpan<byte> body, long? length) =>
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
            RequestedFiles.Enqueue(Path.GetFileName(path));
            await stream.WriteAsync(ResponseTo(path));
            if (KeepsConnectionOpen) await Task.Delay(Timeout.Infinite);
        }
    }

    byte[] ResponseTo(string path)
    {
        var file = Path.Combine(folder, path[1..]);
        if (!File.Exists(file))
            return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8.ToArray();
        var body = File.ReadAllBytes(file);
        return Fault is { } fault && fault.Name == Path.GetFileName(path)
            ? fault.CreateResponse(body)
            : CreateResponse(body, body.Length);
    }

    public void Dispose() => listener.Stop();
}
