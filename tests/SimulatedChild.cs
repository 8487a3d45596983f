namespace Whale.Tests;

/// <summary>Plays like a child who is new to a game.</summary>
/// <param name="delay">Reaction time in seconds.</param>
/// <param name="errors">Fraction of the actions that come late, miss or don't happen.</param>
sealed class SimulatedChild(Play play, int seed = 1, float delay = SimulatedChild.Delay, float errors = 0)
{
    /// <summary>Usual reaction time, in seconds.</summary>
    public const float Delay = 0.7f;

    /// <summary>Reaction time of a very good player, in seconds.</summary>
    public const float GoodDelay = 0.3f;

    /// <summary>Seconds for which a tap touches the display.</summary>
    public const float TapTime = 0.1f;

    /// <summary>Seconds for each section of a drag.</summary>
    const float DragTime = 0.5f;

    /// <summary>Seconds between the two taps of a child who <see cref="TapsTwice"/>.</summary>
    const float DoubleTapPause = 0.15f;

    /// <summary>Seconds from the end of one action of an impatient child to the beginning of the next.</summary>
    const float ImpatientPause = 0.3f;

    /// <summary>Number of movements in each section of a drag.</summary>
    const int StepsPerSection = 10;

    /// <summary>While the child holds a key or a finger down, this many seconds pass from one possible mistake to the next.</summary>
    const float SecondsBetweenHoldMistakes = 0.5f;

    /// <summary>Distance by which a tap misses its target, in screen points.</summary>
    const float MissDistance = 120;

    /// <summary>An action that comes late takes this many times the usual reaction time.</summary>
    const float LateFactor = 1.5f;

    const float SecondsBetweenBlindTaps = 0.3f;

    /// <summary>Seconds for which each of many quick taps touches the display.</summary>
    const float HammerTime = 0.06f;

    const int LooksPerSecond = 10;

    /// <summary>For this many seconds, the child aims at the same point of an object.</summary>
    const float SecondsBetweenAims = 0.5f;

    /// <summary>An action that the child has decided on.</summary>
    /// <param name="Wait">Seconds until the child acts.</param>
    /// <param name="Slip">Offset by which the finger misses its target, in screen points.</param>
    readonly record struct Attempt(float Wait, Vector2 Slip);

    /// <summary>Creates a simulated child who is as slow and makes as many mistakes as the youngest real ones.</summary>
    public static SimulatedChild Slow(Play play, int seed = 1) => new(play, seed, delay: 1.2f, errors: 0.2f);

    /// <summary>Reaction time of the simulated child, in seconds.</summary>
    public float Reaction => delay;

    /// <summary>Whether a tap, a drag or a key press is still in progress.</summary>
    public bool IsBusy => Now < fingerFreeTime || keyFreeTimes.Values.Any(time => Now < time);

    /// <summary>Shortest time for which a tap or a key press lasts, in seconds.</summary>
    public float MinTapTime { get; init; } = TapTime;

    /// <summary>Whether the child taps each object and key twice, as many children do on a computer.</summary>
    public bool TapsTwice { get; init; }

    /// <summary>
    /// Whether the child acts again before they can see the effect of an action. So they repeat a tap until they see one, and the last of
    /// these taps comes too late.
    /// </summary>
    public bool IsImpatient { get; init; }

    /// <summary>
    /// Seconds from the end of an action to the next decision. They are negative for an impatient child, who decides during the action.
    /// </summary>
    float PauseAfterAction => IsImpatient ? ImpatientPause - delay : 0;

    readonly World world = play.World;
    readonly Dice dice = new(seed);

    /// <summary>The movements that the child has decided on. Those for the same time happen in the order of their numbers.</summary>
    readonly PriorityQueue<Action<Input>, (double Time, int Number)> plannedMovements = new();
    int movementCount;

    // Times at which the finger and each key are free for the next action.
    double fingerFreeTime;
    readonly Dictionary<Key, double> keyFreeTimes = [];

