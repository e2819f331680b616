namespace Pexil.Config;

/// <summary>What came of a request to the storage: a failure is told here and never thrown. Status 0 stands for no answer at all.</summary>
public class RestResponse
{
    public bool IsError { get; init; }

    /// <summary>Null on success.</summary>
    public string? ErrorMessage { get; init; }

    public string Url { get; init; } = "";
    public int StatusCode { get; init; }

    /// <summary>The answer as text, where it is one.</summary>
    public string? Content { get; init; }

    /// <summary>Bytes that came.</summary>
    public int Size { get; init; }
}

public interface IRestResponse<out T>
{
    bool IsError { get; }
    string? ErrorMessage { get; }
    string Url { get; }
    int StatusCode { get; }
    string? Content { get; }

    /// <summary>Only on success.</summary>
    T? Data { get; }

    int Size { get; }
}

public sealed class RestResponse<T> : RestResponse, IRestResponse<T>
{
    public T? Data { get; init; }
}
