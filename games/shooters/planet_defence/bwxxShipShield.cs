namespace Whale.Shooters.PlanetDefence;

/// <summary>A shield that rotates around a yellow ship and stops bullets.</summary>
public sealed class bwxxShipShield : Component
{
    protected override void OnUpdate()
    {
        var speed = Node.GetInParents<bwxxEnemySpawner>()!.rotateSpeed;
        Node.LocalAngle += speed * Time.Delta;
    }

    public void ShieldHit()
    {
        Sound.Play(Sounds.Clink);
        this.PunchScale(1.1f);
    }
}
