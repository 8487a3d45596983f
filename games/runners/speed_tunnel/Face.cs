namespace Whale.Runners.SpeedTunnel;

/// <summary>The face of an obstacle. It fades out as the obstacle comes near, so that the screen doesn't flash.</summary>
sealed class Face : Component
{
    /// <summary>The face is invisible within this distance of the whale.</summary>
    const float InvisibleDistance = 5;

    /// <summary>The face is fully visible beyond this distance from the whale.</summary>
    const float VisibleDistance = 15;

    public Picture picture;

    protected override void OnUpdate() => picture.Tint = Color.White.WithAlpha(Opacity());

    float Opacity()
    {
        // After a run, the obstacles stand still. Their faces can't flash then.
        var game = Node.GetInParents<vx_ObstacleRoot>()!.game;
        if (!game.IsPlaying) return 1;
        var distanceToWhale = Node.Position.Z; // the whale stays at 0
        return Math.Clamp((distanceToWhale - InvisibleDistance) / (VisibleDistance - InvisibleDistance), 0, 1);
    }
}
