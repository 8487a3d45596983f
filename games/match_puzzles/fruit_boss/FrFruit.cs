namespace Whale.MatchPuzzles.FruitBoss;

public sealed class FrFruit : Component
{
    static readonly Color SelectedColor = new(1, 0.92f, 0.016f);

    public required Picture Look { get; init; }

    public FrFruitType fruitType
    {
        get;
        set
        {
            field = value;
            Look.Art = Props.Fruits[(int)value];
        }
    }

    public void ToggleSelected(bool selected)
    {
        Look.Node.StopTweens();
        Look.ScaleTo(selected ? 1.125f : 1, 0.2f);
        Look.ColorTo(selected ? SelectedColor : Color.White, 0.2f);
    }
}
