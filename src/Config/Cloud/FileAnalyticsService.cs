using System.Globalization;
using Newtonsoft.Json;

namespace Pexil.Config;

/// <summary>Writes events as lines into a file of the data folder, if the parent has allowed it. It never fails its caller.</summary>
internal sealed class FileAnalyticsService : ICloudAnalyticsService
{
    private bool isEnabled, hasFailed;

    private static string File => Path.Combine(Device.DataFolder, "analytics.log");

    public void SetCollectionEnabled(bool enabled) => isEnabled = enabled;

    public void LogEvent(string name, IReadOnlyList<(string Name, object Value)> parameters)
    {
        if (!isEnabled || hasFailed) return;
        try
        {
            // The event's own names stay apart: one of them may be "time".
            var values = new Dictionary<string, object>();
            foreach (var (key, value) in parameters) values[key] = value;
            var line = new { time = Clock.UtcNow.ToString(AppConfig.UtcDateTimeFormat, CultureInfo.InvariantCulture), @event = name, parameters = values };
            // The first event may come before anything else is saved.
            Directory.CreateDirectory(Device.DataFolder);
            System.IO.File.AppendAllText(File, JsonConvert.SerializeObject(line) + "\n");
        }
        catch (Exception e)
        {
            hasFailed = true;
            Report.Warning("Events can no longer be written: {0}", e.Message);
        }
    }
}
