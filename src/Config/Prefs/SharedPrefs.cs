namespace Pexil.Config;

/// <summary>A few texts that all of the maker's apps on a device share.</summary>
public interface ISharedPrefs
{
    void Set(string key, string? value);
    string? GetBy(string key);
    void DeleteKey(string key);
}

/// <summary>Texts that apps send to each other by name.</summary>
public interface IMessaging
{
    void Set(string key, string value);
    string? GetBy(string key);
}

public static class SharedPrefsInject
{
    private static ISharedPrefs? instance;

    static SharedPrefsInject() => Statics.Begin(() => instance = null);

    /// <summary>For those whom the container does not reach.</summary>
    public static ISharedPrefs CRUTCH_SingletonInstance => instance ??= new AndroidShareService();

    public static Bindings BindSharedPrefs(this Bindings container)
    {
        container.Single(_ => new AndroidShareService()).As<ISharedPrefs>();
        return container;
    }
}
