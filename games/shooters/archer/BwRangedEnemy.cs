namespace Whale.Shooters.Archer;

/// <summary>A raccoon in a balloon, which aims at the archer's future position.</summary>
public sealed class BwRangedEnemy : BwEnemy
{
    /// <summary>Offset from the enemy's centre to the point where its arrows start.</summary>
    static readonly Vector2 ShootOffset = new(-0.9f, -0.7f);

    /// <summary>Seconds until the next arrow if <see cref="BwLevelManager.Pace"/> is 1. At a slower pace, it takes longer.</summary>
    float secondsToShot;

    public BwRangedEnemy() => scoreValue = 20;

    protected override void OnStart()
    {
        base.OnStart();
        secondsToShot = Levels.shootInterval * Random.Range(1.5f, 2.5f);
    }

    /// <summary>Shoots from time to time.</summary>
    protected override void HandleSpecialBehavior()
    {
        secondsToShot -= Time.Delta * Levels.Pace;
        if (secondsToShot > 0) return;
        secondsToShot = Levels.shootInterval;
        Shoot();
    }

    void Shoot()
    {
        var start = Node.Position2D + ShootOffset;
        var speed = Levels.arrowSpeed * Levels.Pace;
        var target = CalculateTargetPosition(start, speed);
        var velocity = Vector2.Normalize(target - start) * speed;
        BwArrow.Shoot(Templates.EnemyArrow, Game.Node, start, velocity);
        Sound.Play(Sounds.Whoosh);
        this.PunchScale();
    }

    /// <summary>Returns roughly where the archer will be when an arrow arrives, if the archer flies on at the same speed.</summary>
    Vector2 CalculateTargetPosition(Vector2 start, float speed)
    {
        var archer = Game.player;
        var position = archer.Node.Position2D;
        var flightSeconds = Vector2.Distance(start, position) / speed;
        var climbSpeed = archer.Speed; // negative while the archer flies down
        var futureY = position.Y + climbSpeed * flightSeconds;
        return position with { Y = Math.Clamp(futureY, archer.minY, archer.maxY) };
    }

    /// <summary>Bursts the balloon. Its raccoon floats down under an umbrella.</summary>
    public override void Die()
    {
        var raccoon = Game.Node.AddChild("Raccoon").At(Node.Position2D.X, Node.Position2D.Y - 0.6f);
        raccoon.AddPicture(Props.RaccoonWithUmbrella, 1.2f);
        raccoon.TurnBy(14, 0.8f).Ease(Ease.Smooth).PingPong().Repeat();
        raccoon.MoveBy(new(0, -12), 5).Ease(Ease.Linear).Then(raccoon.Destroy);
        base.Die();
    }
}
