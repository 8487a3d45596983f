namespace Whale.TapGames.ProtectCat;

/// <summary>
/// The umbrella. It follows the finger to the left and right, and knocks away what falls on it. If the child waves the umbrella back and
/// forth, it folds.
/// </summary>
public sealed class Shield : Component
{
    /// <summary>Minimum distance between the middle of the umbrella and the edge of the screen.</summary>
    const float ScreenMargin = 0.5f;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 9;

    /// <summary>
    /// Added to the direction in which a fruit bounces off, so that the fruit doesn't fall back onto the umbrella or the cat.
    /// </summary>
    const float SidewaysPush = 0.8f;

    /// <summary>Added to the direction in which a fruit bounces off, so that the fruit flies higher.</summary>
    const float UpwardPush = 0.3f;

    /// <summary>
    /// Three changes of direction within this many seconds count as waving the umbrella. A child who runs from fruit to fruit often changes
    /// the direction twice.
    /// </summary>
    const float WavingSeconds = 1.6f;

    /// <summary>The umbrella has to move back by this many units for a change of direction.</summary>
    const float MinReversal = 2;

    /// <summary>Seconds until the umbrella opens again.</summary>
    const float FoldedSeconds = 0.3f;

    /// <summary>Speed at which the umbrella follows the finger, in multiples of the distance between them per second.</summary>
    public float moveSpeed = 25;

    /// <summary>Strength of the impulse that knocks a fruit away.</summary>
    public float pushForce = 3;

    public xiaomaokongzhiqi game;
    public Node look;

    /// <summary>Whether a finger that was put down outside the buttons is steering the umbrella.</summary>
    bool isDragging;

    /// <summary>Direction in which the umbrella moves: 1 is right, -1 is left.</summary>
    int direction = 1;

    /// <summary>Farthest horizontal position that the umbrella has reached since it last changed direction.</summary>
    float farthestX;

    /// <summary>Time at which the umbrella last changed direction.</summary>
    double reversalTime;

    /// <summary>Time of the change of direction before the last one.</summary>
    double previousReversalTime;

    /// <summary>Time at which the folded umbrella opens again.</summary>
    double openingTime;

    public void ResetPosition() => Node.Position2D = Node.Position2D with { X = 0 };

    protected override void OnUpdate()
    {
        isDragging = Input.IsPointerHeld && (isDragging || World.Pointer.WasPressedInWorld);
        if (!game.IsPlaying) return;

        var x = Node.Position2D.X;
        if (isDragging)
        {
            var fingerX = World.Pointer.PositionInWorld.X;
            x = float.Lerp(x, fingerX, Smoothing.Fraction(moveSpeed, Time.Delta));
        }
        x += Steering.ArrowKeys(Input).X * KeySpeed * Time.Delta;
        DetectWaving(x);
        SetFolded(Time.Now < openingTime);

        var maxX = World.Viewport.ScreenToWorld(Screen.Size).X - ScreenMargin;
        Node.Position2D = Node.Position2D with { X = Math.Clamp(x, -maxX, maxX) };
    }

    /// <summary>Folds the umbrella for a moment if it has changed direction three times within a short time.</summary>
    void DetectWaving(float x)
    {
        // Positive if the umbrella has moved on in its direction, and negative if it has moved back.
        var advance = direction == 1 ? x - farthestX : farthestX - x;
        if (advance > 0) farthestX = x;
        var hasChangedDirection = advance <= -MinReversal;
        if (!hasChangedDirection) return;

        if (Time.Now - previousReversalTime < WavingSeconds) openingTime = Time.Now + FoldedSeconds;
        direction = -direction;
        farthestX = x;
        previousReversalTime = reversalTime;
        reversalTime = Time.Now;
    }

    /// <summary>Folds or opens the umbrella. A folded umbrella lets the fruit fall past.</summary>
    void SetFolded(bool isFolded)
    {
        var dome = Node.Get<Collider>()!;
        var wasFolded = !dome.IsEnabled;
        if (isFolded == wasFolded) return;
        dome.IsEnabled = !isFolded;
        look.StopTweens();
        look.ScaleTo(new Vector3(isFolded ? 0.35f : 1, 1, 1), 0.12f).Ease(Ease.Out);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<Fruit>() is not { } fruit) return;
        var awayFromUmbrella = Vector2.Normalize(contact.OtherNode.Position2D - Node.Position2D);
        awayFromUmbrella.Y = MathF.Max(0, awayFromUmbrella.Y); // The umbrella never throws a fruit down onto the cat.
        var additionalPush = new Vector2(MathF.CopySign(SidewaysPush, awayFromUmbrella.X), UpwardPush);
        fruit.KnockAway(Vector2.Normalize(awayFromUmbrella + additionalPush) * pushForce);

        Burst.ShowAt(World.SceneRoot, contact.Point, BurstLook.Sparkle);
        Sound.Play(Sounds.Hit);
        this.PunchScale(1.12f);
    }
}
