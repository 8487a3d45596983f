namespace Whale.Runners.HillBike;

/// <summary>Ends the ride when the rider hits the ground.</summary>
public sealed class phBikeDriver : Component
{
    public required phGameManager game;

    protected override void OnContactStart(Contact contact)
    {
        // Of the colliders on the bike's body, only the rider's helmet is a trigger. Contacts of triggers aren't solid.
        var isHelmet = !contact.IsSolid;
        if (isHelmet && contact.OtherNode.Tag == "Rideable") game.GameOver();
    }
}
