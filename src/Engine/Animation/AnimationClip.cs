using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

public enum WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 }

/// <summary>A call that a clip makes at a time: a handler's name with a text, a whole number, a fraction, or with the event itself.</summary>
public sealed record ClipEvent(float Time, string Call, string? Text, int Whole = 0, float Fraction = 0)
{
    public AnimationClip Clip { get; internal set; } = null!;
}

/// <summary>Curves over the numbers of an object and of what stands below it.</summary>
public sealed class AnimationClip : EngineObject
{
    internal readonly record struct Track(string Path, string Property, Curve Curve);

    internal Track[] Tracks { get; private init; } = [];
    public IReadOnlyList<ClipEvent> Events { get; private init; } = [];
    public float Length { get; private init; }
    public WrapMode Wrap { get; set; }

    /// <summary>Folds a running time into one pass.</summary>
    public static float Fold(float time, float length, WrapMode wrap) => wrap switch
    {
        WrapMode.Loop => Maths.Repeat(time, length),
        WrapMode.PingPong => Maths.PingPong(time, length),
        _ => Math.Clamp(time, 0, length),
    };

    /// <summary>Moves an object to its pose at a time, within this call.</summary>
    public void Sample(SceneObject o, float time) => new ClipBinding(o, this).Apply(Fold(time, Length, Wrap));

    /*
        { "length": 0.5, "wrap": "Loop",
          "objects": { "BOX/LID": { "position.y": [[0, 0], [0.25, 80], [0.5, 0]], "rotation": [[0, 0, "line"], [0.5, 90]] } },
          "events": [ { "time": 0.4, "call": "OnLanded", "text": "hard", "whole": 3, "fraction": 0.5 } ] }

        A key is a time, a value, and how the way goes on from there: smoothly, or "line", or "step". A vector's value is a list.
        The object "" is the animated one itself.
    */
    internal static AnimationClip? Load(string address)
    {
        if (Assets.File("animations", address) is not { } file) return null;
        var json = SceneFiles.Parse(file);
        // Animators are kept in the same folder.
        return json is JObject && json["layers"] is not null ? null : Read(address, json, file);
    }

    /// <summary>A clip that came as text; <paramref name="source"/> names it in errors.</summary>
    internal static AnimationClip FromText(string address, string text, string source) => Read(address, SceneFiles.Parse(text, source), source);

    private static AnimationClip Read(string address, JToken token, string file)
    {
        if (token is not JObject json || json["objects"] is not JObject objects) throw new ContentException(file, "objects", "a clip names the objects that it moves");
        ContentException.CheckKeys(file, address, json, "a clip", "length", "wrap", "objects", "events");
        if (!Enum.TryParse((string?)json["wrap"] ?? nameof(WrapMode.Default), out WrapMode wrap))
            throw ContentException.At(file, address, json["wrap"]!, $"'{json["wrap"]}' is none of {string.Join(", ", Enum.GetNames<WrapMode>())}");
        var tracks = new List<Track>();
        foreach (var (path, properties) in objects)
            foreach (var (property, keys) in ContentException.Expect<JObject>(file, path, properties))
                ReadTrack(tracks, file, path, property, ContentException.Expect<JArray>(file, $"{path}: {property}", keys));
        var events = ContentException.Expect<JArray>(file, "events", json["events"]).Select(e => ReadEvent(file, e)).ToArray();
        var clip = new AnimationClip
        {
            Name = Path.GetFileName(address),
            Tracks = [.. tracks],
            Events = events,
            Length = (float?)json["length"] ?? tracks.Select(t => t.Curve.Length).DefaultIfEmpty().Max(),
            Wrap = wrap,
        };
        foreach (var e in events) e.Clip = clip;
        return clip;
    }

    private static ClipEvent ReadEvent(string file, JToken json)
    {
        if (json is not JObject e || e["time"] is not { } time || e["call"] is not { } call)
            throw ContentException.At(file, "events", json, "an event has a time and a call");
        ContentException.CheckKeys(file, "events", e, "an event", "time", "call", "text", "whole", "fraction");
        return new((float)time, (string)call!, (string?)e["text"], (int?)e["whole"] ?? 0, (float?)e["fraction"] ?? 0);
    }

    private static void ReadTrack(List<Track> tracks, string file, string path, string property, JArray keys)
    {
        try
        {
            if (keys.Count > 0 && keys[0][1] is JArray vector)
            {
                for (var i = 0; i < vector.Count; i++)
                    tracks.Add(new(path, $"{property}.{"xyz"[i]}", ReadCurve(keys, k => (float)k[1]![i]!)));
            }
            else tracks.Add(new(path, property, ReadCurve(keys, k => k[1]!.Type == JTokenType.Boolean ? (bool)k[1]! ? 1 : 0 : (float)k[1]!, steps: property == "active")));
        }
        catch (Exception e) when (e is ArgumentException or InvalidCastException or InvalidOperationException or FormatException or NullReferenceException)
        {
            throw ContentException.At(file, $"{path}: {property}", keys, "keys are lists of a time, a value and perhaps \"line\" or \"step\", the way to the next key");
        }
    }

    private static Curve ReadCurve(JArray keys, Func<JToken, float> value, bool steps = false)
    {
        // Said of the last key, it was most likely meant for the way there.
        if (keys.Last?.Count() > 2) throw new FormatException();
        var points = keys.Select(k => (Time: (float)k[0]!, Value: value(k), Interpolation: steps ? "step" : (string?)k.ElementAtOrDefault(2) ?? "smooth")).ToArray();
        var curveKeys = new Key[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var (time, v, interpolation) = points[i];
            var slopeBefore = i > 0 ? Slope(i - 1) : 0;
            var slopeAfter = i < points.Length - 1 ? Slope(i) : 0;
            // A smooth key has a level tangent at a turning point, so that the curve does not overshoot.
            var smoothSlope = slopeBefore * slopeAfter <= 0 ? 0 : (slopeBefore + slopeAfter) / 2;
            curveKeys[i] = new(time, v,
                i > 0 && points[i - 1].Interpolation != "smooth" ? slopeBefore : smoothSlope,
                interpolation switch { "step" => float.PositiveInfinity, "line" => slopeAfter, "smooth" => smoothSlope, _ => throw new FormatException() });
        }

        return new(curveKeys);

        float Slope(int i) => (points[i + 1].Value - points[i].Value) / Math.Max(points[i + 1].Time - points[i].Time, 1e-5f);
    }
}

/// <summary>A clip tied to the object that it moves.</summary>
internal sealed class ClipBinding
{
    private readonly (Channel Channel, Curve Curve)[] tracks;

    public ClipBinding(SceneObject o, AnimationClip clip)
    {
        var foundTracks = new List<(Channel, Curve)>();
        foreach (var track in clip.Tracks)
        {
            if (Channel.Find(o, track) is { } channel) foundTracks.Add((channel, track.Curve));
        }

        tracks = [.. foundTracks];
        foreach (var e in clip.Events)
            if (!o.Components.Any(c => TypeTable.Of(c.GetType()).Answers(e.Call)))
                Report.Warning("{0}: clip '{1}' calls '{2}', which nothing there answers", Report.PlaceOf(o), clip.Name, e.Call);
    }

    public void Apply(float time)
    {
        foreach (var (channel, curve) in tracks) channel.Set(curve.At(time));
    }
}
