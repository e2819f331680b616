using System.Net;
using System.Text;

namespace Pexil.Engine;

/// <summary>A server's answer; status 0 stands for none at all. It arrives on the main thread and is never an exception.</summary>
public sealed record WebResponse(string Address, int Status, byte[] Content, string Error)
{
    public bool IsSuccess => Status is >= 200 and < 300;
    public string Text => Encoding.UTF8.GetString(Content);

    /// <summary>The status by name, as messages use it: "NotFound".</summary>
    public string StatusName => ((HttpStatusCode)Status).ToString();
}

/// <summary>One request to a server, by HTTPS or on this computer: nobody on the way can read or change it. Disposing it ends it.</summary>
public sealed class WebRequest(string address, string verb = "GET") : IDisposable
{
    private static readonly HttpClient WithRedirects = MakeClient(redirects: true), WithoutRedirects = MakeClient(redirects: false);
    private readonly CancellationTokenSource stop = new();
    private byte[]? body;
    private string bodyType = "";
    private bool hasSecret;

    public Dictionary<string, string> Headers { get; } = [];

    /// <summary>Real seconds for the whole request; none for as long as it takes.</summary>
    public double? TimeLimit { get; set; }

    /// <summary>Real seconds without a single byte, after which nothing more is expected: others may wait behind this one.</summary>
    public double LongestSilence { get; set; } = 30;

    /// <summary>A longer answer counts as none. This is more than any list, picture or sound needs.</summary>
    public long MostBytes { get; set; } = 8 << 20;

    /// <summary>The answer was longer than allowed: asking again is of no use.</summary>
    public bool WasTooLong { get; private set; }

    /// <summary>From 0 to 1, where the server says how much there is.</summary>
    public float Progress { get; private set; }

    /// <summary>A header for this server alone, such as a key: the request then follows no redirect, which might lead to another server.</summary>
    public void AddSecret(string name, string value)
    {
        Headers[name] = value;
        hasSecret = true;
    }

    /// <summary>The first body counts.</summary>
    public void SetBody(byte[] content, string type = "application/octet-stream")
    {
        if (body is null) (body, bodyType) = (content, type);
    }

    public void SetBody(string text, string type = "application/json") => SetBody(Encoding.UTF8.GetBytes(text), type);

    /// <summary>The answer never comes within the call.</summary>
    public async Task<WebResponse> Send()
    {
        MainThread.Enter();
        try
        {
            if (TimeLimit is { } seconds) stop.CancelAfter(TimeSpan.FromSeconds(seconds));
            return await Task.Run(Exchange, stop.Token).ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);
        }
        catch (Exception e)
        {
            return new(address, 0, [], e.Message);
        }
    }

    public void Dispose() => stop.Cancel();

    private async Task<WebResponse> Exchange()
    {
        var uri = new Uri(address);
        if (uri.Scheme != Uri.UriSchemeHttps && !uri.IsLoopback) throw new HttpRequestException("only HTTPS is safe");
        using var message = new HttpRequestMessage(new(verb), uri);
        if (body is not null) message.Content = new ByteArrayContent(body) { Headers = { { "Content-Type", bodyType } } };
        foreach (var (name, value) in Headers)
        {
            // Some headers, such as the content's type, belong to the body.
            if (message.Headers.TryAddWithoutValidation(name, value) || message.Content?.Headers is not { } bodyHeaders) continue;
            bodyHeaders.Remove(name);
            bodyHeaders.TryAddWithoutValidation(name, value);
        }

        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        // A body may take long to send: the longest silence counts only from the answer's first bytes on.
        if (body is null) timeout.CancelAfter(TimeSpan.FromSeconds(LongestSilence));
        using var response = await (hasSecret ? WithoutRedirects : WithRedirects).SendAsync(message, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
        var length = response.Content.Headers.ContentLength;
        if (length > MostBytes) throw TooLong();
        await using var stream = await response.Content.ReadAsStreamAsync(timeout.Token);
        var content = new MemoryStream();
        var buffer = new byte[81920];
        for (int read; (read = await stream.ReadAsync(buffer, timeout.Token)) > 0;)
        {
            timeout.CancelAfter(TimeSpan.FromSeconds(LongestSilence));
            content.Write(buffer, 0, read);
            if (content.Length > MostBytes) throw TooLong();
            if (length > 0) Progress = (float)content.Length / length.Value;
        }

        Progress = 1;
        return new(address, (int)response.StatusCode, content.ToArray(), response.IsSuccessStatusCode ? "" : response.ReasonPhrase ?? "");
    }

    private IOException TooLong()
    {
        WasTooLong = true;
        return new($"the answer is longer than {MostBytes} bytes");
    }

    private static HttpClient MakeClient(bool redirects) => new(new SocketsHttpHandler
    {
        ConnectTimeout = TimeSpan.FromSeconds(10),
        AllowAutoRedirect = redirects,
        AutomaticDecompression = DecompressionMethods.All,
    })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };
}
