namespace Whale.Engine;

/// <summary>Everything that waits: routines and delayed calls, served in the order in which they asked.</summary>
public sealed class Schedule
{
    /// <summary>So that a wait of 0.1 s takes six frames of a sixtieth, not seven.</summary>
    const double Tolerance = 1e-4;

    readonly World world;
    readonly List<Waiting> waiting = [];
    bool hasFinishedRoutine;

    internal Schedule(World world) => this.world = world;

    /// <summary>One thing that waits: a routine, or a call that may repeat.</summary>
    struct Waiting
    {
        public Entity Owner;
        public Routine? Routine;
        public Action? Call;
        public Wait Wait;
        public int Frame;
        public double Due;
        public float Period;
    }

    internal Routine Run(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        if (owner && owner.Node.IsShown) Continue(routine);
        else
        {
            routine.Stop();
            world.Log.Warning($"[{owner.GetType().Name}] A routine can't start on a hidden or destroyed node: {owner.Node}");
        }
        return routine;
    }

    internal void Call(Entity owner, float seconds, Action call, float period = 0) => waiting.Add(new Waiting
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

    internal bool IsWaiting(Entity owner, Action call) => waiting.Exists(one => one.Owner == owner && one.Call == call);

    internal void StopRoutines(Component owner)
    {
        for (var i = 0; i < waiting.Count; i++)
            if (waiting[i].Routine is { } routine && routine.Owner == owner)
                routine.Stop();
    }

    /// <summary>Drops all that a destroyed thing waits for.</summary>
    internal void Forget(Component owner)
    {
        StopRoutines(owner);
        Cancel(owner, null);
    }

    /// <summary>Serves what is due; what asks again meanwhile is served in the next frame.</summary>
    internal void Serve()
    {
        ServePass(Wait.Kind.Frame);
        while (hasFinishedRoutine)
        {
            hasFinishedRoutine = false;
            ServePass(Wait.Kind.Routine);
        }
        waiting.RemoveAll(static one => !one.Owner);
    }

    void ServePass(Wait.Kind moment)
    {
        var count = waiting.Count;
        for (var i = 0; i < count; i++)
        {
            var one = waiting[i];
            if (!one.Owner) continue;
            try
            {
                var isOver = one.Routine is { IsDone: true };
                if (!isOver && !IsDue(one, moment)) continue;
                waiting[i] = default;
                if (isOver) continue;
                if (one.Routine is { } routine) Continue(routine);
                else Serve(one);
            }
            catch (Exception error)
            {
                world.Report(one.Owner, error);
                waiting[i] = default;
            }
        }
    }

    void Serve(Waiting one)
    {
        if (one.Period > 0) waiting.Add(one with { Due = one.Due + one.Period });
        one.Call!();
    }

    void Continue(Routine routine)
    {
        var goesOn = false;
        var wait = Wait.NextFrame;
        try
        {
            goesOn = routine.Advance(out wait);
        }
        catch (Exception error)
        {
            world.Report(routine.Owner, error);
            routine.Stop();
        }
        hasFinishedRoutine |= !goesOn;
        if (!goesOn) return;
        waiting.Add(new Waiting
        {
            Owner = routine.Owner,
            Routine = routine,
            Wait = wait,
            Frame = world.Time.Frame,
            Due = wait.Time + (wait.Until == Wait.Kind.RealSeconds ? world.Time.RealNow : world.Time.Now),
        });
    }

    bool IsDue(in Waiting one, Wait.Kind moment) => one.Wait.Until switch
    {
        Wait.Kind.Routine => ((Routine)one.Wait.What!).IsDone,
        _ when moment != Wait.Kind.Frame || one.Frame == world.Time.Frame => false,
        Wait.Kind.Seconds => world.Time.Now + Tolerance >= one.Due,
        Wait.Kind.RealSeconds => world.Time.RealNow + Tolerance >= one.Due,
        Wait.Kind.Condition => !((Func<bool>)one.Wait.What!)(),
        _ => true,
    };
}
