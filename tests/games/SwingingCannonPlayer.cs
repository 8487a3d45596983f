using Whale.Dichoptic.SwingingCannon;

namespace Whale.Tests.Games;

/// <summary>Plays SwingingCannon like a child who waits until the cannon points to where a monster will be.</summary>
/// <param name="errors">If set, the child misjudges their own reaction time by up to 0.1 s, differently for each monster.</param>
sealed class SwingingCannonPlayer(Play play, Dice? errors = null)
{
    /// <summary>Last known position of each monster and its time, to estimate the velocity.</summary>
    readonly Dictionary<MaMonsterController, (Vector2 Position, double Time)> lastSeen = [];

    MaCanonController Cannon => play.Get<MaGameManager>().canonController;
    List<MaMonsterController> Monsters => play.World.FindAll<MaMonsterController>();

    public void Fire(SimulatedChild child)
    {
        if (TrackAndPredictHit(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>
    /// Remembers where all monsters are now, and returns whether a ball fired after this many seconds hits one of them. There can be only
    /// one ball at a time.
    /// </summary>
    public bool TrackAndPredictHit(float delay = 0)
    {
        if (play.World.Find<MaBulletController>()) return false;
        // Each monster has to be tracked, so this doesn't stop at the first hit.
        var hits = Monsters.ConvertAll(monster => TrackAndPredictHit(monster, delay + ErrorOfReaction()));
        return hits.Contains(true);
    }

    float ErrorOfReaction() => errors?.Range(-0.1f, 0.1f) ?? 0;

    /// <summary>
    /// Remembers where the monster is now, and returns whether a ball fired after this many seconds hits it. The monster's velocity is
    /// estimated from its position in the previous call.
    /// </summary>
    bool TrackAndPredictHit(MaMonsterController monster, float delay)
    {
        var now = play.World.Time.Now;
        var position = monster.Node.Position2D;
        var isKnown = lastSeen.TryGetValue(monster, out var last);
        lastSeen[monster] = (position, now);
        var wasHit = !monster.IsEnabled;
        if (wasHit || !isKnown || now == last.Time) return false;
        var velocity = (position - last.Position) / (float)(now - last.Time);
        return WillHit(position + velocity * delay, velocity, delay);
    }

    /// <summary>Compares the positions of a ball and a monster at many moments of the ball's flight.</summary>
    /// <param name="monsterPosition">Position of the monster when the cannon fires.</param>
    /// <param name="delay">Seconds until the cannon fires.</param>
    bool WillHit(Vector2 monsterPosition, Vector2 monsterVelocity, float delay)
    {
        const float maxFlightSeconds = 0.9f;
        const float hitDistance = 0.5f;
        var direction = Angles.Direction(90 + Cannon.AngleAfter(delay));
        var muzzlePosition = Cannon.Node.Position2D + direction * Cannon.firePoint.LocalPosition2D.Y;
        var ballVelocity = direction * MaCanonController.bulletSpeed;
        for (var seconds = 0f; seconds < maxFlightSeconds; seconds += 0.02f)
        {
            var ball = muzzlePosition + ballVelocity * seconds;
            var monster = monsterPosition + monsterVelocity * seconds;
            if (Vector2.Distance(ball, monster) < hitDistance) return true;
        }
        return false;
    }
}
