namespace Pexil.Presentation;

/// <summary>Writes values of any number of bits without gaps, the lowest bit first.</summary>
public sealed class BitWriter(Stream stream) : IDisposable
{
    private ulong buf;
    private int c;

    public Stream BaseStream => stream;

    /// <summary>The lowest <paramref name="n"/> bits, up to 32.</summary>
    public void Write(uint data, int n)
    {
        if (n is < 0 or > 32) throw new ArgumentOutOfRangeException(nameof(n));
        buf |= (data & (1UL << n) - 1) << c;
        for (c += n; c >= 8; c -= 8)
        {
            stream.WriteByte((byte)buf);
            buf >>= 8;
        }
    }

    public void Write(bool b) => Write(b ? 1u : 0, 1);

    /// <summary>Fills the last byte with zeros.</summary>
    public void Flush()
    {
        if (c > 0) stream.WriteByte((byte)buf);
        (buf, c) = (0, 0);
        stream.Flush();
    }

    public void Close()
    {
        if (!stream.CanWrite) return;
        Flush();
        stream.Close();
    }

    public void Dispose()
    {
        Close();
        stream.Dispose();
    }
}
