namespace Pexil.Game;

/// <summary>
/// A thing follows the finger and straightens up on the way. It is taken when it comes near its place: a given one,
/// or, for a letter that has been dragged about for a while, one of its shadows. Pressed by a remote control, it goes there by itself.
/// </summary>
public sealed class FollowMouse_Number : GameAction
{
    // Units a second.
    private const float OwnSpeed = 1500;

    // How much of the gap closes in a second, were it always as wide as at first.
    private const float GapsASecond = 15;

    private readonly List<SceneObject> shadows = [];
    private Camera? camera;
    private float oldZPos, lastAngle, time;
    private Vector3 start, deltaPos, gap, lastScale;
    private float turnSign;
    private bool isUpright, goesByItself;

    // Takes the finger's place while the thing goes home by itself.
    private Vector3 ownPointer;

    /// <summary>Where the thing belongs.</summary>
    public In<SceneObject> Vedro = new();

    public MachineEvent CustomMouseUpEvent, ArrivedEvent;
    public In<float> CheckedDistanceToVedro = new();
    public In<bool> NeedRotateToZero = new(true), NeedToReturnByZ = new(), IsPers = new(), IsLetter = new();
    public In<Vector3> Offset = new();

    /// <summary>Degrees a second.</summary>
    public In<float> SpeedRotate = new(100);

    public In<float> DistanceToCamera = new(8000);
    public In<SceneObject> ShadowsParent = new(), ObjParents = new();
    public Out<SceneObject> ShadowStore = new();

    /// <summary>Seconds of dragging in all before a shadow takes the letter by itself.</summary>
    public In<float> TimeToWait = new(3);

    /// <summary>How far the finger is from where it took the thing.</summary>
    public Out<float> Carried = new();

    private Vector3 Pointer => goesByItself ? ownPointer : InputMT.PointerIn(camera!);

    public override void OnEnter()
    {
        shadows.Clear();
        if (IsLetter.Value) shadows.AddRange(RoundNames.ShadowsOf(ObjParents.Value, ShadowsParent.Value));
        camera = MainCamera;
        if (Object is not { } o || camera is null) return;
        var t = o.Transform;
        goesByItself = SystemUtilitiesProxy.IsTV && Touches.Count == 0;
        ownPointer = t.Position with { Z = camera.Transform.Position.Z };
        var pointer = start = Pointer;
        // Touched beside its edge, it glides to the finger.
        if (!goesByItself && o.Get<Collider>() is { Bounds: var touched }) pointer = Vector3.Clamp(pointer, touched.Min, touched.Max);
        gap = (start - pointer) with { Z = 0 };
        oldZPos = t.Position.Z;
        deltaPos = new(t.Position.X - pointer.X, t.Position.Y - pointer.Y, DistanceToCamera.Value);
        lastScale = t.LocalScale;
        turnSign = t.Degrees.Z > 180 ? 1 : -1;
        lastAngle = AngleToCamera(t);
        isUpright = !NeedRotateToZero.Value;
        t.SetWorldZ(camera.Transform.Position.Z + DistanceToCamera.Value);
    }

    public override void OnUpdate()
    {
        if (Object is { } o && camera.IsLive())
        {
            var t = o.Transform;
            if (goesByItself) GoHome(t);
            var pointer = Pointer;
            Carried.Value = Vector2.Distance(pointer.To2D(), start.To2D());
            // What grows keeps the spot that was touched under the finger.
            deltaPos *= (t.LocalScale / lastScale) with { Z = 1 };
            lastScale = t.LocalScale;
            gap *= Math.Max(1 - GapsASecond * Clock.Delta, 0);
            t.Position = pointer + deltaPos - gap + Offset.Value;
            if (!isUpright) Straighten(t, pointer);
            if (Vedro.Value is { } place) CheckArrival(t, place);
            else if (IsLetter.Value) CheckShadows(t);
        }

        if (!goesByItself && InputMT.GetMouseButtonUp(0)) Raise(CustomMouseUpEvent);
    }

    public override void OnExit()
    {
        shadows.Clear();
        if (Object is not { } o) return;
        if (NeedToReturnByZ.Value) o.Transform.SetWorldZ(oldZPos);
        if (IsPers.Value) o.Transform.Rotation = Quaternion.Identity;
    }

    private void GoHome(Transform t)
    {
        var home = Vedro.Value.Live() ?? shadows.Where(s => !s.IsDestroyed).MinBy(s => RoundNames.FlatDistance(s.Transform, t));
        if (home is null)
        {
            // An equal letter has taken the last place meanwhile.
            Raise(CustomMouseUpEvent);
            return;
        }

        var offset = (home.Transform.Position - t.Position) with { Z = 0 };
        ownPointer += Maths.Normalize(offset) * Math.Min(OwnSpeed * Clock.Delta, offset.Length());
    }

    /// <summary>Turns about the finger until the thing has passed upright.</summary>
    private void Straighten(Transform t, Vector3 pointer)
    {
        var oldPosition = t.Position;
        var turn = Maths.Turn(new(0, 0, turnSign * SpeedRotate.Value * Clock.Delta));
        var pivot = pointer with { Z = oldPosition.Z };
        t.Position = pivot + Vector3.Transform(oldPosition - pivot, turn);
        t.Rotation = turn * t.Rotation;
        var angle = AngleToCamera(t);
        if (lastAngle - angle < -0.1f)
        {
            t.Rotation = camera!.Transform.Rotation;
            isUpright = true;
        }

        lastAngle = angle;
        deltaPos += t.Position - oldPosition;
    }

    private void CheckArrival(Transform t, SceneObject place)
    {
        if (RoundNames.FlatDistance(t, place.Transform) < CheckedDistanceToVedro.Value)
        {
            if (IsPers.Value) t.Rotation = Quaternion.Identity;
            Raise(ArrivedEvent);
        }

        Machines.Send(place, "UpdateTimer");
    }

    private void CheckShadows(Transform t)
    {
        time += Clock.Delta;
        if (time <= TimeToWait.Value) return;
        foreach (var shadow in shadows)
        {
            if (shadow.IsDestroyed || RoundNames.FlatDistance(shadow.Transform, t) >= CheckedDistanceToVedro.Value) continue;
            ShadowStore.Value = shadow;
            Raise(ArrivedEvent);
        }
    }

    private float AngleToCamera(Transform t) => Maths.AngleBetween(t.Rotation, camera!.Transform.Rotation);
}
