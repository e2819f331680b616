namespace Pexil.Engine;

/// <summary>Small pictures that fly out of a place, turn, shrink and fade: sparks, stars, a puff.</summary>
public sealed class ParticleSystem : Renderer
{
    private const int MostGrains = 1000;

    private readonly List<Grain> grains = [];
    private float time, pendingGrains;
    private int lastMoveFrame;

    [Stored] public Picture? Picture { get; set; }

    /// <summary>Grains that come at once at the start of each round.</summary>
    [Stored] public int Burst { get; set; } = 12;

    /// <summary>Further grains a second, while it plays.</summary>
    [Stored] public float Rate { get; set; }

    /// <summary>Length of a round in seconds.</summary>
    [Stored] public float Duration { get; set; } = 1;

    [Stored] public bool IsLoop { get; set; }
    [Stored] public bool PlaysOnWake { get; set; } = true;

    /// <summary>Seconds that a grain lives.</summary>
    [Stored] public Vector2 Life { get; set; } = new(0.5f, 0.9f);

    /// <summary>Units a second at the start, least and most.</summary>
    [Stored] public Vector2 Speed { get; set; } = new(250, 500);

    /// <summary>Units, least and most.</summary>
    [Stored] public Vector2 Size { get; set; } = new(30, 60);

    /// <summary>The middle and the width of the directions, in degrees; 90 is up.</summary>
    [Stored] public Vector2 Directions { get; set; } = new(90, 360);

    /// <summary>Units a second² downwards.</summary>
    [Stored] public float Gravity { get; set; } = 600;

    /// <summary>Degrees a second, either way.</summary>
    [Stored] public float Spin { get; set; } = 180;

    /// <summary>Each grain takes one of these.</summary>
    [Stored] public Color[] Colors { get; set; } = [Color.White];

    /// <summary>Whether new grains come while it plays.</summary>
    [Stored] public bool Emits { get; set; } = true;

    /// <summary>How many grains fly at once at most.</summary>
    internal int MostAtOnce
    {
        get
        {
            var longestLife = Math.Max(Life.X, Life.Y);
            var rounds = IsLoop ? 1 + longestLife / Math.Max(Duration, 0.01f) : 1;
            return (int)Math.Min(Math.Max(Burst, 0) * rounds + Math.Max(Rate, 0) * longestLife, MostGrains);
        }
    }

    public bool IsPlaying { get; private set; }

    /// <summary>Some grains still fly.</summary>
    public bool IsAlive => IsPlaying || grains.Count > 0;

    public void Play(bool withChildren = true)
    {
        (time, pendingGrains, IsPlaying) = (0, 0, true);
        Emit(Burst);
        if (!withChildren) return;
        foreach (var system in Owner.GetAllBelow<ParticleSystem>())
            if (system != this) system.Play(false);
    }

    /// <summary>No new grains; those that fly end their way.</summary>
    public void Stop(bool withChildren = true)
    {
        IsPlaying = false;
        if (!withChildren) return;
        foreach (var system in Owner.GetAllBelow<ParticleSystem>()) system.IsPlaying = false;
    }

    /// <summary>Lets a number of grains go at once at a place in the world, whether the system plays or not.</summary>
    public void EmitAt(Vector3 place, int count)
    {
        var local = Transform.ToLocal(place);
        Emit(count, new(local.X, local.Y));
    }

    protected internal override void Wake()
    {
        if (PlaysOnWake) Play(false);
    }

    protected internal override void Frame()
    {
        if (IsLoop && IsPlaying && Veil.Covers(Transform)) return;
        lastMoveFrame = Clock.FrameNumber;
        var delta = Clock.Delta;
        for (var i = grains.Count - 1; i >= 0; i--)
        {
            var g = grains[i];
            g.Age += delta;
            if (g.Age >= g.Life)
            {
                grains.RemoveAt(i);
                continue;
            }

            g.Speed.Y -= Gravity * delta;
            g.Place += g.Speed * delta;
            g.Angle += g.Spin * delta;
            grains[i] = g;
        }

        if (!IsPlaying) return;
        time += delta;
        pendingGrains += Rate * delta;
        Emit((int)pendingGrains);
        pendingGrains -= (int)pendingGrains;
        if (time < Duration) return;
        if (IsLoop) Play(false);
        else IsPlaying = false;
    }

    /// <summary>As far as a grain can get, so that none is left out.</summary>
    public override Bounds LocalBounds
    {
        get
        {
            var reach = Speed.Y * Life.Y + Gravity * Life.Y * Life.Y / 2 + Size.Y;
            return new(default, new(reach * 2, reach * 2, 0));
        }
    }

    /// <summary>Only as far as grains are at present: what lies around them need not be drawn anew.</summary>
    internal override Bounds DrawnBounds
    {
        get
        {
            if (grains.Count == 0) return Bounds with { Size = default };
            var (min, max) = FindExtent();
            return Bounds.FromMinMax(new(min, 0), new(max, 0)).Transformed(Transform.World);
        }
    }

    internal override float Layers
    {
        get
        {
            if (grains.Count == 0) return 0;
            var (min, max) = FindExtent();
            var covered = 0f;
            foreach (var g in grains) covered += g.Size * g.Size;
            return covered / ((max.X - min.X) * (max.Y - min.Y));
        }
    }

    internal override int State => grains.Count == 0 ? 0 : lastMoveFrame;

    internal override void Draw(in Brush brush)
    {
        if (grains.Count == 0) return;
        var scale = brush.Enter(Transform.World);
        var image = Picture.Live() is { } picture ? picture.Image(scale * Size.Y / picture.Height) : null;
        for (var i = 0; i < grains.Count; i++)
        {
            var g = grains[i];
            var lifeLeft = 1 - g.Age / g.Life;
            var size = g.Size * MathF.Min(1, lifeLeft * 2);
            var paint = LookOf(0).Grain(g.Color, MathF.Min(1, lifeLeft * 3));
            var canvas = brush.Canvas;
            canvas.Save();
            canvas.Translate(g.Place.X, -g.Place.Y);
            canvas.RotateDegrees(-g.Angle);
            if (image is not { } pixels) canvas.DrawCircle(0, 0, size / 2, paint);
            else brush.Image(pixels, new(-size / 2, -size / 2, size / 2, size / 2), TextureFilter.Bilinear, paint);
            canvas.Restore();
        }
    }

    private (Vector2 Min, Vector2 Max) FindExtent()
    {
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (var g in grains)
        {
            // They turn: a corner may be anywhere.
            var halfDiagonal = new Vector2(g.Size * 0.71f);
            (min, max) = (Vector2.Min(min, g.Place - halfDiagonal), Vector2.Max(max, g.Place + halfDiagonal));
        }

        return (min, max);
    }

    private void Emit(int count, Vector2 place = default)
    {
        if (!Emits) return;
        lastMoveFrame = Clock.FrameNumber;
        count = Math.Min(count, MostGrains - grains.Count);
        for (var i = 0; i < count; i++)
        {
            var angle = (Directions.X + Directions.Y * Chance.Between(-0.5f, 0.5f)) * Maths.Radians;
            grains.Add(new()
            {
                Place = place,
                Speed = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * Chance.Between(Speed.X, Speed.Y),
                Life = Chance.Between(Life.X, Life.Y),
                Size = Chance.Between(Size.X, Size.Y),
                Spin = Chance.Between(-Spin, Spin),
                Color = Colors.Length == 0 ? Color.White : Chance.OneOf(Colors),
            });
        }
    }

    private struct Grain
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Angle, Spin;
        public Color Color;
    }
}
