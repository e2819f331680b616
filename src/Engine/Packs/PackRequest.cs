namespace Pexil.Engine;

/// <summary>A pack from the cache comes with status 0 and no error.</summary>
public sealed record PackResponse(WebResponse Web, Pack? Pack);

/// <summary>Brings a pack from the cache or from its address. The cache knows it by the last part of the address, without ending.</summary>
public sealed class PackRequest(string address, string version) : IDisposable
{
    // The headers may hold a key to the storage, which is for that server alone.
    private readonly WebRequest request = new(address) { MostBytes = PackRules.MostPackedBytes, FollowsRedirects = false };

    public string Name { get; } = Path.GetFileNameWithoutExtension(address[(address.LastIndexOf('/') + 1)..]);
    public float Progress => request.Progress;
    public Dictionary<string, string> Headers => request.Headers;

    public async Task<PackResponse> Send()
    {
        MainThread.Enter();
        try
        {
            if (await Task.Run(() => PackCache.Read(Name, version)) is { } kept) return new(new(address, 0, [], ""), await Pack.Read(Name, kept));
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Report.Warning("The kept pack '{0}' cannot be read: {1}", Name, e.Message);
        }

        // Nobody on the way may put another pack in its place.
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme != "https" && !uri.IsLoopback)
            return new(new(address, 0, [], "a pack comes by HTTPS only"), null);
        var response = await request.Send();
        if (!response.IsSuccess) return new(response, null);
        try
        {
            var pack = await Pack.Read(Name, response.Content);
            await Task.Run(() => Keep(response.Content));
            return new(response, pack);
        }
        catch (InvalidDataException e)
        {
            return new(response with { Error = e.Message }, null);
        }
    }

    public void Dispose() => request.Dispose();

    private void Keep(byte[] content)
    {
        try
        {
            PackCache.Write(Name, version, content);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Report.Warning("The pack '{0}' cannot be kept: {1}", Name, e.Message);
        }
    }
}
