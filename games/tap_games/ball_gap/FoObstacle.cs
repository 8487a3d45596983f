namespace Whale.TapGames.BallGap;

/// <summary>Goes up and down without a rest.</summary>
public sealed class FoObstacle : Component
{
    /// <summary>Units a second.</summary>
    public float moveSpeed = 2;

    /// <summary>Units to each side of where it begins.</summary>
    public float movementRange = 2;

    public required bool moveUp;

    float start;

    protected override void OnStart() => start = Node.Position2D.Y;

    /// <summary>To where it begins, and first towards the other one.</summary>
    protected override void OnUpdate()
    {
        var y = Node.Position2D.Y + (moveUp ? moveSpeed : -moveSpeed) * Time.Delta;
        if (MathF.Abs(y - start) >= movementRange)
        {
            y = Math.Clamp(y, start - movementRange, start + movementRange);
            moveUp = y < start;
        }
        Node.Position2D = Node.Position2D with { Y = y };
    }

    public void Laugh() => Node.Child("Face")!.Pop(1.3f);
}
