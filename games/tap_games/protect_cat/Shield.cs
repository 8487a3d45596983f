namespace Whale.TapGames.ProtectCat;

/// <summary>
/// The umbrella. It follows the finger to the left and right, and knocks away what falls on it. If the child waves the umbrella back and
/// forth, it folds.
/// </summary>
public sealed class Shield : Component
{
    /// <summary>Minimum distance between the middle of the umbrella and the edge of the screen.</summary>
    const float Margin = 0.5f;

    /// <summary>Speed with the arrow keys, in units per second.</summary>
    const float KeySpeed = 9;

    /// <summary>
    /// Additional sideways push for fruit that bounces off the umbrella, so that the fruit doesn't land on the umbrella again.
    /// </summary>
    const float AwayFromCat = 0.8f;

    const float pushForce = 3;
    const float moveSpeed = 25;

    /// <summary>Two changes of direction within this many seconds count as waving the umbrella.</summary>
    const float WavingSeconds = 0.8f;

    /// <summary>Smallest movement of the umbrella that counts as a change of direction.</summary>
    const float MinReversal = 2;

    /// <summary>Seconds until the umbrella opens again.</summary>
    const float FoldedSeconds = 0.3f;

    public xiaomaokongzhiqi game;
    public Node look;

    bool isDragging;
    int direction = 1;

    /// <summary>Farthest position that the umbrella has reached since it last changed direction.</summary>
    float farthest;

    double turnedAt, opensAt;

    public void ResetPosition() => Node.Position2D = Node.Position2D with { X = 0 };

    protected override void OnUpdate()
    {
        isDragging = Input.IsPointerDown && (isDragging || World.Pointer.WasPressedInWorld);
        if (!game.IsPlaying) return;
        var x = Node.Position2D.X;
        if (isDragging) x = float.Lerp(x, World.Pointer.ScreenToWorld(Input.PointerPosition).X, MathF.Min(1, moveSpeed * Time.Delta));
        x += Steering.ArrowKeys(Input).X * KeySpeed * Time.Delta;
        var halfWidth = World.Pointer.ScreenToWorld(Screen.Size).X - Margin;
        DetectWaving(x);
        Fold(Time.Now < opensAt);
        Node.Position2D = Node.Position2D with { X = Math.Clamp(x, -halfWidth, halfWidth) };
    }

    void DetectWaving(float x)
    {
        if ((x - farthest) * direction > 0) farthest = x;
        if ((farthest - x) * direction < MinReversal) return;
        if (Time.Now - turnedAt < WavingSeconds) opensAt = Time.Now + FoldedSeconds;
        (direction, farthest, turnedAt) = (-direction, x, Time.Now);
    }

    void Fold(bool isFolded)
    {
        var dome = Node.Get<Collider>()!;
        if (dome.IsEnabled != isFolded) return;
        dome.IsEnabled = !isFolded;
        look.StopTweens();
        look.ScaleTo(new Vector3(isFolded ? 0.35f : 1, 1, 1), 0.12f).Ease(Ease.Out);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<Obstacle>() is not { } obstacle) return;
        var position = contact.OtherNode.Position2D;
        var direction = Vector2.Normalize(position - Node.Position2D) + new Vector2(MathF.CopySign(AwayFromCat, position.X), 0.3f);
        obstacle.KnockAway(Vector2.Normalize(direction) * pushForce);
        Burst.ShowAt(World.SceneRoot, contact.Point, BurstLook.Sparkle);
        Sound.Play(Sounds.Hit);
        this.PunchScale(1.12f);
    }
}
