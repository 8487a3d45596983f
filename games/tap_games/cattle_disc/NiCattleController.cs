namespace Whale.TapGames.CattleDisc;

/// <summary>Jumps straight up to the rim, and from there on walks around it clockwise.</summary>
public sealed class NiCattleController : Component
{
    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 50;

    NiDiscController disc = null!;
    NiGameManager game = null!;
    float moveSpeed, distance;

    /// <summary>Where it is on the rim: 0 at the right, 90 at the top.</summary>
    float angle = 90;

    public bool isOnDisc { get; private set; }

    public void Initialize(float speed, NiDiscController disc, NiGameManager game) => (moveSpeed, this.disc, this.game) = (speed, disc, game);

    protected override void OnUpdate()
    {
        if (!game.isGameActive) return;
        if (isOnDisc) angle -= rotationSpeed * Time.Delta;
        else Fly();
        Node.Position2D = disc.Node.Position2D + Angles.Direction(angle) * distance;
        Node.Angle = angle - 90;
    }

    void Fly()
    {
        distance = MathF.Min(disc.radius, distance + moveSpeed * Time.Delta);
        if (distance < disc.radius) return;
        isOnDisc = true;
        game.AddScore(this);
        Walk();
    }

    /// <summary>It rocks from leg to leg.</summary>
    void Walk()
    {
        var look = Node.Child("Look")!;
        look.Angle = 356;
        look.TurnBy(8, 0.2f).Ease(Ease.InOut).Swing().Repeat();
    }

    protected override void OnTouch(Contact contact)
    {
        if (isOnDisc || !game.isGameActive || contact.Node.Get<NiCattleController>() is not { isOnDisc: true } other) return;
        this.Burst();
        foreach (var cow in (ReadOnlySpan<NiCattleController>)[this, other]) cow.Shake(0.2f, 1);
        game.GameOver();
    }
}
