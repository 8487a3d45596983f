namespace Whale.Runners.SpeedTunnel;

/// <summary>A solid part of an obstacle. Touching it ends the run.</summary>
public sealed class vx_ObstacleCollision : Component
{
    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<vx_PlayerController>() != null) Node.GetAbove<vx_ObstacleRoot>()!.game.GameOver();
    }
}
