namespace Whale.Runners.ColourBall;

/// <summary>Swings to and fro, as a finger should, until the child has swiped.</summary>
sealed class SwipeHint : Component
{
    const float Reach = 260;

    protected override void OnStart() => Node.Add<Swipes>().Swiped.Add(_ => Node.FadeTo(0, 0.4f));

    protected override void OnEnable()
    {
        Node.StopTweens();
        Node.GetOrAdd<Group>().Alpha = 1;
        Node.LocalPosition = Node.LocalPosition with { X = -Reach };
        Node.MoveBy(new Vector2(Reach * 2, 0), 0.7f).Ease(Ease.InOut).Swing().Repeat();
    }
}
