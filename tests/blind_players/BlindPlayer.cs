namespace Whale.Tests.BlindPlayers;

/// <summary>A simulated player who acts without looking at the screen.</summary>
/// <param name="Name">Describes what the player does. Each player has another name.</param>
/// <param name="Act">
/// Decides which keys and which position on the screen are held during the next tenth of a second, by calling <c>Hold</c> of the
/// <see cref="SimulatedChild"/>. All others are released. The number is the time since the start, in tenths of a second.
/// </param>
sealed record BlindPlayer(string Name, Action<SimulatedChild, int> Act)
{
    // In this file, "time" is always in tenths of a second. So "time / 3" is a number that rises by 1 every 0.3 seconds.

    const string Hammered = "hammered";

    /// <summary>Rhythms for pressing a key or the screen. <c>IsDown</c> returns whether it is pressed at a time.</summary>
    static readonly (string Name, Func<int, bool> IsDown)[] Rhythms =
    [
        (Hammered, time => time % 2 == 0),
        ("hammered 2 s, free 2 s", time => time % 40 < 20 && time % 2 == 0),
        ("held", _ => true),
        OncePer(tenths: 5),
        OncePer(tenths: 8),
        OncePer(tenths: 10),
        OncePer(tenths: 15),
        OncePer(tenths: 20),
        OncePer(tenths: 30),
        OncePer(tenths: 50),
        HeldAndFree(tenthsHeld: 5, tenthsFree: 5),
        HeldAndFree(tenthsHeld: 10, tenthsFree: 10),
        HeldAndFree(tenthsHeld: 20, tenthsFree: 15),
        HeldAndFree(tenthsHeld: 25, tenthsFree: 3),
    ];

    static readonly Key[] ButtonKeys = [Key.Left, Key.Right, Key.Up, Key.Down, Key.Space];

    static readonly (Key First, Key Second)[] OppositeKeys = [(Key.Left, Key.Right), (Key.Up, Key.Down)];

    /// <summary>Left and right in both orders, for players who don't treat the two keys alike.</summary>
    static readonly (Key First, Key Second)[] SidewaysPairs = [(Key.Left, Key.Right), (Key.Right, Key.Left)];

    static readonly (string Name, Key[] Keys)[] KeySequences =
    [
        ("all arrows in turn", [Key.Left, Key.Up, Key.Right, Key.Down]),
        // Keeps the largest tiles of NumberTiles in a corner, which scores well there.
        (
            "Left and Down five times, then all arrows",
            [
                Key.Left, Key.Down, Key.Left, Key.Down, Key.Left, Key.Down, Key.Left, Key.Down, Key.Left, Key.Down,
                Key.Right, Key.Left, Key.Up, Key.Down,
            ]
        ),
    ];

    /// <summary>Seconds that a finger takes for one circle, or for one movement back and forth.</summary>
    static readonly float[] LapSeconds = [1, 1.5f, 2, 3, 4, 6];

    /// <summary>Paths of a finger. <c>Radii</c> are half the width and height of the path, as fractions of the screen.</summary>
    static readonly (string Name, Vector2 Radii)[] FingerMotions =
    [
        ("back and forth", new(0.4f, 0)),
        ("up and down", new(0, 0.4f)),
        ("in circles", new(0.2f, 0.4f)),
    ];

    /// <summary>More paths, for players who never press the space bar.</summary>
    static readonly (string Name, Vector2 Radii)[] FingerMotionsWithoutShooting =
    [
        ("a little back and forth", new(0.1f, 0)),
        ("in wide circles", new(0.42f, 0.3f)),
    ];

    static readonly (string Name, Vector2 HalfLength)[] Swipes =
    [
        ("up and down", new(0, 225)),
        ("back and forth", new(225, 0)),
    ];

    /// <summary>
    /// Positions of a finger that swipes to one side and back, ten per second. The ends of the path are 1 and -1. At null, the finger is
    /// lifted.
    /// </summary>
    static readonly int?[] SwipePositions = [1, 0, -1, null, -1, 0, 1, null];

    static readonly Vector2[] Directions = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    /// <summary>Whether this simulated player knows where the game's objects are, without looking at the screen.</summary>
    public bool KnowsObjects { get; private init; }

