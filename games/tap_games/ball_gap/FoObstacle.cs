namespace Whale.TapGames.BallGap;

/// <summary>Goes up and down without a rest, and is longer with each goal. Nobody sees its tail.</summary>
public sealed class FoObstacle : Component
{
    const float LongerByGoal = 0.1f, LongestBy = 0.6f;

    /// <summary>Units a second.</summary>
    const float GrowSpeed = 0.3f;

    /// <summary>Units a second.</summary>
    public const float moveSpeed = 2;

    /// <summary>Units to each side of where it begins.</summary>
    public const float movementRange = 2;

    public FoGameManager game;

    public required bool moveUp;

    float start, grown;

    /// <summary>Units from where it begins.</summary>
    public float way { get; private set; }

    protected override void OnStart() => start = Node.Position2D.Y;

    /// <summary>To where it begins, and first towards the other one.</summary>
    protected override void OnUpdate()
    {
        way += (moveUp ? moveSpeed : -moveSpeed) * Time.Delta;
        if (MathF.Abs(way) >= movementRange)
        {
            way = Math.Clamp(way, -movementRange, movementRange);
            moveUp = way < 0;
        }
        grown = MathF.Min(grown + GrowSpeed * Time.Delta, MathF.Min(game.score * LongerByGoal, LongestBy));
        Node.Position2D = Node.Position2D with { Y = start + way - MathF.CopySign(grown, start) };
    }

    public void Laugh() => Node.Child("Face")!.Pop(1.3f);
}
