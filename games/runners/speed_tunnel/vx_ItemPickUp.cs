namespace Whale.Runners.SpeedTunnel;

/// <summary>A star to be collected.</summary>
public sealed class vx_ItemPickUp : Component
{
    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<vx_PlayerController>() != null) Node.GetAbove<vx_ObstacleRoot>()!.OnPickUp(Node);
    }
}
