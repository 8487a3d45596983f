namespace Whale.Jumps.ColourJump;

/// <summary>Swims back and forth, and faces the direction in which it swims.</summary>
public sealed class HorizontalMovement : Mover
{
    /// <summary>Largest horizontal distance between the animal and the middle of the screen.</summary>
    public float constraintValue;

    bool moveRight;

    protected override void OnStart()
    {
        moveRight = Random.Chance(0.5f);
        Node.LocalPosition2D = new(Random.Range(-constraintValue, constraintValue), Node.LocalPosition2D.Y);
    }

    protected override void OnUpdate()
    {
        Node.LocalPosition2D += new Vector2((moveRight ? 1 : -1) * Speed * Time.Delta, 0);
        if (MathF.Abs(Node.LocalPosition2D.X) > constraintValue) moveRight = Node.LocalPosition2D.X < 0;
        Node.Get<Picture>()!.IsMirrored = moveRight;
    }
}
