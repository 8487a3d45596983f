namespace Whale.Shooters.PlanetDefence;

/// <summary>A bubble around the planet that destroys every ship that touches it.</summary>
public sealed class bwxxPlanetShield : Component
{
    protected override void OnEnable()
    {
        Node.UniformScale = 0.6f;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<bwxxEnemy>() is not { } enemy) return;
        enemy.Die();
        this.PunchScale(1.08f);
    }
}
