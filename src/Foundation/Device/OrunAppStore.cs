namespace Pexil.Foundation;

/// <summary>The store that the app comes from; <see cref="std"/> is the platform's own.</summary>
public enum OrunAppStore { std = 1, apple = 2, google = 3, appletv = 4, amazon = 5 }
