namespace Whale.LinePuzzles.PairLinking;

/// <summary>An animal that looks for its twin. In this game, "pattern" always means an animal.</summary>
public sealed class sqsPattern : Component
{
    /// <summary>Speed at which an animal dances when it has found its twin.</summary>
    const float TurnsPerSecond = 1;

    /// <summary>
    /// Collision radius at a scale of 1. It is smaller than the picture, so that animals can just brush past each other.
    /// </summary>
    public float patternRadius = 0.55f;

    public Picture spriteRenderer;

    /// <summary>The flower that appears under the animal when its twin has arrived. The twin then disappears.</summary>
    public Node childObject;

    public sqsGameManager gameManager = null!;

    /// <summary>The kind of animal, as an index in <see cref="Props.Animals"/>.</summary>
    public int patternType;

    /// <summary>Whether the animal has found its twin.</summary>
    public bool isConnected;

    /// <summary>Whether the animal is running along its path.</summary>
    public bool isMoving;

    sqsLineManager lineManager = null!;

    /// <summary>The twin, while the path that the child is drawing reaches it.</summary>
    sqsPattern? targetPattern;

    /// <summary>Whether the child is drawing a path from this animal.</summary>
    bool isSelected;

    Vector2 PointerPosition => World.Pointer.PositionInWorld;

    public void Initialize(int type, Art picture, sqsGameManager manager)
    {
        patternType = type;
        spriteRenderer.Art = picture;
        gameManager = manager;
        lineManager = manager.Node.AddChild("Line").Add(new sqsLineManager(manager.lineWidth, manager.lineColor));
        childObject.Hide();
        spriteRenderer.ScaleTo(1.07f, Random.Range(0.6f, 0.9f)).PingPong().Repeat();
    }

    public float GetPatternRadius() => patternRadius * Node.LocalScale.X;

    float DistanceToTouch(sqsPattern other) => GetPatternRadius() + other.GetPatternRadius();

    bool Touches(sqsPattern other) => Vector2.Distance(Node.Position2D, other.Node.Position2D) < DistanceToTouch(other);

    protected override void OnUpdate()
    {
        if (isSelected) DrawPath();
        if (isConnected) Node.LocalAngle += 360 * TurnsPerSecond * Time.Delta;
    }

    // ---- Drawing the path ----

    protected override void OnPointerPress()
    {
        if (!gameManager.CanDraw(this)) return;
        isSelected = true;
        lineManager.StartDrawing(Node.Position2D);
        this.PunchScale();
        Sound.Play(Sounds.Pop);
    }

    /// <summary>Extends the path to the finger, or to the twin if the finger has reached it.</summary>
    void DrawPath()
    {
        var twin = TwinAt(PointerPosition);
        lineManager.UpdateDrawing(twin ? twin.Node.Position2D : PointerPosition);
        if (twin && twin != targetPattern)
        {
            twin.PunchScale();
            Sound.Play(Sounds.Tick);
        }
        targetPattern = twin;
        WarnIfBlocked();
    }

    sqsPattern? TwinAt(Vector2 position)
    {
        var fingerRadius = patternRadius / 2;
        var colliders = World.Physics2D.OverlapCircle(position, fingerRadius);
        var touchedAnimals = colliders.Select(collider => collider.Node.Get<sqsPattern>());
        return touchedAnimals.FirstOrDefault(other => other && gameManager.IsValidConnection(this, other));
    }

    void WarnIfBlocked()
    {
        var stranger = gameManager.StrangersOf(this).FirstOrDefault(IsOnPath);
        if (!stranger)
        {
            lineManager.IsBlocked = false;
            return;
        }
        var wasBlocked = lineManager.IsBlocked;
        lineManager.IsBlocked = true;
        if (!wasBlocked) stranger.MarkWrong();

        bool IsOnPath(sqsPattern other) => lineManager.Passes(other.Node.Position2D, DistanceToTouch(other));
    }

    protected override void OnPointerRelease()
    {
        if (!isSelected) return;
        DrawPath();
        isSelected = false;
        if (targetPattern) Run(Travel(targetPattern));
        else lineManager.StopDrawing();
    }

    // ---- Running along the path ----

    IEnumerator<Wait> Travel(sqsPattern twin)
    {
        isMoving = true;
        while (!Touches(twin))
        {
            // The path gets shorter, and the animal moves to its new start.
            var step = gameManager.patternMoveSpeed * Time.Delta;
            var newStart = lineManager.UpdateLineProgress(step);
            Node.Position2D = newStart;
            // The animal sways while it runs.
            Node.LocalAngle = 10 * MathF.Sin(Time.AnimationNow * 16);
            if (gameManager.StrangersOf(this).FirstOrDefault(Touches) is { } stranger)
            {
                stranger.MarkWrong();
                gameManager.OnGameFailed(stranger);
                yield break;
            }
            yield return Wait.NextFrame;
        }

        // This animal disappears, and its twin dances on the flower.
        RemovePath();
        twin.Join();
        isConnected = true;
        Node.Hide();
        gameManager.OnPatternsConnected();
    }

    /// <summary>Stops the animal where it is, and removes its path.</summary>
    public void Stop()
    {
        StopCoroutines();
        RemovePath();
    }

    void RemovePath()
    {
        isSelected = false;
        isMoving = false;
        lineManager.StopDrawing();
    }

    /// <summary>Celebrates that the twin has arrived.</summary>
    void Join()
    {
        isConnected = true;
        childObject.Show(); // the flower
        this.MarkCorrect();
    }
}
