namespace Whale.Engine;

/// <summary>Runs coroutines and delayed calls when they are due, in the order in which they were scheduled.</summary>
public sealed class Schedule
{
    /// <summary>
    /// A wait may end this many seconds early, so that rounding errors don't make a wait of 0.1 s last seven frames instead of six.
    /// </summary>
    const double Tolerance = 1e-4;

    readonly World world;

    /// <summary>
    /// Everything that waits. A cancelled item is replaced by an empty one, so that it can be cancelled while the list is being iterated.
    /// </summary>
    readonly List<ScheduledItem> items = [];

    /// <summary>Whether a coroutine has ended since the last search for coroutines that wait for it.</summary>
    bool hasFinishedCoroutine;

    internal Schedule(World world) => this.world = world;

    /// <summary>A coroutine that waits, or a method to call later.</summary>
    struct ScheduledItem
    {
        public Entity Owner;
        public Coroutine? Coroutine;
        public Action? Method;
        public Wait Wait;

        /// <summary>Number of the frame in which the item was scheduled. It is due in the next frame at the earliest.</summary>
        public int ScheduledFrame;

        /// <summary>Time at which a wait for a number of seconds ends.</summary>
        public double DueTime;

        /// <summary>Seconds between two calls of the method, or 0 if it is called only once.</summary>
        public float Period;
    }

    // ---- Delayed calls ----

    /// <param name="period">Seconds between two calls. By default, the method is called only once.</param>
    internal void Call(Entity owner, float seconds, Action method, float period = 0) => items.Add(new ScheduledItem
    {
        Owner = owner,
        Method = method,
        Period = period,
        Wait = Wait.Seconds(seconds),
        ScheduledFrame = world.Time.Frame,
        DueTime = world.Time.Now + seconds,
    });

    internal bool IsScheduled(Entity owner, Action method) => items.Exists(item => item.Owner == owner && item.Method == method);

    /// <summary>Cancels all pending calls of a method.</summary>
    internal void Cancel(Entity owner, Action method)
    {
        for (var i = 0; i < items.Count; i++)
            if (items[i].Owner == owner && items[i].Method == method) items[i] = default;
    }

    /// <summary>Cancels all pending calls of an owner's methods.</summary>
    internal void CancelCalls(Entity owner)
    {
        for (var i = 0; i < items.Count; i++)
            if (items[i].Owner == owner && items[i].Method != null) items[i] = default;
    }

    // ---- Coroutines ----

    internal Coroutine Run(Component owner, IEnumerator<Wait> steps)
    {
        var coroutine = new Coroutine(owner, steps);
        if (owner && owner.Node.IsActiveInTree)
        {
            Continue(coroutine);
            return coroutine;
        }
        coroutine.Stop();
        world.Log.Warning($"[{owner.GetType().Name}] A coroutine can't start on a hidden or destroyed node: {owner.Node}");
        return coroutine;
    }

    internal void StopCoroutines(Component owner)
    {
        foreach (var item in items)
            if (item.Coroutine != null && item.Coroutine.Owner == owner) item.Coroutine.Stop();
    }

    /// <summary>Runs a coroutine up to its next wait, and schedules the rest.</summary>
    void Continue(Coroutine coroutine)
    {
        Wait? nextWait = null;
        try
        {
            nextWait = coroutine.Advance();
        }
        catch (Exception error)
        {
            world.Log.Error(coroutine.Owner, error);
            coroutine.Stop();
        }
        if (nextWait is not { } wait)
        {
            hasFinishedCoroutine = true;
            return;
        }

        var now = wait.Kind == Wait.WaitKind.RealSeconds ? world.Time.RealNow : world.Time.Now;
        items.Add(new ScheduledItem
        {
            Owner = coroutine.Owner,
            Coroutine = coroutine,
            Wait = wait,
            ScheduledFrame = world.Time.Frame,
            DueTime = wait.Duration + now,
        });
    }

    /// <summary>Cancels the coroutines and the delayed calls of a destroyed component.</summary>
    internal void CancelEverything(Component owner)
    {
        StopCoroutines(owner);
        CancelCalls(owner);
    }

    // ---- One frame ----

    /// <summary>Runs everything that is due. Calls that are scheduled during this method run in the next frame at the earliest.</summary>
    internal void RunDue()
    {
        RunItems(onlyWaitingForCoroutine: false);
        // A coroutine continues in the same frame in which the one that it waits for has finished.
        while (hasFinishedCoroutine)
        {
            hasFinishedCoroutine = false;
            RunItems(onlyWaitingForCoroutine: true);
        }
        items.RemoveAll(static item => !item.Owner);
    }

    /// <param name="onlyWaitingForCoroutine">Whether to run only items that wait for another coroutine.</param>
    void RunItems(bool onlyWaitingForCoroutine)
    {
        // Items that are added during the loop have to wait.
        var count = items.Count;
        for (var i = 0; i < count; i++)
        {
            var item = items[i];
            if (!item.Owner) continue;
            try
            {
                var wasStoppedWhileWaiting = item.Coroutine is { IsDone: true };
                if (wasStoppedWhileWaiting)
                {
                    items[i] = default;
                    continue;
                }
                var isSkipped = onlyWaitingForCoroutine && item.Wait.Kind != Wait.WaitKind.Coroutine;
                if (isSkipped || !IsDue(item)) continue;
                items[i] = default;
                RunItem(item);
            }
            catch (Exception error)
            {
                world.Log.Error(item.Owner, error);
                items[i] = default;
                if (item.Coroutine == null) continue;
                // The condition of a Wait.While has failed, because Continue() catches all errors of the coroutine itself. The coroutine ends,
                // so that others don't wait for it forever.
                item.Coroutine.Stop();
                hasFinishedCoroutine = true;
            }
        }
    }

    void RunItem(ScheduledItem item)
    {
        if (item.Coroutine != null)
        {
            Continue(item.Coroutine);
            return;
        }
        // Schedules the next call first, so that the method can cancel it.
        if (item.Period > 0) items.Add(item with { ScheduledFrame = world.Time.Frame, DueTime = item.DueTime + item.Period });
        item.Method!();
    }

    bool IsDue(in ScheduledItem item)
    {
        if (item.Wait.Kind == Wait.WaitKind.Coroutine) return item.Wait.Coroutine!.IsDone;
        if (item.ScheduledFrame == world.Time.Frame) return false;
        return item.Wait.Kind switch
        {
            Wait.WaitKind.Seconds => world.Time.Now + Tolerance >= item.DueTime,
            Wait.WaitKind.RealSeconds => world.Time.RealNow + Tolerance >= item.DueTime,
            Wait.WaitKind.While => !item.Wait.IsConditionTrue,
            _ => true,
        };
    }
}
