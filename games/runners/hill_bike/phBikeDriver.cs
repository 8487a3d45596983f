namespace Whale.Runners.HillBike;

/// <summary>Ends the ride when the rider hits the ground.</summary>
public sealed class phBikeDriver : Component
{
    public required phGameManager game;

    protected override void OnContactStart(Contact contact)
    {
        // The rider's helmet is the only trigger among the colliders on the bike's body. Contacts of triggers aren't solid.
        var isHelmet = !contact.IsSolid;
        if (isHelmet && contact.OtherNode.Tag == "Rideable") game.GameOver();
    }
}
