namespace Whale.Vision.Following;

/// <summary>Moves the ball that the eyes follow.</summary>
public abstract class MovingBall : Component, IWatched
{
    public bool IsMoving { get; private set; }

    public virtual void StartMovement()
    {
        IsMoving = true;
        Node.Get<Ball>()?.ShowNextPicture();
    }

    public virtual void StopMovement() => IsMoving = false;

    protected override void OnUpdate()
    {
        if (IsMoving) Move();
    }

    /// <summary>Moves the ball for one frame.</summary>
    protected abstract void Move();
}
