using System.Buffers.Binary;
using System.Text;

namespace Pexil.Voices;

/// <summary>The two programs that do the work: espeak-ng speaks, oggenc (vorbis-tools) writes.</summary>
internal static class Speaker
{
    // Stands in the files of this tool, and tells them from recordings.
    private const string Mark = "VOICE=made by tools/Voices";

    /// <summary>Samples of one voice, between −1 and 1.</summary>
    public static float[] Speak(string text, string voice, int speed, int pitch)
    {
        var wave = Run("espeak-ng", ["-v", voice, "-s", $"{speed}", "-p", $"{pitch}", "-z", "-m", "--stdin", "--stdout"], Encoding.UTF8.GetBytes(text));
        var start = wave.AsSpan().IndexOf("data"u8) + 8;
        var samples = new float[(wave.Length - start) / 2];
        for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(wave.AsSpan(start + 2 * i)) / 32768f;
        return samples;
    }

    public static void Write(float[] samples, string file, int quality)
    {
        var raw = new byte[samples.Length * 2];
        for (var i = 0; i < samples.Length; i++) BinaryPrimitives.WriteInt16LittleEndian(raw.AsSpan(2 * i), (short)MathF.Round(samples[i] * 32767));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // The fixed serial number keeps the file the same when nothing has changed.
        Run("oggenc", ["-Q", "-r", "-R", $"{Studio.Rate}", "-C", "1", "-B", "16", "-q", $"{quality}", "-s", "1", "-c", Mark, "-o", file, "-"], raw);
    }

    public static bool IsRecording(string file) => File.Exists(file) && File.ReadAllBytes(file).AsSpan().IndexOf(Encoding.ASCII.GetBytes(Mark)) < 0;

    private static byte[] Run(string program, string[] arguments, byte[] input)
    {
        using var process = Programs.Start(new(program, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true });
        var output = new MemoryStream();
        var reading = process.StandardOutput.BaseStream.CopyToAsync(output);
        process.StandardInput.BaseStream.Write(input);
        process.StandardInput.Close();
        reading.Wait();
        process.WaitForExit();
        return process.ExitCode == 0 ? output.ToArray() : throw new IOException($"{program} failed");
    }
}
