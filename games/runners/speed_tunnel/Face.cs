namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// The face of a block. It fades when the block comes near, because eyes and mouths that rush past would flash. After a crash, it is
/// visible again.
/// </summary>
sealed class Face : Component
{
    /// <summary>The face is invisible if it is nearer to the whale than the first distance, and opaque beyond the second one.</summary>
    const float Gone = 5, Whole = 15;

    public Picture picture;

    protected override void OnUpdate()
    {
        var isFlying = Node.GetInParents<vx_ObstacleRoot>()!.game.IsPlaying;
        picture.Tint = Color.White.WithAlpha(isFlying ? Math.Clamp((Node.Position.Z - Gone) / (Whole - Gone), 0, 1) : 1);
    }
}
