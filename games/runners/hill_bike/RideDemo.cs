namespace Whale.Runners.HillBike;

/// <summary>Shows that holding the pedal lifts the bike's front wheel, and that releasing the pedal lowers the wheel.</summary>
public sealed class RideDemo : Demo
{
    /// <summary>The bike rides for this fraction of the demo.</summary>
    const float RideDuration = 0.7f;

    /// <summary>Progress of the demo at which the front wheel rises.</summary>
    const float WheelieStart = 0.55f;

    /// <summary>The front wheel is in the air for this fraction of the demo.</summary>
    const float WheelieDuration = 0.4f;

    /// <summary>Vertical position of the bike while both wheels are on the ground.</summary>
    const float RestingY = -95;

    public required Node bike;

    /// <summary>The hand holds the pedal, because the bike hardly moves after a tap.</summary>
    protected override float PressSeconds => 2;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var rideProgress = Ease.Smooth(Progress(PressStart, PressStart + RideDuration));
        // The wheel rises while the hand presses, and comes down afterwards.
        var wheelieProgress = Progress(WheelieStart, WheelieStart + WheelieDuration);
        var lift = MathF.Sin(wheelieProgress * MathF.PI);

        var x = Area.Min.X + 115 + 0.26f * Area.Size.X * rideProgress;
        // The bike's position is between its wheels. It rises with the front wheel, so that the back wheel stays near the ground.
        bike.LocalPosition2D = new(x, RestingY + 25 * lift);
        bike.LocalAngle = 28 * lift;
    }

    protected override void Draw(Painter painter)
    {
        var pedalPosition = new Vector2(Area.Max.X - 110, Area.Min.Y + 110);
        DrawButton(painter, pedalPosition, Icons.Right, Theme.Green, IsPressing);
        DrawHand(painter, pedalPosition);
    }
}
