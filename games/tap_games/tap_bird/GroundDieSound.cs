namespace Whale.TapGames.TapBird;

/// <summary>Plays a sound when the bird falls to the ground. While the bird then bounces, the ground stays silent.</summary>
public sealed class GroundDieSound : Component
{
    /// <summary>Whether the bird has already hit the ground in this round.</summary>
    public bool hasPlayedDieSound;

    protected override void OnContactStart(Contact contact)
    {
        var isBird = contact.OtherNode.Get<Bird>() != null;
        if (!isBird || hasPlayedDieSound) return;
        hasPlayedDieSound = true;
        Sound.Play(Sounds.Land);
    }
}
