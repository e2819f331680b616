namespace Pexil.Engine;

/// <summary>A file of assets/data, or one that a tool wrote for the game, as it is: for readers of formats of their own.</summary>
public sealed class FileAsset : EngineObject
{
    private const string ToolsFolder = "AppConfig/Resources";

    private string? text;

    private FileAsset(string name, byte[] bytes) => (Name, Bytes) = (name, bytes);

    public byte[] Bytes { get; }

    /// <summary>Read as UTF-8.</summary>
    public string Text => text ??= new StreamReader(new MemoryStream(Bytes)).ReadToEnd();

    internal static FileAsset? Load(string address) =>
        (Assets.File("data", address) ?? Assets.File(ToolsFolder, address)) is { } file ? new(Path.GetFileName(address), File.ReadAllBytes(file)) : null;
}
