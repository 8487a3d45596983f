namespace Whale.Characters;

/// <summary>The animals that a child can play with. An animal that was bought in one game is available in all of them.</summary>
public static class Animals
{
    public static IReadOnlyList<Character> All { get; } =
    [
        Create("Fox", price: 0, () => AnimalKind.Fox),
        Create("Rabbit", price: 25, () => AnimalKind.Rabbit),
        Create("Panda", price: 50, () => AnimalKind.Panda),
        Create("Pig", price: 80, () => AnimalKind.Pig),
        Create("Cat", price: 120, () => AnimalKind.Cat),
        Create("Bear", price: 160, () => AnimalKind.Bear),
    ];

    /// <param name="getKind">This is a function, so that the meshes are created only when an animal appears.</param>
    static Character Create(string name, int price, Func<AnimalKind> getKind)
    {
        var look = new Template(name, node => node.Add(new Animal { Kind = getKind() }));
        return new(name, price, look);
    }
}
