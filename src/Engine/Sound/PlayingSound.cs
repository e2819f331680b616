namespace Pexil.Engine;

/// <summary>A sound that was started: when in game time, which clip, in which group ("" for none), how loud.</summary>
public readonly record struct StartedSound(double Time, string Clip, string Group, float Volume);

/// <summary>A sound that can be heard now; its volume is what reaches the ear.</summary>
public readonly record struct PlayingSound(AudioClip Clip, string Group, float Volume, int Sample);
