using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Pexil.Testing;

/// <summary>What the server answers: its length may be a lie, and it may come a byte at a time.</summary>
public sealed record Reply(int Status, byte[] Body, string Header = "", long? Length = null, int MillisecondsPerByte = 0)
{
    public Reply(int status, string body = "") : this(status, Encoding.UTF8.GetBytes(body)) { }
}

public sealed record Asked(string Verb, string Path, IReadOnlyDictionary<string, string> Headers, string Body);

/// <summary>A file server on this machine. It gives what the test puts there, and remembers what it was asked.</summary>
public sealed class LoopbackServer : IDisposable
{
    /// <summary>Where the game looks for its files, as the settings have it: the brand's account and the container.</summary>
    public const string Container = "/v1/AUTH_8d21b64fa03c4e59971e5cb20a7f6d38/pexil/";

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public LoopbackServer()
    {
        listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";
        Task.Run(Listen);
    }

    public string Address { get; }

    /// <summary>By path. Of several replies each comes once, the last for ever.</summary>
    public ConcurrentDictionary<string, Reply[]> Files { get; } = [];

    /// <summary>What it answers to all other paths.</summary>
    public Func<string, Reply> Otherwise { get; set; } = _ => new(404, "There is nothing here");

    public ConcurrentQueue<Asked> Requests { get; } = [];

    public void Dispose() => listener.Stop();

    private async Task Listen()
    {
        try
        {
            while (true) Serve(await listener.AcceptTcpClientAsync()).Forget();
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or InvalidOperationException)
        {
        }
    }

    private async Task Serve(TcpClient client)
    {
        using var closed = client;
        try
        {
            var stream = client.GetStream();
            var request = await Read(stream);
            Requests.Enqueue(request);
            var reply = NextReply(request.Path);
            await stream.WriteAsync(Encoding.ASCII.GetBytes(
                $"HTTP/1.1 {reply.Status} {(HttpStatusCode)reply.Status}\r\nContent-Length: {reply.Length ?? reply.Body.Length}\r\nConnection: close\r\n{reply.Header}\r\n"));
            if (reply.MillisecondsPerByte == 0) await stream.WriteAsync(reply.Body);
            else
                foreach (var b in reply.Body)
                {
                    await stream.WriteAsync(new[] { b });
                    await Task.Delay(reply.MillisecondsPerByte);
                }
        }
        catch (IOException)
        {
            // The game has hung up.
        }
    }

    private Reply NextReply(string path)
    {
        if (!Files.TryGetValue(path, out var replies)) return Otherwise(path);
        if (replies.Length > 1) Files[path] = replies[1..];
        return replies[0];
    }

    private static async Task<Asked> Read(Stream stream)
    {
        var head = new StringBuilder();
        var buffer = new byte[1];
        while (!head.ToString().EndsWith("\r\n\r\n", StringComparison.Ordinal) && await stream.ReadAsync(buffer) > 0) head.Append((char)buffer[0]);
        var lines = head.ToString().Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
        var headers = lines.Skip(1).Select(l => l.Split(": ", 2)).ToDictionary(p => p[0], p => p[1], StringComparer.OrdinalIgnoreCase);
        var body = new byte[headers.TryGetValue("Content-Length", out var length) ? int.Parse(length, System.Globalization.CultureInfo.InvariantCulture) : 0];
        await stream.ReadExactlyAsync(body);
        var first = lines[0].Split(' ');
        return new(first[0], first[1], headers, Encoding.UTF8.GetString(body));
    }
}
