namespace Pexil.Engine;

/// <summary>Decodes what voices need now and next, and lets go of what was not heard for long. One thread at a time runs it.</summary>
internal static class Decoder
{
    private const int MostSamples = 1 << 20; // 4 MB

    private static readonly Lock Gate = new();
    private static readonly AutoResetEvent HasWork = new(false);
    private static readonly List<AudioClip> Prepared = [];
    private static readonly List<(AudioClip Clip, int Piece)> Decoded = [];
    private static readonly List<Voice> Voices = [];
    private static long decodedSamples;
    private static Thread? thread;

    static Decoder() => Statics.Begin(() =>
    {
        lock (Gate)
        {
            foreach (var (clip, piece) in Decoded) clip.Drop(piece);
            Decoded.Clear();
            Prepared.Clear();
            decodedSamples = 0;
        }
    });

    /// <summary>Decodes the beginning of a clip that will soon be played.</summary>
    public static void Prepare(AudioClip clip)
    {
        if (clip.PieceCount == 0 || clip.Piece(0) is not null) return;
        lock (Prepared) Prepared.Add(clip);
        HasWork.Set();
    }

    public static void Wake() => HasWork.Set();

    /// <summary>From now on a thread of its own decodes.</summary>
    public static void Start()
    {
        if (thread is not null) return;
        thread = new(() =>
        {
            while (true)
            {
                HasWork.WaitOne();
                Run();
            }
        })
        { IsBackground = true, Name = "Sound decoder", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Decodes all that is wanted at this moment.</summary>
    public static void Run()
    {
        lock (Gate)
        {
            while (Next() is var (clip, wanted))
            {
                try
                {
                    var piece = clip.DecodeToward(wanted);
                    if (piece < 0) continue;
                    Decoded.Add((clip, piece));
                    decodedSamples += clip.Piece(piece)!.Length;
                    if (decodedSamples > MostSamples) DropUnheard();
                }
                catch (Exception e)
                {
                    Report.Exception(e, clip.Address);
                    Mixer.End(clip);
                }
            }
        }
    }

    private static (AudioClip, int)? Next()
    {
        Mixer.CopyVoices(Voices);
        foreach (var voice in Voices)
            if (voice.Clip.Piece(voice.Pieces().Now) is null) return (voice.Clip, voice.Pieces().Now);
        foreach (var voice in Voices)
            if (voice.Clip.Piece(voice.Pieces().Next) is null) return (voice.Clip, voice.Pieces().Next);
        lock (Prepared)
        {
            while (Prepared.Count > 0)
            {
                var clip = Prepared[0];
                Prepared.RemoveAt(0);
                if (clip.Piece(0) is null) return (clip, 0);
            }
        }

        return null;
    }

    private static void DropUnheard()
    {
        for (var i = 0; i < Decoded.Count && decodedSamples > MostSamples * 3 / 4; i++)
        {
            var (clip, piece) = Decoded[i];
            if (Voices.Exists(v => v.Clip == clip && (v.Pieces().Now == piece || v.Pieces().Next == piece))) continue;
            decodedSamples -= clip.Drop(piece);
            // A clip that is still being heard keeps its reader, and is read on from where it stands.
            if (!Voices.Exists(v => v.Clip == clip)) clip.Close();
            Decoded.RemoveAt(i--);
        }
    }
}
