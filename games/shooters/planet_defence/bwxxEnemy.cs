namespace Whale.Shooters.PlanetDefence;

/// <summary>An enemy ship that flies straight towards the planet.</summary>
public sealed class bwxxEnemy : Component
{
    const float StunSeconds = 0.02f;

    const int damage = 1;

    public int health = 1;

    /// <summary>Units per second.</summary>
    public float moveSpeed = 1;

    public bwxxEnemyType type;

    /// <summary>Template of the small ships into which a blue ship splits. It is null for ships of other colours.</summary>
    public Template? duplicatePrefab { get; init; }

    double stunEnd;

    protected override void OnStart()
    {
        moveSpeed *= Random.Range(0.9f, 1.1f);
        Face();
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        if (Time.Now < stunEnd || World.Find<bwxxGame>() is not { gameActive: true }) return;
        Node.Position2D -= Vector2.Normalize(Node.Position2D) * moveSpeed * Time.Delta;
        Face();
    }

    /// <summary>Turns the nose of the ship towards the planet.</summary>
    void Face() => Node.LocalAngle = Angles.FromDirection(Node.Position2D) + 90;

    public void TakeDamage(int damage)
    {
        health -= damage;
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
        if (type == bwxxEnemyType.Blue && duplicatePrefab != null) Duplicate(duplicatePrefab);
        Node.Destroy();
    }

    /// <summary>Creates three small ships around the destroyed one: behind it, on its left and on its right.</summary>
    void Duplicate(Template small)
    {
        foreach (var direction in (ReadOnlySpan<Vector2>)[new(0, -2), new(2, 0), new(-2, 0)])
            small.Instantiate(Node.Parent!, Vector3.Transform(new Vector3(direction, 0), Node.LocalToWorld));
    }

    /// <summary>
    /// Damages the planet. The ship that ends the round stays visible, because the screenshot on the result page shows it with the planet.
    /// </summary>
    protected override void OnContactStart(Contact contact)
    {
        var game = World.Find<bwxxGame>()!;
        if (contact.OtherNode.Get<bwxxPlanet>() is not { } planet || game.planetShield.IsActiveInTree) return;
        planet.TakeDamage(damage);
        if (game.gameActive) Die(BurstLook.Puff, Sounds.StoneFall);
    }
}
