namespace Pexil.Foundation;

/// <summary>In order of weight: filters compare by value.</summary>
public enum LogLevel { Debug = 0, Info = 1, Warning = 2, Error = 3 }
