namespace Whale.Characters;

/// <summary>The animals that a child can play with. An animal that was bought in one game is available in all of them.</summary>
public static class Animals
{
    public static IReadOnlyList<Character> All { get; } =
    [
        One("Fox", 0, () => AnimalKind.Fox), One("Rabbit", 25, () => AnimalKind.Rabbit), One("Panda", 50, () => AnimalKind.Panda),
        One("Pig", 80, () => AnimalKind.Pig), One("Cat", 120, () => AnimalKind.Cat), One("Bear", 160, () => AnimalKind.Bear),
    ];

    /// <param name="kind">This is a function, so that the meshes are created only when an animal appears.</param>
    static Character One(string name, int price, Func<AnimalKind> kind) =>
        new(name, price, new Template(name, node => node.Add(new Animal { Kind = kind() })));
}
