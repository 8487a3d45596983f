using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Knows the sides of the tunnel, and on which of them the runner is.</summary>
public sealed class vx_ChangerManager : Single<vx_ChangerManager>
{
    public vx_SidesInfo[] Sides = [];

    public vx_SidesInfo CurrentSide { get; private set; } = null!;

    protected override void OnAwake() => CurrentSide = Sides.First(side => side.Side == LevelSides.Down);

    /// <param name="smooth">Whether the runner glides to the new side.</param>
    public void Change(LevelSides side, bool byFlip, bool smooth)
    {
        CurrentSide = Sides.First(info => info.Side == side);
        vx_Event.Global.DispatchEvent(new OnChangeSide(side, byFlip));
        if (vx_PlayerController.Instance is { } runner) runner.DoChanger(smooth);
    }

    /// <summary>To the opposite side.</summary>
    public void Flip() => Change(CurrentSide.Oposite, byFlip: true, smooth: true);
}
