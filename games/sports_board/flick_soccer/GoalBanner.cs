namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The banner that crosses the screen after a goal, with a short stop in the middle.</summary>
public sealed class GoalBanner : Component
{
    /// <summary>Distance from the middle of the screen at which the banner isn't visible.</summary>
    static readonly Vector2 OutsideOffset = new(35, 0);

    protected override void OnStart()
    {
        var center = World.Find<Camera>()!.Node.Position2D;
        Node.Position2D = center + OutsideOffset;
        var enter = Node.MoveToLocal(center, 0.5f).Ease(Ease.Smooth);
        var leave = Node.MoveToLocal(center - OutsideOffset, 0.5f).Ease(Ease.Smooth).Delay(0.75f);
        enter.ThenStart(leave.Then(Node.Destroy));
    }
}
