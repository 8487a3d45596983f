namespace Whale.Tests.Engine;

/// <summary>Routines and delayed calls: when they go on, in which order, and what ends them.</summary>
public class ScheduleTests
{
    readonly List<string> calls = [];

    [Theory]
    [InlineData(0f, 1)]
    [InlineData(0.1f, 6)]
    [InlineData(1f, 60)]
    public void A_wait_takes_exactly_its_frames(float seconds, int frames)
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
    public void Stopping_a_routine_ends_its_own_steps_but_not_a_routine_it_waits_for()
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
    public void The_end_of_a_countdown_can_start_the_next_one_in_the_same_slot()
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
    public void Hiding_ends_routines_and_keeps_delayed_calls()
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
    public void Game_time_stands_still_at_scale_zero_and_real_time_goes_on()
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
