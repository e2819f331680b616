namespace Pexil.Foundation;

/// <summary>The platform that the app runs on.</summary>
public enum OrunAppPlatform { editor = 0, ios = 8, android = 11, wsa = 18, tvos = 31 }
