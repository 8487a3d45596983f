namespace Whale.Jumps.FallingFloors;

/// <summary>A platform that rises.</summary>
public class NsPlatform : Component
{
    public const float Width = 4;
    public const float Thickness = 0.5f;

    /// <summary>Distance above the panda at which a platform counts as passed.</summary>
    const float PassedDistance = 1;

    /// <summary>Whether the panda has passed this platform.</summary>
    bool hasScored;

    /// <summary>Upward speed in units per second. The <see cref="NsPlatformGenerator"/> sets it.</summary>
    public float moveSpeed
    {
        get => Body.Velocity.Y;
        set => Body.Velocity = new(HorizontalVelocity, value);
    }

    /// <summary>Units per second to the right. Negative to the left.</summary>
    protected virtual float HorizontalVelocity => 0;

    /// <summary>Horizontal position of the middle of the platform, or of its path if it moves sideways.</summary>
    public virtual float MeanX => Node.Position2D.X;

    public Body2D Body => Node.Get<Body2D>()!;

    protected Node Look => Node.FindChild("Look")!;

    /// <summary>Returns true once, when the panda has passed the platform.</summary>
    public bool TryPass(NsPlayer player)
    {
        var isAbovePlayer = Node.Position2D.Y >= player.Node.Position2D.Y + PassedDistance;
        if (hasScored || !isAbovePlayer) return false;
        hasScored = true;
        return true;
    }

    protected override void OnContactStart(Contact contact)
    {
        // The normal points from the other object to this platform, so it points down if the other object is on top.
        var isTouchedFromAbove = contact.Normal.Y < -0.5f;
        if (isTouchedFromAbove && contact.OtherNode.Get<NsPlayer>() is { } player) OnPlayerLand(player);
    }

    protected virtual void OnPlayerLand(NsPlayer player)
    {
        Look.MoveBy(new(0, -0.12f), 0.1f).PingPong();
        Sound.Play(Sounds.Land, volume: 0.5f);
    }
}
