namespace Whale.Tests.Hands;

/// <summary>Somebody who plays without a look at the screen.</summary>
/// <param name="Act">What it holds now. It is asked ten times a second, and told how often it was before.</param>
sealed record Hand(string Name, Action<Beginner, int> Act)
{
    /// <summary>Pressed for so many tenths of a second, and then let go for so many.</summary>
    static readonly (string Name, int On, int Off)[] Rhythms =
    [
        ("hammered", 1, 1),
        ("held", 1, 0),
        .. from tenths in new[] { 5, 7, 10, 15, 20, 30, 50 } select ($"every {tenths / 10f} s", 1, tenths - 1),
        .. from times in new[] { (5, 5), (10, 10), (20, 15) } select ($"held {times.Item1 / 10f} s, free {times.Item2 / 10f} s", times.Item1, times.Item2),
    ];

    static readonly Vector2[] Ways = [.. from eighth in Enumerable.Range(0, 8) select Angles.Direction(eighth * 45)];

    /// <summary>The same for all games. Only what can be touched is another thing in each.</summary>
    /// <param name="world">Where they are about to play.</param>
    public static Hand[] All(World world)
    {
        var (size, middle) = (Screen.Size, Screen.Size / 2);
        var buttons = world.FindAll<Button>().Take(6).Select((button, i) => ($"button {i + 1}", world.Pointer.OnScreen(button.Node)));
        return
        [
            new("nothing", (_, _) => { }),
            new("taps anywhere", (hand, time) => Press(hand, Anywhere(time / 3), time, 1, 2)),
            new("small drags anywhere", (hand, time) => Press(hand, Anywhere(time / 4) + Ways[time / 4 % 8] * (time % 4 * 60), time, 3, 1)),
            new("all there is, in turn", (hand, time) => Press(hand, Thing(time / 3), time, 1, 2)),
            new("the screen row by row", (hand, time) => Press(hand, size * new Vector2((time / 2 % 12 + 0.5f) / 12, 1 - (time / 24 % 8 + 0.5f) / 8), time, 1, 1)),

            .. from place in buttons.Prepend(("the middle", middle))
               from rhythm in Rhythms
               select new Hand($"{place.Item1} {rhythm.Name}", (hand, time) => Press(hand, place.Item2, time, rhythm.On, rhythm.Off)),
            .. from key in new[] { Key.Left, Key.Right, Key.Up, Key.Down, Key.Space }
               from rhythm in Rhythms
               select new Hand($"{key} {rhythm.Name}", (hand, time) => Press(hand, key, time, rhythm.On, rhythm.Off)),
            .. from keys in new[] { (Key.Left, Key.Right), (Key.Up, Key.Down) }
               from turn in new[] { 3, 5, 7, 10 }
               from shots in new[] { 0, 1 }
               select new Hand($"{keys.Item1} and {keys.Item2} by turns of {turn / 10f} s{(shots > 0 ? ", Space hammered" : "")}", (hand, time) =>
               {
                   hand.Hold(time / turn % 2 == 0 ? keys.Item1 : keys.Item2);
                   if (shots > 0) Press(hand, Key.Space, time, 1, 1);
               }),

            .. from way in Ways
               from length in new[] { 150, 350, 700 }
               select new Hand($"the same drag by {way * length:0}", (hand, time) => Press(hand, middle + way * (length * MathF.Min(1, time % 10 / 4f)), time, 6, 4)),
            .. from thing in Enumerable.Range(0, 4)
               select new Hand($"thing {thing + 1} drawn to each other one", (hand, time) => Press(hand, Thing(time % 10 < 3 ? thing : time / 10), time, 6, 4)),

            .. from share in new[] { 0.15f, 0.3f, 0.7f, 0.85f }
               select new Hand($"a finger rests at {share:0%} of the width", (hand, _) => hand.Hold(size * new Vector2(share, 0.5f))),
            .. from seconds in new[] { 1, 2, 4 }
               from way in new (string Name, Vector2 Reach)[] { ("to and fro", new(0.4f, 0)), ("up and down", new(0, 0.4f)), ("in circles", new(0.2f, 0.4f)) }
               select new Hand($"a finger {way.Name} in {seconds} s", (hand, time) =>
                   hand.Hold(middle + size * way.Reach * Angles.Direction(time * 36f / seconds))),
        ];

        Vector2 Anywhere(int number) => size * new Vector2(Dice.Of(number, 1), Dice.Of(number, 2));

        Vector2 Thing(int number)
        {
            var places = world.FindAll<Component>().Where(part => part is Collider or Control).Select(part => world.Pointer.OnScreen(part.Node))
                .Where(place => place == Vector2.Clamp(place, default, size)).ToList();
            return places.Count > 0 ? places[number % places.Count] : middle;
        }
    }

    static void Press(Beginner hand, Vector2 place, int time, int on, int off)
    {
        if (time % (on + off) < on) hand.Hold(place);
    }

    static void Press(Beginner hand, Key key, int time, int on, int off)
    {
        if (time % (on + off) < on) hand.Hold(key);
    }
}
