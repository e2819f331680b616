using System.Collections;

namespace Pexil.Presentation;

/// <summary>Draws a colour over everything at the end of each frame, more or less of it as time passes.</summary>
public sealed class OvScreenFader : Component
{
    private static readonly Rect WholeScreen = new(0, 0, 1, 1);

    private readonly Material material = new("Sprites/Default");
    private FadingParams Fading = new() { isAutoSetUIViewMode = false };
    private double startTime;
    private Routine? updateFade;

    /// <summary>Starts from the beginning, whatever is on the screen now.</summary>
    public void Fade(FadingParams fadingParams)
    {
        updateFade?.Stop();
        Fading = fadingParams.ShallowCopy();
        OvScreenFaderController.MarkView(Fading, true);
        startTime = Clock.Time;
        updateFade = StartRoutine(UpdateFade());
    }

    protected override void Disabled()
    {
        updateFade?.Stop();
        updateFade = null;
        OvScreenFaderController.MarkView(Fading, false);
    }

    private IEnumerator UpdateFade()
    {
        var goesOut = Fading.mode is OrunAppFadingMode.Out or OrunAppFadingMode.OutContinued;
        var isContinued = Fading.mode is OrunAppFadingMode.InContinued or OrunAppFadingMode.OutContinued;
        float from = goesOut ? 0 : Fading.color.A, to = goesOut ? Fading.color.A : 0;
        var isOver = false;
        while (!isOver)
        {
            yield return Wait.EndOfFrame();
            var elapsed = (float)(Clock.Time - startTime);
            isOver = elapsed >= Fading.duration;
            Draw(isOver ? to : Maths.Lerp(from, to, elapsed / Fading.duration));
        }

        OvScreenFaderController.MarkView(Fading, false);
        while (isContinued)
        {
            yield return Wait.EndOfFrame();
            Draw(to);
        }
    }

    private void Draw(float alpha)
    {
        if (alpha <= 0) return;
        material.Color = Fading.color.WithAlpha(alpha);
        Immediate.Quad(WholeScreen, material, WholeScreen);
    }
}
