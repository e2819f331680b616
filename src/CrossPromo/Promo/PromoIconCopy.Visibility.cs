using System.Collections;

namespace Pexil.CrossPromo;

// Whether the icon is seen. One that stands still counts as seen; one that moves is measured in each frame.
public sealed partial class PromoIconCopy
{
    /// <summary>In square units of the world.</summary>
    private const float AreaTolerance = 1;

    private PromoIconBounds? _boundsForAnalytics, _boundsForAnimation;
    private bool _isVisibleForAnalytics, _isVisibleForAnimation;

    // What will be reported once it has lasted.
    private bool _newAnalyticsVisibState, _waitingForAnalyticsVisibStateUpdate;
    private Routine? analyticsWait;

    private static bool _enableVisibilityAnalytics => CPIconRemoteSettings.enableVisibilityAnalytics;

    private bool _enableAnimationByVisibility =>
        CPAnimRemoteSettings.tieIconAnimToVisibility && promoSettings.iconAnimationControlType == PromoSettings.IconAnimationControlType.Auto;

    private bool _disableVisibilityCalculations =>
        _movementType == PromoSettings.IconMovementType.Static || !_enableVisibilityAnalytics && !_enableAnimationByVisibility;

    protected override void Late()
    {
        if (_disableVisibilityCalculations) return;
        CameraView.Refresh(forceRefresh: false);
        if (_enableVisibilityAnalytics && TestBoundsVisibility(_boundsForAnalytics, _newAnalyticsVisibState) != _newAnalyticsVisibState)
            ChangeAnalyticsVisibStateAsync(!_newAnalyticsVisibState);
        if (_enableAnimationByVisibility && TestBoundsVisibility(_boundsForAnimation, _isVisibleForAnimation) != _isVisibleForAnimation)
            SetAnimationState(!_isVisibleForAnimation);
        DrawOutlines();
    }

    /// <summary>What was seen a moment ago still is, and needs no report.</summary>
    private void SetAnalyticsVisibOnStartOrEnable(bool savedStateIsVisible, double timeDifference)
    {
        _isVisibleForAnalytics = savedStateIsVisible && timeDifference < MinTime;
        if (_isVisibleForAnalytics) _newAnalyticsVisibState = true;
        else ChangeAnalyticsVisibStateAsync(true);
    }

    private void ChangeAnalyticsVisibStateAsync(bool isVisible)
    {
        _newAnalyticsVisibState = isVisible;
        analyticsWait?.Stop();
        analyticsWait = StartRoutine(WaitToChangeAnalyticsVisibState());
    }

    private IEnumerator WaitToChangeAnalyticsVisibState()
    {
        _waitingForAnalyticsVisibStateUpdate = true;
        yield return Wait.Seconds(MinTime);
        _waitingForAnalyticsVisibStateUpdate = false;
        if (_isVisibleForAnalytics == _newAnalyticsVisibState) yield break;
        _isVisibleForAnalytics = _newAnalyticsVisibState;
        if (_isVisibleForAnalytics) SendVisibilityAnalytics();
    }

    private void SetAnimationState(bool newState)
    {
        _isVisibleForAnimation = newState;
        if (!animationController.IsLive()) return;
        if (newState) animationController.PlayAnimationSequence();
        else animationController.StopAnimationSequence();
    }

    /// <summary>Enough of it is in the camera's view, and nothing by itself covers too much of it. Without a box nobody can tell.</summary>
    private bool TestBoundsVisibility(PromoIconBounds? bounds, bool currentState)
    {
        if (bounds is null) return false;
        bounds.Refresh(forceRefresh: false);
        if (!CameraView.Contains(bounds, out var area)) return false;
        var limits = bounds.GetAreaForNewState(!currentState);
        if (area < limits.minVisibleArea - AreaTolerance) return false;
        foreach (var other in _overlappingObjects)
        {
            other.Refresh(forceRefresh: false);
            if (other.Overlaps(bounds, out area) && area >= limits.maxOverlappedArea - AreaTolerance) return false;
        }

        return true;
    }

    private PromoIconBounds? ForThisCopy(PromoIconBounds? template)
    {
        if (template is null) return null;
        var bounds = new PromoIconBounds(template, Owner);
        bounds.SetRenderCamera(_renderCamera);
        return bounds;
    }

    // For those who look for the reason why an icon does not count as seen.
    private void DrawOutlines()
    {
        var (analytics, animation) = (promoSettings.promoUsageLog.analytics, promoSettings.promoUsageLog.animation);
        var drawsAnalytics = _enableVisibilityAnalytics && (analytics.drawIconBoundingBox || CPIconRemoteSettings.enableTestDrawBounds);
        if (drawsAnalytics)
        {
            Draw(_boundsForAnalytics, analytics, _isVisibleForAnalytics, _waitingForAnalyticsVisibStateUpdate);
            DrawSurroundings(analytics);
        }

        if (!animation.drawIconBoundingBox) return;
        Draw(_boundsForAnimation, animation, _isVisibleForAnimation, isChanging: false);
        if (!drawsAnalytics) DrawSurroundings(animation);

        static void Draw(PromoBounds? bounds, PromoSettings.PromoUsageAnalyticsLog colours, bool isVisible, bool isChanging) =>
            bounds?.DrawBoundingBox(isChanging ? colours.iconIsChangingStateColor : isVisible ? colours.iconIsVisibleColor : colours.iconIsHiddenColor);

        void DrawSurroundings(PromoSettings.PromoUsageAnalyticsLog colours)
        {
            CameraView.DrawBoundingBox(colours.cameraColor);
            foreach (var other in _overlappingObjects) other.DrawBoundingBox(colours.iconOverlappingObjectsColor);
        }
    }
}
