namespace Pexil.Config;

/// <summary>
/// A JSON document that the game brings along and that a server may replace. The device keeps the downloaded text as it came.
/// What cannot be read is reported, and the next best copy serves.
/// </summary>
public abstract class RemoteJsonConfig<T> where T : RemoteJsonConfig<T>, new()
{
    // Limits far above what any maker needs. A longer document would slow the game, which reads it at each start, and goes through its apps whenever
    // it shows some of them. A kept one may be several times as long as it came, since it may have been written anew.
    private const int MostKeptLetters = 8 * Json.MostRemoteLetters, MostApps = 500;

    private static Task lastWrite = Task.CompletedTask;

    // The downloaded text, until it has been saved.
    private string fileContent = "";
    private string formatIterationLocalPrefsKey = "";

    static RemoteJsonConfig() => Statics.Begin(static () => Task.WhenAny(lastWrite).Wait());

    /// <summary>The form in which the device keeps the document: copies of another form are not read.</summary>
    public abstract int FormatIteration { get; }

    public abstract string LocalPrefsTopic { get; }
    public abstract bool StoreDependent { get; }
    public abstract int CodeVersion { get; set; }

    // Each document has its own words in the log.
    public virtual string NoSourceText => "can not find source file; init empty instance, v 0";
    public virtual string RequestText => "requesting config at {0}";

    /// <summary>How many apps its longest list has; null, if the text lacks what the document cannot do without.</summary>
    protected abstract int? AppCount { get; }

    public bool CanUseCachedConfig => LocalPrefs.GetInt(formatIterationLocalPrefsKey) == FormatIteration;

    public void Initialize(string jsonContent)
    {
        fileContent = jsonContent;
        formatIterationLocalPrefsKey = new ZkvAnalyticsKey(LocalPrefsTopic, "formatIteration", StoreDependent).ToString();
    }

    /// <summary>Null, if the text is no such document.</summary>
    public static T? CreateFromString(string text, bool cacheContent) => Create(text, cacheContent, MostKeptLetters);

    public static T? CreateFromServerResponse(string text, bool cacheContent = true) => Create(text, cacheContent, Json.MostRemoteLetters);

    private static T? Create(string text, bool cacheContent, int mostLetters)
    {
        try
        {
            CheckLength(text, mostLetters);
            var config = Json.ReadRecord<T>(text);
            if (config?.AppCount is not { } count) throw new InvalidDataException($"The text is no whole {typeof(T).Name}");
            if (count > MostApps) throw new InvalidDataException($"The {typeof(T).Name} lists {count} apps, more than {MostApps}");
            config.Initialize(cacheContent ? text : "");
            return config;
        }
        catch (Exception e)
        {
            LogException(e);
            return null;
        }
    }

    /// <summary>A damaged file is renamed, so that the next start does not read it again.</summary>
    public static T? CreateFromFile(string path)
    {
        try
        {
            var config = CreateFromString(File.ReadAllText(path), cacheContent: false);
            if (config is null) Files.SetAside(path);
            return config;
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            LogException(e);
            return null;
        }
    }

    /// <summary>The device's copy, else the game's own, else an empty document without a source.</summary>
    public static T CreateFromSavedData(string cachePath, string resourcePath, out string sourcePath)
    {
        var empty = new T();
        empty.Initialize("");
        sourcePath = cachePath;
        if (empty.CanUseCachedConfig && File.Exists(cachePath) && CreateFromFile(cachePath) is { } cached) return cached;
        sourcePath = resourcePath;
        if (Assets.Find<FileAsset>(resourcePath) is { Text.Length: > 0 } shippedFile && CreateFromString(shippedFile.Text, cacheContent: false) is { } shipped) return shipped;
        sourcePath = "";
        return empty;
    }

    /// <summary>The same, and the log tells which it is.</summary>
    public static T CreateFromSavedData(string cachePath, string resourcePath, ILog log)
    {
        var document = CreateFromSavedData(cachePath, resourcePath, out var source);
        if (source == "") log.Error(document.NoSourceText);
        else log.Info("init v {0} from {1}", document.CodeVersion, source);
        return document;
    }

    /// <summary>False if the disk does not take it. No frame waits for that.</summary>
    public async Task<bool> SaveToFile(string path)
    {
        try
        {
            var content = fileContent.Or(Json.WriteRecord(this, indented: true));
            // The next start must be able to read it.
            CheckLength(content, MostKeptLetters);
            // One after another, so that the newest is there in the end.
            await (lastWrite = lastWrite.ContinueWith(_ => Files.WriteText(path, content), TaskScheduler.Default));
            if (!CanUseCachedConfig)
            {
                LocalPrefs.SetInt(formatIterationLocalPrefsKey, FormatIteration);
                LocalPrefs.Save();
            }

            fileContent = "";
            return true;
        }
        catch (Exception e)
        {
            LogException(e);
            return false;
        }
    }

    private static void CheckLength(string text, int limit)
    {
        if (text.Length > limit) throw new InvalidDataException($"The {typeof(T).Name} is longer than {limit >> 20} MB: {Report.Beginning(text)}");
    }

    public static void LogException(Exception exception) => exception.ReportAsBlock("".WithTime());
}
