namespace Pexil.CrossPromo;

public readonly record struct FloatInterval(float min, float max);

public sealed class PromoAnimationSettings
{
    public bool useIntro, useBckg;
    public FloatInterval switchDelay, bckgDelay;
}

public sealed class PromoAnimationBehaviour : Component
{
    public void RefreshSettings() => throw new NotImplementedException();
    public bool PlayAnimationSequence() => throw new NotImplementedException();
    public void StopAnimationSequence() => throw new NotImplementedException();
    public void ResetToIdleAsync(Action? callback = null) => throw new NotImplementedException();
    public float GetIntroClipLength() => throw new NotImplementedException();
}

public abstract class PromoTemplateOriginal : Component
{
    public bool IsReady { get; set; }
    public bool IsActive => throw new NotImplementedException();
    public SceneObject TemplateRealRoot => throw new NotImplementedException();
    public void DestroyAllCopies() => throw new NotImplementedException();
}

public sealed class PromoIconOriginal : PromoTemplateOriginal
{
    public static bool enableMultipleCopies;

    public string appTag => throw new NotImplementedException();
    public OrunAppUILang language => throw new NotImplementedException();
    public void Init(string appTagValue, OrunAppUILang langValue, int bundleRevision) => throw new NotImplementedException();
    public PromoIconCopy? RequestCopy() => throw new NotImplementedException();
    public void MarkAsUnused() => throw new NotImplementedException();
    public void UnmarkAsUnused() => throw new NotImplementedException();
    public void Unload() => throw new NotImplementedException();
}

public sealed class PromoBannerOriginal : PromoTemplateOriginal
{
    public string appTag = "";
    public int bundleRevision;

    public Vector3 Size => throw new NotImplementedException();
    public Vector3 CenterShift => throw new NotImplementedException();
    public Vector3 ExtraShift => throw new NotImplementedException();
}

/// <summary>An icon of another app on the screen.</summary>
public class PromoIconCopy : Component
{
    public string appTag => throw new NotImplementedException();

    /// <summary>The place on the box map, from 1.</summary>
    public int PositionForAnalytics { get; set; }

    public void Init(PromoIconOriginal comp) => throw new NotImplementedException();
    public void SendAnalytics(string action) => throw new NotImplementedException();
}

public sealed class ReApplyShadersBehaviour : Component;
