namespace Pexil.Presentation;

/// <summary>Runs a curve from a start to an end value; those who derive from it use the value.</summary>
public class EasingCalculator : Component
{
    public EaseType easeType = EaseType.linear;

    /// <summary>Seconds.</summary>
    public float time = 1;

    public float startValue, endValue;

    private EasingFunction _easingFunction = Easing.linear;
    private bool _isRunning;
    private float _percentage, _easeValue, _timeCounter;

    /// <summary>Once a frame. The end value does not come here.</summary>
    protected virtual void ApplyEase(float easingValue) { }

    protected virtual void CompleteEase() { }

    protected override void FirstFrame() => _easingFunction = Easing.GetEasingFunction(easeType);

    protected override void Frame()
    {
        if (!_isRunning) return;
        // Not "≥ 1": with a time of 0 the percentage is NaN, and the ease has to end then, too.
        if (_percentage < 1)
        {
            UpdateEase();
            return;
        }

        _isRunning = false;
        CompleteEase();
    }

    /// <summary>Starts, or starts again.</summary>
    public void RunEase()
    {
        _timeCounter = _percentage = 0;
        _isRunning = true;
    }

    public void UpdateEase()
    {
        CalculateEase();
        ApplyEase(_easeValue);
        UpdatePercentage();
    }

    public void CalculateEase() => _easeValue = _easingFunction(startValue, endValue, _percentage);

    public void UpdatePercentage()
    {
        _percentage = _timeCounter / time;
        _timeCounter += Clock.Delta;
    }
}
