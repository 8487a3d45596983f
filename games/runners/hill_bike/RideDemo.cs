namespace Whale.Runners.HillBike;

/// <summary>Shows that holding the pedal lifts the bike's front wheel, and that releasing the pedal lowers the wheel.</summary>
public sealed class RideDemo : Demo
{
    public required Node bike;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var lift = MathF.Sin(Math.Clamp((LoopProgress - 0.45f) / 0.35f, 0, 1) * MathF.PI);
        (bike.LocalPosition2D, bike.LocalAngle) = (new(Area.Min.X + 115 + 0.26f * Area.Size.X * Ease.Smooth(Math.Clamp((LoopProgress - 0.45f) / 0.5f, 0, 1)), -95 + 25 * lift), 28 * lift);
    }

    protected override void Draw(Painter painter)
    {
        var pedal = new Vector2(Area.Max.X - 110, Area.Min.Y + 110);
        DrawButton(painter, pedal, Icons.Right, Theme.Green, IsTapping);
        DrawHand(painter, pedal);
    }
}
