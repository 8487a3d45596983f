using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>A whale that moves sideways in steps, while its red and its blue copy slowly move apart and back together.</summary>
public sealed class jhcccWhale : Component
{
    /// <summary>Seconds between the steps of the whale while an arrow button is held. A slow tap is still a single step.</summary>
    const float StepInterval = 0.5f;

    /// <summary>Distance that the whale moves in one step, in units.</summary>
    public required float moveDistance;

    /// <summary>Speed during a step, in units per second.</summary>
    public required float moveSpeed;

    /// <summary>Leftmost position of the whale. With the default, the left button never covers it.</summary>
    public float minX = -4;

    /// <summary>Rightmost position of the whale. With the default, the right button never covers it.</summary>
    public float maxX = 4;

    /// <summary>Speed of each copy of the whale when the copies move apart or together, in units per second.</summary>
    public float childMoveSpeed = 0.1f;

    public RedBluePair copies;
    public jhcccGameManager game;

    float targetX;

    /// <summary>Time from which a held button causes another step.</summary>
    double nextStepTime;

    /// <summary>Keeps moving the two copies of the whale apart and back together. The name means that the copies are child nodes.</summary>
    /// <param name="gather">Distance that each copy moves to let the eyes converge, in units.</param>
    /// <param name="separate">Distance that each copy moves to let the eyes diverge, in units.</param>
    public void StartChildMovement(float gather, float separate) =>
        copies.MoveBetween([gather, 0, -separate, 0], speed: () => childMoveSpeed, Ease.Linear);

    public void ResetWhale()
    {
        copies.StopMoving();
        copies.Offset = 0;
        Node.UniformScale = 1;
        targetX = 0;
        Node.Position2D = Node.Position2D with { X = 0 };
    }

    protected override void OnUpdate()
    {
        if (Time.Now >= nextStepTime)
        {
            var direction = Steering.ByButtons(game.left, game.right);
            if (direction < 0) MoveLeft();
            else if (direction > 0) MoveRight();
        }
        var position = Node.Position2D;
        var maxDistance = moveSpeed * Time.Delta;
        var moveX = Math.Clamp(targetX - position.X, -maxDistance, maxDistance);
        Node.Position2D = position with { X = position.X + moveX };
    }

    public void MoveLeft() => Step(-moveDistance);
    public void MoveRight() => Step(moveDistance);

    /// <summary>Starts a step, unless the previous one is still in progress.</summary>
    void Step(float offsetX)
    {
        var isMoving = Node.Position.X != targetX; // The last movement of a step ends exactly at the target.
        if (!game.IsPlaying || isMoving) return;
        targetX = Math.Clamp(targetX + offsetX, minX, maxX);
        nextStepTime = Time.Now + StepInterval;
    }

    /// <summary>
    /// Returns whether the whale can swim straight up through a gap at this horizontal position. Gaps are so wide that it may be one step
    /// beside the middle.
    /// </summary>
    public bool IsBelowGap(float gapX) => MathF.Abs(targetX - gapX) <= moveDistance;

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<jhcccPowerUp>() is { } powerUp) powerUp.ApplyEffect(this);
        else if (contact.OtherNode.GetInParents<jhcccObstacle>()) game.GameOver();
    }

    /// <summary>Sets the size of the whale.</summary>
    public void ApplyPowerUp(float scale)
    {
        Log.Info($"小鲸鱼缩放: {scale}x");
        Node.UniformScale = scale;
        copies.Red.PunchScale();
        copies.Blue.PunchScale();
    }
}
