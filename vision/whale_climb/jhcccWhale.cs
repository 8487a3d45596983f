using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>A whale that moves sideways in steps, while its red and its blue half slowly move apart and back together.</summary>
public sealed class jhcccWhale : Component
{
    public EyePair halves;
    public jhcccGameManager game;

    /// <summary>Distance that the whale moves in one step, in units, and its speed during the step in units per second.</summary>
    public required float moveDistance, moveSpeed;

    /// <summary>Leftmost and rightmost position of the whale. The buttons are beyond these positions.</summary>
    const float minX = -4, maxX = 4;

    /// <summary>Speed of each half of the whale when the halves move apart or together, in units per second.</summary>
    const float childMoveSpeed = 0.1f;

    /// <summary>Seconds between the steps of the whale while an arrow button is held. A slow tap is still a single step.</summary>
    const float StepPause = 0.5f;

    float targetX;
    double nextStep;

    public void MoveLeft() => Step(-moveDistance);
    public void MoveRight() => Step(moveDistance);

    /// <summary>Returns whether the whale can swim straight up through a gap at this horizontal position.</summary>
    public bool IsBelow(float gap) => MathF.Abs(targetX - gap) <= moveDistance;

    public void StartChildMovement(float gather, float separate) =>
        halves.Visit([gather, 0, -separate, 0], () => childMoveSpeed, Ease.Linear);

    /// <summary>Sets the size of the whale.</summary>
    public void ApplyPowerUp(float scale)
    {
        Log.Info($"小鲸鱼缩放: {scale}x");
        Node.UniformScale = scale;
        halves.Red.PunchScale();
        halves.Blue.PunchScale();
    }

    public void ResetWhale()
    {
        halves.Rest();
        halves.Offset = 0;
        Node.UniformScale = 1;
        targetX = 0;
        Node.Position2D = Node.Position2D with { X = 0 };
    }

    protected override void OnUpdate()
    {
        if (Time.Now >= nextStep)
        {
            if (game.left.IsPressed) MoveLeft();
            else if (game.right.IsPressed) MoveRight();
        }
        var (position, distance) = (Node.Position2D, moveSpeed * Time.Delta);
        Node.Position2D = position with { X = position.X + Math.Clamp(targetX - position.X, -distance, distance) };
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<jhcccPowerUp>() is { } powerUp) powerUp.ApplyEffect(this);
        else if (contact.OtherNode.GetInParents<jhcccObstacle>() is { }) game.GameOver();
    }

    /// <summary>Starts a step, unless the previous one is still in progress.</summary>
    void Step(float distance)
    {
        if (!game.IsPlaying || Node.Position.X != targetX) return;
        (targetX, nextStep) = (Math.Clamp(targetX + distance, minX, maxX), Time.Now + StepPause);
    }
}