    /// <summary>Keys that the child wants to hold now.</summary>
    readonly HashSet<Key> wantedKeys = [];
    readonly HashSet<Key> heldKeys = [];

    /// <summary>Position at which the child wants to hold the finger now, or null.</summary>
    Vector2? wantedFingerPosition;
    bool isFingerHeld;

    /// <summary>
    /// The latest attempt to hold the right keys and the right position. A new one begins every half second. Null if the child forgets to
    /// change anything.
    /// </summary>
    Attempt? holdAttempt;
    double nextHoldMistakeTime;

    /// <summary>Offset from the centre of an object to the point at which the child aims, as a fraction of the object's size.</summary>
    Vector2 aimOffset;
    double nextAimTime;

    Entity? lastTapped;

    double Now => world.Time.RealNow;

    /// <summary>
    /// Plays for this many seconds or until a condition is true, then releases all keys and lifts the finger. Returns the seconds played.
    /// </summary>
    /// <param name="decide">Decides what the child does, by calling methods such as <see cref="Tap(Entity?, float)"/>.</param>
    public float Play(float seconds, Action decide, Func<bool>? until = null)
    {
        var start = Now;
        var framesPerLook = play.UpdateRate / LooksPerSecond;
        for (var frame = 0; Now - start < seconds; frame++)
        {
            if (until != null && until()) break;
            if (frame % framesPerLook == 0) Look(decide);
            MakeDueMovements();
            play.Frames(1);
        }
        var playedSeconds = Now - start;
        ReleaseAll();
        return (float)playedSeconds;
    }

    void MakeDueMovements()
    {
        while (plannedMovements.TryPeek(out var movement, out var due) && due.Time <= Now)
        {
            plannedMovements.Dequeue();
            movement(world.Input);
        }
    }

    /// <summary>Taps an object, and keeps the finger on it for <paramref name="seconds"/>. Does nothing if the object is null.</summary>
    public void Tap(Entity? entity, float seconds = TapTime)
    {
        if (entity) Tap(Aim(entity), seconds);
    }

    /// <summary>Taps one object per call. To tap each object, repeat the call with the remaining objects.</summary>
    public void TapNext<T>(IEnumerable<T> items) where T : Entity
    {
        if (Now < fingerFreeTime) return;
        // Skips the last tapped object, because the effect of the tap may not be visible yet.
        var next = items.FirstOrDefault(item => item != lastTapped);
        Tap(next);
        lastTapped = next;
    }

    /// <summary>Taps a position on the screen, such as the one that an object is about to reach.</summary>
    public void Tap(Vector2 position, float seconds = TapTime)
    {
        if (Now < fingerFreeTime) return;
        if (TryAction() is { } attempt)
        {
            Touch(position + attempt.Slip, attempt.Wait, seconds);
        }
        else
        {
            // The child has skipped the tap by mistake. The next one comes no sooner than after a real tap.
            fingerFreeTime = Now + delay + TapTime;
        }
    }

    public void Tap(Key key, float seconds = TapTime)
    {
        if (Now < keyFreeTimes.GetValueOrDefault(key)) return;
        if (TryAction() is { } attempt && attempt.Slip == Vector2.Zero)
        {
            var secondsUntilRelease = PressAndRelease(input => input.Press(key), input => input.Release(key), attempt.Wait, seconds);
            keyFreeTimes[key] = Now + secondsUntilRelease + PauseAfterAction;
        }
        else
        {
            // The child has skipped the key by mistake, or pressed beside it.
            keyFreeTimes[key] = Now + delay + TapTime;
        }
    }

    /// <summary>Taps at random positions.</summary>
    public void TapBlindly()
    {
        if (Now < fingerFreeTime) return;
        var position = new Vector2(dice.Range(0, Screen.Size.X), dice.Range(0, Screen.Size.Y));
        Touch(position, wait: 0, TapTime);
        fingerFreeTime = Now + SecondsBetweenBlindTaps;
    }

