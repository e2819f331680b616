namespace Pexil.Engine;

/// <summary>A sound that can be heard now; its volume is what reaches the ear.</summary>
public readonly record struct PlayingSound(AudioClip Clip, string Group, float Volume, int Sample);
