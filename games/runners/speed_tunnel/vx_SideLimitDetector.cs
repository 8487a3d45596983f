namespace Whale.Runners.SpeedTunnel;

/// <summary>A corner of the tunnel. Whoever steers into it rolls on to the neighbouring side.</summary>
public sealed class vx_SideLimitDetector : Component
{
    /// <summary>The sides that the corner joins: the one that lies to the right of the other, and that other one.</summary>
    public LevelSides RightChange, LeftChange;

    protected override void OnContact(Contact contact)
    {
        if (contact.Node.Get<vx_PlayerController>() is not { } runner) return;
        var side = runner.sides.CurrentSide.Side;
        if (side == LeftChange && runner.MoveDirection > 0) runner.sides.Change(RightChange, byFlip: false);
        else if (side == RightChange && runner.MoveDirection < 0) runner.sides.Change(LeftChange, byFlip: false);
    }
}
