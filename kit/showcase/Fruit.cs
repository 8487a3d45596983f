namespace Whale.Kit.Showcase;

/// <summary>A piece on the board of <see cref="LinkScene"/>.</summary>
public sealed class Fruit : Component
{
    static readonly string[] Kinds = ["red-apple", "tangerine", "grapes", "kiwi-fruit", "strawberry"];

    public int Kind { get; private init; }

    public static Fruit CreateRandom(Dice random)
    {
        var kind = random.Range(0, Kinds.Length);
        return Picture(Art.Emoji(Kinds[kind]), 100).Node.Add(new Fruit { Kind = kind });
    }
}
