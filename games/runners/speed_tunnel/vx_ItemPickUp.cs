namespace Whale.Runners.SpeedTunnel;

/// <summary>A star that the whale can collect.</summary>
public sealed class vx_ItemPickUp : Component
{
    protected override void OnContactStart(Contact contact)
    {
        var isWhale = contact.OtherNode.Get<vx_PlayerController>() != null;
        if (isWhale) Node.GetInParents<vx_ObstacleRoot>()!.OnPickUp(Node);
    }
}
