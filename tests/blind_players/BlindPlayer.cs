using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Tests.BlindPlayers;

/// <summary>A simulated player who acts without looking at the screen.</summary>
/// <param name="Act">
/// Presses keys or touches the screen. Called ten times per second with the time since the start, in tenths of a second.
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

    static readonly Vector2[] Directions = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    static readonly ConcurrentDictionary<Type, bool> PressableTypes = [];

    /// <summary>Whether this simulated player knows where the game's objects are, without looking at the screen.</summary>
    public bool FindsThings { get; private init; }

    /// <summary>Whether the player taps or moves as fast as a human hand can.</summary>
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
        new("taps anywhere", (hand, time) => Press(hand, Anywhere(time / 3), time, 1, 2)) { IsHasty = true },
        new("taps anywhere every 0.8 s", (hand, time) => Press(hand, Anywhere(time / 8), time, 1, 7)),
        new("taps back and forth", (hand, time) => Press(hand, OnEllipse(new(0.4f, 0), 4, time), time, 1, 2)),
        new("small drags anywhere", (hand, time) =>
        {
            var drag = Directions[time / 4 % 8] * (time % 4 * 60);
            Press(hand, Anywhere(time / 4) + drag, time, 3, 1);
        }) { IsHasty = true },

        new("all objects in turn", (hand, time) => Press(hand, ThingFromLeft(world, time / 3), time, 1, 2)) { FindsThings = true, IsHasty = true },
        new("all objects in turn every 0.8 s", (hand, time) => Press(hand, ThingFromLeft(world, time / 8), time, 1, 7)) { FindsThings = true },
        new("all objects from below", (hand, time) => Press(hand, ThingFromBelow(world, time / 2), time, 1, 1)) { FindsThings = true },
        new("the lowest object every second", (hand, time) => Press(hand, ThingFromBelow(world, 0), time, 1, 9)) { FindsThings = true },
        new("random objects", (hand, time) =>
        {
            var number = (int)(Dice.Hash(time / 3, 3) * 1000);
            Press(hand, Thing(world, number), time, 1, 2);
        }) { FindsThings = true },

        new("the screen row by row", (hand, time) =>
        {
            const int columns = 12;
            const int rows = 8;
            var column = time / 2 % columns;
            var rowFromTop = time / (2 * columns) % rows;
            var position = Screen.Size * new Vector2((column + 0.5f) / columns, 1 - (rowFromTop + 0.5f) / rows);
            Press(hand, position, time, 1, 1);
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
           select new BlindPlayer($"{keys.First} and {keys.Second} alternating every {tenths / 10f} s{(shoots ? ", Space hammered" : "")}", (hand, time) =>
           {
               hand.Hold(time / tenths % 2 == 0 ? keys.First : keys.Second);
               if (shoots) Press(hand, Key.Space, time, 1, 1);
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
               Press(hand, keys.Second, time, 1, tenths - 1);
           }),

        .. from sequence in KeySequences
           select new BlindPlayer(sequence.Name, (hand, time) =>
           {
               var key = sequence.Keys[time / 3 % sequence.Keys.Length];
               Press(hand, key, time, 2, 1);
           }),
    ];

    static IEnumerable<BlindPlayer> WhoDrag(World world) =>
    [
        .. from direction in Directions
           from length in new[] { 150, 300, 450, 600, 800 }
           select new BlindPlayer($"the same drag by {direction * length:0}", (hand, time) =>
           {
               var progress = MathF.Min(1, time % 10 / 4f);
               Press(hand, Screen.Size / 2 + direction * (length * progress), time, 6, 4);
           }),

        .. from motion in new[] { (Name: "up and down", HalfLength: new Vector2(0, 225)), (Name: "back and forth", HalfLength: new Vector2(225, 0)) }
           select new BlindPlayer($"swipes {motion.Name}", (hand, time) =>
           {
               var direction = time / 4 % 2 * 2 - 1;
               var progress = time % 4 - 1;
               Press(hand, Screen.Size / 2 + motion.HalfLength * (direction * progress), time, 3, 1);
           }),

        .. from number in Enumerable.Range(0, 4)
           select new BlindPlayer($"object {number + 1} dragged to each other one", (hand, time) =>
           {
               var start = Thing(world, number);
               var position = time % 6 < 2 ? start : ThingFromLeft(world, time / 6, except: start);
               Press(hand, position, time, 5, 1);
           }) { FindsThings = true },
    ];

    static IEnumerable<BlindPlayer> WhoKeepAFingerDown() =>
    [
        .. from fraction in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
           select new BlindPlayer($"a finger rests at {fraction:0%} of the width", (hand, _) => hand.Hold(Screen.Size * new Vector2(fraction, 0.5f))),

        .. from tenths in new[] { 5, 10 }
           select new BlindPlayer($"a finger that jumps anywhere every {tenths / 10f} s", (hand, time) => hand.Hold(Anywhere(time / tenths))),

        .. from seconds in LapSeconds
           from motion in new (string Name, Vector2 Radii)[] { ("back and forth", new(0.4f, 0)), ("up and down", new(0, 0.4f)), ("in circles", new(0.2f, 0.4f)) }
           from shoots in new[] { false, true }
           select new BlindPlayer($"a finger {motion.Name} in {seconds} s{(shoots ? ", Space every 0.5 s" : "")}", (hand, time) =>
           {
               hand.Hold(OnEllipse(motion.Radii, seconds, time));
               if (shoots) Press(hand, Key.Space, time, 1, 4);
           }) { IsHasty = seconds == 1 && !shoots },

        .. from seconds in LapSeconds
           from motion in new (string Name, Vector2 Radii)[] { ("a little back and forth", new(0.1f, 0)), ("in wide circles", new(0.42f, 0.3f)) }
           select new BlindPlayer($"a finger {motion.Name} in {seconds} s", (hand, time) => hand.Hold(OnEllipse(motion.Radii, seconds, time))),
    ];

    /// <summary>Position of a finger that moves around the centre of the screen.</summary>
    /// <param name="radii">Half the width and height of its path, as fractions of the screen.</param>
    static Vector2 OnEllipse(Vector2 radii, float lapSeconds, int time)
    {
        var angle = time * 36 / lapSeconds;
        return Screen.Size / 2 + Screen.Size * radii * Angles.Direction(angle);
    }

    /// <summary>A random position on the screen. Equal numbers give equal positions.</summary>
    static Vector2 Anywhere(int number) => Screen.Size * new Vector2(Dice.Hash(number, 1), Dice.Hash(number, 2));

    static Vector2 Thing(World world, int number) => Pick(Things(world), number);

    /// <summary>Picks objects from left to right, because the order in which the game created them could give away the solution.</summary>
    static Vector2 ThingFromLeft(World world, int number, Vector2 except = default)
    {
        var others = Things(world).Where(position => position != except);
        return Pick([.. others.OrderBy(position => position.X)], number);
    }

    static Vector2 ThingFromBelow(World world, int number) => Pick([.. Things(world).OrderBy(position => position.Y)], number);

    static Vector2 Pick(List<Vector2> positions, int number) =>
        positions.Count > 0 ? positions[number % positions.Count] : Screen.Size / 2;

    /// <summary>The positions of everything on the screen that can be touched or hit.</summary>
    static List<Vector2> Things(World world)
    {
        var components = world.FindAll<Component>().Where(component => component is Collider || IsPressable(component.GetType()));
        var nodes = components.Select(component => component.Node).Distinct();
        var positions = nodes.Select(world.Pointer.ScreenPositionOf);
        return [.. positions.Where(position => position == Vector2.Clamp(position, default, Screen.Size))];
    }

    /// <summary>Whether components of this type override a method that is called when they are touched.</summary>
    static bool IsPressable(Type component) => PressableTypes.GetOrAdd(component, static component =>
    {
        string[] methods = ["OnPointerPress", "OnPointerClick", "OnPointerDrag"];
        const BindingFlags anyAccess = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public;
        return Array.Exists(methods, method => component.GetMethod(method, anyAccess)!.DeclaringType != typeof(Component));
    });

    /// <summary>Presses a position again and again, for <paramref name="tenthsDown"/> tenths of a second each time.</summary>
    static void Press(SimulatedChild hand, Vector2 position, int time, int tenthsDown, int tenthsUp)
    {
        if (time % (tenthsDown + tenthsUp) < tenthsDown) hand.Hold(position);
    }

    static void Press(SimulatedChild hand, Key key, int time, int tenthsDown, int tenthsUp)
    {
        if (time % (tenthsDown + tenthsUp) < tenthsDown) hand.Hold(key);
    }
}
