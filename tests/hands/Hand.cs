using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Tests.Hands;

/// <summary>Somebody who plays without a look at the screen.</summary>
/// <param name="Act">What it holds now. It is asked ten times a second, and told how often it was before.</param>
sealed record Hand(string Name, Action<Beginner, int> Act)
{
    const string Hammered = "hammered";

    /// <summary>Whether a key or the finger is down, by tenths of a second.</summary>
    static readonly (string Name, Func<int, bool> IsDown)[] Rhythms =
    [
        (Hammered, time => time % 2 == 0),
        ("hammered 2 s, free 2 s", time => time % 40 < 20 && time % 2 == 0),
        ("held", _ => true),
        .. from tenths in new[] { 5, 8, 10, 15, 20, 30, 50 } select Rhythm($"every {tenths / 10f} s", 1, tenths - 1),
        .. from times in new[] { (On: 5, Off: 5), (On: 10, Off: 10), (On: 20, Off: 15), (On: 25, Off: 3) } select Rhythm($"held {times.On / 10f} s, free {times.Off / 10f} s", times.On, times.Off),
    ];

    static readonly (Key One, Key Other)[] EitherWay = [(Key.Left, Key.Right), (Key.Right, Key.Left)];

    /// <summary>For how many seconds a finger is on its way until it comes back.</summary>
    static readonly float[] Laps = [1, 1.5f, 2, 3, 4, 6];

    static readonly (string Name, Key[] Keys)[] Cycles =
    [
        ("all arrows in turn", [Key.Left, Key.Up, Key.Right, Key.Down]),
        ("Left and Down five times, then all arrows", [.. Enumerable.Repeat<Key[]>([Key.Left, Key.Down], 5).SelectMany(keys => keys), Key.Right, Key.Left, Key.Up, Key.Down]),
    ];

    static readonly Vector2[] Ways = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    static readonly ConcurrentDictionary<Type, bool> Hearing = [];

    /// <summary>It knows where things are, and only not which one is wanted.</summary>
    public bool FindsThings { get; private init; }

    /// <summary>Does as much as a hand can.</summary>
    bool IsHasty { get; init; }

    /// <summary>Takes each of the hasty ones for three seconds.</summary>
    public static Hand InHaste(World world)
    {
        var hands = Array.FindAll(All(world), hand => hand.IsHasty);
        return new("in haste", (hand, time) => hands[time / 30 % hands.Length].Act(hand, time));
    }

