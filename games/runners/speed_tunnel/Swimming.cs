namespace Whale.Runners.SpeedTunnel;

/// <summary>Moves the whale's tail up and down.</summary>
sealed class Swimming : Component
{
    const float BeatsPerSecond = 0.8f;
    const float Reach = 10;

    protected override void OnUpdate() =>
        Node.LocalRotation = Angles.FromEuler(Reach * MathF.Sin((float)(Time.Now * BeatsPerSecond * Math.Tau)), 0, 0);
}
