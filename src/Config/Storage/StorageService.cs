namespace Pexil.Config;

/// <summary>
/// The files of a storage. Each call makes one request and returns at once; the callback comes once, in a later frame, also when
/// the request failed.
/// </summary>
public sealed class StorageService(StorageServiceClient client)
{
    public void GetTextBlob(Action<RestResponse>? callback, string resourcePath) => Get(resourcePath).GetText(callback);
    public void GetJsonBlob<T>(Action<IRestResponse<T>>? callback, string resourcePath) where T : class => Get(resourcePath).ParseJson(callback);
    public void GetJsonArrayBlob<T>(Action<IRestResponse<T[]>>? callback, string resourcePath) => Get(resourcePath).ParseJsonArray(callback);
    public void GetXmlBlob<T>(Action<IRestResponse<T>>? callback, string resourcePath) where T : class => Get(resourcePath).ParseXML(callback);

    /// <summary>PNG or JPEG.</summary>
    public void GetImageBlob(Action<IRestResponse<Texture2D>>? callback, string resourcePath) => Get(resourcePath).GetTexture(callback);

    /// <summary>WAV.</summary>
    public void GetAudioBlob(Action<IRestResponse<AudioClip>>? callback, string resourcePath) => Get(resourcePath).GetAudioClip(callback);

    public void GetBlob(Action<IRestResponse<byte[]>>? callback, string resourcePath) => Get(CheckPath(resourcePath)).GetBytes(callback);

    /// <summary>Without a version (a hash, or a plain number) the pack is downloaded each time; a checksum of 0 is not looked at.</summary>
    public void GetAssetPack(Action<IRestResponse<Pack>>? callback, string resourcePath, UInt128? hash = null, uint crc = 0)
    {
        Run().Forget();

        async Task Run()
        {
            using var request = GetAssetPackRequest(resourcePath, hash, crc);
            var response = await request.GetAssetPack();
            callback?.Invoke(response);
        }
    }

    /// <summary>A request for a pack, not sent yet.</summary>
    public PackRequest GetAssetPackRequest(string resourcePath, UInt128? hash, uint crc) =>
        Auth.GetAuthorizedStorageRequestAssetPack(client, CheckPath(resourcePath), hash, crc);

    public void PutTextBlob(Action<RestResponse>? callback, string text, string resourcePath, string filename, string contentType) =>
        PutBlob(callback, System.Text.Encoding.UTF8.GetBytes(text), resourcePath, filename, contentType);

    public void PutImageBlob(Action<RestResponse>? callback, byte[] bytes, string resourcePath, string filename, string contentType) =>
        PutBlob(callback, bytes, resourcePath, filename, contentType);

    public void PutAudioBlob(Action<RestResponse>? callback, byte[] bytes, string resourcePath, string filename, string contentType) =>
        PutBlob(callback, bytes, resourcePath, filename, contentType);

    public void PutAssetPack(Action<RestResponse>? callback, byte[] bytes, string resourcePath, string filename, string contentType) =>
        PutBlob(callback, bytes, resourcePath, filename, contentType);

    /// <summary>Only the last part of the file's name counts.</summary>
    public void PutBlob(Action<RestResponse>? callback, byte[] bytes, string resourcePath, string filename, string contentType, Method method = Method.PUT)
    {
        var request = Auth.CreateAuthorizedStorageRequest(client, method, Join(resourcePath, Path.GetFileName(filename)));
        request.AddBody(bytes, contentType);
        request.Result(callback);
    }

    public void DeleteBlob(Action<RestResponse>? callback, string resourcePath, string filename) =>
        Auth.CreateAuthorizedStorageRequest(client, Method.DELETE, Join(resourcePath, filename)).Result(callback);

    /// <summary>Doubled "/" become one, and those at the ends go.</summary>
    internal static string CheckPath(string? path)
    {
        path = (path ?? "").Replace("//", "/").Replace("///", "/");
        if (path.StartsWith('/')) path = path[1..];
        return path.EndsWith('/') ? path[..^1] : path;
    }

    private RestRequest Get(string resourcePath) => Auth.GetAuthorizedStorageRequest(client, resourcePath);

    private static string Join(string folder, string name) => folder == "" ? name : $"{folder}/{name}";
}

public static class PackRequests
{
    /// <summary>Sends it. A pack from the cache counts as an answer of the server.</summary>
    public static async Task<RestResponse<Pack>> GetAssetPack(this PackRequest request)
    {
        var (web, pack) = await request.Send();
        return new()
        {
            IsError = pack is null,
            ErrorMessage = pack is null ? RestRequest.Problem(web) : null,
            Url = web.Address,
            StatusCode = pack is not null && web.Status == 0 ? 200 : web.Status,
            Content = web.IsSuccess ? null : web.Text,
            Size = web.Content.Length,
            Data = pack,
        };
    }
}
