namespace Whale.Shooters.Crosshair;

/// <summary>A parachute that floats down and sways in the wind.</summary>
public sealed class Parachute : Component
{
    /// <summary>Units per second.</summary>
    const float Speed = 1.6f;

    /// <summary>Largest angle from the vertical, in degrees.</summary>
    const float SwayAngle = 14;

    /// <summary>Seconds since the parachute appeared.</summary>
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
        Node.LocalAngle = SwayAngle * MathF.Sin(time * 2);
    }
}
