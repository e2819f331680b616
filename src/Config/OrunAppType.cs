namespace Pexil.Config;

/// <summary>The build variant, whose values the settings keep apart.</summary>
public enum OrunAppType { freemium = 0, paid = 1, free = 2, paywall = 4 }
