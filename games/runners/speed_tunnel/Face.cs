namespace Whale.Runners.SpeedTunnel;

/// <summary>The face of a block, which fades when the block comes near. Otherwise eyes and mouths that rush past would flash.</summary>
sealed class Face : Component
{
    /// <summary>Distances from the whale at which the face is invisible and opaque.</summary>
    const float Gone = 5, Whole = 15;

    public Picture picture;

    protected override void OnUpdate()
    {
        var isFlying = Node.GetInParents<vx_ObstacleRoot>()!.game.IsPlaying;
        picture.Tint = Color.White.WithAlpha(isFlying ? Math.Clamp((Node.Position.Z - Gone) / (Whole - Gone), 0, 1) : 1);
    }
}
