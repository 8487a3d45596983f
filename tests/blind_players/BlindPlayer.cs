using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Tests.BlindPlayers;

/// <summary>A simulated player who acts without looking at the screen.</summary>
/// <param name="Act">
/// Presses keys or touches the screen. Called ten times per second with the time since the start, in tenths of a second. What the player
/// holds is released if the next call doesn't hold it again.
/// </param>
sealed record BlindPlayer(string Name, Action<SimulatedChild, int> Act)
{
    const string Hammered = "hammered";

    /// <summary>Rhythms for pressing a key or the screen. <c>IsDown</c> takes the time since the start in tenths of a second.</summary>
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
            [.. Enumerable.Repeat<Key[]>([Key.Left, Key.Down], 5).SelectMany(keys => keys), Key.Right, Key.Left, Key.Up, Key.Down]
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

    static readonly Vector2[] Directions = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    static readonly ConcurrentDictionary<Type, bool> PressableTypes = [];

    /// <summary>Whether this simulated player knows where the game's objects are, without looking at the screen.</summary>
    public bool KnowsObjects { get; private init; }

    /// <summary>
    /// Whether <see cref="InHaste"/> imitates this player, who taps or moves as fast as a human hand can. Of two players who differ only in
    /// whether they also press Space, only one is included.
    /// </summary>
    bool IsHasty { get; init; }

    static (string Name, Func<int, bool> IsDown) Rhythm(string name, int tenthsDown, int tenthsUp) =>
        (name, time => time % (tenthsDown + tenthsUp) < tenthsDown);

    /// <summary>Returns a simulated player who acts fast without looking at the screen, and changes tactics every three seconds.</summary>
    public static BlindPlayer InHaste(World world)
    {
        var hastyPlayers = Array.FindAll(All(world), player => player.IsHasty);
        return new("in haste", (hand, time) =>
        {
            var player = hastyPlayers[time / 30 % hastyPlayers.Length];
            player.Act(hand, time);
        });
    }

    /// <summary>Returns all simulated players who act without looking at the screen.</summary>
    /// <param name="world">World of the game that the players are about to play.</param>
    public static BlindPlayer[] All(World world) =>
        [.. WhoTap(world), .. WhoPressInRhythm(world), .. WhoPressKeys(), .. WhoDrag(world), .. WhoKeepAFingerDown()];

    static IEnumerable<BlindPlayer> WhoTap(World world) =>
    [
        new("nothing", (_, _) => { }),
        new("taps anywhere", (hand, time) => Press(hand, Anywhere(time / 3), time, down: 1, up: 2)) { IsHasty = true },
        new("taps anywhere every 0.8 s", (hand, time) => Press(hand, Anywhere(time / 8), time, down: 1, up: 7)),
        new("taps back and forth", (hand, time) => Press(hand, OnEllipse(new(0.4f, 0), 4, time), time, down: 1, up: 2)),
        new("small drags anywhere", (hand, time) =>
        {
            // Each drag takes 0.3 s. Then the finger is up for a tenth of a second.
            const float pointsPerTenth = 60;
            var direction = Directions[time / 4 % Directions.Length];
            var drag = direction * (time % 4 * pointsPerTenth);
            Press(hand, Anywhere(time / 4) + drag, time, down: 3, up: 1);
        }) { IsHasty = true },

        new("all objects in turn", (hand, time) =>
            Press(hand, ObjectFromLeft(world, time / 3), time, down: 1, up: 2)) { KnowsObjects = true, IsHasty = true },
        new("all objects in turn every 0.8 s", (hand, time) =>
            Press(hand, ObjectFromLeft(world, time / 8), time, down: 1, up: 7)) { KnowsObjects = true },
        new("all objects from below", (hand, time) =>
            Press(hand, ObjectFromBelow(world, time / 2), time, down: 1, up: 1)) { KnowsObjects = true },
        new("the lowest object every second", (hand, time) =>
            Press(hand, ObjectFromBelow(world, 0), time, down: 1, up: 9)) { KnowsObjects = true },
        new("random objects", (hand, time) =>
        {
            const int salt = 3; // another one than in Anywhere
            var number = (int)(Dice.Hash(time / 3, salt) * 1000);
            Press(hand, ObjectAt(world, number), time, down: 1, up: 2);
        }) { KnowsObjects = true },

        new("the screen row by row", (hand, time) =>
        {
            const int columns = 12;
            const int rows = 8;
            var column = time / 2 % columns;
            var rowFromTop = time / (2 * columns) % rows;
            var position = Screen.Size * new Vector2((column + 0.5f) / columns, 1 - (rowFromTop + 0.5f) / rows);
            Press(hand, position, time, down: 1, up: 1);
        }),
    ];

