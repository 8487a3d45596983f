namespace Whale.TapGames.MoleTapping;

/// <summary>The hammer. It is visible only while it strikes. If it misses, it gets stuck in the ground for a moment.</summary>
public sealed class Hammer : Component
{
    public const float StuckSeconds = 0.5f;

    // Angles in degrees, counter-clockwise.
    const float RaisedAngle = -30;
    const float LoweredAngle = 25;

    protected override void OnStart() => Node.UniformScale = 0;

    /// <param name="hits">Whether there is a mole below the hammer.</param>
    public void Strike(Vector2 position, bool hits)
    {
        this.StopTweens();
        Node.Position2D = position;
        Node.LocalAngle = RaisedAngle;
        Node.UniformScale = 1;

        var blow = this.TurnTo(LoweredAngle, 0.09f);
        if (hits)
        {
            blow.PingPong().ThenStart(Shrinking());
            return;
        }
        // After the blow, the hammer shakes there and back, which takes two thirds of StuckSeconds. Then it disappears.
        var shakeInGround = this.TurnBy(-14, StuckSeconds / 3).PingPong();
        blow.ThenStart(shakeInGround).ThenStart(Shrinking());
    }

    /// <summary>Returns the animation with which the hammer disappears after a strike.</summary>
    Tween Shrinking() => this.ScaleTo(0, 0.15f);
}
