using System.Runtime.InteropServices;

namespace Pexil.Desktop;

/// <summary>Writes stereo samples to a WAV file. If the disk takes no more, it keeps what it has, and the game goes on.</summary>
internal sealed class SoundRecorder : IDisposable
{
    private const int HeadBytes = 44, FrameBytes = 2 * sizeof(float);

    private readonly BinaryWriter? file;
    private readonly int rate;
    private bool isFull;

    public SoundRecorder(string path, int rate)
    {
        this.rate = rate;
        try
        {
            // Without a buffer: what could not be written is not tried once more at the end.
            file = new(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0));
            WriteHead(file, 0);
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            End(e);
        }
    }

    public void Write(ReadOnlySpan<float> samples)
    {
        if (isFull) return;
        try
        {
            file!.Write(MemoryMarshal.AsBytes(samples));
        }
        catch (IOException e)
        {
            End(e);
        }
    }

    public void Dispose()
    {
        if (file is null) return;
        try
        {
            var length = (int)(file.BaseStream.Length - HeadBytes) / FrameBytes * FrameBytes;
            file.Seek(0, SeekOrigin.Begin);
            WriteHead(file, Math.Max(length, 0));
        }
        catch (IOException e)
        {
            if (!isFull) End(e);
        }

        file.Dispose();
    }

    private void End(Exception problem)
    {
        isFull = true;
        Report.Warning("No more sound is recorded: {0}", problem.Message);
    }

    private void WriteHead(BinaryWriter file, int length)
    {
        const short floats = 3, channels = 2, bytes = sizeof(float);
        file.Write("RIFF"u8);
        file.Write(36 + length);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write(floats);
        file.Write(channels);
        file.Write(rate);
        file.Write(rate * channels * bytes);
        file.Write((short)(channels * bytes));
        file.Write((short)(bytes * 8));
        file.Write("data"u8);
        file.Write(length);
    }
}
