namespace Pexil.Engine;

/// <summary>Kinds of devices that the game tells apart.</summary>
public enum DevicePlatform { Desktop, MacOS, IOS, Android, StoreApp, TvOS }
