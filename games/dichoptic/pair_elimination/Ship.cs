namespace Whale.Dichoptic.PairElimination;

/// <summary>A ship with a window for each pair of animals. It arrives empty, and leaves when all animals are aboard.</summary>
public sealed class Ship : Drawable
{
    public const float BoardingTime = 0.6f;

    /// <summary>Position of the ship while it is moored at the pier.</summary>
    public static readonly Vector2 Berth = new(610, -90);

    public const float WindowSize = 98;

    const int Columns = 3;

    static readonly Vector2 OffScreen = new(1900, -90);

    int passengers;

    public void Arrive()
    {
        foreach (var passenger in Node.Children) passenger.Destroy();
        passengers = 0;
        this.StopTweens();
        Node.LocalPosition2D = OffScreen;
        this.MoveToLocal(Berth, 1);
    }

    public void Leave()
    {
        Sound.Play(Sounds.Horn);
        this.MoveToLocal(OffScreen, 1.5f).Ease(Ease.In);
    }

    /// <summary>Moves a pair of identical animals to the ship's next free window, where they merge into one.</summary>
    public void Board(DxAnimal animal, DxAnimal other)
    {
        var window = PositionOf(passengers++);
        animal.GoAboard(this, window).Then(() => animal.PunchScale());
        other.GoAboard(this, window).Then(other.Node.Destroy);
    }

    static Vector2 PositionOf(int window) => new((window % Columns - 1) * 130, 358 - window / Columns * 108);

    protected override void OnUpdate() => Node.LocalAngle = MathF.Sin((float)Time.Now * 1.4f) * 0.8f;

    protected override void Draw(Painter painter) => painter.Draw(Props.Ship, Area);
    protected override void Preload(Painter painter) => Draw(painter);
}
