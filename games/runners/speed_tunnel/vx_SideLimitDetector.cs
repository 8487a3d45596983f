namespace Whale.Runners.SpeedTunnel;

/// <summary>A corner of the tunnel, where the whale moves from one wall to the next.</summary>
public sealed class vx_SideLimitDetector : Component
{
    /// <summary>The sides to the right and to the left of the corner.</summary>
    public LevelSides RightChange, LeftChange;

    protected override void OnContact(Contact contact)
    {
        if (contact.Node.Get<vx_PlayerController>() is not { } runner) return;
        var side = runner.sides.CurrentSide.Side;
        if (side == LeftChange && runner.MoveDirection > 0) runner.sides.Change(RightChange, byFlip: false);
        else if (side == RightChange && runner.MoveDirection < 0) runner.sides.Change(LeftChange, byFlip: false);
    }
}
