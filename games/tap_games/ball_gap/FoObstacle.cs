namespace Whale.TapGames.BallGap;

/// <summary>A caterpillar that moves up and down, and gets longer with each goal. Its tail is always off-screen.</summary>
public sealed class FoObstacle : Component
{
    const float LongerByGoal = 0.1f, LongestBy = 0.6f;

    /// <summary>Units per second.</summary>
    const float GrowSpeed = 0.3f;

    /// <summary>Units per second.</summary>
    public const float moveSpeed = 2;

    /// <summary>Largest distance that the caterpillar moves up or down from its initial position, in units.</summary>
    public const float movementRange = 2;

    public FoGameManager game;

    public required bool moveUp;

    float start, grown;

    /// <summary>Vertical offset from the initial position, in units.</summary>
    public float offset { get; private set; }

    protected override void OnStart() => start = Node.Position2D.Y;

    protected override void OnUpdate()
    {
        offset += (moveUp ? moveSpeed : -moveSpeed) * Time.Delta;
        if (MathF.Abs(offset) >= movementRange)
        {
            offset = Math.Clamp(offset, -movementRange, movementRange);
            moveUp = offset < 0;
        }
        grown = MathF.Min(grown + GrowSpeed * Time.Delta, MathF.Min(game.score * LongerByGoal, LongestBy));
        Node.Position2D = Node.Position2D with { Y = start + offset - MathF.CopySign(grown, start) };
    }

    public void Laugh() => Node.FindChild("Face")!.PunchScale(1.3f);
}
