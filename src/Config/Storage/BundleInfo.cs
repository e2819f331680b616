using System.Globalization;

namespace Pexil.Config;

/// <summary>Names a pack that can be downloaded.</summary>
public record BundleInfo(string? Name, string? Subpath)
{
    public string Name { get; init; } = Name ?? "";
    public string Subpath { get; init; } = Subpath ?? "";

    public virtual string ToDebugStr(bool addFieldNames = false) => addFieldNames ? $"""Name: "{Name}" Subpath: "{Subpath}" """.TrimEnd() : $"{Name} {Subpath}";
}

/// <summary>A pack in one version: its hash, as 32 hexadecimal digits, and its checksum, which is 0 if nobody looks at it.</summary>
public sealed record BundleVersion(string? Name, string? Subpath, string? Hash, uint CRC) : BundleInfo(Name, Subpath)
{
    public string Hash { get; init; } = Hash ?? "";

    public UInt128 GetHash128() => Hash == "" ? 0 : UInt128.Parse(Hash, NumberStyles.HexNumber, CultureInfo.InvariantCulture);

    public override string ToDebugStr(bool addFieldNames = false) => $"\"{Name}\" \"{Subpath}\" \"{Hash}\" \"{CRC}\"";
}

public static class Hash128Extensions
{
    public static string ToText(this UInt128 hash) => hash.ToString("x32", CultureInfo.InvariantCulture);
}
