namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The banner that slides in after a goal, stays a moment and slides on.</summary>
public sealed class GoalPlane : Component
{
    const float Outside = 35;

    protected override void OnStart()
    {
        Node.LocalPosition2D = new(Outside, 0);
        Node.MoveTo(Vector2.Zero, 0.5f).Ease(Ease.Smooth)
            .Then(Node.MoveTo(new(-Outside, 0), 0.5f).Ease(Ease.Smooth).Delay(0.75f).Then(Node.Destroy));
    }
}