    /// <summary>Taps the same position four to seven times per second, without looking.</summary>
    public void Hammer(Vector2 position)
    {
        if (Now < fingerFreeTime) return;
        Touch(position, wait: 0, HammerTime);
        fingerFreeTime = Now + SecondsUntilNextHammerTap();
    }

    public void Hammer(Entity entity) => Hammer(world.Viewport.ScreenPositionOf(NodeOf(entity)));

    public void Hammer(Key key)
    {
        if (Now < keyFreeTimes.GetValueOrDefault(key)) return;
        After(0, input => input.Press(key));
        After(HammerTime, input => input.Release(key));
        keyFreeTimes[key] = Now + SecondsUntilNextHammerTap();
    }

    float SecondsUntilNextHammerTap() => dice.Range(1 / 7f, 1 / 4f);

    /// <summary>Drags one object onto another.</summary>
    /// <param name="reactionTimesToSearch">Extra time to find the two objects before the drag, as a multiple of the reaction time.</param>
    public void Drag(Entity entity, Entity goal, float reactionTimesToSearch = 0) => Draw([Aim(entity), Aim(goal)], reactionTimesToSearch);

    /// <summary>Drags along a path of screen positions. See <see cref="Drag"/>.</summary>
    public void Draw(IReadOnlyList<Vector2> path, float reactionTimesToSearch = 0)
    {
        if (Now < fingerFreeTime) return;
        if (TryAction() is not { } attempt)
        {
            // The child has skipped the drag by mistake.
            fingerFreeTime = Now + delay * (1 + reactionTimesToSearch) + TapTime;
            return;
        }

        var secondsUntilSection = attempt.Wait + delay * reactionTimesToSearch;
        After(secondsUntilSection, input => input.MoveMouse(path[0] + attempt.Slip));
        After(secondsUntilSection, input => input.PressMouse());
        for (var i = 1; i < path.Count; i++)
        {
            var from = path[i - 1];
            var to = path[i];
            for (var step = 1; step <= StepsPerSection; step++)
            {
                var fraction = step / (float)StepsPerSection;
                var position = Vector2.Lerp(from, to, fraction) + attempt.Slip;
                After(secondsUntilSection + DragTime * fraction, input => input.MoveMouse(position));
            }
            secondsUntilSection += DragTime;
        }
        After(secondsUntilSection + TapTime, input => input.ReleaseMouse());
        fingerFreeTime = Now + secondsUntilSection + TapTime + PauseAfterAction;
    }

    /// <summary>Holds a key for a tenth of a second. To hold the key longer, repeat this call ten times per second.</summary>
    public void Hold(Key key) => wantedKeys.Add(key);

    /// <summary>
    /// Keeps a finger on an object for a tenth of a second, even if the object moves. To keep the finger there longer, repeat this call ten
    /// times per second.
    /// </summary>
    public void Hold(Entity entity) => wantedFingerPosition = Aim(entity);

    public void Hold(Vector2 position) => wantedFingerPosition = position;

    /// <summary>Lets the child look at the screen and decide what to do.</summary>
    void Look(Action decide)
    {
        wantedKeys.Clear();
        wantedFingerPosition = null;
        decide(); // calls Hold for the keys and the position that the child wants to hold

        if (Now >= nextHoldMistakeTime)
        {
            holdAttempt = TryAction();
            nextHoldMistakeTime = Now + SecondsBetweenHoldMistakes;
        }
        // A child who forgets to change anything, or is late, holds the same keys and the same position until the next attempt.
        if (holdAttempt is not { } attempt) return;
        var isLate = attempt.Wait > delay;
        if (isLate) return;

        UpdateHeldKeys();
        UpdateHeldFinger(attempt.Slip);
    }

    void UpdateHeldKeys()
    {
        foreach (var key in wantedKeys)
        {
            if (heldKeys.Add(key)) After(delay, input => input.Press(key));
        }
        foreach (var key in heldKeys.Except(wantedKeys).ToArray())
        {
            heldKeys.Remove(key);
            After(delay, input => input.Release(key));
        }
    }

