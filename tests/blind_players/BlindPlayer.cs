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
        .. from tenths in new[] { 5, 8, 10, 15, 20, 30, 50 }
           select Rhythm($"every {tenths / 10f} s", tenthsDown: 1, tenthsUp: tenths - 1),
        .. from tenths in new[] { (Down: 5, Up: 5), (Down: 10, Up: 10), (Down: 20, Up: 15), (Down: 25, Up: 3) }
           select Rhythm($"held {tenths.Down / 10f} s, free {tenths.Up / 10f} s", tenths.Down, tenths.Up),
    ];

    static readonly Key[] ButtonKeys = [Key.Left, Key.Right, Key.Up, Key.Down, Key.Space];

    /// <summary>Left and right in both orders.</summary>
    static readonly (Key First, Key Second)[] SidewaysPairs = [(Key.Left, Key.Right), (Key.Right, Key.Left)];

    static readonly (Key First, Key Second)[] OppositeKeys = [(Key.Left, Key.Right), (Key.Up, Key.Down)];

    static readonly (string Name, Key[] Keys)[] KeySequences =
    [
        ("all arrows in turn", [Key.Left, Key.Up, Key.Right, Key.Down]),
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

    /// <summary>Stands for a position that doesn't matter, because the finger doesn't touch the screen.</summary>
    const int LiftedFinger = 0;

    /// <summary>Positions of a finger that swipes to one side and back, ten per second. The ends of the path are 1 and -1.</summary>
    static readonly int[] SwipePositions =
    [
        1, 0, -1, LiftedFinger,
        -1, 0, 1, LiftedFinger,
    ];

    static readonly Vector2[] Directions = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    /// <summary>Whether this simulated player knows where the game's objects are, without looking at the screen.</summary>
    public bool KnowsObjects { get; private init; }

    /// <summary>
    /// Whether this is one of the players whom <see cref="InHaste"/> imitates. They tap or move as fast as a human hand can.
    /// </summary>
    bool IsUsedInHaste { get; init; }

    static (string Name, Func<int, bool> IsDown) Rhythm(string name, int tenthsDown, int tenthsUp) =>
        (name, time => time % (tenthsDown + tenthsUp) < tenthsDown);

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
        new("taps anywhere", (child, time) => Press(child, Anywhere(time / 3), time, down: 1, up: 2)) { IsUsedInHaste = true },
        new("taps anywhere every 0.8 s", (child, time) => Press(child, Anywhere(time / 8), time, down: 1, up: 7)),
        new("taps back and forth", (child, time) =>
            Press(child, OnEllipse(radii: new(0.4f, 0), lapSeconds: 4, time), time, down: 1, up: 2)),
        new("small drags anywhere", (child, time) =>
        {
            // Each drag takes 0.3 s. Then the finger is up for a tenth of a second.
            const float pointsPerTenth = 60;
            var direction = Directions[time / 4 % Directions.Length];
            var drag = direction * (time % 4 * pointsPerTenth);
            Press(child, Anywhere(time / 4) + drag, time, down: 3, up: 1);
        }) { IsUsedInHaste = true },

        new("all objects in turn", (child, time) =>
            Press(child, TouchableObjects.FromLeft(world, time / 3), time, down: 1, up: 2)) { KnowsObjects = true, IsUsedInHaste = true },
        new("all objects in turn every 0.8 s", (child, time) =>
            Press(child, TouchableObjects.FromLeft(world, time / 8), time, down: 1, up: 7)) { KnowsObjects = true },
        new("all objects from below", (child, time) =>
            Press(child, TouchableObjects.FromBelow(world, time / 2), time, down: 1, up: 1)) { KnowsObjects = true },
        new("the lowest object every second", (child, time) =>
            Press(child, TouchableObjects.FromBelow(world, 0), time, down: 1, up: 9)) { KnowsObjects = true },
        new("random objects", (child, time) =>
        {
            var randomFraction = Dice.Hash(time / 3, 3);
            var randomNumber = (int)(randomFraction * 1000); // can be larger than the number of objects
            Press(child, TouchableObjects.At(world, randomNumber), time, down: 1, up: 2);
        }) { KnowsObjects = true },

        new("the screen row by row", (child, time) =>
        {
            const int columns = 12;
            const int rows = 8;
            var column = time / 2 % columns;
            var rowFromTop = time / (2 * columns) % rows;
            var position = Screen.Size * new Vector2((column + 0.5f) / columns, 1 - (rowFromTop + 0.5f) / rows);
            Press(child, position, time, down: 1, up: 1);
        }),
    ];

    /// <summary>Players who press the same place or key all the time.</summary>
    static IEnumerable<BlindPlayer> WhoPressInRhythm(World world)
    {
        var buttons = world.FindAll<Button>().Take(6);
        var places = buttons.Select((button, index) => (Name: $"button {index + 1}", Position: world.Pointer.ScreenPositionOf(button.Node)))
            .Prepend((Name: "the middle", Position: Screen.Size / 2));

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
           let shootingName = shoots ? ", Space hammered" : ""
           let isUsedInHaste = tenths == 3 && shoots // only the fastest, and not also the one who doesn't shoot
           select new BlindPlayer($"{keys.First} and {keys.Second} alternating every {tenths / 10f} s{shootingName}", (child, time) =>
           {
               child.Hold(time / tenths % 2 == 0 ? keys.First : keys.Second);
               if (shoots) Press(child, Key.Space, time, down: 1, up: 1);
           }) { IsUsedInHaste = isUsedInHaste },

        .. from keys in SidewaysPairs
           from tenths in new[] { 3, 5, 7 }
           let longerTenths = tenths + 2
           select new BlindPlayer($"{keys.First} for {tenths / 10f} s, {keys.Second} for {longerTenths / 10f} s", (child, time) =>
           {
               var isFirst = time % (tenths + longerTenths) < tenths;
               child.Hold(isFirst ? keys.First : keys.Second);
           }),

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

    static IEnumerable<BlindPlayer> WhoDrag(World world) =>
    [
        .. from direction in Directions
           from length in new[] { 150, 300, 450, 600, 800 }
           select new BlindPlayer($"the same drag by {direction * length:0}", (child, time) =>
           {
               // In each second, the finger moves for 0.4 s, rests for 0.2 s, and is up for 0.4 s.
               var progress = MathF.Min(1, time % 10 / 4f);
               Press(child, Screen.Size / 2 + direction * (length * progress), time, down: 6, up: 4);
           }),

        .. from swipe in Swipes
           select new BlindPlayer($"swipes {swipe.Name}", (child, time) =>
           {
               var position = SwipePositions[time % SwipePositions.Length];
               Press(child, Screen.Size / 2 + swipe.HalfLength * position, time, down: 3, up: 1);
           }),

        // One object is dragged to all others in turn.
        .. from number in Enumerable.Range(0, 4)
           select new BlindPlayer($"object {number + 1} dragged to all others in turn", (child, time) =>
           {
               // The finger touches the object for 0.2 s and its target for 0.3 s. Then it is up for 0.1 s.
               var draggedObject = TouchableObjects.At(world, number);
               var isGrabbing = time % 6 < 2;
               var position = isGrabbing ? draggedObject : TouchableObjects.FromLeft(world, time / 6, except: draggedObject);
               Press(child, position, time, down: 5, up: 1);
           }) { KnowsObjects = true },
    ];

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
           let shootingName = shoots ? ", Space every 0.5 s" : ""
           let isUsedInHaste = seconds == 1 && !shoots // only the fastest, and not also the one who shoots
           select new BlindPlayer($"a finger {motion.Name} in {seconds} s{shootingName}", (child, time) =>
           {
               child.Hold(OnEllipse(motion.Radii, seconds, time));
               if (shoots) Press(child, Key.Space, time, down: 1, up: 4);
           }) { IsUsedInHaste = isUsedInHaste },

        .. from seconds in LapSeconds
           from motion in FingerMotionsWithoutShooting
           select new BlindPlayer($"a finger {motion.Name} in {seconds} s", (child, time) =>
               child.Hold(OnEllipse(motion.Radii, seconds, time))),
    ];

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

    /// <summary>
    /// Presses a position again and again. All times are in tenths of a second. So <c>time / (down + up)</c> is the number of the press,
    /// with which each press can get another position.
    /// </summary>
    /// <param name="down">How long each press lasts.</param>
    /// <param name="up">How long the finger is lifted between two presses.</param>
    static void Press(SimulatedChild child, Vector2 position, int time, int down, int up)
    {
        if (time % (down + up) < down) child.Hold(position);
    }

    static void Press(SimulatedChild child, Key key, int time, int down, int up)
    {
        if (time % (down + up) < down) child.Hold(key);
    }
}
