namespace Whale.Vision.WhaleClimb;

/// <summary>An object that sinks past the whale, so that the whale seems to climb. It is destroyed once it is off-screen.</summary>
public abstract class SinkingObject : Component
{
    /// <summary>Speed at which the object sinks, in units per second.</summary>
    public float moveSpeed;

    bool isMoving = true;

    public void StopMoving() => isMoving = false;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        if (isMoving) Node.Position2D -= new Vector2(0, moveSpeed * Time.Delta);
    }
}