    void UpdateHeldFinger(Vector2 slip)
    {
        if (wantedFingerPosition is { } position) After(delay, input => input.MoveMouse(position + slip));

        var wantsToHold = wantedFingerPosition != null;
        if (wantsToHold && !isFingerHeld) After(delay, input => input.PressMouse());
        if (!wantsToHold && isFingerHeld) After(delay, input => input.ReleaseMouse());
        isFingerHeld = wantsToHold;
    }

    void Touch(Vector2 position, float wait, float seconds)
    {
        After(wait, input => input.MoveMouse(position));
        var secondsUntilRelease = PressAndRelease(input => input.PressMouse(), input => input.ReleaseMouse(), wait, seconds);
        fingerFreeTime = Now + secondsUntilRelease + PauseAfterAction;
    }

    /// <summary>Presses and releases the finger or a key, as often as the child usually does. Returns the seconds until the last release.</summary>
    double PressAndRelease(Action<Input> press, Action<Input> release, float wait, float seconds)
    {
        var pressSeconds = MathF.Max(seconds, MinTapTime);
        After(wait, press);
        After(wait + pressSeconds, release);
        // As a float, this sum could be slightly too large, and the child would decide a tenth of a second later.
        var secondsUntilRelease = (double)wait + pressSeconds;
        if (!TapsTwice) return secondsUntilRelease;

        var secondsUntilSecondPress = secondsUntilRelease + DoubleTapPause;
        var secondsUntilSecondRelease = secondsUntilSecondPress + pressSeconds;
        After(secondsUntilSecondPress, press);
        After(secondsUntilSecondRelease, release);
        return secondsUntilSecondRelease;
    }

    /// <summary>Begins an action, which may be a mistake. Returns null if the simulated child skips the action.</summary>
    Attempt? TryAction()
    {
        var isMistake = errors > 0 && dice.Chance(errors);
        if (!isMistake) return new(Wait: delay, Slip: Vector2.Zero);

        // The child acts late, misses, or doesn't act at all.
        var kindOfMistake = dice.Range(0, 3);
        if (kindOfMistake == 0) return new(Wait: delay * LateFactor, Slip: Vector2.Zero);
        if (kindOfMistake == 1) return new(Wait: delay, Slip: Angles.Direction(dice.Range(0f, 360f)) * MissDistance);
        return null;
    }

    static Node NodeOf(Entity entity) => entity as Node ?? ((Component)entity).Node;

    /// <summary>Plans a movement for this many seconds from now.</summary>
    void After(double seconds, Action<Input> movement)
    {
        plannedMovements.Enqueue(movement, (Now + seconds, movementCount));
        movementCount++;
    }

    void ReleaseAll()
    {
        plannedMovements.Clear();
        foreach (var key in Enum.GetValues<Key>())
        {
            if (world.Input.IsHeld(key)) world.Input.Release(key);
        }
        if (world.Input.IsPointerHeld) world.Input.ReleaseMouse();
        heldKeys.Clear();
        keyFreeTimes.Clear();
        isFingerHeld = false;
        fingerFreeTime = 0;
        nextHoldMistakeTime = 0;
        play.Frames(1);
    }

    /// <summary>Returns a point near the centre of an object. The offset stays the same for half a second.</summary>
    Vector2 Aim(Entity entity)
    {
        if (Now >= nextAimTime)
        {
            // A random point in a circle. The square root keeps the points from crowding in its middle.
            var angle = dice.Range(0, MathF.Tau);
            var distance = MathF.Sqrt(dice.Range(0f, 1f));
            var pointInCircle = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance;
            aimOffset = pointInCircle / 3; // The child misses the centre by a third of the object's size at most.
            nextAimTime = Now + SecondsBetweenAims;
        }
        var node = NodeOf(entity);
        return world.Viewport.ScreenPositionOf(node) + aimOffset * SizeOnScreen.Of(node);
    }
}
