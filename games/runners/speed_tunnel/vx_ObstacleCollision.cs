namespace Whale.Runners.SpeedTunnel;

/// <summary>A solid part of an obstacle. The run ends when the whale touches it.</summary>
public sealed class vx_ObstacleCollision : Component
{
    protected override void OnContactStart(Contact contact)
    {
        var isWhale = contact.OtherNode.Get<vx_PlayerController>() != null;
        if (isWhale) Node.GetInParents<vx_ObstacleRoot>()!.game.GameOver();
    }
}
