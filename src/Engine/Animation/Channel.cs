namespace Pexil.Engine;

/// <summary>One number of one object that clips can move: a coordinate, an active flag, a component's numeric field.</summary>
internal sealed class Channel
{
    private readonly Action<float> set;

    private Channel(float rest, Action<float> set) => (Rest, this.set) = (rest, set);

    /// <summary>The value before anything moved it.</summary>
    public float Rest { get; }

    public void Set(float value) => set(value);

    /// <summary>Finds what a clip moves, on an object or below it. If there is no such thing, a warning is logged.</summary>
    public static Channel? Find(SceneObject o, AnimationClip.Track track)
    {
        var target = track.Path == "" ? o : o.Find(track.Path);
        var channel = target is null ? null : Find(target, track.Property);
        if (channel is null) Report.Warning("{0}: its clips move '{1}: {2}', which is not there", Report.PlaceOf(o), track.Path, track.Property);
        return channel;
    }

    /// <summary>
    /// "position.x", "rotation" (about z), "scale.y", "active", or "Component.field" with ".x" or ".r" for a part of it.
    /// Null if the object has no such thing.
    /// </summary>
    public static Channel? Find(SceneObject o, string property)
    {
        var t = o.Transform;
        var parts = property.Split('.');
        switch (parts[0])
        {
            case "active": return new(o.IsOn ? 1 : 0, v => o.IsOn = v > 0.5f);
            case "position": return Axis(parts, () => t.LocalPosition, v => t.LocalPosition = v);
            case "scale": return Axis(parts, () => t.LocalScale, v => t.LocalScale = v);
            case "rotation":
                // Reading angles back from a turn is slow and ambiguous, so they are kept here.
                var degrees = t.LocalDegrees;
                var axis = parts.Length > 1 ? AxisOf(parts[1]) : 2;
                return axis < 0 ? null : new(degrees[axis], v =>
                {
                    if (axis == 2 && degrees.X == 0 && degrees.Y == 0)
                    {
                        var (sin, cos) = MathF.SinCos(v * Maths.Radians / 2);
                        t.LocalRotation = new(0, 0, sin, cos);
                        return;
                    }

                    degrees[axis] = v;
                    t.LocalRotation = Maths.Turn(degrees);
                });
        }

        if (parts.Length < 2 || o.Components.FirstOrDefault(c => c.GetType().Name == parts[0]) is not { } component) return null;
        return TypeTable.Of(component.GetType()).Member(parts[1]) is { } member ? OfMember(component, member, parts.Length > 2 ? parts[2] : "") : null;
    }

    private static Channel? OfMember(Component c, StoredMember member, string part)
    {
        var type = member.Type;
        if (type == typeof(float)) return new((float)member.Get(c)!, member.Setter<float>(c));
        if (type == typeof(bool))
        {
            var set = member.Setter<bool>(c);
            return new((bool)member.Get(c)! ? 1 : 0, v => set(v > 0.5f));
        }

        if (type == typeof(int))
        {
            var set = member.Setter<int>(c);
            return new((int)member.Get(c)!, v => set((int)MathF.Round(v)));
        }

        if (type == typeof(Vector3))
        {
            var set = member.Setter<Vector3>(c);
            return Axis(["", part], () => (Vector3)member.Get(c)!, set);
        }

        if (type == typeof(Color))
        {
            var set = member.Setter<Color>(c);
            var get = member.Getter<Color>(c);
            return part switch
            {
                "r" => new(get().R, v => set(get() with { R = v })),
                "g" => new(get().G, v => set(get() with { G = v })),
                "b" => new(get().B, v => set(get() with { B = v })),
                "a" => new(get().A, v => set(get() with { A = v })),
                _ => null,
            };
        }

        return null;
    }

    private static Channel? Axis(string[] parts, Func<Vector3> get, Action<Vector3> set)
    {
        if (parts.Length < 2) return new(get().X, v => set(new(v, v, get().Z)));
        var axis = AxisOf(parts[1]);
        return axis < 0 ? null : new(get()[axis], v =>
        {
            var value = get();
            value[axis] = v;
            set(value);
        });
    }

    private static int AxisOf(string name) => name switch
    {
        "x" => 0,
        "y" => 1,
        "z" => 2,
        _ => -1,
    };
}
