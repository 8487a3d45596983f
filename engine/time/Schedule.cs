namespace Whale.Engine;

/// <summary>Runs coroutines and delayed calls when they are due, in the order in which they were scheduled.</summary>
public sealed class Schedule
{
    /// <summary>
    /// A wait may end this many seconds early, so that rounding errors don't make a wait of 0.1 s last seven frames instead of six.
    /// </summary>
    const double Tolerance = 1e-4;

    readonly World world;
    readonly List<ScheduledCall> waiting = [];
    bool hasFinishedCoroutine;

    internal Schedule(World world) => this.world = world;

    /// <summary>A coroutine that waits, or a delayed call that may repeat.</summary>
    struct ScheduledCall
    {
        public Entity Owner;
        public Coroutine? Coroutine;
        public Action? Call;
        public Wait Wait;
        public int Frame;
        public double Due;
        public float Period;
    }

    internal Coroutine Run(Component owner, IEnumerator<Wait> steps)
    {
        var coroutine = new Coroutine(owner, steps);
        if (owner && owner.Node.IsActiveInTree) Continue(coroutine);
        else
        {
            coroutine.Stop();
            world.Log.Warning($"[{owner.GetType().Name}] A coroutine can't start on a hidden or destroyed node: {owner.Node}");
        }
        return coroutine;
    }

    internal void Call(Entity owner, float seconds, Action call, float period = 0) => waiting.Add(new ScheduledCall
    {
        Owner = owner,
        Call = call,
        Period = period,
        Wait = Wait.Seconds(seconds),
        Frame = world.Time.Frame,
        Due = world.Time.Now + seconds,
    });

    internal void Cancel(Entity owner, Action? call)
    {
        for (var i = 0; i < waiting.Count; i++)
            if (waiting[i].Owner == owner && waiting[i].Call is { } other && (call == null || call == other))
                waiting[i] = default;
    }

    internal bool IsScheduled(Entity owner, Action call) => waiting.Exists(waiting => waiting.Owner == owner && waiting.Call == call);

    internal void StopCoroutines(Component owner)
    {
        for (var i = 0; i < waiting.Count; i++)
            if (waiting[i].Coroutine is { } coroutine && coroutine.Owner == owner)
                coroutine.Stop();
    }

    /// <summary>Cancels everything that a destroyed component has scheduled.</summary>
    internal void RemoveAll(Component owner)
    {
        StopCoroutines(owner);
        Cancel(owner, null);
    }

    /// <summary>Runs everything that is due. Calls that are scheduled during this method run in the next frame at the earliest.</summary>
    internal void RunDue()
    {
        RunDuePass(Wait.Kind.Frame);
        while (hasFinishedCoroutine)
        {
            hasFinishedCoroutine = false;
            RunDuePass(Wait.Kind.Coroutine);
        }
        waiting.RemoveAll(static waiting => !waiting.Owner);
    }

    void RunDuePass(Wait.Kind moment)
    {
        var count = waiting.Count;
        for (var i = 0; i < count; i++)
        {
            var item = waiting[i];
            if (!item.Owner) continue;
            try
            {
                var isOver = item.Coroutine is { IsDone: true };
                if (!isOver && !IsDue(item, moment)) continue;
                waiting[i] = default;
                if (isOver) continue;
                if (item.Coroutine is { } coroutine) Continue(coroutine);
                else RunDue(item);
            }
            catch (Exception error)
            {
                world.Report(item.Owner, error);
                waiting[i] = default;
            }
        }
    }

    void RunDue(ScheduledCall item)
    {
        if (item.Period > 0) waiting.Add(item with { Due = item.Due + item.Period });
        item.Call!();
    }

    void Continue(Coroutine coroutine)
    {
        var continues = false;
        var wait = Wait.NextFrame;
        try
        {
            continues = coroutine.Advance(out wait);
        }
        catch (Exception error)
        {
            world.Report(coroutine.Owner, error);
            coroutine.Stop();
        }
        hasFinishedCoroutine |= !continues;
        if (!continues) return;
        waiting.Add(new ScheduledCall
        {
            Owner = coroutine.Owner,
            Coroutine = coroutine,
            Wait = wait,
            Frame = world.Time.Frame,
            Due = wait.Time + (wait.Until == Wait.Kind.RealSeconds ? world.Time.RealNow : world.Time.Now),
        });
    }

    bool IsDue(in ScheduledCall waiting, Wait.Kind moment) => waiting.Wait.Until switch
    {
        Wait.Kind.Coroutine => ((Coroutine)waiting.Wait.Target!).IsDone,
        _ when moment != Wait.Kind.Frame || waiting.Frame == world.Time.Frame => false,
        Wait.Kind.Seconds => world.Time.Now + Tolerance >= waiting.Due,
        Wait.Kind.RealSeconds => world.Time.RealNow + Tolerance >= waiting.Due,
        Wait.Kind.Condition => !((Func<bool>)waiting.Wait.Target!)(),
        _ => true,
    };
}
