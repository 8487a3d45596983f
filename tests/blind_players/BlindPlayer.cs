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
        .. from tenths in new[] { 5, 8, 10, 15, 20, 30, 50 } select Rhythm($"every {tenths / 10f} s", 1, tenths - 1),
        .. from times in new[] { (On: 5, Off: 5), (On: 10, Off: 10), (On: 20, Off: 15), (On: 25, Off: 3) } select Rhythm($"held {times.On / 10f} s, free {times.Off / 10f} s", times.On, times.Off),
    ];

    static readonly (Key One, Key Other)[] EitherWay = [(Key.Left, Key.Right), (Key.Right, Key.Left)];

    /// <summary>Seconds that a finger takes for one circle, or for one movement back and forth.</summary>
    static readonly float[] Laps = [1, 1.5f, 2, 3, 4, 6];

    static readonly (string Name, Key[] Keys)[] Cycles =
    [
        ("all arrows in turn", [Key.Left, Key.Up, Key.Right, Key.Down]),
        ("Left and Down five times, then all arrows", [.. Enumerable.Repeat<Key[]>([Key.Left, Key.Down], 5).SelectMany(keys => keys), Key.Right, Key.Left, Key.Up, Key.Down]),
    ];

    static readonly Vector2[] Directions = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    static readonly ConcurrentDictionary<Type, bool> Hearing = [];

    /// <summary>Whether this simulated player knows where the game's objects are, without looking at the screen.</summary>
    public bool FindsThings { get; private init; }

    /// <summary>Whether the player taps or moves as fast as a human hand can.</summary>
    bool IsHasty { get; init; }

    /// <summary>Returns a simulated player who acts fast without looking at the screen, and changes tactics every three seconds.</summary>
    public static BlindPlayer InHaste(World world)
    {
        var players = Array.FindAll(All(world), player => player.IsHasty);
        return new("in haste", (player, time) => players[time / 30 % players.Length].Act(player, time));
    }

    /// <summary>Returns all simulated players who act without looking at the screen.</summary>
    /// <param name="world">World of the game that the players are about to play.</param>
    public static BlindPlayer[] All(World world)
    {
        var (size, center) = (Screen.Size, Screen.Size / 2);
        var positions = world.FindAll<Button>().Take(6).Select((button, i) => (Name: $"button {i + 1}", Position: world.Pointer.ScreenPositionOf(button.Node)))
            .Prepend((Name: "the middle", Position: center));
        return
        [
            new("nothing", (_, _) => { }),
            new("taps anywhere", (player, time) => Press(player, Anywhere(time / 3), time, 1, 2)) { IsHasty = true },
            new("taps anywhere every 0.8 s", (player, time) => Press(player, Anywhere(time / 8), time, 1, 7)),
            new("taps back and forth", (player, time) => Press(player, Around(new(0.4f, 0), 4, time), time, 1, 2)),
            new("small drags anywhere", (player, time) => Press(player, Anywhere(time / 4) + Directions[time / 4 % 8] * (time % 4 * 60), time, 3, 1)) { IsHasty = true },
            new("all objects in turn", (player, time) => Press(player, InTurn(time / 3), time, 1, 2)) { FindsThings = true, IsHasty = true },
            new("all objects in turn every 0.8 s", (player, time) => Press(player, InTurn(time / 8), time, 1, 7)) { FindsThings = true },
            new("all objects from below", (player, time) => Press(player, FromBelow(time / 2), time, 1, 1)) { FindsThings = true },
            new("the lowest object every second", (player, time) => Press(player, FromBelow(0), time, 1, 9)) { FindsThings = true },
            new("random objects", (player, time) => Press(player, Thing((int)(Dice.Hash(time / 3, 3) * 1000)), time, 1, 2)) { FindsThings = true },
            new("the screen row by row", (player, time) => Press(player, size * new Vector2((time / 2 % 12 + 0.5f) / 12, 1 - (time / 24 % 8 + 0.5f) / 8), time, 1, 1)),

            .. from spot in positions
               from rhythm in Rhythms
               select new BlindPlayer($"{spot.Name} {rhythm.Name}", (player, time) => { if (rhythm.IsDown(time)) player.Hold(spot.Position); }) { IsHasty = rhythm.Name == Hammered },
            .. from key in new[] { Key.Left, Key.Right, Key.Up, Key.Down, Key.Space }
               from rhythm in Rhythms
               select new BlindPlayer($"{key} {rhythm.Name}", (player, time) => { if (rhythm.IsDown(time)) player.Hold(key); }) { IsHasty = rhythm.Name == Hammered },
            .. from keys in new[] { (One: Key.Left, Other: Key.Right), (One: Key.Up, Other: Key.Down) }
               from turn in new[] { 3, 5, 7, 10 }
               from shoots in new[] { false, true }
               select new BlindPlayer($"{keys.One} and {keys.Other} alternating every {turn / 10f} s{(shoots ? ", Space hammered" : "")}", (player, time) =>
               {
                   player.Hold(time / turn % 2 == 0 ? keys.One : keys.Other);
                   if (shoots) Press(player, Key.Space, time, 1, 1);
               }) { IsHasty = turn == 3 && shoots },
            .. from keys in EitherWay
               from tenths in new[] { 3, 5, 7 }
               select new BlindPlayer($"{keys.One} for {tenths / 10f} s, {keys.Other} for {(tenths + 2) / 10f} s", (player, time) => player.Hold(time % (tenths * 2 + 2) < tenths ? keys.One : keys.Other)),
            .. from keys in EitherWay
               from tenths in new[] { 2, 5, 10 }
               select new BlindPlayer($"{keys.One} held, {keys.Other} every {tenths / 10f} s", (player, time) =>
               {
                   player.Hold(keys.One);
                   Press(player, keys.Other, time, 1, tenths - 1);
               }),
            .. from cycle in Cycles
               select new BlindPlayer(cycle.Name, (player, time) => Press(player, cycle.Keys[time / 3 % cycle.Keys.Length], time, 2, 1)),

            .. from motion in Directions
               from length in new[] { 150, 300, 450, 600, 800 }
               select new BlindPlayer($"the same drag by {motion * length:0}", (player, time) => Press(player, center + motion * (length * MathF.Min(1, time % 10 / 4f)), time, 6, 4)),
            .. from motion in new[] { (Name: "up and down", Half: new Vector2(0, 225)), (Name: "back and forth", Half: new Vector2(225, 0)) }
               select new BlindPlayer($"swipes {motion.Name}", (player, time) => Press(player, center + motion.Half * ((time / 4 % 2 * 2 - 1) * (time % 4 - 1)), time, 3, 1)),
            .. from item in Enumerable.Range(0, 4)
               select new BlindPlayer($"object {item + 1} dragged to each other one", (player, time) => Press(player, time % 6 < 2 ? Thing(item) : InTurn(time / 6, but: Thing(item)), time, 5, 1)) { FindsThings = true },

            .. from share in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
               select new BlindPlayer($"a finger rests at {share:0%} of the width", (player, _) => player.Hold(size * new Vector2(share, 0.5f))),
            .. from tenths in new[] { 5, 10 }
               select new BlindPlayer($"a finger that jumps anywhere every {tenths / 10f} s", (player, time) => player.Hold(Anywhere(time / tenths))),
            .. from seconds in Laps
               from motion in new (string Name, Vector2 Reach)[] { ("back and forth", new(0.4f, 0)), ("up and down", new(0, 0.4f)), ("in circles", new(0.2f, 0.4f)) }
               from shoots in new[] { false, true }
               select new BlindPlayer($"a finger {motion.Name} in {seconds} s{(shoots ? ", Space every 0.5 s" : "")}", (player, time) =>
               {
                   player.Hold(Around(motion.Reach, seconds, time));
                   if (shoots) Press(player, Key.Space, time, 1, 4);
               }) { IsHasty = seconds == 1 && !shoots },
            .. from seconds in Laps
               from motion in new (string Name, Vector2 Reach)[] { ("a little back and forth", new(0.1f, 0)), ("in wide circles", new(0.42f, 0.3f)) }
               select new BlindPlayer($"a finger {motion.Name} in {seconds} s", (player, time) => player.Hold(Around(motion.Reach, seconds, time))),
        ];

        Vector2 Around(Vector2 reach, float seconds, int time) => center + size * reach * Angles.Direction(time * 36 / seconds);

        Vector2 Anywhere(int number) => size * new Vector2(Dice.Hash(number, 1), Dice.Hash(number, 2));

        List<Vector2> Things() =>
        [
            .. world.FindAll<Component>().Where(part => part is Collider || HearsPress(part.GetType())).Select(part => part.Node).Distinct()
                .Select(world.Pointer.ScreenPositionOf).Where(position => position == Vector2.Clamp(position, default, size)),
        ];

        Vector2 Thing(int number) => Pick(Things(), number);

        // Picks objects from left to right, because the order in which the game created them could give away the solution.
        Vector2 InTurn(int number, Vector2 but = default) => Pick([.. Things().Where(position => position != but).OrderBy(position => position.X)], number);

        Vector2 FromBelow(int number) => Pick([.. Things().OrderBy(position => position.Y)], number);

        Vector2 Pick(List<Vector2> positions, int number) => positions.Count > 0 ? positions[number % positions.Count] : center;
    }

    static bool HearsPress(Type part) => Hearing.GetOrAdd(part, static part => Array.Exists(["OnPointerPress", "OnPointerClick", "OnPointerDrag"], hook =>
        part.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component)));

    static (string Name, Func<int, bool> IsDown) Rhythm(string name, int on, int off) => (name, time => time % (on + off) < on);

    static void Press(SimulatedChild player, Vector2 position, int time, int on, int off)
    {
        if (time % (on + off) < on) player.Hold(position);
    }

    static void Press(SimulatedChild player, Key key, int time, int on, int off)
    {
        if (time % (on + off) < on) player.Hold(key);
    }
}
