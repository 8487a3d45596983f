namespace Whale.LinePuzzles.PairLinking;

/// <summary>An animal that looks for its twin.</summary>
public sealed class sqsPattern : Component
{
    const float TurnsPerSecond = 1;

    /// <summary>Collision radius. It is smaller than the picture, so that animals can just brush past each other.</summary>
    const float patternRadius = 0.55f;

    public Picture spriteRenderer;

    /// <summary>The flower on which an animal and its twin stand when they have found each other.</summary>
    public Node childObject;

    public sqsGameManager gameManager = null!;
    public int patternType;
    public bool isConnected, isMoving;
    sqsLineManager lineManager = null!;
    sqsPattern? targetPattern;
    bool isSelected;

    Vector2 Finger => World.Pointer.ScreenToWorld(Input.PointerPosition);

    public void Initialize(int type, Art picture, sqsGameManager manager)
    {
        (patternType, spriteRenderer.Art, gameManager) = (type, picture, manager);
        lineManager = manager.Node.AddChild("Line").Add(new sqsLineManager());
        childObject.Hide();
        spriteRenderer.ScaleTo(1.07f, Random.Range(0.6f, 0.9f)).PingPong().Repeat();
    }

    public bool Meets(sqsPattern other) => Vector2.Distance(Node.Position2D, other.Node.Position2D) < GetPatternRadius() + other.GetPatternRadius();

    public float GetPatternRadius() => patternRadius * Node.LocalScale.X;

    // ---- Drawing the path ----

    protected override void OnPointerPress()
    {
        if (!gameManager.CanDraw(this)) return;
        isSelected = true;
        lineManager.StartDrawing(Node.Position2D);
        this.PunchScale();
        Sound.Play(Sounds.Pop);
    }

    void Draw()
    {
        var reached = World.Physics2D.OverlapCircle(Finger, patternRadius / 2)
            .Select(collider => collider.Node.Get<sqsPattern>()).FirstOrDefault(other => other && gameManager.IsValidConnection(this, other));
        lineManager.UpdateDrawing(reached ? reached.Node.Position2D : Finger);
        if (reached && reached != targetPattern)
        {
            reached.PunchScale();
            Sound.Play(Sounds.Tick);
        }
        targetPattern = reached;
        var blocker = gameManager.Strangers(this).FirstOrDefault(other => lineManager.Passes(other.Node.Position2D, GetPatternRadius() + other.GetPatternRadius()));
        if (lineManager.Warn(isBlocked: blocker)) blocker!.MarkWrong();
    }

    protected override void OnPointerRelease()
    {
        if (!isSelected) return;
        Draw();
        isSelected = false;
        if (targetPattern) Run(Travel(targetPattern));
        else lineManager.StopDrawing();
    }

    protected override void OnUpdate()
    {
        if (isSelected) Draw();
        if (isConnected) Node.LocalAngle += 360 * TurnsPerSecond * Time.Delta;
    }

    // ---- Running along the path ----

    /// <summary>Stops the animal where it is, and removes its path.</summary>
    public void Stop()
    {
        StopCoroutines();
        isSelected = false;
        isMoving = false;
        lineManager.StopDrawing();
    }

    IEnumerator<Wait> Travel(sqsPattern target)
    {
        isMoving = true;
        while (!Meets(target))
        {
            Node.Position2D = lineManager.UpdateLineProgress(sqsGameManager.patternMoveSpeed * Time.Delta);
            Node.LocalAngle = 10 * MathF.Sin((float)Time.Now * 16);
            if (gameManager.Strangers(this).FirstOrDefault(Meets) is { } stranger)
            {
                stranger.MarkWrong();
                gameManager.OnGameFailed(stranger);
                yield break;
            }
            yield return Wait.NextFrame;
        }
        Stop();
        target.Join();
        isConnected = true;
        Node.Hide();
        gameManager.OnPatternsConnected();
    }

    void Join()
    {
        isConnected = true;
        childObject.Show();
        this.MarkCorrect();
    }
}
