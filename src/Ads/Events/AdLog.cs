namespace Pexil.Ads;

internal static class AdLog
{
    public const string Tag = "I/Ads-ToolKit";
}
