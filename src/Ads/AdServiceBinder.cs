using System.Collections;

namespace Pexil.Ads;

public static class AdServiceInjectExtensions
{
    public static AdServiceBinder DiCoreAdService(this Bindings container) => new(container);
}

/// <summary>Binds what a game needs to show ads in its scenes.</summary>
public sealed class AdServiceBinder(Bindings container)
{
    public AdServiceBinder BindAdService<T, TInterstitial, TBanner>() where T : AdvertisementServiceBase<TInterstitial, TBanner>
    {
        container.Single<T>().WithInterfaces();
        return this;
    }

    public AdServiceBinder BindBannerCameraFactory()
    {
        container.Single<BannerCameraFactory>();
        return this;
    }

    public AdServiceBinder BindCameraResizeForBannerService()
    {
        container.Single<CameraResizeForBannerService>().WithInterfaces();
        return this;
    }
}

/// <summary>Runs the routines of the ads in a game that has no other <see cref="IRoutineRunner"/>.</summary>
public sealed class AdvertisementRoutineRunner : NarvoSceneComponent, IRoutineRunner
{
    protected override void Wake() => Owner.SurviveScenes();

    Routine? IRoutineRunner.StartRoutine(IEnumerator routine) => StartRoutine(routine);

    void IRoutineRunner.StopRoutine(Routine? routine) => routine?.Stop();
}
