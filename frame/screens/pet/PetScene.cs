namespace Whale.Frame;

/// <summary>Shows all growth stages of the pet whale side by side.</summary>
public sealed class PetScene : GameScene
{
    public override float MinWidth => Screen.MaxWidth;

    protected override void Build()
    {
        var pets = Grid(5);
        for (var level = 1; level <= GrowthData.MaxLevel; level++) pets.AddElement(Card(Pet.Make(level, 260), Text($"{level}")));
    }
}
