namespace Pexil.Config;

/// <summary>Makes the requests to a storage, with its token if it has one.</summary>
public static class Auth
{
    private const string TokenHeader = "X-Auth-Token";

    /// <summary>
    /// Paths are made of names from lists and documents: whatever they hold, they lead to a file of the container. One that would
    /// lead out of it has no address, and a request for it fails like any other.
    /// </summary>
    public static string RequestUrl(StorageServiceClient client, IReadOnlyDictionary<string, string>? queryParams, string resourcePath)
    {
        var parts = resourcePath.Split('/');
        if (parts.Any(part => part is "." or "..")) return "";
        return UrlHelper.BuildQuery(client.PrimaryEndpoint(), queryParams, string.Join('/', parts.Select(Uri.EscapeDataString)));
    }

    public static RestRequest CreateAuthorizedStorageRequest(
        StorageServiceClient client, Method method, string resourcePath, IReadOnlyDictionary<string, string>? queryParams = null)
    {
        var request = new RestRequest(RequestUrl(client, queryParams, resourcePath), method);
        request.Request.TimeLimit = client.TimeLimit;
        if (!string.IsNullOrEmpty(client.AuthToken)) request.Request.AddSecret(TokenHeader, client.AuthToken);
        return request;
    }

    public static RestRequest GetAuthorizedStorageRequest(StorageServiceClient client, string resourcePath, IReadOnlyDictionary<string, string>? queryParams = null) =>
        CreateAuthorizedStorageRequest(client, Method.GET, resourcePath, queryParams);

    public static PackRequest GetAuthorizedStorageRequestAssetPack(StorageServiceClient client, string resourcePath, UInt128? hash, uint crc)
    {
        var request = new PackRequest(RequestUrl(client, null, resourcePath), hash?.ToText(), crc) { TimeLimit = client.TimeLimit };
        if (!string.IsNullOrEmpty(client.AuthToken)) request.AddSecret(TokenHeader, client.AuthToken);
        return request;
    }
}
