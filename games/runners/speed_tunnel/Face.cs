namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// The face of a block. It fades when the block comes near, because eyes and mouths that rush past would flash. After a crash, it is
/// visible again.
/// </summary>
sealed class Face : Component
{
    /// <summary>
    /// Distances from the whale between which a block's face fades: it is invisible at the first and opaque at the second.
    /// </summary>
    const float Gone = 5, Whole = 15;

    public Picture picture;

    protected override void OnUpdate()
    {
        var isFlying = Node.GetInParents<vx_ObstacleRoot>()!.game.IsPlaying;
        picture.Tint = Color.White.WithAlpha(isFlying ? Math.Clamp((Node.Position.Z - Gone) / (Whole - Gone), 0, 1) : 1);
    }
}
