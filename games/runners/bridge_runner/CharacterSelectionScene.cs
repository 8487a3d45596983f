namespace Whale.Runners.BridgeRunner;

/// <summary>Here the child picks who runs over the bridge.</summary>
public sealed class CharacterSelectionScene : CharacterGameScene
{
    internal static readonly Character[] Runners =
    [
        Runner("Fox", 0, AnimalKind.Fox), Runner("Rabbit", 30, AnimalKind.Rabbit), Runner("Panda", 60, AnimalKind.Panda),
        Runner("Pig", 100, AnimalKind.Pig), Runner("Cat", 150, AnimalKind.Cat), Runner("Bear", 200, AnimalKind.Bear),
    ];

    protected override IReadOnlyList<Character> Characters => Runners;

    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build() => Pages(CharacterPage(() => World.Load("jiaochaqiao")));

    static Character Runner(string name, int price, AnimalKind kind) =>
        new(name, price, new Template(name, node => node.Add(new Animal { Kind = kind })));
}
