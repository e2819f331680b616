using System.Text;

namespace Pexil.Foundation;

/// <summary>Settings that tools write as JSON, one file for each type and key, and that the game reads among its data files.</summary>
public abstract class SaveableSettings<TEnumKey> where TEnumKey : struct, Enum
{
    /// <summary>Where tools write, below the folder of assets.</summary>
    public const string SettingsDirPath = "AppConfig/Resources/Settings/";

    /// <summary>Where the game reads.</summary>
    public const string ResourcesDirPath = "Settings/";

    [Stored] protected TEnumKey currentKey;

    protected SaveableSettings() { }
    protected SaveableSettings(TEnumKey key) => currentKey = key;

    /// <summary>The key of settings that exist once.</summary>
    public enum Single { single }

    // Each appends to a text, or begins a new one ---------------------------------------------------------------------

    public static StringBuilder GetFileName(Type type, TEnumKey key, StringBuilder? builder = null) =>
        (builder ?? new()).Append(type.Name).Append('_').Append(key);

    public static StringBuilder GetFullFileName(Type type, TEnumKey key, StringBuilder? builder = null) => GetFileName(type, key, builder).Append(".json");

    public static StringBuilder GetFullFilePath(Type type, TEnumKey key, StringBuilder? builder = null) =>
        GetFullFileName(type, key, (builder ?? new()).Append(Assets.Root).Append('/').Append(SettingsDirPath));

    public static StringBuilder GetResourcesFilePath(Type type, TEnumKey key, StringBuilder? builder = null) =>
        GetFileName(type, key, (builder ?? new()).Append(ResourcesDirPath));

    /// <summary>Null, and a report, if there are none. Text that is no JSON is the caller's error.</summary>
    public static TSettings? Load<TSettings>(TEnumKey key) where TSettings : SaveableSettings<TEnumKey>
    {
        var path = GetResourcesFilePath(typeof(TSettings), key).ToString();
        if (Assets.Find<FileAsset>(path) is { Text: not "" } file) return Json.ReadRecord<TSettings>(file.Text);
        Report.Error("SaveableSettings: Can not load settings at path: {0}", path);
        return null;
    }
}

public enum GlobalSettingsEnum { global }

/// <summary>Settings that exist once for the whole game.</summary>
public abstract class GlobalSaveableSettings() : SaveableSettings<GlobalSettingsEnum>(GlobalSettingsEnum.global)
{
    public static TGlobalSettings? Load<TGlobalSettings>() where TGlobalSettings : GlobalSaveableSettings =>
        Load<TGlobalSettings>(GlobalSettingsEnum.global);
}

/// <summary>Stands behind a tool's window of settings.</summary>
public class AbstractSettingsManager
{
    public virtual void OnCreated() { }
    public virtual void DrawGUI() { }
}

/// <summary>Tells a tool which symbol of the build a setting follows, or is the opposite of.</summary>
public sealed class OnDefineChangedAttribute(string defineName, bool invertValue) : Attribute
{
    public readonly string DefineName = defineName;
    public readonly bool InvertValue = invertValue;
}