    /// <summary>
    /// Whether this is one of the players whom <see cref="InHaste"/> imitates. They tap or move as fast as a human hand can.
    /// </summary>
    bool IsUsedInHaste { get; init; }

    static (string Name, Func<int, bool> IsDown) OncePer(int tenths) =>
        ($"every {tenths / 10f} s", time => time % tenths == 0);

    static (string Name, Func<int, bool> IsDown) HeldAndFree(int tenthsHeld, int tenthsFree) =>
        ($"held {tenthsHeld / 10f} s, free {tenthsFree / 10f} s", time => time % (tenthsHeld + tenthsFree) < tenthsHeld);

    /// <summary>Returns a simulated player who imitates several fast players in turn, each for three seconds.</summary>
    public static BlindPlayer InHaste(World world)
    {
        const int tenthsPerPlayer = 30;
        var hastyPlayers = Array.FindAll(All(world), player => player.IsUsedInHaste);
        return new("in haste", (child, time) =>
        {
            var player = hastyPlayers[time / tenthsPerPlayer % hastyPlayers.Length];
            player.Act(child, time);
        });
    }

    /// <summary>Returns all simulated players who act without looking at the screen.</summary>
    /// <param name="world">World of the game that the players are about to play.</param>
    public static BlindPlayer[] All(World world) =>
        [.. WhoTap(world), .. WhoPressInRhythm(world), .. WhoPressKeys(), .. WhoDrag(world), .. WhoKeepAFingerDown()];

    static IEnumerable<BlindPlayer> WhoTap(World world) =>
    [
        new("nothing", (_, _) => { }),
        new("taps anywhere", TapEvery(tenths: 3, Anywhere)) { IsUsedInHaste = true },
        new("taps anywhere every 0.8 s", TapEvery(tenths: 8, Anywhere)),
        new("taps back and forth", (child, time) =>
        {
            var position = OnEllipse(radii: new(0.4f, 0), lapSeconds: 4, time);
            Press(child, position, time, down: 1, up: 2);
        }),
        new("small drags anywhere", (child, time) =>
        {
            // Each drag takes 0.3 s. Then the finger is up for a tenth of a second.
            const float pointsPerTenth = 60;
            var dragNumber = time / 4;
            var tenthsSinceStart = time % 4;
            var direction = Directions[dragNumber % Directions.Length];
            var position = Anywhere(dragNumber) + direction * (tenthsSinceStart * pointsPerTenth);
            Press(child, position, time, down: 3, up: 1);
        }) { IsUsedInHaste = true },

        new("all objects in turn", TapEvery(tenths: 3, tap => TouchableObjects.FromLeft(world, tap)))
        {
            KnowsObjects = true,
            IsUsedInHaste = true,
        },
        new("all objects in turn every 0.8 s", TapEvery(tenths: 8, tap => TouchableObjects.FromLeft(world, tap))) { KnowsObjects = true },
        new("all objects from below", TapEvery(tenths: 2, tap => TouchableObjects.FromBelow(world, tap))) { KnowsObjects = true },
        new("the lowest object every second", TapEvery(tenths: 10, _ => TouchableObjects.FromBelow(world, 0))) { KnowsObjects = true },
        new("random objects", TapEvery(tenths: 3, tap =>
        {
            var randomFraction = Dice.Hash(tap, 3);
            var randomNumber = (int)(randomFraction * 1000); // After the last object, At() continues with the first.
            return TouchableObjects.At(world, randomNumber);
        })) { KnowsObjects = true },

        new("the screen row by row", TapEvery(tenths: 2, tap =>
        {
            const int columns = 12;
            const int rows = 8;
            var column = tap % columns;
            var rowFromTop = tap / columns % rows;
            return Screen.Size * new Vector2((column + 0.5f) / columns, 1 - (rowFromTop + 0.5f) / rows);
        })),
    ];

    /// <summary>Taps again and again. Each tap lasts a tenth of a second.</summary>
    /// <param name="tenths">Tenths of a second from one tap to the next.</param>
    /// <param name="positionOfTap">Returns where the player taps. The taps are numbered from 0.</param>
    static Action<SimulatedChild, int> TapEvery(int tenths, Func<int, Vector2> positionOfTap) => (child, time) =>
    {
        if (time % tenths == 0) child.Hold(positionOfTap(time / tenths));
    };

