namespace Pexil.Game;

public enum MainCharacterAnimationName
{
    None = 0,
    Idle = 1,
    Laughter = 2,
    LongSpeak = 3,
    PhraseSpeak = 4,
    Appear = 5,
    Hide = 6,
    ShortSpeak = 7,
    MiddleSpeak = 8,
    SurpriseSpeak = 9,
    HelloSpeak = 10,
    ThinkingLeft = 11,
    PointLeftLong = 12,
    LookLeft = 13,
    LookMeows = 14,
    Pleasure = 15,
    Wave = 16,
    JumpHappy = 17,
    Purr = 18,
}
