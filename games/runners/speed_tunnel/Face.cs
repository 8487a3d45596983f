namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// The face of a block. It fades when it is near, since eyes and mouths that rush by would flash, and is back when the whale has hit
/// something.
/// </summary>
sealed class Face : Component
{
    /// <summary>How far ahead it is gone, and from where on it is there.</summary>
    const float Gone = 5, Whole = 15;

    public Picture picture;

    protected override void OnUpdate()
    {
        var isFlying = Node.GetInParents<vx_ObstacleRoot>()!.game.IsPlaying;
        picture.Tint = Color.White.WithAlpha(isFlying ? Math.Clamp((Node.Position.Z - Gone) / (Whole - Gone), 0, 1) : 1);
    }
}
