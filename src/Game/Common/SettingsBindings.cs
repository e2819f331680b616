namespace Pexil.Game;

public static class SettingsBindings
{
    /// <summary>The settings file named after the type, read when first needed; without a file, the type's own defaults.</summary>
    public static Binding Settings<T>(this Bindings bind) where T : DataAsset, new() => bind.Single(container =>
    {
        var settings = Assets.Find<DataAsset>(typeof(T).Name) as T ?? new T();
        container.Fill(settings);
        return settings;
    });
}
