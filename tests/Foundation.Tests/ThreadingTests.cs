namespace Pexil.Foundation.Tests;

public class ThreadingTests : GameTest
{
    public sealed class Installed : GlobalSingletonBehaviourDI<Installed>
    {
        public string Told = "";
        protected override void DoAwake() => Told += "awake ";
        protected override void DoDestroy() => Told += instance == this ? "gone" : "lost";
    }

    public sealed class OnDemand : GlobalSingletonBehaviour<OnDemand>
    {
        public static OnDemand? SeenWhileEnding;
        protected override void DoDestroy() => SeenWhileEnding = instance;
    }

    public sealed class Other : GlobalSingletonBehaviour<Other>;

    public sealed class Placed : SceneSingleton<Placed>;

    [SceneSingleton(autoCreate: true, dontDestroyOnLoad: true)]
    public sealed class Made : SceneSingleton<Made>;

    public sealed class Lazy : LazySceneSingleton<Lazy>;

    private readonly ReportLog console;

    public ThreadingTests() => console = ReportLog.Begin();

    [Fact]
    public void The_containers_singleton_is_the_first_and_never_comes_back()
    {
        Assert.Throws<NullReferenceException>(() => Installed.instance);
        var first = new SceneObject("1").Add<Installed>();
        var second = new SceneObject("2").Add<Installed>();
        Assert.Same(first, Installed.instance);
        Assert.Equal((Scenes.Survivors, ""), (first.Owner.Scene, second.Told));
        first.Owner.IsOn = false;
        Assert.True(Installed.Run(true) && first.Owner.IsOn);

        second.Owner.Destroy();
        Frames();
        Assert.Same(first, Installed.instance);
        first.Owner.Destroy();
        Frames();
        Assert.Equal("awake gone", first.Told);
        Assert.False(Installed.Run(true));
    }

    [Fact]
    public void A_singleton_on_demand_is_found_or_made_again()
    {
        var made = OnDemand.instance!;
        Assert.Equal("_autoGlobal_Singleton/_autoGlobal_OnDemand", made.Owner.Path);
        Assert.Same(made.Owner.GetRoot(), Other.instance!.Owner.GetRoot());
        Assert.Equal(Scenes.Survivors, made.Owner.Scene);

        var second = new SceneObject("2").Add<OnDemand>();
        Assert.True(second.Owner.IsDestroyed);
        OnDemand.Release(justComponent: true);
        Frames();
        Assert.Same(made, OnDemand.SeenWhileEnding);
        Assert.True(made.IsNotAlive() && made.Owner.IsAlive());
        Assert.NotSame(made, OnDemand.instance);

        OnDemand.Release();
        Stage.Quit();
        Assert.Null(OnDemand.instance);
    }

    [Fact]
    public void A_scene_singleton_follows_its_declaration()
    {
        Assert.Null(Placed.Instance);
        var first = new SceneObject("1").Add<Placed>();
        var second = new SceneObject("2").Add<Placed>();
        Assert.Same(first, Placed.Instance);
        Assert.Equal($"{typeof(Placed)} instance already exists!\nCurrent: Empty/1\nNew: Empty/2", console.Reports[0].Text);
        first.Destroy();
        second.IsEnabled = false;
        second.IsEnabled = true;
        Assert.Same(second, Placed.Instance);

        Assert.Equal((typeof(Made).FullName, Scenes.Survivors), (Made.Instance!.Owner.Name, Made.Instance.Owner.Scene));
        Stage.Quit();
        Assert.Null(Made.Instance);
    }

    [Fact]
    public void A_lazy_singleton_outlives_its_doubles()
    {
        var placed = new SceneObject("here").Add<Lazy>();
        Assert.Same(placed, Lazy.Instance);
        Assert.Equal(ReportKind.Warning, console.Reports.Single().Kind);
        new SceneObject("double").Add<Lazy>().Owner.Destroy();
        Frames();
        Assert.Same(placed, Lazy.Instance);
        placed.Owner.Destroy();
        Assert.Throws<ObjectDisposedException>(() => Lazy.Instance);

        Statics.Reset();
        Assert.Equal("(singleton) " + typeof(Lazy).FullName, Lazy.Instance.Owner.Name);
    }

    [Fact]
    public void Actions_come_to_the_main_thread_in_order()
    {
        var done = new List<string>();
        var main = Environment.CurrentManagedThreadId;
        MainThreadDispatcher.Initialize();
        new SceneObject("core").Add<CoreMainThreadDispatcher>();
        var worker = new Thread(() =>
        {
            MainThreadDispatcher.Dispatch(() => done.Add(Environment.CurrentManagedThreadId == main ? "main" : "elsewhere"));
            MainThreadDispatcher.Dispatch([null, () => throw new IOException("as the test asks"), () => MainThreadDispatcher.Dispatch(() => done.Add("next")), null]);
            MainThreadDispatcher.Dispatch((Action?)null);
            MainThreadDispatcher.Dispatch((Action[]?)null);
            MainThreadDispatcher.Dispatch(() => done.Add("last"));
            CoreMainThreadDispatcher.Dispatch(() => done.Add("core"));
        });
        worker.Start();
        worker.Join();
        Assert.Empty(done);
        Frames();
        Assert.Equal(["main", "last", "core"], done);
        Assert.Contains("as the test asks", Assert.Single(console.Reports).Text);
        Frames();
        Assert.Equal("next", done[^1]);
        Frames();
        Assert.Equal(4, done.Count);
    }

    [Fact]
    public void Routines_run_without_an_object_of_their_own()
    {
        var frame = Clock.FrameNumber;
        var called = new Dictionary<string, int>();
        Action Call(string name) => () => called[name] = Clock.FrameNumber - frame;

        RoutineHelper.StopRoutine(null);
        Assert.Null(Search.Named("__routineHandler"));
        Assert.Null(RoutineHelper.StartRoutine(RoutineHelper.WaitThenCallback(0, Call("at once"))));
        RoutineHelper.StartRoutine(RoutineHelper.WaitThenCallback(3, Call("frames")));
        RoutineHelper.StartRoutine(RoutineHelper.WaitThenCallback(3f, Call("seconds")));
        RoutineHelper.StartRoutine(RoutineHelper.WaitEndOfFrameThenCallback(Call("end")));
        RoutineHelper.StopRoutine(RoutineHelper.StartRoutine(RoutineHelper.WaitThenCallback(1, Call("stopped"))));
        var task = new YieldTask();
        RoutineHelper.StartRoutine(Waiting());
        Frames(10);
        task.Status = InstructionStatus.Faulted;
        Seconds(3);
        Assert.Equal(new() { ["at once"] = 0, ["end"] = 1, ["frames"] = 3, ["task"] = 11, ["seconds"] = 180 }, called);

        System.Collections.IEnumerator Waiting()
        {
            yield return task;
            Call("task")();
        }
    }
}
