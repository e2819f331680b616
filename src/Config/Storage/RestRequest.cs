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

    public void GetText(Action<RestResponse>? callback, bool bodyRequired = true) => ReadResponse<string>(callback, _ => null, bodyRequired);

    public void Result(Action<RestResponse>? callback) => GetText(callback, bodyRequired: false);

    public void GetBytes(Action<IRestResponse<byte[]>>? callback) => ReadResponse(callback, response => response.Content, isText: false);

    public void GetTexture(Action<IRestResponse<Texture2D>>? callback) =>
        ReadResponse(callback, response => Texture2D.Decode(response.Content) ?? throw new InvalidDataException("The answer is no picture"), isText: false);

    public void GetAudioClip(Action<IRestResponse<AudioClip>>? callback) => ReadResponse(callback, response => AudioClip.FromWave(url, response.Content), isText: false);

    public void ParseJson<T>(Action<IRestResponse<T>>? callback) where T : class => Parse(callback, "object", Json.ReadRecord<T>);

    public void ParseJsonArray<T>(Action<IRestResponse<T[]>>? callback) =>
        Parse(callback, "an array of objects", text => JsonHelper.FromJsonArray<T>(text) ?? throw new FormatException("The text is no array"), typeof(T));

    public void ParseJsonNestedArray<T, N>(Action<IRestResponse<N>>? callback, string namedArray) where N : class, INestedResults<T> =>
        Parse(callback, "object", text => JsonHelper.FromJsonNestedArray<T, N>(text, namedArray));

    public void ParseXML<T>(Action<IRestResponse<T>>? callback) where T : class => Parse(callback, "object", XmlHelper.FromXml<T>, readsFailures: false);

    private void Parse<T>(Action<IRestResponse<T>>? callback, string kind, Func<string, T?> parse, Type? type = null, bool readsFailures = true)
        where T : class => ReadResponse(callback, response =>
    {
        try
        {
            return parse(response.Text);
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"Failed to parse {kind} of type: {type ?? typeof(T)} Exception message: {e.Message}");
        }
    }, bodyRequired: true, readsFailures: readsFailures);

    /// <param name="readsFailures">The text of a failed answer is tried too: if it is not what was asked for, the message says so.</param>
    private void ReadResponse<T>(
        Action<RestResponse<T>>? callback, Func<WebResponse, T?> convert, bool bodyRequired = false, bool isText = true, bool readsFailures = false) where T : class
    {
        Run().Forget();

        async Task Run()
        {
            using var ended = this;
            var response = await Send();
            var problem = Problem(response);
            if (problem is null && bodyRequired && response.Content.Length == 0) problem = "Response has empty body";
            T? data = null;
            try
            {
                if (problem is null || (readsFailures && response.Content.Length > 0)) data = convert(response);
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
                StatusCode = response.Status,
                Content = isText || problem is not null ? response.Text : null,
                Size = response.Content.Length,
                Data = problem is null ? data : null,
            });
        }
    }

    /// <summary>What a status that is no success means; null for one that is.</summary>
    internal static string? Problem(WebResponse response) => response.IsSuccess ? null : $"Response failed with status: {response.StatusName}";
}
