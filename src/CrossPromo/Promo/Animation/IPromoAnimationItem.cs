using System.Collections;

namespace Pexil.CrossPromo;

/// <summary>Something that an icon or a banner can play.</summary>
public interface IPromoAnimationItem
{
    bool isPlaying { get; }

    void SetFirstFrame();

    void Stop();

    /// <summary>Lets go of everything that playing has made.</summary>
    void Release();

    IEnumerator SetFirstFrameAsync();

    /// <summary>Ends when the animation has ended.</summary>
    IEnumerator PlayAsync();
}
