namespace Whale.Shooters.PlanetDefence;

/// <summary>A shield that rotates around a yellow ship and stops bullets.</summary>
public sealed class bwxxShipShield : Component
{
    /// <summary>Degrees per second.</summary>
    const float rotateSpeed = 50;

    protected override void OnUpdate() => Node.LocalAngle += rotateSpeed * Time.Delta;

    public void ShieldHit()
    {
        Sound.Play(Sounds.Clink);
        this.PunchScale(1.1f);
    }
}
