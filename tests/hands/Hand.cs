using System.Collections.Concurrent;
using System.Reflection;

namespace Whale.Tests.Hands;

/// <summary>Somebody who plays without a look at the screen.</summary>
/// <param name="Act">What it holds now. It is asked ten times a second, and told how often it was before.</param>
sealed record Hand(string Name, Action<Beginner, int> Act)
{
    const string Hammered = "hammered";

    /// <summary>A key or the finger is down for so many tenths of a second, and then up for so many.</summary>
    static readonly (string Name, int On, int Off)[] Rhythms =
    [
        (Hammered, 1, 1),
        ("held", 1, 0),
        .. from tenths in new[] { 5, 7, 10, 15, 20, 30, 50 } select ($"every {tenths / 10f} s", 1, tenths - 1),
        .. from times in new[] { (On: 5, Off: 5), (On: 10, Off: 10), (On: 20, Off: 15), (On: 25, Off: 3) } select ($"held {times.On / 10f} s, free {times.Off / 10f} s", times.On, times.Off),
    ];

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
            new("small drags anywhere", (hand, time) => Press(hand, Anywhere(time / 4) + Ways[time / 4 % 8] * (time % 4 * 60), time, 3, 1)) { IsHasty = true },
            new("all there is, in turn", (hand, time) => Press(hand, InTurn(time / 3), time, 1, 2)) { FindsThings = true, IsHasty = true },
            new("all there is, in turn every 0.8 s", (hand, time) => Press(hand, InTurn(time / 8), time, 1, 7)) { FindsThings = true },
            new("all there is, from below", (hand, time) => Press(hand, FromBelow(time / 2), time, 1, 1)) { FindsThings = true },
            new("any thing there is", (hand, time) => Press(hand, Thing((int)(Dice.Of(time / 3, 3) * 1000)), time, 1, 2)) { FindsThings = true },
            new("the screen row by row", (hand, time) => Press(hand, size * new Vector2((time / 2 % 12 + 0.5f) / 12, 1 - (time / 24 % 8 + 0.5f) / 8), time, 1, 1)),

            .. from place in places
               from rhythm in Rhythms
               select new Hand($"{place.Name} {rhythm.Name}", (hand, time) => Press(hand, place.Place, time, rhythm.On, rhythm.Off)) { IsHasty = rhythm.Name == Hammered },
            .. from key in new[] { Key.Left, Key.Right, Key.Up, Key.Down, Key.Space }
               from rhythm in Rhythms
               select new Hand($"{key} {rhythm.Name}", (hand, time) => Press(hand, key, time, rhythm.On, rhythm.Off)) { IsHasty = rhythm.Name == Hammered },
            .. from keys in new[] { (One: Key.Left, Other: Key.Right), (One: Key.Up, Other: Key.Down) }
               from turn in new[] { 3, 5, 7, 10 }
               from shoots in new[] { false, true }
               select new Hand($"{keys.One} and {keys.Other} by turns of {turn / 10f} s{(shoots ? ", Space hammered" : "")}", (hand, time) =>
               {
                   hand.Hold(time / turn % 2 == 0 ? keys.One : keys.Other);
                   if (shoots) Press(hand, Key.Space, time, 1, 1);
               }) { IsHasty = turn == 3 && shoots },
            .. from cycle in Cycles
               select new Hand(cycle.Name, (hand, time) => Press(hand, cycle.Keys[time / 3 % cycle.Keys.Length], time, 2, 1)),

            .. from way in Ways
               from length in new[] { 150, 300, 450, 600, 800 }
               select new Hand($"the same drag by {way * length:0}", (hand, time) => Press(hand, middle + way * (length * MathF.Min(1, time % 10 / 4f)), time, 6, 4)),
            .. from thing in Enumerable.Range(0, 4)
               select new Hand($"thing {thing + 1} drawn to each other one", (hand, time) => Press(hand, time % 6 < 2 ? Thing(thing) : InTurn(time / 6, but: Thing(thing)), time, 5, 1)) { FindsThings = true },

            .. from share in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
               select new Hand($"a finger rests at {share:0%} of the width", (hand, _) => hand.Hold(size * new Vector2(share, 0.5f))),
            .. from seconds in new[] { 1, 2, 3, 4, 6 }
               from way in new (string Name, Vector2 Reach)[] { ("to and fro", new(0.4f, 0)), ("up and down", new(0, 0.4f)), ("in circles", new(0.2f, 0.4f)) }
               from shoots in new[] { false, true }
               select new Hand($"a finger {way.Name} in {seconds} s{(shoots ? ", Space every 0.5 s" : "")}", (hand, time) =>
               {
                   hand.Hold(middle + size * way.Reach * Angles.Direction(time * 36f / seconds));
                   if (shoots) Press(hand, Key.Space, time, 1, 4);
               }) { IsHasty = seconds == 1 && !shoots },
        ];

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

    static void Press(Beginner hand, Vector2 place, int time, int on, int off)
    {
        if (time % (on + off) < on) hand.Hold(place);
    }

    static void Press(Beginner hand, Key key, int time, int on, int off)
    {
        if (time % (on + off) < on) hand.Hold(key);
    }
}
