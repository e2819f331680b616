using System.Collections;

namespace Pexil.Game;

/// <summary>Launches five to seven rockets that burst in a ring above the middle, or on both sides of a picture.</summary>
[OtherName("owner", nameof(Target))]
public sealed class FireCracker_Init : GameAction
{
    private const float FarBehind = 500;

    /// <summary>Two rockets, of which one kind flies at a time.</summary>
    public In<SceneObject> FireCracker = new(), Salute = new();

    /// <summary>Rockets rise behind it and burst beside it, so that none hides what it does.</summary>
    public In<SceneObject> Picture = new();

    public override void OnEnter()
    {
        Finish();
        var template = (Chance.Unit() > 0.5f ? FireCracker : Salute).Value;
        if (template is null || Object is not { } launcher || MainCamera is not { } camera) return;
        var count = Chance.Whole(5, 7);
        var middle = camera.Transform.Position + new Vector3(0, camera.HalfHeight / 3, 1000);
        var angle = Chance.Between(0, 360);
        var step = Chance.Whole(1, count - 1) * 360f / count;
        for (var i = 0; i < count; i++)
        {
            var target = middle;
            if (i > 0)
            {
                target += new Vector3(RotateV2(new(0, camera.HalfHeight / 2), angle), 0);
                angle += step;
            }

            var rocket = template.Copy();
            rocket.Transform.Position = launcher.Transform.Position + new Vector3(0, 0, 1000);
            rocket.Transform.LocalScale = launcher.Transform.LocalScale / 2;
            var flight = rocket.Need<Raketa_Controller>();
            if (Picture.Value is { } picture)
            {
                flight.StaysBehind = true;
                var depth = picture.Transform.Position.Z + FarBehind;
                rocket.Transform.SetWorldZ(depth);
                target = Beside(GetBoundsSize.GetBounds(picture), target, camera) with { Z = depth };
            }

            (flight.WaitTime, flight.PosTo, flight.ScaleTo) = (1 + 0.1f * i, target, new(0.8f));
        }
    }

    /// <summary>The ring's halves move apart until the picture has room between them.</summary>
    private static Vector3 Beside(in Bounds picture, Vector3 target, Camera camera)
    {
        var (edge, end) = (picture.Extents.X, camera.HalfSize.X);
        var offset = target.X - camera.Transform.Position.X;
        var side = offset == 0 ? Chance.OneOf([-1, 1]) : Math.Sign(offset);
        return target with { X = picture.Center.X + side * (edge + (end - edge) * (0.25f + Math.Abs(offset) / camera.HalfHeight)) };
    }

    /// <summary>Turned counter-clockwise.</summary>
    public static Vector2 RotateV2(Vector2 point, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * Maths.Radians);
        return new(point.X * cos - point.Y * sin, point.X * sin + point.Y * cos);
    }
}

/// <summary>A rocket's flight: waits, rises in an arc or in a spiral, bursts and goes.</summary>
public sealed class Raketa_Controller : Component
{
    private const float FlightTime = 11 / 12f, Gravity = 17000, AfterLanding = 0.35f;

    private Vector3 from, startScale, flight;
    private Arc arc;
    private float angle;

    public float WaitTime;
    public Vector3 PosTo, ScaleTo = Vector3.One;

    /// <summary>An arc; otherwise a straight line with a circling offset.</summary>
    public bool parabola;

    public float radius;
    public int numOfHalfs;

    /// <summary>The rocket keeps its depth. Others come to the front of the scene on their way.</summary>
    public bool StaysBehind;

    protected override void FirstFrame()
    {
        (from, startScale) = (Transform.Position, Transform.LocalScale);
        if (parabola) arc = new(from, PosTo, Gravity, Camera.Main!);
        else PrepareSpiral();
        StartRoutine(StartMoving());
    }

    private IEnumerator StartMoving()
    {
        yield return Wait.Seconds(WaitTime);
        foreach (var component in Owner.GetAll<Component>())
            if (component is AudioSource or Animator or ClipPlayer) component.IsEnabled = true;
        Owner.Get<AudioSource>()?.Play();
        for (var elapsed = 0f; elapsed < FlightTime; elapsed += Clock.Delta)
        {
            Place(elapsed);
            if (elapsed > FlightTime / 4) ComeForward();
            yield return Wait.EndOfFrame();
        }

        Place(FlightTime);
        ComeForward();
        yield return Wait.Seconds(AfterLanding);
        Owner.Destroy();
    }

    private void Place(float elapsed)
    {
        if (parabola) PlaceOnArc(elapsed * arc.Duration / FlightTime);
        else PlaceOnSpiral(elapsed);
    }

    private void PlaceOnArc(float time)
    {
        var lastPosition = Transform.Position;
        Transform.Position = arc.At(time);
        PointAlong(lastPosition - Transform.Position, 180);
        Transform.LocalScale = Vector3.Lerp(startScale, ScaleTo, Math.Clamp(time / arc.Duration, 0, 1));
    }

    private void PrepareSpiral()
    {
        flight = PosTo - from;
        var direction = Maths.Normalize(flight);
        if (numOfHalfs % 2 != 0) flight += new Vector3(direction.X, direction.Y, 0) * 2 * radius;
        angle = MathF.Acos(Math.Clamp(direction.X, -1, 1));
        if (direction.Y < 0) angle = 2 * MathF.PI - angle;
    }

    private void PlaceOnSpiral(float time)
    {
        angle += Clock.Delta / FlightTime * numOfHalfs * MathF.PI;
        var lastPosition = Transform.Position;
        Transform.Position = from + flight * (time / FlightTime) + new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0) * radius;
        PointAlong(Transform.Position - lastPosition, 0);
        Transform.LocalScale = Vector3.Lerp(startScale, ScaleTo, Math.Clamp(time, 0, 1));
    }

    private void PointAlong(Vector3 direction, float offset) => Transform.Degrees = new(0, 0, -(AnglePoint(direction.To2D()) + offset));

    /// <summary>Degrees from straight up, clockwise.</summary>
    private static float AnglePoint(Vector2 p)
    {
        if (p.Length() < 1e-15f) return 0;
        var degrees = MathF.Acos(Math.Clamp(p.Y / p.Length(), -1, 1)) / Maths.Radians;
        return p.X < 0 ? 360 - degrees : degrees;
    }

    private void ComeForward()
    {
        if (!StaysBehind) Transform.SetWorldZ(Camera.Main!.Transform.Position.Z + 1000);
    }
}
