using Whale.Dichoptic.SwingingCannon;

namespace Whale.Tests.Games;

/// <summary>Plays SwingingCannon like a child who waits until the cannon points to where a monster will be.</summary>
/// <param name="reactionErrors">If set, the child misjudges their own reaction time by up to 0.1 s, differently for each monster.</param>
sealed class SwingingCannonPlayer(Play play, Dice? reactionErrors = null)
{
    /// <summary>Each monster as the child saw it last.</summary>
    readonly Dictionary<MaMonsterController, Sighting> sightings = [];

    /// <param name="Velocity">Estimated from the sighting before. Null if there was none.</param>
    record struct Sighting(Vector2 Position, Vector2? Velocity, double Time);

    MaCanonController Cannon => play.Get<MaGameManager>().canonController;

    public void Fire(SimulatedChild child)
    {
        if (LookForHit(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>Looks at all monsters, and returns whether a ball fired after this many seconds will hit one of them.</summary>
    public bool LookForHit(float delay = 0)
    {
        var isBallFlying = play.World.Find<MaBulletController>() != null;
        if (isBallFlying) return false; // There can be only one ball at a time.

        var monsters = play.World.FindAll<MaMonsterController>();
        foreach (var monster in monsters) Watch(monster);
        var unhitMonsters = monsters.FindAll(monster => monster.IsEnabled);
        return unhitMonsters.Exists(monster => WillHit(sightings[monster], delay + ErrorOfReaction()));
    }

    void Watch(MaMonsterController monster)
    {
        var now = play.World.Time.Now;
        var position = monster.Node.Position2D;
        Vector2? velocity = null;
        if (sightings.TryGetValue(monster, out var last) && now > last.Time)
        {
            velocity = (position - last.Position) / (float)(now - last.Time);
        }
        sightings[monster] = new(position, velocity, now);
    }

    float ErrorOfReaction() => reactionErrors?.Range(-0.1f, 0.1f) ?? 0;

    /// <summary>Compares the positions of a ball and a monster at many moments of the ball's flight.</summary>
    /// <param name="delay">Seconds until the cannon fires.</param>
    bool WillHit(Sighting monster, float delay)
    {
        if (monster.Velocity is not { } monsterVelocity) return false;
        const float maxFlightSeconds = 0.9f;
        const float hitDistance = 0.5f;
        const float up = 90; // The cannon's angle begins at the top, and those of Direction on the right.
        var direction = Angles.Direction(up + Cannon.AngleAfter(delay));
        var ballStart = Cannon.Node.Position2D + direction * Cannon.firePoint.LocalPosition2D.Y;
        var ballVelocity = direction * Cannon.bulletSpeed;
        var monsterStart = monster.Position + monsterVelocity * delay;
        for (var seconds = 0f; seconds < maxFlightSeconds; seconds += 0.02f)
        {
            var ballPosition = ballStart + ballVelocity * seconds;
            var monsterPosition = monsterStart + monsterVelocity * seconds;
            if (Vector2.Distance(ballPosition, monsterPosition) < hitDistance) return true;
        }
        return false;
    }
}
