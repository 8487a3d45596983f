namespace Whale.Dichoptic.TargetFish;

/// <summary>A fish that swims straight on and turns back at the walls of the tank.</summary>
public sealed class zchyFish : Component
{
    public static readonly Vector2 Size = new(1.5f, 1.05f);

    /// <summary>Maximum distances between the middle of the tank and the middle of a fish.</summary>
    public static readonly Vector2 Boundary = new(9, 4.5f);

    Picture spriteRenderer = null!;
    float moveSpeed;
    Vector2 moveDirection;

    public bool isTargetFish { get; private set; }

    protected override void OnCreate() => spriteRenderer = Node.Get<Picture>()!;

    public void SetOut(Level level, Art kind, bool isTarget, Vector2 position)
    {
        // If fish overlap, a tap counts for the wanted fish, so the wanted fish are drawn in front.
        (spriteRenderer.Art, spriteRenderer.Order, isTargetFish) = (kind, isTarget ? 1 : 0, isTarget);
        Node.LocalPosition2D = position;
        moveSpeed = Random.Range(level.LowestSpeed, level.HighestSpeed);
        Turn();
        if (level.HasTurns) Run(TurnNowAndThen());
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.4f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.4f));
    }

    /// <summary>Returns whether the fish is at a position, or was there at most <paramref name="lateness"/> seconds ago.</summary>
    public bool IsAt(Vector2 position, float lateness)
    {
        var behind = Math.Clamp(Vector2.Dot(Node.Position2D - position, moveDirection), 0, moveSpeed * lateness);
        var direction = Vector2.Abs(position - Node.Position2D + moveDirection * behind) * 2;
        return direction.X <= Size.X && direction.Y <= Size.Y;
    }

    protected override void OnUpdate()
    {
        var position = Node.LocalPosition2D + moveDirection * moveSpeed * Time.Delta;
        Node.LocalPosition2D = Vector2.Clamp(position, -Boundary, Boundary);
        if (MathF.Abs(position.X) > Boundary.X) moveDirection.X = MathF.CopySign(moveDirection.X, -position.X);
        if (MathF.Abs(position.Y) > Boundary.Y) moveDirection.Y = MathF.CopySign(moveDirection.Y, -position.Y);
        spriteRenderer.IsMirrored = moveDirection.X < 0;
    }

    void Turn() => moveDirection = Angles.Direction(Random.Range(0f, 360));

    IEnumerator<Wait> TurnNowAndThen()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(2f, 5f));
            Turn();
        }
    }

    /// <summary>Makes the fish swim to a position and stay there.</summary>
    public void SwimTo(Vector2 position)
    {
        IsEnabled = false;
        spriteRenderer.IsMirrored = position.X < Node.LocalPosition2D.X;
        Node.MoveToLocal(position, 0.8f).Ease(Ease.InOut);
        Node.ScaleTo(1.3f, 0.8f);
    }

    /// <summary>Removes the fish that the child has found, with a short animation.</summary>
    public void Leave()
    {
        IsEnabled = false;
        this.MarkCorrect();
        Node.FadeTo(0, 0.3f);
        Node.ScaleTo(0, 0.3f).Ease(Ease.InBack).Then(Node.Destroy);
    }
}
