namespace Whale.Tests.Engine;

/// <summary>Tests the timing and the order of coroutines and delayed calls, and how they are stopped.</summary>
public class ScheduleTests
{
    readonly List<string> calls = [];
    readonly Play play = Play.Scene(scene => scene.AddChild("worker").Add<Worker>());

    Worker Worker => play.Get<Worker>();

    [Theory]
    [InlineData(0f, 1)]
    [InlineData(0.1f, 6)]
    [InlineData(1f, 60)]
    public void A_wait_lasts_exactly_its_number_of_frames(float seconds, int frames)
    {
        Worker.Start(Steps());
        Assert.Equal(["before"], calls);

        play.Frames(frames - 1);
        Assert.Equal(["before"], calls);

        play.Frames(1);
        Assert.Equal(["before", "after"], calls);

        IEnumerator<Wait> Steps()
        {
            calls.Add("before");
            yield return Wait.Seconds(seconds);
            calls.Add("after");
        }
    }

    [Fact]
    public void Stopping_a_coroutine_also_stops_its_inner_steps()
    {
        var innerSteps = CallAfter(Wait.Seconds(0.1f), "inner steps");
        var coroutine = Worker.Start(CallAfter(Wait.For(innerSteps), "coroutine"));
        coroutine.Stop();
        play.Wait(0.5f);
        Assert.Empty(calls);
    }

    [Fact]
    public void Stopping_a_coroutine_doesnt_stop_another_one_for_which_it_waits()
    {
        var otherCoroutine = Worker.Start(CallAfter(Wait.Seconds(0.1f), "other coroutine"));
        var waitingCoroutine = Worker.Start(CallAfter(otherCoroutine, "waiting coroutine"));
        waitingCoroutine.Stop();
        play.Wait(0.5f);
        Assert.Equal(["other coroutine"], calls);
    }

    [Fact]
    public void A_coroutine_ends_if_its_condition_throws_an_exception()
    {
        var failingWait = Wait.While(() => throw new InvalidOperationException("The condition failed."));
        var failingCoroutine = Worker.Start(CallAfter(failingWait, "failing coroutine"));
        Worker.Start(CallAfter(failingCoroutine, "next coroutine"));
        Assert.Throws<LoggedError>(() => play.Frames(1));
        // The next coroutine was waiting for the end of the failing one.
        Assert.Equal(["next coroutine"], calls);
    }

    [Fact]
    public void A_countdown_can_start_the_next_one_as_it_ends()
    {
        Coroutine current = null!;
        current = Worker.Start(Countdown("train", "rest"));
        play.Wait(2.1f);
        Assert.Equal(["train", "rest"], calls);
        Assert.True(current.IsDone);

        IEnumerator<Wait> Countdown(params string[] names)
        {
            yield return Wait.Seconds(1);
            calls.Add(names[0]);
            current.Stop(); // stops this countdown itself
            var hasNext = names.Length > 1;
            if (hasNext) current = Worker.Start(Countdown(names[1..]));
            yield return Wait.NextFrame;
            calls.Add("continued although it was stopped");
        }
    }

    [Fact]
    public void Hiding_a_node_stops_its_coroutines_but_not_its_delayed_calls()
    {
        Worker.Start(CallAfter(Wait.Seconds(0.1f), "coroutine"));
        Worker.Call(0.5f, () => calls.Add("delayed call"));

        Worker.Node.Hide();
        Worker.Node.Show();
        play.Wait(1);

        Assert.Equal(["delayed call"], calls);
    }

    [Fact]
    public void A_time_scale_of_zero_stops_game_time_but_not_real_time()
    {
        Worker.Start(CallAfter(Wait.Seconds(0.1f), "game time"));
        Worker.Start(CallAfter(Wait.RealSeconds(0.1f), "real time"));
        play.World.Time.Scale = 0;
        play.Wait(1);
        Assert.Equal(["real time"], calls);
    }

    /// <summary>Steps of a coroutine that waits, and then adds its name to <see cref="calls"/>.</summary>
    IEnumerator<Wait> CallAfter(Wait wait, string name)
    {
        yield return wait;
        calls.Add(name);
    }
}

sealed class Worker : Component
{
    public Coroutine Start(IEnumerator<Wait> steps) => Run(steps);
    public void Call(float seconds, Action method) => After(seconds, method);
}
