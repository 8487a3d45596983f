namespace Whale.Runners.SpeedTunnel;

/// <summary>A corner of the tunnel, where the whale moves from one wall to the next.</summary>
public sealed class vx_SideLimitDetector : Component
{
    /// <summary>The whale changes to this side of the tunnel if it is moving right when it reaches the corner.</summary>
    public LevelSides RightChange;

    /// <summary>The whale changes to this side of the tunnel if it is moving left when it reaches the corner.</summary>
    public LevelSides LeftChange;

    protected override void OnContact(Contact contact)
    {
        if (contact.OtherNode.Get<vx_PlayerController>() is not { } whale) return;
        var side = whale.wallTracker.CurrentSide.Side;
        if (side == LeftChange && whale.MoveDirection > 0) whale.wallTracker.Change(RightChange, byFlip: false);
        else if (side == RightChange && whale.MoveDirection < 0) whale.wallTracker.Change(LeftChange, byFlip: false);
    }
}
