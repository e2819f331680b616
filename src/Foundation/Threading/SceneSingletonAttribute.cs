namespace Pexil.Foundation;

/// <summary>How a <see cref="SceneSingleton{T}"/> is found or made. Without it: found, inactive ones too, and never made.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneSingletonAttribute(bool onlyActive = false, bool autoCreate = false, bool dontDestroyOnLoad = false) : Attribute
{
    public bool OnlyActive => onlyActive;
    public bool AutoCreate => autoCreate;
    public bool DontDestroyOnLoad => dontDestroyOnLoad;
}
