namespace Whale.Runners.HillBike;

/// <summary>Notices when the rider hits the ground, which ends the ride.</summary>
public sealed class phBikeDriver : Component
{
    public required phGameManager game;

    protected override void OnContactStart(Contact contact)
    {
        if (!contact.IsSolid && contact.Node.Tag == "Rideable") game.GameOver();
    }
}