    /// <summary>Players who press the same place or key all the time.</summary>
    static IEnumerable<BlindPlayer> WhoPressInRhythm(World world)
    {
        var places = new List<(string Name, Vector2 Position)> { ("the middle", Screen.Size / 2) };
        foreach (var (index, button) in world.FindAll<Button>().Take(6).Index())
        {
            places.Add(($"button {index + 1}", world.Viewport.ScreenPositionOf(button.Node)));
        }

        foreach (var place in places)
        {
            foreach (var rhythm in Rhythms)
            {
                var player = new BlindPlayer($"{place.Name} {rhythm.Name}", (child, time) =>
                {
                    if (rhythm.IsDown(time)) child.Hold(place.Position);
                });
                yield return player with { IsUsedInHaste = rhythm.Name == Hammered };
            }
        }
        foreach (var key in ButtonKeys)
        {
            foreach (var rhythm in Rhythms)
            {
                var player = new BlindPlayer($"{key} {rhythm.Name}", (child, time) =>
                {
                    if (rhythm.IsDown(time)) child.Hold(key);
                });
                yield return player with { IsUsedInHaste = rhythm.Name == Hammered };
            }
        }
    }

    /// <summary>Players who press several keys in turn.</summary>
    static IEnumerable<BlindPlayer> WhoPressKeys() =>
    [
        .. from keys in OppositeKeys
           from tenths in new[] { 3, 5, 7, 10 }
           from shoots in new[] { false, true }
           select WhoAlternates(keys, tenths, shoots),

        .. from keys in SidewaysPairs
           from tenths in new[] { 3, 5, 7 }
           select WhoHoldsSecondKeyLonger(keys, tenths),

        .. from keys in SidewaysPairs
           from tenths in new[] { 2, 5, 10 }
           select new BlindPlayer($"{keys.First} held, {keys.Second} every {tenths / 10f} s", (child, time) =>
           {
               child.Hold(keys.First);
               Press(child, keys.Second, time, down: 1, up: tenths - 1);
           }),

        .. from sequence in KeySequences
           select new BlindPlayer(sequence.Name, (child, time) =>
           {
               var key = sequence.Keys[time / 3 % sequence.Keys.Length];
               Press(child, key, time, down: 2, up: 1);
           }),
    ];

    static BlindPlayer WhoAlternates((Key First, Key Second) keys, int tenths, bool shoots)
    {
        var name = $"{keys.First} and {keys.Second} alternating every {tenths / 10f} s";
        if (shoots) name += ", Space hammered";

        // Only the player who shoots and alternates the fastest is used in haste.
        return new(name, Act) { IsUsedInHaste = tenths == 3 && shoots };

        void Act(SimulatedChild child, int time)
        {
            var isFirstKeysTurn = time / tenths % 2 == 0;
            child.Hold(isFirstKeysTurn ? keys.First : keys.Second);
            if (shoots) Press(child, Key.Space, time, down: 1, up: 1);
        }
    }

    static BlindPlayer WhoHoldsSecondKeyLonger((Key First, Key Second) keys, int tenths)
    {
        var longerTenths = tenths + 2;
        return new($"{keys.First} for {tenths / 10f} s, {keys.Second} for {longerTenths / 10f} s", (child, time) =>
        {
            var isFirstKeysTurn = time % (tenths + longerTenths) < tenths;
            child.Hold(isFirstKeysTurn ? keys.First : keys.Second);
        });
    }

    static IEnumerable<BlindPlayer> WhoDrag(World world) =>
    [
        .. from direction in Directions
           from length in new[] { 150, 300, 450, 600, 800 }
           select WhoRepeatsDrag(direction, length),

        .. from swipe in Swipes
           select new BlindPlayer($"swipes {swipe.Name}", (child, time) =>
           {
               var positionOnPath = SwipePositions[time % SwipePositions.Length];
               if (positionOnPath is { } position) child.Hold(Screen.Size / 2 + swipe.HalfLength * position);
           }),

        .. from number in Enumerable.Range(0, 4)
           select WhoDragsObjectToOthers(world, number),
    ];

