namespace Whale.TapGames.BrickBreaker;

/// <summary>Moves by steps while one of its buttons is held down.</summary>
public sealed class dzkPaddle_script : Component
{
    public dzkBoundary boundary;
    public float moveDistance = 1;
    public float moveInterval = 0.1f;
    public Button? leftButton, rightButton;

    /// <summary>What is seen of the paddle. It glides from step to step.</summary>
    public Node? look;

    float direction;
    double nextStep;

    protected override void OnUpdate()
    {
        var way = Steering.Between(leftButton, rightButton);
        if (way != direction) (direction, nextStep) = (way, Time.Now);
        if (direction == 0 || Time.Now < nextStep) return;
        nextStep += moveInterval;
        Step();
    }

    void Step()
    {
        var (from, to) = (Node.Position2D.X, Math.Clamp(Node.Position2D.X + direction * moveDistance, boundary.xMin, boundary.xMax));
        Node.Position2D = Node.Position2D with { X = to };
        if (!look) return;
        look.LocalPosition2D += new Vector2(from - to, 0);
        look.MoveTo(Vector2.Zero, moveInterval / 2).Ease(Ease.Linear);
    }
}