    /// <summary>Players who press the same place or key all the time.</summary>
    static IEnumerable<BlindPlayer> WhoPressInRhythm(World world)
    {
        var buttons = world.FindAll<Button>().Take(6);
        var places = buttons.Select((button, index) => (Name: $"button {index + 1}", Position: world.Pointer.ScreenPositionOf(button.Node)))
            .Prepend((Name: "the middle", Position: Screen.Size / 2));

        foreach (var place in places.ToArray())
        {
            foreach (var rhythm in Rhythms)
            {
                var player = new BlindPlayer($"{place.Name} {rhythm.Name}", (hand, time) =>
                {
                    if (rhythm.IsDown(time)) hand.Hold(place.Position);
                });
                yield return player with { IsHasty = rhythm.Name == Hammered };
            }
        }
        foreach (var key in ButtonKeys)
        {
            foreach (var rhythm in Rhythms)
            {
                var player = new BlindPlayer($"{key} {rhythm.Name}", (hand, time) =>
                {
                    if (rhythm.IsDown(time)) hand.Hold(key);
                });
                yield return player with { IsHasty = rhythm.Name == Hammered };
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
           select new BlindPlayer($"{keys.First} and {keys.Second} alternating every {tenths / 10f} s{shootingName}", (hand, time) =>
           {
               hand.Hold(time / tenths % 2 == 0 ? keys.First : keys.Second);
               if (shoots) Press(hand, Key.Space, time, down: 1, up: 1);
           }) { IsHasty = tenths == 3 && shoots },

        .. from keys in SidewaysPairs
           from tenths in new[] { 3, 5, 7 }
           let longerTenths = tenths + 2
           select new BlindPlayer($"{keys.First} for {tenths / 10f} s, {keys.Second} for {longerTenths / 10f} s", (hand, time) =>
           {
               var isFirst = time % (tenths + longerTenths) < tenths;
               hand.Hold(isFirst ? keys.First : keys.Second);
           }),

        .. from keys in SidewaysPairs
           from tenths in new[] { 2, 5, 10 }
           select new BlindPlayer($"{keys.First} held, {keys.Second} every {tenths / 10f} s", (hand, time) =>
           {
               hand.Hold(keys.First);
               Press(hand, keys.Second, time, down: 1, up: tenths - 1);
           }),

        .. from sequence in KeySequences
           select new BlindPlayer(sequence.Name, (hand, time) =>
           {
               var key = sequence.Keys[time / 3 % sequence.Keys.Length];
               Press(hand, key, time, down: 2, up: 1);
           }),
    ];

    static IEnumerable<BlindPlayer> WhoDrag(World world) =>
    [
        .. from direction in Directions
           from length in new[] { 150, 300, 450, 600, 800 }
           select new BlindPlayer($"the same drag by {direction * length:0}", (hand, time) =>
           {
               var progress = MathF.Min(1, time % 10 / 4f);
               Press(hand, Screen.Size / 2 + direction * (length * progress), time, down: 6, up: 4);
           }),

        .. from swipe in Swipes
           select new BlindPlayer($"swipes {swipe.Name}", (hand, time) =>
           {
               // Each swipe takes 0.3 s and goes in the opposite direction of the last one: from -1 to 1, or from 1 to -1. The finger is up
               // in the next tenth, so the progress of 2 doesn't matter.
               var direction = time / 4 % 2 * 2 - 1;
               var progress = time % 4 - 1;
               Press(hand, Screen.Size / 2 + swipe.HalfLength * (direction * progress), time, down: 3, up: 1);
           }),

        .. from number in Enumerable.Range(0, 4)
           select new BlindPlayer($"object {number + 1} dragged to each other one", (hand, time) =>
           {
               var draggedObject = ObjectAt(world, number);
               var isGrabbing = time % 6 < 2;
               var position = isGrabbing ? draggedObject : ObjectFromLeft(world, time / 6, except: draggedObject);
               Press(hand, position, time, down: 5, up: 1);
           }) { KnowsObjects = true },
    ];

    static IEnumerable<BlindPlayer> WhoKeepAFingerDown() =>
    [
        .. from fraction in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
           select new BlindPlayer($"a finger rests at {fraction:0%} of the width", (hand, _) => hand.Hold(Screen.Size * new Vector2(fraction, 0.5f))),

        .. from tenths in new[] { 5, 10 }
           select new BlindPlayer($"a finger that jumps anywhere every {tenths / 10f} s", (hand, time) => hand.Hold(Anywhere(time / tenths))),

        .. from seconds in LapSeconds
           from motion in FingerMotions
           from shoots in new[] { false, true }
           let shootingName = shoots ? ", Space every 0.5 s" : ""
           select new BlindPlayer($"a finger {motion.Name} in {seconds} s{shootingName}", (hand, time) =>
           {
               hand.Hold(OnEllipse(motion.Radii, seconds, time));
               if (shoots) Press(hand, Key.Space, time, down: 1, up: 4);
           }) { IsHasty = seconds == 1 && !shoots },

        .. from seconds in LapSeconds
           from motion in FingerMotionsWithoutShooting
           select new BlindPlayer($"a finger {motion.Name} in {seconds} s", (hand, time) => hand.Hold(OnEllipse(motion.Radii, seconds, time))),
    ];

    /// <summary>Position of a finger that moves around the centre of the screen.</summary>
    /// <param name="radii">Half the width and height of its path, as fractions of the screen.</param>
    static Vector2 OnEllipse(Vector2 radii, float lapSeconds, int time)
    {
        const int degreesPerTenth = 36; // at one lap per second
        var angle = time * degreesPerTenth / lapSeconds;
        return Screen.Size / 2 + Screen.Size * radii * Angles.Direction(angle);
    }

    /// <summary>A random position on the screen. Equal numbers give equal positions.</summary>
    static Vector2 Anywhere(int number) => Screen.Size * new Vector2(Dice.Hash(number, 1), Dice.Hash(number, 2));

    static Vector2 ObjectAt(World world, int number) => Pick(ObjectPositions(world), number);

    /// <summary>Picks objects from left to right, because the order in which the game created them could give away the solution.</summary>
    static Vector2 ObjectFromLeft(World world, int number, Vector2 except = default)
    {
        var others = ObjectPositions(world).Where(position => position != except);
        return Pick([.. others.OrderBy(position => position.X)], number);
    }

    static Vector2 ObjectFromBelow(World world, int number) => Pick([.. ObjectPositions(world).OrderBy(position => position.Y)], number);

    static Vector2 Pick(List<Vector2> positions, int number) =>
        positions.Count > 0 ? positions[number % positions.Count] : Screen.Size / 2;

    /// <summary>The positions of everything on the screen that can be touched or hit.</summary>
    static List<Vector2> ObjectPositions(World world)
    {
        var components = world.FindAll<Component>().Where(component => component is Collider || IsPressable(component.GetType()));
        var nodes = components.Select(component => component.Node).Distinct();
        var positions = nodes.Select(world.Pointer.ScreenPositionOf);
        return [.. positions.Where(IsOnScreen)];

        static bool IsOnScreen(Vector2 position) => position == Vector2.Clamp(position, default, Screen.Size);
    }

    /// <summary>Whether components of this type override a method that is called when they are touched.</summary>
    static bool IsPressable(Type component) => PressableTypes.GetOrAdd(component, static component =>
    {
        string[] methods = ["OnPointerPress", "OnPointerClick", "OnPointerDrag"];
        const BindingFlags anyAccess = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public;
        return Array.Exists(methods, method => component.GetMethod(method, anyAccess)!.DeclaringType != typeof(Component));
    });

    /// <summary>Presses a position again and again. All times are in tenths of a second.</summary>
    /// <param name="down">How long each press lasts.</param>
    /// <param name="up">How long the finger is lifted between two presses.</param>
    static void Press(SimulatedChild hand, Vector2 position, int time, int down, int up)
    {
        if (time % (down + up) < down) hand.Hold(position);
    }

    static void Press(SimulatedChild hand, Key key, int time, int down, int up)
    {
        if (time % (down + up) < down) hand.Hold(key);
    }
}
