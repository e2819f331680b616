namespace Pexil.Core;

public enum ConnectionState { Undefined = 0, Enabled = 1, Disabled = 2 }

public static class InternetConnection
{
    public static bool Enabled => Device.IsOnline;
}

/// <summary>A public file by which the speed of the network is measured. Without an address nobody measures.</summary>
public sealed class ProbeFile : DataAsset
{
    public string ProbeFileUri = "";

    /// <summary>In kilobytes.</summary>
    public int ProbeFileSize = 261;
}

/// <summary>Looks once, at the start, whether there is a network and how fast it is.</summary>
public sealed class InternetConnectionService(ProbeFile file, Func<string, Task>? download = null) : IInitializable
{
    private const int Samples = 5;

    public ConnectionState State { get; private set; }

    /// <summary>Megabytes a second; −1 until they have been measured.</summary>
    public float SpeedMbs { get; private set; } = -1;

    public void Initialize() => UpdateState().Forget();

    public Task UpdateState()
    {
        State = InternetConnection.Enabled ? ConnectionState.Enabled : ConnectionState.Disabled;
        if (State == ConnectionState.Enabled && file.ProbeFileUri != "") Measure().Forget();
        return Task.CompletedTask;
    }

    private async Task Measure()
    {
        double sum = 0;
        for (var i = 0; i < Samples; i++)
        {
            var begin = Clock.UtcNow;
            await (download ?? Download)(file.ProbeFileUri);
            sum += Math.Round(file.ProbeFileSize / (Clock.UtcNow - begin).TotalSeconds);
        }

        SpeedMbs = (float)(sum / Samples / 1024);
    }

    private static async Task Download(string address)
    {
        using var request = new WebRequest(address);
        var response = await request.Send();
        if (!response.IsSuccess) throw new IOException($"The speed of the network cannot be measured: {response.StatusName} {response.Error}");
    }
}
