namespace Whale.Runners.SpeedTunnel;

/// <summary>A star that the whale can collect.</summary>
public sealed class vx_ItemPickUp : Component
{
    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<vx_PlayerController>() != null) Node.GetInParents<vx_ObstacleRoot>()!.OnPickUp(Node);
    }
}
