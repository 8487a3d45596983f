namespace Whale.Vision.Following;

/// <summary>The ball that the eyes follow. It stands still while another window is in front.</summary>
public abstract class MovingBall : Component
{
    public virtual bool IsMoving { get; set; }

    protected override void OnUpdate()
    {
        if (IsMoving && World.IsInFront) Move();
    }

    /// <summary>Moves the ball on by one frame.</summary>
    protected abstract void Move();
}
