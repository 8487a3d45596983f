namespace Whale.Runners.SpeedTunnel;

/// <summary>A star to be collected.</summary>
public sealed class vx_ItemPickUp : Component
{
    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Tag != "Player") return;
        vx_GameManager.Instance?.AddPoint();
        Node.GetAbove<vx_ObstacleRoot>()?.OnPickUp(Node);
        Node.Hide();
    }
}
