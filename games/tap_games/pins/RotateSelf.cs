namespace Whale.TapGames.Pins;

/// <summary>Turns steadily while it is switched on.</summary>
public sealed class RotateSelf : Component
{
    /// <summary>Degrees a second.</summary>
    public float speed;

    protected override void OnFixedUpdate() => Node.Angle += speed * Time.FixedStep;
}
