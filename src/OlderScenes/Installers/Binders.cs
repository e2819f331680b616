namespace Pexil.OlderScenes;

// Each family of services has a binder, whose calls chain: bind.DiHelpHand().BindHelpHandFactory().BindHelpHandService().

public static class MeetingFlowInjectExtensions
{
    public static MeetingFlowBinder DiMeetingFlow(this Bindings container) => new(container);
}

public sealed class MeetingFlowBinder(Bindings container)
{
    public MeetingFlowBinder BindMeetingMenuFlow()
    {
        container.Single<MeetingMenuFlow>().As<IMeetingMenuFlow>();
        return this;
    }

    public MeetingFlowBinder BindMeetingMenusParameters()
    {
        container.Single<MeetingMenusParameters>().As<IMeetingMenusParameters>();
        return this;
    }
}

public static class HelpHandInjectExtensions
{
    public static HelpHandBinder DiHelpHand(this Bindings container) => new(container);
}

public sealed class HelpHandBinder(Bindings container)
{
    /// <summary>At once, so that the template is there when the first hint is due.</summary>
    public HelpHandBinder BindHelpHandFactory()
    {
        container.Single<HelpHandFactory>().AtOnce();
        return this;
    }

    public HelpHandBinder BindHelpHandService()
    {
        container.Single<HelpHandService>();
        return this;
    }
}

public static class AnalyticsInjectExtensions
{
    public static AnalyticsBinder DiCoreAnalytics(this Bindings container) => new(container);
}

public sealed class AnalyticsBinder(Bindings container)
{
    public AnalyticsBinder BindAnalytics<T>() where T : class, Core.IAnalyticsService
    {
        container.Single<T>().As<Core.IAnalyticsService>();
        return this;
    }
}

public static class AspectPresetsInjectExtensions
{
    public static AspectPresetsBinder DiAspectPresets(this Bindings container) => new(container);
}

public sealed class AspectPresetsBinder(Bindings container)
{
    public AspectPresetsBinder BindAspectsRangesData<T>(T data) where T : class, IAspectsRangesData
    {
        container.Instance(data).As<IAspectsRangesData>();
        return this;
    }

    public AspectPresetsBinder BindAspectRatioCalculator()
    {
        container.Single<CameraBasedAspectRatioCalculator>().As<IAspectRatioCalculator>();
        return this;
    }
}