    /// <summary>The same for all games. Only what can be touched is another thing in each.</summary>
    /// <param name="world">Where they are about to play.</param>
    public static Hand[] All(World world)
    {
        var (size, middle) = (Screen.Size, Screen.Size / 2);
        var places = world.FindAll<Button>().Take(6).Select((button, i) => (Name: $"button {i + 1}", Place: world.Pointer.OnScreen(button.Node)))
            .Prepend((Name: "the middle", Place: middle));
        return
        [
            new("nothing", (_, _) => { }),
            new("taps anywhere", (hand, time) => Press(hand, Anywhere(time / 3), time, 1, 2)) { IsHasty = true },
            new("taps anywhere every 0.8 s", (hand, time) => Press(hand, Anywhere(time / 8), time, 1, 7)),
            new("taps to and fro", (hand, time) => Press(hand, Around(new(0.4f, 0), 4, time), time, 1, 2)),
            new("small drags anywhere", (hand, time) => Press(hand, Anywhere(time / 4) + Ways[time / 4 % 8] * (time % 4 * 60), time, 3, 1)) { IsHasty = true },
            new("all there is, in turn", (hand, time) => Press(hand, InTurn(time / 3), time, 1, 2)) { FindsThings = true, IsHasty = true },
            new("all there is, in turn every 0.8 s", (hand, time) => Press(hand, InTurn(time / 8), time, 1, 7)) { FindsThings = true },
            new("all there is, from below", (hand, time) => Press(hand, FromBelow(time / 2), time, 1, 1)) { FindsThings = true },
            new("what is lowest, every second", (hand, time) => Press(hand, FromBelow(0), time, 1, 9)) { FindsThings = true },
            new("any thing there is", (hand, time) => Press(hand, Thing((int)(Dice.Of(time / 3, 3) * 1000)), time, 1, 2)) { FindsThings = true },
            new("the screen row by row", (hand, time) => Press(hand, size * new Vector2((time / 2 % 12 + 0.5f) / 12, 1 - (time / 24 % 8 + 0.5f) / 8), time, 1, 1)),

            .. from place in places
               from rhythm in Rhythms
               select new Hand($"{place.Name} {rhythm.Name}", (hand, time) => { if (rhythm.IsDown(time)) hand.Hold(place.Place); }) { IsHasty = rhythm.Name == Hammered },
            .. from key in new[] { Key.Left, Key.Right, Key.Up, Key.Down, Key.Space }
               from rhythm in Rhythms
               select new Hand($"{key} {rhythm.Name}", (hand, time) => { if (rhythm.IsDown(time)) hand.Hold(key); }) { IsHasty = rhythm.Name == Hammered },
            .. from keys in new[] { (One: Key.Left, Other: Key.Right), (One: Key.Up, Other: Key.Down) }
               from turn in new[] { 3, 5, 7, 10 }
               from shoots in new[] { false, true }
               select new Hand($"{keys.One} and {keys.Other} by turns of {turn / 10f} s{(shoots ? ", Space hammered" : "")}", (hand, time) =>
               {
                   hand.Hold(time / turn % 2 == 0 ? keys.One : keys.Other);
                   if (shoots) Press(hand, Key.Space, time, 1, 1);
               }) { IsHasty = turn == 3 && shoots },
            .. from keys in EitherWay
               from tenths in new[] { 3, 5, 7 }
               select new Hand($"{keys.One} for {tenths / 10f} s, {keys.Other} for {(tenths + 2) / 10f} s", (hand, time) => hand.Hold(time % (tenths * 2 + 2) < tenths ? keys.One : keys.Other)),
            .. from keys in EitherWay
               from tenths in new[] { 2, 5, 10 }
               select new Hand($"{keys.One} held, {keys.Other} every {tenths / 10f} s", (hand, time) =>
               {
                   hand.Hold(keys.One);
                   Press(hand, keys.Other, time, 1, tenths - 1);
               }),
            .. from cycle in Cycles
               select new Hand(cycle.Name, (hand, time) => Press(hand, cycle.Keys[time / 3 % cycle.Keys.Length], time, 2, 1)),

            .. from way in Ways
               from length in new[] { 150, 300, 450, 600, 800 }
               select new Hand($"the same drag by {way * length:0}", (hand, time) => Press(hand, middle + way * (length * MathF.Min(1, time % 10 / 4f)), time, 6, 4)),
            .. from way in new[] { (Name: "up and down", Half: new Vector2(0, 225)), (Name: "to and fro", Half: new Vector2(225, 0)) }
               select new Hand($"swipes {way.Name}", (hand, time) => Press(hand, middle + way.Half * ((time / 4 % 2 * 2 - 1) * (time % 4 - 1)), time, 3, 1)),
            .. from thing in Enumerable.Range(0, 4)
               select new Hand($"thing {thing + 1} drawn to each other one", (hand, time) => Press(hand, time % 6 < 2 ? Thing(thing) : InTurn(time / 6, but: Thing(thing)), time, 5, 1)) { FindsThings = true },

            .. from share in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
               select new Hand($"a finger rests at {share:0%} of the width", (hand, _) => hand.Hold(size * new Vector2(share, 0.5f))),
            .. from tenths in new[] { 5, 10 }
               select new Hand($"a finger that is anywhere else every {tenths / 10f} s", (hand, time) => hand.Hold(Anywhere(time / tenths))),
            .. from seconds in Laps
               from way in new (string Name, Vector2 Reach)[] { ("to and fro", new(0.4f, 0)), ("up and down", new(0, 0.4f)), ("in circles", new(0.2f, 0.4f)) }
               from shoots in new[] { false, true }
               select new Hand($"a finger {way.Name} in {seconds} s{(shoots ? ", Space every 0.5 s" : "")}", (hand, time) =>
               {
                   hand.Hold(Around(way.Reach, seconds, time));
                   if (shoots) Press(hand, Key.Space, time, 1, 4);
               }) { IsHasty = seconds == 1 && !shoots },
            .. from seconds in Laps
               from way in new (string Name, Vector2 Reach)[] { ("a little to and fro", new(0.1f, 0)), ("in wide circles", new(0.42f, 0.3f)) }
               select new Hand($"a finger {way.Name} in {seconds} s", (hand, time) => hand.Hold(Around(way.Reach, seconds, time))),
        ];

        Vector2 Around(Vector2 reach, float seconds, int time) => middle + size * reach * Angles.Direction(time * 36 / seconds);

        Vector2 Anywhere(int number) => size * new Vector2(Dice.Of(number, 1), Dice.Of(number, 2));

        List<Vector2> Things() =>
        [
            .. world.FindAll<Component>().Where(part => part is Collider || HearsPress(part.GetType())).Select(part => part.Node).Distinct()
                .Select(world.Pointer.OnScreen).Where(place => place == Vector2.Clamp(place, default, size)),
        ];

        Vector2 Thing(int number) => Pick(Things(), number);

        // From left to right: the order in which things were made may be the one in which the game wants them.
        Vector2 InTurn(int number, Vector2 but = default) => Pick([.. Things().Where(place => place != but).OrderBy(place => place.X)], number);

        Vector2 FromBelow(int number) => Pick([.. Things().OrderBy(place => place.Y)], number);

        Vector2 Pick(List<Vector2> places, int number) => places.Count > 0 ? places[number % places.Count] : middle;
    }

    static bool HearsPress(Type part) => Hearing.GetOrAdd(part, static part => Array.Exists(["OnPointerPress", "OnPointerClick", "OnPointerDrag"], hook =>
        part.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!.DeclaringType != typeof(Component)));

    static (string Name, Func<int, bool> IsDown) Rhythm(string name, int on, int off) => (name, time => time % (on + off) < on);

    static void Press(Beginner hand, Vector2 place, int time, int on, int off)
    {
        if (time % (on + off) < on) hand.Hold(place);
    }

    static void Press(Beginner hand, Key key, int time, int on, int off)
    {
        if (time % (on + off) < on) hand.Hold(key);
    }
}
