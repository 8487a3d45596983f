namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>A fruit on the board. It tells the game when it is tapped.</summary>
public sealed class FrFruit : Component
{
    static readonly Color Chosen = new(1, 0.92f, 0.016f);

    public required Picture Look { get; init; }

    public FrFruitType fruitType { get; private set; }
    public int row { get; private set; }
    public int column { get; private set; }

    public void SetFruitType(FrFruitType type, Art sprite) => (fruitType, Look.Art) = (type, sprite);
    public void SetGridPosition(int newRow, int newColumn) => (row, column) = (newRow, newColumn);

    public void ToggleSelected(bool selected)
    {
        Node.StopTweens();
        Node.ScaleTo(selected ? 1.125f : 1, 0.2f);
        Look.ColorTo(selected ? Chosen : Color.White, 0.2f);
    }

    public Tween MoveTo(Vector2 place, float seconds) => Node.MoveTo(place, seconds).Ease(Ease.OutBack);

    protected override void OnPointerPress()
    {
        Look.Pop(1.1f);
        FrGameManager.Instance?.OnFruitSelected(this);
    }

    protected override void OnPointerEnter()
    {
        if (Input.IsPointerDown) FrGameManager.Instance?.OnFruitEntered(this);
    }
}
