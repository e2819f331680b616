using System.Runtime.InteropServices;

namespace Pexil.Desktop;

/// <summary>Writes stereo samples to a WAV file.</summary>
internal sealed class SoundRecorder : IDisposable
{
    private readonly BinaryWriter file;
    private readonly int rate;

    public SoundRecorder(string path, int rate)
    {
        this.rate = rate;
        file = new(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read));
        WriteHead(0);
    }

    public void Write(ReadOnlySpan<float> samples)
    {
        lock (file) file.Write(MemoryMarshal.AsBytes(samples));
    }

    public void Dispose()
    {
        lock (file)
        {
            var length = (int)file.BaseStream.Length - 44;
            file.Seek(0, SeekOrigin.Begin);
            WriteHead(length);
            file.Dispose();
        }
    }

    private void WriteHead(int length)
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
