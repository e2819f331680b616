namespace Pexil.Core;

public enum AudioType { Sfx = 0, Background = 1, Music = 2, VoiceMain = 3, VoiceBack = 4 }

/// <summary>What is to be played, and how.</summary>
public sealed record Tune(AudioClip Clip, AudioType Type, bool IsRepeatable, float Speed);