    /// <summary>Returns a player who makes the same drag every second, always from the middle of the screen.</summary>
    static BlindPlayer WhoRepeatsDrag(Vector2 direction, int length) => new($"the same drag by {direction * length:0}", (child, time) =>
    {
        // The finger moves for 0.4 s, rests for 0.2 s, and is up for 0.4 s.
        const float tenthsOfMovement = 4;
        var tenthsSinceStart = time % 10;
        var progress = MathF.Min(1, tenthsSinceStart / tenthsOfMovement);
        var position = Screen.Size / 2 + direction * (length * progress);
        Press(child, position, time, down: 6, up: 4);
    });

    /// <summary>Returns a player who drags one object to all others in turn.</summary>
    static BlindPlayer WhoDragsObjectToOthers(World world, int number)
    {
        return new($"object {number + 1} dragged to all others in turn", Act) { KnowsObjects = true };

        // The finger touches the object for 0.2 s and its target for 0.3 s. Then it is up for 0.1 s.
        void Act(SimulatedChild child, int time)
        {
            var dragNumber = time / 6;
            var tenthsSinceStart = time % 6;
            var objectPosition = TouchableObjects.At(world, number);
            var isGrabbing = tenthsSinceStart < 2;
            var position = isGrabbing ? objectPosition : TouchableObjects.FromLeft(world, dragNumber, except: objectPosition);
            Press(child, position, time, down: 5, up: 1);
        }
    }

    static IEnumerable<BlindPlayer> WhoKeepAFingerDown() =>
    [
        .. from fraction in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
           select new BlindPlayer($"a finger rests at {fraction:0%} of the width", (child, _) =>
               child.Hold(Screen.Size * new Vector2(fraction, 0.5f))),

        .. from tenths in new[] { 5, 10 }
           select new BlindPlayer($"a finger that jumps anywhere every {tenths / 10f} s", (child, time) =>
               child.Hold(Anywhere(time / tenths))),

        .. from seconds in LapSeconds
           from motion in FingerMotions
           from shoots in new[] { false, true }
           let isUsedInHaste = seconds == 1 && !shoots // only the fastest, and not also the one who shoots
           select WhoMovesFinger(motion, seconds, shoots) with { IsUsedInHaste = isUsedInHaste },

        .. from seconds in LapSeconds
           from motion in FingerMotionsWithoutShooting
           select WhoMovesFinger(motion, seconds, shoots: false),
    ];

    static BlindPlayer WhoMovesFinger((string Name, Vector2 Radii) motion, float lapSeconds, bool shoots)
    {
        var name = $"a finger {motion.Name} in {lapSeconds} s";
        if (shoots) name += ", Space every 0.5 s";
        return new(name, (child, time) =>
        {
            child.Hold(OnEllipse(motion.Radii, lapSeconds, time));
            if (shoots) Press(child, Key.Space, time, down: 1, up: 4);
        });
    }

    /// <summary>Position of a finger that moves around the centre of the screen.</summary>
    /// <param name="radii">Half the width and height of its path, as fractions of the screen.</param>
    static Vector2 OnEllipse(Vector2 radii, float lapSeconds, int time)
    {
        const int degreesPerTenth = 36; // at one lap per second
        var angle = time * degreesPerTenth / lapSeconds;
        return Screen.Size / 2 + Screen.Size * radii * Angles.Direction(angle);
    }

    /// <summary>Returns a random position on the screen. Equal numbers give equal positions.</summary>
    static Vector2 Anywhere(int number) => Screen.Size * new Vector2(Dice.Hash(number, 1), Dice.Hash(number, 2));

    /// <summary>Presses a position again and again.</summary>
    /// <param name="down">How long each press lasts, in tenths of a second.</param>
    /// <param name="up">How long the finger is lifted between two presses, in tenths of a second.</param>
    static void Press(SimulatedChild child, Vector2 position, int time, int down, int up)
    {
        if (time % (down + up) < down) child.Hold(position);
    }

    static void Press(SimulatedChild child, Key key, int time, int down, int up)
    {
        if (time % (down + up) < down) child.Hold(key);
    }
}
