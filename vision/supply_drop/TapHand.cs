namespace Whale.Vision.SupplyDrop;

/// <summary>A hand in the water that taps when a ship is above it: a box that falls now will meet the ship.</summary>
sealed class TapHand : Drawable
{
    /// <summary>By how many seconds it taps too early, so that a box still lands where a child taps after it.</summary>
    public const float Early = 0.3f;

    const float Height = 1.1f, Ring = 0.7f;

    static readonly Art Hand = Art.Icon("backhand-index-pointing-up");

    bool isTapping;

    protected override void OnUpdate() =>
        isTapping = World.FindAll<jhfkRunway>().Exists(ship => MathF.Abs(ship.Node.Position.X - Node.Position.X) < jhfkRunway.moveSpeed * Early / 2);

    /// <summary>The tip of its finger is where the node is.</summary>
    protected override void Draw(Painter painter)
    {
        var size = isTapping ? Height * 0.85f : Height;
        if (isTapping) painter.Rim(Rect.Around(default, new(Ring)), Ring, 0.08f, Theme.White);
        painter.Draw(Hand, Rect.Around(new Vector2(0.1f, -0.46f) * size, new(size)));
    }
}
