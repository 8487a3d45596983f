namespace Whale.Runners.SpeedTunnel;

/// <summary>A star to be collected.</summary>
public sealed class vx_ItemPickUp : Component
{
    protected override void OnContactStart(Contact contact)
    {
        if (contact.Node.Get<vx_PlayerController>() != null) Node.GetInParents<vx_ObstacleRoot>()!.OnPickUp(Node);
    }
}
