namespace Whale.TapGames.MoleTapping;

/// <summary>The hammer. It is visible only while it strikes.</summary>
public sealed class Hammer : Component
{
    // Angles in degrees, counter-clockwise.
    const float RaisedAngle = -30;
    const float LoweredAngle = 25;

    protected override void OnStart() => Node.UniformScale = 0;

    public void Strike(Vector2 position)
    {
        this.StopTweens();
        Node.Position2D = position;
        Node.LocalAngle = RaisedAngle;
        Node.UniformScale = 1;
        this.TurnTo(LoweredAngle, 0.09f).PingPong().ThenStart(this.ScaleTo(0, 0.15f));
    }
}
