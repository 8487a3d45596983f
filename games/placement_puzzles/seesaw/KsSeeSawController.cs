namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>Tilts the beam, with the two platforms on which the animals sit.</summary>
public sealed class KsSeeSawController : Component
{
    /// <summary>Angle of the beam when one side is down.</summary>
    public float maxTiltAngle = 12;

    /// <summary>Smoothing rate of the beam's tilt, per second. A higher value is faster.</summary>
    public float tiltSpeed = 2.5f;

    public required Node beam, leftPlatform, rightPlatform;

    float targetRotation, currentRotation;

    /// <summary>Makes the beam level at once. <see cref="ResetSeeSaw"/> has reset the target before the seesaw was hidden.</summary>
    protected override void OnEnable() => currentRotation = 0;

    /// <param name="direction">1 lowers the left side, and -1 the right side.</param>
    public void TiltSeeSaw(int direction) => targetRotation = maxTiltAngle * direction;

    /// <summary>Removes the animals, and returns the beam to its level position.</summary>
    public void ResetSeeSaw()
    {
        targetRotation = 0;
        RemoveAnimals(leftPlatform);
        RemoveAnimals(rightPlatform);
    }

    static void RemoveAnimals(Node platform)
    {
        foreach (var animal in platform.Children) animal.ScaleTo(0, 0.2f).Then(animal.Destroy);
    }

    protected override void OnUpdate()
    {
        currentRotation += (targetRotation - currentRotation) * Smoothing.Fraction(tiltSpeed, Time.Delta);
        beam.LocalAngle = currentRotation;
    }
}
