namespace Whale.Runners.ColourBall;

/// <summary>Swings to and fro when a run begins, as a finger should, and fades.</summary>
sealed class SwipeHint : Component
{
    const float Reach = 260;

    protected override void OnEnable()
    {
        Node.StopTweens();
        Node.GetOrAdd<Group>().Alpha = 1;
        Node.LocalPosition = Node.LocalPosition with { X = -Reach };
        Node.MoveBy(new Vector2(Reach * 2, 0), 0.7f).Ease(Ease.InOut).Swing().Repeat(2);
        Node.FadeTo(0, 0.4f).Delay(2.4f);
    }
}
