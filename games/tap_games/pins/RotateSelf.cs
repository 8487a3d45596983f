namespace Whale.TapGames.Pins;

/// <summary>Rotates at a constant speed while it is enabled.</summary>
public sealed class RotateSelf : Component
{
    /// <summary>Degrees per second.</summary>
    public float speed = 90;

    protected override void OnUpdate() => Node.LocalAngle += speed * Time.Delta;
}
