namespace Whale.TapGames.TowerStacking;

/// <summary>Plays a sound and shows dust when a piece lands. Only the first contact counts.</summary>
public sealed class Landing : Component
{
    protected override void OnContactStart(Contact contact)
    {
        Sound.Play(Sounds.Land);
        Burst.ShowAt(World.SceneRoot, contact.Point, BurstLook.Puff, Theme.White);
        Destroy();
    }
}
