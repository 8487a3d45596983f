namespace Whale.Shooters.Archer;

/// <summary>A raccoon in a balloon, which aims at the archer's future position.</summary>
public sealed class BwRangedEnemy : BwEnemy
{
    static readonly Vector2 ShootPoint = new(-0.9f, -0.7f);

    const float arrowSpeed = 10;

    /// <summary>Seconds between two arrows.</summary>
    public float shootInterval = 2;

    float wait;

    public BwRangedEnemy() => scoreValue = 20;

    protected override void OnStart()
    {
        base.OnStart();
        wait = shootInterval * Random.Range(1.5f, 2.5f);
    }

    protected override void HandleSpecialBehavior()
    {
        wait -= Time.Delta * Levels.Pace;
        if (wait > 0) return;
        wait = shootInterval;
        var (from, speed) = (Node.Position2D + ShootPoint, arrowSpeed * Levels.Pace);
        BwArrow.Shoot(Templates.EnemyArrow, Game.Node, from, Vector2.Normalize(CalculateTargetPosition(from, speed) - from) * speed);
        Sound.Play(Sounds.Whoosh);
        this.PunchScale();
    }

    Vector2 CalculateTargetPosition(Vector2 from, float speed)
    {
        var archer = Game.player;
        var flight = Vector2.Distance(from, archer.Node.Position2D) / speed;
        var position = archer.Node.Position2D;
        return position with { Y = Math.Clamp(position.Y + archer.Speed * flight, BwPlayer.minY, BwPlayer.maxY) };
    }

    /// <summary>Bursts the balloon. Its raccoon floats down under an umbrella.</summary>
    public override void Die()
    {
        var raccoon = Game.Node.AddChild("Raccoon").At(Node.Position2D.X, Node.Position2D.Y - 0.6f);
        raccoon.AddPicture(Props.FloatingRaccoon, 1.2f);
        raccoon.TurnBy(14, 0.8f).Ease(Ease.Smooth).PingPong().Repeat();
        raccoon.MoveBy(new(0, -12), 5).Ease(Ease.Linear).Then(raccoon.Destroy);
        base.Die();
    }
}
