namespace Whale.Runners.SpeedTunnel;

/// <summary>The face of an obstacle. It fades out as the obstacle comes near, so that the screen doesn't flash.</summary>
sealed class Face : Component
{
    /// <summary>The face on an obstacle is invisible within this distance of the whale.</summary>
    const float Gone = 5;

    /// <summary>The face on an obstacle is fully visible beyond this distance from the whale.</summary>
    const float Whole = 15;

    public Picture picture;

    protected override void OnUpdate()
    {
        var isFlying = Node.GetInParents<vx_ObstacleRoot>()!.game.IsPlaying;
        picture.Tint = Color.White.WithAlpha(isFlying ? Math.Clamp((Node.Position.Z - Gone) / (Whole - Gone), 0, 1) : 1);
    }
}
