namespace Whale.Jumps.ColourJump;

/// <summary>Swims back and forth, and faces the direction in which it swims.</summary>
public sealed class HorizontalMovement : Mover
{
    /// <summary>Largest horizontal distance between the animal and the middle of the screen.</summary>
    public float constraintValue;

    bool moveRight;

    protected override void OnCreate()
    {
        base.OnCreate();
        moveRight = Random.Chance(0.5f);
        var startX = Random.Range(-constraintValue, constraintValue);
        Node.LocalPosition2D = new(startX, Node.LocalPosition2D.Y);
    }

    protected override void OnUpdate()
    {
        var direction = moveRight ? 1 : -1;
        Node.LocalPosition2D += new Vector2(direction * Speed * Time.Delta, 0);

        var x = Node.LocalPosition2D.X;
        var isTooFar = MathF.Abs(x) > constraintValue;
        if (isTooFar) moveRight = x < 0;
        // The fish in the picture faces left.
        Node.Get<Picture>()!.IsMirrored = moveRight;
    }
}
