namespace Pexil.Config;

public enum Method { GET, POST, PATCH, DELETE, PUT }

/// <summary>
/// One request. Each method that reads the answer sends the request, calls back once in a later frame, and disposes of the request.
/// </summary>
public sealed class RestRequest(string url, Method method = Method.GET) : IDisposable
{
    public WebRequest Request { get; } = new(url, method.ToString());

    public void AddHeader(string key, string value) => Request.Headers[key] = value;

    public void AddHeaders(IReadOnlyDictionary<string, string> headers)
    {
        foreach (var (key, value) in headers) AddHeader(key, value);
    }

    // The first body counts.
    public void AddBody(byte[] bytes, string contentType) => Request.SetBody(bytes, contentType);
    public void AddBody(string text, string contentType) => Request.SetBody(text, contentType);
    public void AddBody<T>(T data, string contentType) where T : class => Request.SetBody(Json.WriteRecord(data), contentType);

    public Task<WebResponse> Send() => Request.Send();

    public void Dispose() => Request.Dispose();

    public void GetText(Action<RestResponse>? callback, bool bodyRequired = true) => Read<string>(callback, _ => null, bodyRequired);

    public void Result(Action<RestResponse>? callback) => GetText(callback, bodyRequired: false);

    public void GetBytes(Action<IRestResponse<byte[]>>? callback) => Read(callback, answer => answer.Content, isText: false);

    public void GetTexture(Action<IRestResponse<Texture2D>>? callback) =>
        Read(callback, answer => Texture2D.Decode(answer.Content) ?? throw new InvalidDataException("The answer is no picture"), isText: false);

    public void GetAudioClip(Action<IRestResponse<AudioClip>>? callback) => Read(callback, answer => AudioClip.FromWave(url, answer.Content), isText: false);

    public void ParseJson<T>(Action<IRestResponse<T>>? callback) where T : class => Parse(callback, "object", Json.ReadRecord<T>);

    public void ParseJsonArray<T>(Action<IRestResponse<T[]>>? callback) =>
        Parse(callback, "an array of objects", text => JsonHelper.FromJsonArray<T>(text) ?? throw new FormatException("The text is no array"), typeof(T));

    public void ParseJsonNestedArray<T, N>(Action<IRestResponse<N>>? callback, string namedArray) where N : class, INestedResults<T> =>
        Parse(callback, "object", text => JsonHelper.FromJsonNestedArray<T, N>(text, namedArray));

    public void ParseXML<T>(Action<IRestResponse<T>>? callback) where T : class => Parse(callback, "object", XmlHelper.FromXml<T>, readsFailures: false);

    private void Parse<T>(Action<IRestResponse<T>>? callback, string kind, Func<string, T?> parse, Type? type = null, bool readsFailures = true) where T : class => Read(callback, answer =>
    {
        try
        {
            return parse(answer.Text);
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"Failed to parse {kind} of type: {type ?? typeof(T)} Exception message: {e.Message}");
        }
    }, bodyRequired: true, readsFailures: readsFailures);

    /// <param name="readsFailures">The text of a failed answer is tried too: if it is not what was asked for, the message says so.</param>
    private void Read<T>(
        Action<RestResponse<T>>? callback, Func<WebResponse, T?> take, bool bodyRequired = false, bool isText = true, bool readsFailures = false) where T : class
    {
        Run().Forget();

        async Task Run()
        {
            using var ended = this;
            var answer = await Send();
            var problem = Problem(answer);
            if (problem is null && bodyRequired && answer.Content.Length == 0) problem = "Response has empty body";
            T? data = null;
            try
            {
                if (problem is null || (readsFailures && answer.Content.Length > 0)) data = take(answer);
            }
            catch (Exception e)
            {
                problem = e.Message;
            }

            callback?.Invoke(new()
            {
                IsError = problem is not null,
                ErrorMessage = problem,
                Url = url,
                StatusCode = answer.Status,
                Content = isText || problem is not null ? answer.Text : null,
                Size = answer.Content.Length,
                Data = problem is null ? data : null,
            });
        }
    }

    /// <summary>What a status that is no success means; nothing for one that is.</summary>
    internal static string? Problem(WebResponse answer) => answer.IsSuccess ? null : $"Response failed with status: {answer.StatusName}";
}
