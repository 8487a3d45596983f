namespace Whale.Tests.Engine;

/// <summary>Tests the timing and the order of coroutines and delayed calls, and how they are stopped.</summary>
public class ScheduleTests
{
    readonly List<string> calls = [];

    [Theory]
    [InlineData(0f, 1)]
    [InlineData(0.1f, 6)]
    [InlineData(1f, 60)]
    public void A_wait_lasts_exactly_its_number_of_frames(float seconds, int frames)
    {
        var play = Play.Scene(scene => scene.AddChild("x").Add<Worker>());
        play.Get<Worker>().Start(Steps());
        Assert.Equal(["first"], calls);
        play.Frames(frames - 1);
        Assert.Single(calls);
        play.Frames(1);
        Assert.Equal(2, calls.Count);

        IEnumerator<Wait> Steps()
        {
            calls.Add("first");
            yield return Wait.Seconds(seconds);
            calls.Add("second");
        }
    }

    [Fact]
    public void Stopping_a_coroutine_stops_its_inner_steps_but_not_another_coroutine()
    {
        var play = Play.Scene(scene => scene.AddChild("x").Add<Worker>());
        var worker = play.Get<Worker>();
        var first = worker.Start(Outer(Wait.For(Leg("part"))));
        var other = worker.Start(Leg("own"));
        var second = worker.Start(Outer(other));

        first.Stop();
        second.Stop();
        play.Wait(0.5f);
        Assert.Equal(["own"], calls);

        IEnumerator<Wait> Outer(Wait inner)
        {
            yield return inner;
            calls.Add("outer");
        }

        IEnumerator<Wait> Leg(string name)
        {
            yield return Wait.Seconds(0.1f);
            calls.Add(name);
        }
    }

    [Fact]
    public void A_countdown_can_start_the_next_one_as_it_ends()
    {
        var play = Play.Scene(scene => scene.AddChild("x").Add<Worker>());
        var worker = play.Get<Worker>();
        Coroutine? slot = null;
        slot = worker.Start(Countdown("train", "rest"));
        play.Wait(2.1f);
        Assert.Equal(["train", "rest"], calls);
        Assert.True(slot.IsDone);

        IEnumerator<Wait> Countdown(params string[] names)
        {
            yield return Wait.Seconds(1);
            calls.Add(names[0]);
            slot?.Stop();
            if (names.Length > 1) slot = worker.Start(Countdown(names[1..]));
            yield return Wait.NextFrame;
            calls.Add("never");
        }
    }

    [Fact]
    public void Hiding_a_node_stops_its_coroutines_but_not_its_delayed_calls()
    {
        var play = Play.Scene(scene => scene.AddChild("x").Add<Worker>());
        var worker = play.Get<Worker>();
        worker.Start(Later());
        worker.Call(0.5f, () => calls.Add("call"));
        worker.Node.Hide();
        worker.Node.Show();
        play.Wait(1);
        Assert.Equal(["call"], calls);

        IEnumerator<Wait> Later()
        {
            yield return Wait.Seconds(0.1f);
            calls.Add("routine");
        }
    }

    [Fact]
    public void A_time_scale_of_zero_stops_game_time_but_not_real_time()
    {
        var play = Play.Scene(scene => scene.AddChild("x").Add<Worker>());
        var worker = play.Get<Worker>();
        worker.Start(Two(Wait.Seconds(0.1f), "game"));
        worker.Start(Two(Wait.RealSeconds(0.1f), "real"));
        play.World.Time.Scale = 0;
        play.Wait(1);
        Assert.Equal(["real"], calls);

        IEnumerator<Wait> Two(Wait wait, string name)
        {
            yield return wait;
            calls.Add(name);
        }
    }
}

sealed class Worker : Component
{
    public Coroutine Start(IEnumerator<Wait> steps) => Run(steps);
    public void Call(float seconds, Action call) => After(seconds, call);
}
