namespace Whale.Shooters.PlaneWar;

/// <summary>A power-up. Each one that the plane collects adds shots to its volleys.</summary>
public sealed class Bonus : Component
{
    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<PlayerShooting>() is not { } gun) return;
        if (gun.weaponPower < gun.maxweaponPower) gun.weaponPower++;
        Sound.Play(Sounds.Gift);
        this.ShowFloatingText("更厉害了！");
        Node.Destroy();
    }
}
