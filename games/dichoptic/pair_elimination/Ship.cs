namespace Whale.Dichoptic.PairElimination;

/// <summary>A ship with a window for each pair of animals. It arrives empty, and leaves when all animals are aboard.</summary>
public sealed class Ship : Drawable
{
    /// <summary>Seconds that an animal takes to reach the ship.</summary>
    public const float BoardingSeconds = 0.6f;

    public const float WindowSize = 98;

    /// <summary>Number of windows in a row.</summary>
    const int Columns = 3;

    /// <summary>Position of the ship while it is moored at the pier.</summary>
    public static readonly Vector2 BerthPosition = new(610, -90);

    static readonly Vector2 OffScreenPosition = new(1900, -90);

    /// <summary>Number of pairs of animals aboard.</summary>
    int pairCount;

    public void Arrive()
    {
        foreach (var animal in Node.Children) animal.Destroy();
        pairCount = 0;
        this.StopTweens();
        Node.LocalPosition2D = OffScreenPosition;
        this.MoveToLocal(BerthPosition, 1);
    }

    /// <summary>Moves a pair of identical animals to the ship's next free window, where they merge into one.</summary>
    public void Board(DxAnimal firstAnimal, DxAnimal secondAnimal)
    {
        var windowPosition = PositionOfWindow(pairCount);
        pairCount++;
        firstAnimal.GoAboard(this, windowPosition).Then(() => firstAnimal.PunchScale());
        secondAnimal.GoAboard(this, windowPosition).Then(secondAnimal.Node.Destroy);
    }

    /// <summary>
    /// Returns the position of a window in <see cref="Props.Ship"/>, measured from the middle of the picture. The windows are counted row
    /// by row, from the top left.
    /// </summary>
    static Vector2 PositionOfWindow(int index)
    {
        var column = index % Columns;
        var row = index / Columns;
        return new((column - 1) * 130, 358 - row * 108);
    }

    public void Leave()
    {
        Sound.Play(Sounds.Horn);
        this.MoveToLocal(OffScreenPosition, 1.5f).Ease(Ease.In);
    }

    /// <summary>Rocks the ship on the waves.</summary>
    protected override void OnUpdate() => Node.LocalAngle = MathF.Sin(Time.AnimationNow * 1.4f) * 0.8f;

    protected override void Draw(Painter painter) => painter.Draw(Props.Ship, Area);

    /// <summary>Loads the ship's picture before the ship appears.</summary>
    protected override void Preload(Painter painter) => Draw(painter);
}
