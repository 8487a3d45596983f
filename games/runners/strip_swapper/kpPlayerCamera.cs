namespace Whale.Runners.StripSwapper;

/// <summary>Goes with the runner, ahead of it, and stays level with the strip.</summary>
public sealed class kpPlayerCamera : Component
{
    /// <summary>The share of the way to its goal that it makes in a second, as if it never came nearer.</summary>
    const float smoothSpeed = 8;

    static readonly Vector2 offsets = new(3, 0);

    public Node target;

    Vector2 Goal => new Vector2(target.Position2D.X, 0) + offsets;

    public void JumpThere() => Node.Position2D = Goal;

    protected override void OnLateUpdate() => Node.Position2D = Vector2.Lerp(Node.Position2D, Goal, MathF.Min(1, smoothSpeed * Time.Delta));
}
