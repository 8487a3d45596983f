namespace Whale.Shooters.PlanetDefence;

/// <summary>An enemy ship that flies straight towards the planet.</summary>
public sealed class bwxxEnemy : Component
{
    /// <summary>Seconds for which a ship stops after a hit. This is only a frame or two.</summary>
    const float StunSeconds = 0.02f;

    /// <summary>Positions of the small ships into which a blue ship splits: behind it, on its right and on its left.</summary>
    static readonly Vector3[] DuplicateOffsets = [new(0, -2, 0), new(2, 0, 0), new(-2, 0, 0)];

    /// <summary>Damage to the planet when the ship reaches it.</summary>
    public int damage = 1;

    /// <summary>Number of hits until the ship is destroyed.</summary>
    public int health = 1;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 1;

    public bwxxEnemyType type;

    /// <summary>Time at which the ship continues after a hit.</summary>
    double stunEnd;

    /// <summary>Template of the small ships into which a blue ship splits. It is null for ships of other colours.</summary>
    public Template? duplicatePrefab { get; init; }

    protected override void OnStart()
    {
        moveSpeed *= Random.Range(0.9f, 1.1f);
        FacePlanet();
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    /// <summary>Turns the ship's nose to the planet, which is at (0, 0).</summary>
    void FacePlanet()
    {
        var angleAwayFromPlanet = Angles.FromDirection(Node.Position2D);
        // The ship looks in the opposite direction (+ 180). In its picture, the nose already points up (- 90).
        Node.LocalAngle = angleAwayFromPlanet + (180 - 90);
    }

    protected override void OnUpdate()
    {
        var isStunned = Time.Now < stunEnd;
        var isRoundRunning = World.Find<bwxxGame>() is { gameActive: true };
        if (isStunned || !isRoundRunning) return;
        var outwards = Vector2.Normalize(Node.Position2D); // The planet is at (0, 0).
        Node.Position2D -= outwards * moveSpeed * Time.Delta;
        FacePlanet();
    }

    public void TakeDamage(int amount)
    {
        health -= amount;
        if (health <= 0)
        {
            Die();
            return;
        }
        stunEnd = Time.Now + StunSeconds;
        Sound.Play(Sounds.Hit);
        this.PunchScale();
    }

    public void Die() => Die(BurstLook.Confetti, Sounds.Pop);

    void Die(BurstLook look, SoundClip sound)
    {
        Burst.ShowAt(Node.Parent!, Node.Position, look, width: 9);
        Sound.Play(sound);
        if (type == bwxxEnemyType.Blue) Duplicate();
        Node.Destroy();
    }

    /// <summary>Creates three small ships around the destroyed one.</summary>
    void Duplicate()
    {
        foreach (var offset in DuplicateOffsets)
        {
            // The parent of all ships is at (0, 0), so a position in the world is also a position relative to the parent.
            var position = Vector3.Transform(offset, Node.LocalToWorld);
            duplicatePrefab!.Instantiate(Node.Parent!, position);
        }
    }

    /// <summary>
    /// Damages the planet. The ship that ends the round stays visible, because the screenshot on the result page shows it with the planet.
    /// </summary>
    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<bwxxPlanet>() is not { } planet) return;
        var game = World.Find<bwxxGame>()!;
        var isPlanetShielded = game.planetShield.IsActiveInTree;
        if (isPlanetShielded) return;
        planet.TakeDamage(damage);
        var hasEndedRound = !game.gameActive;
        if (!hasEndedRound) Die(BurstLook.Puff, Sounds.StoneFall);
    }
}
