namespace Pexil.Engine;

/// <summary>Writes files one after another while the game goes on: a disk may take longer than a frame.</summary>
public sealed class FileWriter
{
    private static readonly Task<Exception?> Written = Task.FromResult<Exception?>(null);
    private Task<Exception?> writing = Written;

    public bool IsWriting => !writing.IsCompleted;

    public void Begin(string path, string text) => writing = writing.ContinueWith(_ => Write(path, text), TaskScheduler.Default);

    /// <summary>Waits for the disk. What went wrong with the last file is told once.</summary>
    public Exception? End()
    {
        var problem = writing.Result;
        writing = Written;
        return problem;
    }

    private static Exception? Write(string path, string text)
    {
        try
        {
            Files.WriteText(path, text);
            return null;
        }
        catch (Exception e)
        {
            return e;
        }
    }
}
