namespace Whale.TapGames.BrickBreaker;

/// <summary>Moves by steps while one of its buttons is held down.</summary>
public sealed class dzkPaddle_script : Component
{
    public dzkBoundary boundary;
    public float moveDistance = 1;
    public float moveInterval = 0.1f;
    public Button leftButton, rightButton;

    /// <summary>What is seen of the paddle. It glides from step to step.</summary>
    public Node look;

    double nextStep;

    /// <summary>-1 to the left, 1 to the right.</summary>
    public float Direction { get; private set; }

    protected override void OnUpdate()
    {
        var way = Steering.Between(leftButton, rightButton);
        if (way != Direction) (Direction, nextStep) = (way, Time.Now);
        if (Direction == 0 || Time.Now < nextStep) return;
        nextStep += moveInterval;
        Step();
    }

    void Step()
    {
        var (from, to) = (Node.Position2D.X, Math.Clamp(Node.Position2D.X + Direction * moveDistance, boundary.xMin, boundary.xMax));
        Node.Position2D = Node.Position2D with { X = to };
        look.LocalPosition2D += new Vector2(from - to, 0);
        look.MoveTo(Vector2.Zero, moveInterval / 2).Ease(Ease.Linear);
    }
}
