using Newtonsoft.Json;

namespace Pexil.Foundation;

/// <summary>A small record that loads and saves itself as JSON. What fails is reported and answered with false or null.</summary>
public abstract class BaseJSONData<T> where T : BaseJSONData<T>, new()
{
    public static T? CreateFromFile(string uriFile)
    {
        var data = new T();
        return data.LoadFromFile(uriFile) ? data : null;
    }

    public static T? CreateFromString(string jsonString)
    {
        var data = new T();
        return data.LoadFromString(jsonString) ? data : null;
    }

    public virtual bool SaveToFile(string uriFile, bool noBackupFlag = false) => Try(() => Files.WriteText(Path.GetFullPath(uriFile), SaveToString()));

    /// <summary>Sets the fields that the text names and leaves the others.</summary>
    public virtual bool LoadFromString(string jsonString) => Try(() => Json.FillRecord(jsonString, this));

    /// <summary>A file that cannot be read is set aside, so that the next save does not destroy it.</summary>
    public virtual bool LoadFromFile(string uriFile) => Try(() =>
    {
        var text = File.ReadAllText(uriFile);
        try
        {
            Json.FillRecord(text, this);
        }
        catch (JsonException)
        {
            Files.SetAside(uriFile);
            throw;
        }
    });

    public virtual string SaveToString() => Json.WriteRecord(this, indented: true);

    private static bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e)
        {
            e.ReportAsBlock(Clock.Now.ToString(StringExtensions.TimeFormat, System.Globalization.CultureInfo.InvariantCulture));
            return false;
        }
    }
}
