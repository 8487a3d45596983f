namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The banner that crosses the screen after a goal, with a short stop in the middle.</summary>
public sealed class GoalPlane : Component
{
    static readonly Vector2 Outside = new(35, 0);

    protected override void OnStart()
    {
        var center = World.Find<Camera>()!.Node.Position2D;
        Node.Position2D = center + Outside;
        Node.MoveToLocal(center, 0.5f).Ease(Ease.Smooth)
            .Then(Node.MoveToLocal(center - Outside, 0.5f).Ease(Ease.Smooth).Delay(0.75f).Then(Node.Destroy));
    }
}
