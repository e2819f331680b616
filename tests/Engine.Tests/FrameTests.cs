namespace Pexil.Engine.Tests;

public class FrameTests : GameTest
{
    private static readonly List<string> Log = [];

    public FrameTests() => Log.Clear();

    private static string Taken => Log.TakeAll();

    public class Noter : Component
    {
        public bool Fails;
        protected override void Wake() => Log.Add($"{Name}.wake");
        protected override void Enabled() => Log.Add($"{Name}.on");
        protected override void FirstFrame() => Log.Add($"{Name}.first");
        protected override void Early() => Log.Add($"{Name}.early");
        protected override void Frame()
        {
            Log.Add($"{Name}.frame");
            if (Fails) throw new InvalidOperationException("as the test asks");
        }

        protected override void Late() => Log.Add($"{Name}.late");
        protected override void Disabled() => Log.Add($"{Name}.off");
        protected override void Destroyed() => Log.Add($"{Name}.gone");
    }

    [Fact]
    public void A_component_lives_through_its_hooks_in_order()
    {
        var a = new SceneObject("a").Add<Noter>();
        Assert.Equal("a.wake a.on", Taken);
        Frames();
        Assert.Equal("a.first a.early a.frame a.late", Taken);
        a.Fails = true;
        var b = new SceneObject("b") { IsOn = false }.Add<Noter>();
        Frames();
        Assert.Equal("a.early a.frame a.late", Taken);
        b.Owner.IsOn = true;
        Frames();
        Assert.Equal("b.wake b.on b.first a.early b.early a.frame b.frame a.late b.late", Taken);
        a.IsEnabled = false;
        a.Owner.IsOn = false;
        b.Owner.Destroy();
        Assert.False(b.IsLive());
        Assert.Equal("a.off", Taken);
        Frames();
        Assert.Equal("b.off b.gone", Taken);
    }

    [Fact]
    public void An_object_destroyed_before_its_first_frame_never_has_one()
    {
        new SceneObject("a").Add<Noter>().Owner.Destroy();
        var asleep = new SceneObject("b") { IsOn = false };
        asleep.Add<Noter>();
        asleep.Destroy();
        Log.Clear();
        Frames(2);
        Assert.Equal("a.off a.gone", Taken);
    }

    [Fact]
    public void Waits_end_in_their_place_of_the_frame_in_the_order_they_began()
    {
        async Task Walk()
        {
            Log.Add("start");
            await Wait.EndOfFrame();
            Log.Add("end");
            await Wait.NextFrame();
            Log.Add("next");
            await Wait.Seconds(0.05);
            Log.Add("seconds");
        }

        var a = new SceneObject("a").Add<Noter>();
        Frames();
        Log.Clear();
        var walk = Walk();
        Frames(2);
        Assert.Equal("start a.early a.frame a.late end a.early a.frame next a.late", Taken);
        a.Owner.Destroy();
        Frames(2);
        Assert.False(walk.IsCompleted);
        Frames();
        Assert.True(walk.IsCompletedSuccessfully);

        var order = new List<int>();
        async Task Count(int i)
        {
            await Wait.NextFrame();
            order.Add(i);
            await Wait.NextFrame();
            order.Add(i);
        }

        for (var i = 0; i < 3; i++) Count(i).Forget();
        Frames(2);
        Assert.Equal([0, 1, 2, 0, 1, 2], order);
        Clock.Scale = 0;
        var real = Wait.RealSeconds(0.05);
        Frames(4);
        Assert.True(real.IsCompleted);
    }

    [Fact]
    public void Cancelling_does_nothing_until_the_wait_would_resume()
    {
        var stop = new CancellationTokenSource();
        var ended = false;
        async Task Run()
        {
            try
            {
                await Wait.Until(() => false, stop.Token);
            }
            finally
            {
                ended = true;
            }
        }

        var run = Run();
        Frames();
        stop.Cancel();
        Assert.False(ended);
        Frames();
        Assert.True(ended && run.IsCanceled);
        Assert.True(Wait.NextFrame(stop.Token).IsCanceled);
    }

    [Fact]
    public void A_routine_starts_at_once_and_ends_with_its_object_switched_off()
    {
        var steps = 0;
        System.Collections.IEnumerator Steps(int count)
        {
            for (var i = 0; i < count; i++)
            {
                steps++;
                yield return null;
            }
        }

        var host = new SceneObject("host").Add<Noter>();
        Assert.Null(host.StartRoutine(Steps(0)));
        var routine = host.StartRoutine(Steps(100));
        Assert.Equal(1, steps);
        Frames(3);
        Assert.Equal(4, steps);
        host.Owner.IsOn = false;
        host.Owner.IsOn = true;
        Frames(3);
        Assert.Equal(4, steps);
        Assert.False(routine!.IsRunning);
    }

    [Fact]
    public void Workers_come_back_to_the_main_thread()
    {
        var home = Environment.CurrentManagedThreadId;
        async Task<int> Work()
        {
            await Task.Run(() => Thread.Sleep(5));
            return Environment.CurrentManagedThreadId;
        }

        var work = Work();
        WaitFor(() => work.IsCompleted);
        Assert.Equal(home, work.Result);
    }

    public class Asker : Component
    {
        public int Asked, Answered;

        protected override void FirstFrame()
        {
            Asked = Clock.FrameNumber;
            Task.Run(() => MainThread.Post(() => Answered = Clock.FrameNumber)).Wait();
        }
    }

    [Fact]
    public void A_fast_worker_is_heard_a_frame_later()
    {
        var asker = new SceneObject("asker").Add<Asker>();
        Frames(3);
        Assert.Equal(asker.Asked + 1, asker.Answered);
    }

    [Fact]
    public void Closing_the_game_saves_whatever_fails_on_the_way()
    {
        Prefs.Set("stars", 3);
        Scenes.SceneUnloaded += _ => throw new InvalidOperationException("as the test asks");
        Stage.Quit();
        Statics.Reset();
        Assert.Equal(3, Prefs.Get("stars", 0));
    }
}
