namespace Whale.TapGames.TowerStacking;

/// <summary>Is heard and seen when a piece comes down on the tower.</summary>
public sealed class Landing : Component
{
    protected override void OnContactStart(Contact contact)
    {
        Sound.Play(Sounds.Land);
        Burst.At(World.SceneRoot, contact.Point, BurstLook.Puff, Theme.White);
        Destroy();
    }
}
