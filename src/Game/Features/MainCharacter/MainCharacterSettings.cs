using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game;

/// <summary>How long each animation is held, in seconds: those that run through once, as long as they are.</summary>
public sealed class MainCharacterAnimationDurationData : DataAsset
{
    public SerializableDictionaryBase<MainCharacterAnimationName, float> AnimationDurationsMap = [];

    public float Get(MainCharacterAnimationName name) => AnimationDurationsMap.TryGetValue(name, out var seconds)
        ? seconds
        : throw new KeyNotFoundException($"{Name} has no duration for {name}");
}

/// <summary>The sounds of animations. Those used while speaking must have none: it would cut the voice.</summary>
public sealed class MainCharacterAnimationSoundsData : DataAsset
{
    public SerializableDictionaryBase<MainCharacterAnimationName, AudioClip> Sounds = [];
}

/// <summary>The gestures that go with speech.</summary>
public sealed class TalkingAnimationsData : DataAsset
{
    public List<MainCharacterAnimationName> TalkingAnimations = [LongSpeak, ShortSpeak, MiddleSpeak, ThinkingLeft];
}

/// <summary>The animations with which the character answers a tap.</summary>
public sealed class MainCharacterTapReactionData : DataAsset
{
    public List<MainCharacterAnimationName> Animations = [];
}
