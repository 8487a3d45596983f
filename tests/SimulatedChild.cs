namespace Whale.Tests;

/// <summary>Plays like a child who is new to a game.</summary>
/// <param name="delay">Reaction time in seconds.</param>
/// <param name="errors">Fraction of the actions that come late, miss or don't happen.</param>
sealed class SimulatedChild(Play play, int seed = 1, float delay = SimulatedChild.Delay, float errors = 0)
{
    public const float Delay = 0.7f, GoodDelay = 0.3f;

    const float TapTime = 0.1f;
    const float DragTime = 0.5f;
    const float HoldTime = 0.5f;
    const float Aside = 120;
    const float BlindPause = 0.3f;
    const float HammerTime = 0.06f;
    const int LooksPerSecond = 10;

    /// <summary>Creates a simulated child who is as slow and makes as many mistakes as the youngest real ones.</summary>
    public static SimulatedChild Slow(Play play, int seed = 1) => new(play, seed, delay: 1.2f, errors: 0.2f);

    /// <summary>Reaction time of the simulated child, in seconds.</summary>
    public float Reaction => delay;

    /// <summary>Whether a tap, a drag or a key press is still in progress.</summary>
    public bool IsBusy => Now < busyFinger || busyKeys.Values.Any(end => Now < end);

    readonly World world = play.World;
    readonly Dice dice = new(seed);
    readonly PriorityQueue<Action<Input>, (double Time, int Number)> coming = new();
    readonly HashSet<Key> wanted = [];
    readonly HashSet<Key> held = [];
    readonly Dictionary<Key, double> busyKeys = [];
    double busyFinger;
    Entity? tapped;
    Vector2? lead;
    bool isLeading;
    (float Wait, Vector2 Slip)? hold;
    double holdEnd;
    Vector2 slip;
    double slipEnd;
    int number;

    double Now => world.Time.RealNow;

    /// <summary>
    /// Plays for this many seconds or until a condition is true, then releases all keys and lifts the finger. Returns the seconds played.
    /// </summary>
    public float Play(float seconds, Action want, Func<bool>? until = null)
    {
        var begin = Now;
        var framesPerLook = play.UpdateRate / LooksPerSecond;
        for (var frame = 0; Now - begin < seconds && until?.Invoke() != true; frame++)
        {
            if (frame % framesPerLook == 0) Look(want);
            while (coming.TryPeek(out var act, out var due) && due.Time <= Now)
            {
                coming.Dequeue();
                act(world.Input);
            }
            play.Frames(1);
        }
        var took = Now - begin;
        LiftFinger();
        return (float)took;
    }

    /// <summary>Taps an object, and keeps the finger on it for <paramref name="seconds"/>. Does nothing if the object is null.</summary>
    public void Tap(Entity? entity, float seconds = TapTime)
    {
        if (entity) Tap(Aim(entity), seconds);
    }

    /// <summary>Taps one object per call. To tap each object, repeat the call with the remaining objects.</summary>
    public void TapNext<T>(IEnumerable<T> items) where T : Entity
    {
        if (Now < busyFinger) return;
        // Skips the last tapped object, because the effect of the tap may not be visible yet.
        var next = items.FirstOrDefault(item => item != tapped);
        Tap(next);
        tapped = next;
    }

    /// <summary>Taps a position on the screen, such as the one that an object is about to reach.</summary>
    public void Tap(Vector2 position, float seconds = TapTime)
    {
        if (Now < busyFinger) return;
        if (Try() is { } act) Touch(position + act.Slip, act.Wait, seconds);
        else busyFinger = Now + delay + TapTime;
    }

    public void Tap(Key key, float seconds = TapTime)
    {
        if (Now < busyKeys.GetValueOrDefault(key)) return;
        busyKeys[key] = Now + delay + TapTime;
        if (Try() is not { } act || act.Slip != default) return;
        After(act.Wait, input => input.Press(key));
        After(act.Wait + seconds, input => input.Release(key));
        busyKeys[key] = Now + act.Wait + seconds;
    }

    /// <summary>Taps at random positions.</summary>
    public void TapBlindly()
    {
        if (Now < busyFinger) return;
        Touch(new(dice.Range(0, Screen.Size.X), dice.Range(0, Screen.Size.Y)), 0, TapTime);
        busyFinger = Now + BlindPause;
    }

    /// <summary>Taps the same position four to seven times per second, without looking.</summary>
    public void Hammer(Vector2 position)
    {
        if (Now < busyFinger) return;
        Touch(position, 0, HammerTime);
        busyFinger = Now + dice.Range(1 / 7f, 1 / 4f);
    }

    public void Hammer(Entity entity) => Hammer(world.Pointer.ScreenPositionOf(NodeOf(entity)));

    public void Hammer(Key key)
    {
        if (Now < busyKeys.GetValueOrDefault(key)) return;
        After(0, input => input.Press(key));
        After(HammerTime, input => input.Release(key));
        busyKeys[key] = Now + dice.Range(1 / 7f, 1 / 4f);
    }

