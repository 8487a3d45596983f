namespace Whale.Runners.HillBike;

/// <summary>Ends the ride when the rider hits the ground.</summary>
public sealed class phBikeDriver : Component
{
    public required phGameManager game;

    protected override void OnContactStart(Contact contact)
    {
        // The helmet is a trigger, so its contacts aren't solid.
        if (!contact.IsSolid && contact.OtherNode.Tag == "Rideable") game.GameOver();
    }
}
