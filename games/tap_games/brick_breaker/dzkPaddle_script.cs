namespace Whale.TapGames.BrickBreaker;

/// <summary>The paddle. It moves in steps, either in the direction of the held button or towards a finger on the court.</summary>
public sealed class dzkPaddle_script : Component
{
    /// <summary>Largest length of a step, in units.</summary>
    public float moveDistance = 1;

    /// <summary>Seconds between two steps.</summary>
    public float moveInterval = 0.1f;

    public dzkBoundary boundary;
    public Button leftButton, rightButton;

    /// <summary>The picture of the paddle. It moves smoothly, whereas the collider jumps from position to position.</summary>
    public Node look;

    SidewaysSteering steering = null!;

    double nextStepTime;

    /// <summary>Direction of the next step, from -1 (left) to 1 (right).</summary>
    float direction;

    protected override void OnCreate() => steering = new(this);

    /// <summary>Puts the paddle back for a new ball.</summary>
    public void ResetPosition(Vector3 position)
    {
        steering.Stop();
        Node.Position = position;
    }

    protected override void OnUpdate()
    {
        var newDirection = steering.UpdateDirection(leftButton, rightButton);
        var hasTurned = MathF.Sign(newDirection) != MathF.Sign(direction);
        if (hasTurned) nextStepTime = Time.Now; // The first step comes at once.
        direction = newDirection;
        if (direction == 0 || Time.Now < nextStepTime) return;
        nextStepTime += moveInterval;
        Step();
    }

    void Step()
    {
        // Less than a unit away from the finger, the direction is the distance to it. A longer step would then miss the finger.
        var isNearFinger = MathF.Abs(direction) < 1;
        var stepLength = isNearFinger ? MathF.Min(moveDistance, 1) : moveDistance;
        var oldX = Node.Position2D.X;
        var newX = Math.Clamp(oldX + direction * stepLength, boundary.xMin, boundary.xMax);
        Node.Position2D = Node.Position2D with { X = newX };

        // The picture begins where it was before this step, and moves from there.
        look.LocalPosition2D += new Vector2(oldX - newX, 0);
        look.MoveToLocal(Vector2.Zero, moveInterval / 2).Ease(Ease.Linear);
    }
}
