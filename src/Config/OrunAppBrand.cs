namespace Pexil.Config;

/// <summary>The brand that the app is built for.</summary>
public enum OrunAppBrand { VEMO = 2, VEMOTRAL = 20, ZUPKASMERI = 40, VEMOSEL = 50 }
