namespace Whale.Runners.TortoiseHare;

/// <summary>The hare runs behind the tortoise and comes closer with each hit.</summary>
public sealed class TrRabbit : Component
{
    const float catchupDistance = 2, moveDuration = 0.5f;

    public TrGameManager game;
    public Picture picture;

    bool isCatchingUp;
    Node? warning;

    public void ResetRabbit()
    {
        Node.StopTweens();
        isCatchingUp = false;
        if (warning) warning.Destroy();
        Node.Position2D = new(-4, TrScreenAdapter.AdaptedLanePositions[1]);
        picture.StopTweens();
        picture.Node.LocalPosition2D = default;
        picture.MoveBy(new(0, 0.35f), 0.16f).Swing().Repeat();
    }

    public void StartCatchup()
    {
        if (isCatchingUp) return;
        isCatchingUp = true;
        Node.MoveBy(new(catchupDistance, 0), moveDuration).Then(Arrive);
        if (warning) warning.Destroy();
        warning = Node.AddChild("Warning").At(0, 1.3f);
        warning.Zoom = 0.01f;
        warning.Add(new Label { Text = "我要追上你了！", FontSize = 60, Weight = Weight.Black, Outline = Theme.Night, OutlineWidth = 10, Eye = picture.Eye });
        warning.DestroyAfter(2);
    }

    /// <summary>The end of the race.</summary>
    public void LeapOnto(Node tortoise)
    {
        Node.StopTweens();
        if (warning) warning.Destroy();
        Node.MoveTo(tortoise.Position2D + new Vector2(-0.2f, 0.85f), 0.4f).Ease(Ease.OutBack);
        this.Say("追上啦！");
    }

    void Arrive()
    {
        isCatchingUp = false;
        if (Node.Position.X >= game.currentTurtle.Node.Position.X - 0.01f) game.GameOver();
    }
}
