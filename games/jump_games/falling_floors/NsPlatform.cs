namespace Whale.Jumps.FallingFloors;

/// <summary>A platform that rises.</summary>
public class NsPlatform : Component
{
    public const float Width = 4, Thickness = 0.5f;

    /// <summary>A platform counts as passed when it is this far above the panda.</summary>
    const float Behind = 1;

    bool hasScored;

    public Body2D Body => Node.Get<Body2D>()!;

    protected Node Look => Node.FindChild("Look")!;

    /// <summary>Units per second.</summary>
    public virtual float moveSpeed
    {
        set => Body.Velocity = new(0, value);
    }

    /// <summary>Returns whether the panda has passed the platform since the previous call.</summary>
    public bool IsPassed(NsPlayer player)
    {
        if (hasScored || Node.Position2D.Y < player.Node.Position2D.Y + Behind) return false;
        return hasScored = true;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.Normal.Y < -0.5f && contact.OtherNode.Get<NsPlayer>() is { } player) OnPlayerLand(player);
    }

    protected virtual void OnPlayerLand(NsPlayer player)
    {
        Look.MoveBy(new(0, -0.12f), 0.1f).PingPong();
        Sound.Play(Sounds.Land, 0.5f);
    }
}
