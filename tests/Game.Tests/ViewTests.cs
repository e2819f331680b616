using Pexil.Core;

namespace Pexil.Game.Tests;

public class ViewTests : GamePlay
{
    private readonly List<string> told = [];

    public sealed class PlainView : View;

    public ViewTests()
    {
        Launcher.Prepare();
        AddCamera();
        var state = Get<ViewState>();
        state.OnViewOpened += (_, a) => told.Add($"+{a.Type}");
        state.OnViewClosed += (_, a) => told.Add($"-{a.Type}");
    }

    [Fact]
    public void Views_stand_one_over_another_or_take_each_others_place()
    {
        var (factory, state) = (Get<UIViewFactory>(), Get<ViewState>());
        Assets.Need<SceneObject>("ChooseModeView");
        var early = factory.Instantiate(ViewType.ChooseModeView, ViewSource.Info);
        Seconds(1);
        Assert.False(early.IsCompleted);
        new SceneObject("Views") { Transform = { Position = new(0, 0, -1000) } }.Add<UIContainer>();
        Frames(2);
        var first = early.Result!;
        Assert.Equal((-1000f, ViewSource.Info), (first.Transform.Position.Z, first.Source));
        var nearest = first.Owner.Walk().Min(o => o.Transform.Position.Z);
        var second = Open(factory, ViewType.ChooseModeView);
        Assert.Equal(nearest - 100, second.Transform.Position.Z, 0.01f);
        Assert.True(first.IsLive());
        state.CloseAllViews();
        Assert.Equal((false, false, 0), (first.IsLive(), second.IsLive(), state.Views.Count));
        Assert.Equal("+ChooseModeView +ChooseModeView -ChooseModeView -ChooseModeView", string.Join(' ', told));

        // A scene takes its views along; the stack forgets them without a word.
        Open(factory, ViewType.ChooseModeView);
        told.Clear();
        Load("MetaLobby");
        Assert.False(state.IsAnyViewOpened);
        Assert.Empty(told);
        var missing = factory.Instantiate(ViewType.RateAppView, ViewSource.Info);
        Frames(3);
        Assert.True(missing.IsFaulted);
    }

    [Fact]
    public void Popups_of_a_placement_always_lead_back_to_the_caller()
    {
        var (service, data, mode) = (Get<ViewSequenceService>(), Get<ViewsFlowMapData>(), Get<ChooseModeData>());
        new SceneObject("Views").Add<UIContainer>();
        data.Map =
        [
            new() { Placement = PexilPlacement.MiniGameEnter, Units = [ViewType.SettingsView, ViewType.ChooseModeView, ViewType.ChooseModeView] },
            new() { Placement = PexilPlacement.MiniGameEnter, Units = [ViewType.SettingsView] },
            new() { Placement = PexilPlacement.LobbyEnter },
            new() { Placement = PexilPlacement.MiniGameFinish, Units = [ViewType.RateAppView] },
        ];
        var calls = 0;
        void Play(PexilPlacement placement) => service.PlaySequenceFor(placement, MeetingSource.GameRoom, () => calls++);

        Play(PexilPlacement.LobbyEnter);
        Play(PexilPlacement.LobbyExit);
        Assert.Equal(2, calls);
        mode.Config!.Enable = false;
        Play(PexilPlacement.MiniGameEnter);
        Assert.Equal(3, calls);

        mode.Config.Enable = true;
        Play(PexilPlacement.MiniGameEnter);
        StepUntil(() => Get<ViewState>().IsAnyViewOpened);
        Assert.Equal(3, calls);
        Get<ViewState>().CloseCurrentView();
        Assert.Equal(4, calls);
        Play(PexilPlacement.MiniGameEnter);
        Assert.Equal(5, calls);
        // The rating is not due: the menu's way back takes a frame.
        Play(PexilPlacement.MiniGameFinish);
        Assert.Equal(5, calls);
        Frames(2);
        Assert.Equal(6, calls);
        // One that fails is passed.
        Get<RateAppService>().OnClosed += (_, _) => throw new InvalidOperationException("as the test asks");
        Play(PexilPlacement.MiniGameFinish);
        Assert.Equal(7, calls);
        data.Map = null;
        ExpectReport("ViewsSequenceFactory");
        Play(PexilPlacement.MiniGameEnter);
        Assert.Equal(8, calls);
    }

    [Fact]
    public void A_choice_that_cannot_be_shown_keeps_nobody_from_playing()
    {
        TakeAway("templates/ChooseModeView.json");
        ExpectReport("The view ChooseModeView cannot be shown");
        var closed = 0;
        var service = Get<ChooseModeService>();
        service.OnClosed += (_, _) => closed++;
        service.OpenChooseMoveView(ViewSource.MeetingsFirst);
        StepUntil(() => closed == 1, 1);
    }

    [Theory]
    [InlineData("PexilLogo")]
    [InlineData("MetaIntro")]
    [InlineData("MetaLobby")]
    [InlineData("PexilLobby")]
    public void In_every_scene_menus_lie_before_the_camera_in_the_size_that_they_were_drawn(string scene)
    {
        Load(scene);
        Seconds(0.5);
        var (eye, container) = (Camera.Main!.Transform, Get<Config.AppState>().UIContainer!.Transform);
        Assert.Equal((eye.Position + new Vector3(0, 0, 10), Vector3.One), (container.Position, container.WorldScale));
        Assert.Same(eye.Owner, AudioListener.Current!.Owner);
    }

    private static View Open(UIViewFactory factory, ViewType type)
    {
        var opening = factory.Instantiate(type, ViewSource.Info);
        StepUntil(() => opening.IsCompleted);
        return opening.Result!;
    }
}
