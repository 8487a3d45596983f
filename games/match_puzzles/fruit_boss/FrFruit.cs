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

    /// <summary>Highlights a selected fruit. The method sets the given state, and doesn't invert the current one.</summary>
    public void ToggleSelected(bool isSelected)
    {
        Look.Node.StopTweens();
        Look.ScaleTo(isSelected ? 1.125f : 1, 0.2f);
        Look.ColorTo(isSelected ? SelectedColor : Color.White, 0.2f);
    }
}
