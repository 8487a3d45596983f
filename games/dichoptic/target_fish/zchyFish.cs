namespace Whale.Dichoptic.TargetFish;

/// <summary>A fish that swims straight on and turns back at the walls of the tank.</summary>
public sealed class zchyFish : Component
{
    public static readonly Vector2 Size = new(1.5f, 1.05f);

    /// <summary>Maximum distances between the middle of the tank and the middle of a fish.</summary>
    public static readonly Vector2 Boundary = new(9, 4.5f);

    /// <summary>Positions of the fish in the latest <see cref="Game.SlowestReaction"/> seconds, the oldest first.</summary>
    readonly Queue<(double Time, Vector2 Position)> path = [];

    Picture spriteRenderer = null!;

    /// <summary>Units per second.</summary>
    float moveSpeed;

    Vector2 moveDirection;

    /// <summary>Whether the child has to find this fish.</summary>
    public bool isTargetFish { get; private set; }

    protected override void OnCreate() => spriteRenderer = Node.Get<Picture>()!;

    /// <summary>Makes the fish appear and begin to swim.</summary>
    public void Appear(Level level, Art look, bool isTarget, Vector2 position)
    {
        isTargetFish = isTarget;
        spriteRenderer.Art = look;
        // If fish overlap, a tap counts for the wanted fish, so the wanted fish are drawn in front.
        spriteRenderer.Order = isTarget ? 1 : 0;
        Node.LocalPosition2D = position;
        moveSpeed = Random.Range(level.MinSpeed, level.MaxSpeed);
        Turn();
        if (level.HasTurns) Run(TurnNowAndThen());
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.4f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.4f));
    }

    /// <summary>Lets the fish swim in another, random direction.</summary>
    void Turn() => moveDirection = Angles.Direction(Random.Range(0f, 360));

    IEnumerator<Wait> TurnNowAndThen()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(2f, 5f));
            Turn();
        }
    }

    protected override void OnUpdate()
    {
        var position = Node.LocalPosition2D + moveDirection * moveSpeed * Time.Delta;
        Node.LocalPosition2D = Vector2.Clamp(position, -Boundary, Boundary);
        // At a wall, the fish turns back towards the middle.
        if (MathF.Abs(position.X) > Boundary.X) moveDirection.X = MathF.CopySign(moveDirection.X, -position.X);
        if (MathF.Abs(position.Y) > Boundary.Y) moveDirection.Y = MathF.CopySign(moveDirection.Y, -position.Y);
        spriteRenderer.IsMirrored = moveDirection.X < 0;

        path.Enqueue((Time.Now, Node.Position2D));
        while (path.Peek().Time < Time.Now - Game.SlowestReaction) path.Dequeue();
    }

    /// <summary>Returns whether the fish is at a position, or was there when the child decided to tap it.</summary>
    public bool IsAt(Vector2 position) => path.Any(step => Rect.Around(step.Position, Size).Contains(position));

    /// <summary>Removes the fish that the child has found, with a short animation.</summary>
    public void Vanish()
    {
        IsEnabled = false;
        this.MarkCorrect();
        Node.FadeTo(0, 0.3f);
        Node.ScaleTo(0, 0.3f).Ease(Ease.InBack).Then(Node.Destroy);
    }

    /// <summary>Makes the fish swim to a position and stay there.</summary>
    public void SwimTo(Vector2 position)
    {
        IsEnabled = false;
        spriteRenderer.IsMirrored = position.X < Node.LocalPosition2D.X;
        Node.MoveToLocal(position, 0.8f).Ease(Ease.InOut);
        Node.ScaleTo(1.3f, 0.8f);
    }
}