    /// <summary>Drags one object onto another.</summary>
    /// <param name="search">Extra time to look for the two objects before the drag, in multiples of the reaction time.</param>
    public void Drag(Entity entity, Entity goal, float search = 0) => Draw([Aim(entity), Aim(goal)], search);

    /// <summary>Drags along a path of screen positions. See <see cref="Drag"/>.</summary>
    public void Draw(IReadOnlyList<Vector2> path, float search = 0)
    {
        if (Now < busyFinger) return;
        busyFinger = Now + delay * (1 + search) + TapTime;
        if (Try() is not { } act) return;
        var moment = act.Wait + delay * search;
        After(moment, input => input.MovePointer(path[0] + act.Slip));
        After(moment, input => input.Press());
        for (var i = 1; i < path.Count; i++)
        {
            for (var fraction = 0.1f; fraction < 1.05f; fraction += 0.1f)
            {
                var position = Vector2.Lerp(path[i - 1], path[i], fraction) + act.Slip;
                After(moment + DragTime * fraction, input => input.MovePointer(position));
            }
            moment += DragTime;
        }
        busyFinger = Now + moment + TapTime;
        After(moment + TapTime, input => input.Release());
    }

    /// <summary>Holds a key for a tenth of a second. To hold the key longer, repeat this call ten times per second.</summary>
    public void Hold(Key key) => wanted.Add(key);

    /// <summary>
    /// Keeps a finger on an object for a tenth of a second, even if the object moves. To keep the finger there longer, repeat this call ten
    /// times per second.
    /// </summary>
    public void Hold(Entity entity) => lead = Aim(entity);

    public void Hold(Vector2 position) => lead = position;

    void Look(Action want)
    {
        wanted.Clear();
        lead = null;
        want();
        if (Now >= holdEnd) (hold, holdEnd) = (Try(), Now + HoldTime);
        if (hold is not { } act || act.Wait > delay) return;
        foreach (var key in wanted)
            if (held.Add(key)) After(delay, input => input.Press(key));
        foreach (var key in held.Except(wanted).ToArray())
        {
            held.Remove(key);
            After(delay, input => input.Release(key));
        }
        if (lead is { } position) After(delay, input => input.MovePointer(position + act.Slip));
        if (isLeading == lead.HasValue) return;
        isLeading = !isLeading;
        After(delay, isLeading ? input => input.Press() : input => input.Release());
    }

    void Touch(Vector2 position, float wait, float seconds)
    {
        After(wait, input => input.MovePointer(position));
        After(wait, input => input.Press());
        After(wait + seconds, input => input.Release());
        busyFinger = Now + wait + seconds;
    }

    /// <summary>
    /// Returns the delay and the aiming error of the next action, or null if the simulated child skips the action by mistake.
    /// </summary>
    (float Wait, Vector2 Slip)? Try() => errors == 0 || !dice.Chance(errors) ? (delay, default) : dice.Range(0, 3) switch
    {
        0 => (delay * 1.5f, default),
        1 => (delay, Angles.Direction(dice.Range(0f, 360f)) * Aside),
        _ => null,
    };

    static Node NodeOf(Entity entity) => entity as Node ?? ((Component)entity).Node;

    void After(float seconds, Action<Input> act) => coming.Enqueue(act, (Now + seconds, number++));

    void LiftFinger()
    {
        coming.Clear();
        foreach (var key in Enum.GetValues<Key>())
            if (world.Input.IsHeld(key)) world.Input.Release(key);
        if (world.Input.IsPointerDown) world.Input.Release();
        held.Clear();
        busyKeys.Clear();
        (isLeading, busyFinger, holdEnd) = (false, 0, 0);
        play.Frames(1);
    }

    /// <summary>Returns a point near the centre of an object. The offset stays the same for half a second.</summary>
    Vector2 Aim(Entity entity)
    {
        if (Now >= slipEnd)
        {
            var angle = dice.Range(0, MathF.Tau);
            slip = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * MathF.Sqrt(dice.Range(0f, 1f)) / 3;
            slipEnd = Now + 0.5;
        }
        var node = NodeOf(entity);
        return world.Pointer.ScreenPositionOf(node) + slip * SizeOf(node);
    }

    /// <summary>
    /// Returns a node's size on the screen, based on the first of these that the node has: a UI box, a collider, a picture.
    /// </summary>
    Vector2 SizeOf(Node node)
    {
        if (node.Get<Box>() is { } box) return Vector2.Abs(box.LocalToScreen(box.Corner + box.Size) - box.LocalToScreen(box.Corner));
        var (min, max) = node.GetInChildren<Collider>() is { } collider ? (collider.Bounds.Min, collider.Bounds.Max)
            : node.GetInChildren<Drawable>() is { } seen ? (seen.Node.Position - new Vector3(seen.Size / 2, 0), seen.Node.Position + new Vector3(seen.Size / 2, 0))
            : default;
        if (node.GetInParents<Canvas>()) return (max - min).XY();
        return Vector2.Abs(world.Pointer.WorldToScreen(max) - world.Pointer.WorldToScreen(min));
    }
}
