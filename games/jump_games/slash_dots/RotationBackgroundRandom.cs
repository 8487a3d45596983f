namespace Whale.Jumps.SlashDots;

/// <summary>Rotates a decoration in the background, each time by another angle and in another direction.</summary>
public sealed class RotationBackgroundRandom : Component
{
    protected override void OnStart() => Turn();

    void Turn()
    {
        var direction = Random.Pick([-1, 1]);
        var targetAngle = direction * Random.Range(360, 520);
        var seconds = Random.Range(3f, 10f);
        Node.TurnBy(targetAngle - Node.LocalAngle, seconds).Then(Turn);
    }
}
