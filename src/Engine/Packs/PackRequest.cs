namespace Pexil.Engine;

/// <summary>A pack from the cache comes with status 0 and no error. What came, but is no pack that can be used, has its status and an error.</summary>
public sealed record PackResponse(WebResponse Web, Pack? Pack);

/// <summary>
/// Brings a pack from the cache or from its address. The cache knows it by the last part of the address, without ending;
/// without a version it is neither taken from there nor kept. A checksum other than 0 is the file's CRC-32.
/// </summary>
public sealed class PackRequest(string address, string? version, uint checksum = 0) : IDisposable
{
    private static Task pendingWrites = Task.CompletedTask;

    private readonly WebRequest request = new(address) { MostBytes = PackRules.MostPackedBytes };

    // What is still on its way to the disk belongs into the folder of the run that ends.
    static PackRequest() => Statics.Begin(static () => pendingWrites.Wait());

    public string Address => address;
    public string Name { get; } = Path.GetFileNameWithoutExtension(address);
    public float Progress => request.Progress;

    /// <summary>Real seconds for the whole download; none for as long as it takes.</summary>
    public double? TimeLimit { get => request.TimeLimit; set => request.TimeLimit = value; }

    /// <summary>Whether it can come without a download.</summary>
    public bool IsKept => version is not null && PackCache.Holds(Name, version);

    public void AddSecret(string name, string value) => request.AddSecret(name, value);

    /// <summary>The answer never comes within the call.</summary>
    public async Task<PackResponse> Send()
    {
        MainThread.Enter();
        await Task.Yield();
        try
        {
            if (version is not null && await Task.Run(() => PackCache.Read(Name, version)) is { } cached) return new(new(address, 0, [], ""), await Read(cached));
        }
        catch (Exception e)
        {
            Report.Warning("The kept pack '{0}' cannot be read: {1}", Name, e.Message);
        }

        var response = await request.Send();
        if (request.WasTooLong) return new(response with { Status = 200 }, null);
        if (!response.IsSuccess) return new(response, null);
        try
        {
            var pack = await Read(response.Content);
            if (version is not null) pack.WhenProven(() => pendingWrites = Task.WhenAll(pendingWrites, Task.Run(() => Keep(response.Content, version))));
            return new(response, pack);
        }
        catch (Exception e)
        {
            // A damaged file can fail with many kinds of exceptions.
            Report.Warning("The pack '{0}' cannot be used: {1}", Name, e.Message);
            return new(response with { Error = e.Message }, null);
        }
    }

    public void Dispose() => request.Dispose();

    private async Task<Pack> Read(byte[] file)
    {
        if (checksum != 0 && await Task.Run(() => Checksum.Of(file)) != checksum) throw new InvalidDataException("its checksum is another");
        return await Pack.Read(Name, file);
    }

    private void Keep(byte[] content, string version)
    {
        try
        {
            PackCache.Write(Name, version, content);
        }
        catch (Exception e)
        {
            Report.Warning("The pack '{0}' cannot be kept: {1}", Name, e.Message);
        }
    }
}
