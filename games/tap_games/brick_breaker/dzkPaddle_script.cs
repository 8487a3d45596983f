namespace Whale.TapGames.BrickBreaker;

/// <summary>The paddle. It moves in steps, either in the direction of the held button or towards a finger on the court.</summary>
public sealed class dzkPaddle_script : Component
{
    const float moveDistance = 1;
    const float moveInterval = 0.1f;

    public dzkBoundary boundary;
    public Button leftButton, rightButton;

    /// <summary>The picture of the paddle. It moves smoothly, whereas the collider jumps from position to position.</summary>
    public Node look;

    double nextStep;

    /// <summary>Direction and length of the next step, from -1 (left) to 1 (right).</summary>
    public float Direction { get; private set; }

    protected override void OnUpdate()
    {
        var direction = Steering.Sideways(this, leftButton, rightButton);
        if (MathF.Sign(direction) != MathF.Sign(Direction)) nextStep = Time.Now;
        Direction = direction;
        if (Direction == 0 || Time.Now < nextStep) return;
        nextStep += moveInterval;
        Step();
    }

    void Step()
    {
        var (from, to) = (Node.Position2D.X, Math.Clamp(Node.Position2D.X + Direction * moveDistance, boundary.xMin, boundary.xMax));
        Node.Position2D = Node.Position2D with { X = to };
        look.LocalPosition2D += new Vector2(from - to, 0);
        look.MoveToLocal(Vector2.Zero, moveInterval / 2).Ease(Ease.Linear);
    }
}
