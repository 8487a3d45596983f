namespace Whale.Shooters.Crosshair;

/// <summary>A parachute that floats down and sways in the wind.</summary>
public sealed class Parachute : Component
{
    const float Speed = 1.6f;

    float time;

    protected override void OnStart()
    {
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        this.OnLeaveView(Node.Destroy);
    }

    protected override void OnUpdate()
    {
        time += Time.Delta;
        Node.Position2D -= new Vector2(0, Speed * Time.Delta);
        Node.LocalAngle = 14 * MathF.Sin(time * 2);
    }
}
