using Whale.Characters;
using Whale.Jumps.TwoBalls;

namespace Whale.Tests.Games;

public class TwoBallsTests
{
    /// <summary>A run ends after this many seconds, even if the balls still fall.</summary>
    const float MaxRunSeconds = 180;

    const int RunsPerPlayer = 8;

    /// <summary>A tap lifts the balls for this many seconds.</summary>
    const float PushSeconds = 0.1f;

    const float BallRadius = 0.55f;

    readonly Play play = Play.Open(new TwoBallsScene());

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: HopOrFall, Score: () => Score) { IsOver = () => !Balls.isAlive };

    static int Score => ScoreManager.Instance!.Score;
    sqtzPlayerController Balls => play.Get<sqtzGameManager>().playerController;

    [Fact]
    public void A_child_who_waits_until_the_balls_fit_gets_much_further_than_blind_taps()
    {
        var looking = AverageScore(HopOrFall);
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        var idle = AverageScore(_ => { });
        Assert.True(looking > 15, $"A child who looks passed only {looking} obstacles.");
        Assert.InRange(tappingBlindly, 0, looking / 3);
        Assert.InRange(idle, 0, looking / 3);
    }

    [Fact]
    public void A_run_ends_at_an_obstacle_and_the_next_one_starts_above_the_first_gate()
    {
        play.Tap("开始");
        play.Until(() => !Balls.isAlive, () => play.Tap(Key.Space));
        play.Wait(1.5f);
        Assert.Contains("碰到了！", play.Texts);

        play.Tap("再试一次").Frames(2);
        Assert.Equal(0, Score);
        Assert.True(Balls.isAlive);
        var startY = sqtzPlayerController.StartPosition.Y;
        Assert.Equal(startY, Balls.Node.Position.Y, 0.2f);
        var firstGateY = play.World.FindAll<sqtzObstacleController>().Max(obstacle => obstacle.Node.Position.Y);
        const float firstGateDistance = 5;
        Assert.Equal(startY - firstGateDistance, firstGateY);
    }

    [Fact]
    public void The_balls_wait_above_a_narrow_gate_for_the_tap_that_leads_them_through()
    {
        play.Tap("开始");
        play.Until(() => Balls.isWaiting);
        var passedObstacles = Score;
        play.Wait(5);
        Assert.True(Balls.isAlive);
        Assert.True(Balls.isWaiting);

        play.Tap(Key.Space).Wait(4);
        Assert.Equal(passedObstacles + 1, Score);
        Assert.True(Balls.isAlive);
    }

    float AverageScore(Action<SimulatedChild> act) => (float)Enumerable.Range(1, RunsPerPlayer).Average(seed => PlayRun(act, seed));

    int PlayRun(Action<SimulatedChild> act, int seed)
    {
        play.Tap("开始");
        var child = new SimulatedChild(play, seed);
        child.Play(MaxRunSeconds, () => act(child), until: () => !Balls.isAlive);
        var score = Score;
        play.Tap(Key.Escape);
        return score;
    }

    // ---- A child who looks ----

    /// <summary>Taps if the balls would soon hit an obstacle, and a tap delays that.</summary>
    void HopOrFall(SimulatedChild child)
    {
        if (Balls.isWaiting)
        {
            child.Tap(Key.Space);
            return;
        }
        var secondsWithoutTap = SecondsToHit(secondsToTap: float.PositiveInfinity);
        var hasTimeToWait = secondsWithoutTap >= 2.2f;
        if (hasTimeToWait) return;
        var secondsWithTap = SecondsToHit(secondsToTap: child.Reaction);
        if (secondsWithTap > secondsWithoutTap) child.Tap(Key.Space);
    }

    /// <summary>Predicts how many seconds pass until a ball hits an obstacle. Returns infinity if it is more than 3 s.</summary>
    float SecondsToHit(float secondsToTap)
    {
        const float step = 0.05f;
        const float reachableDistance = 9; // more than the balls can fall in 3 s
        var speed = Balls.Speed;
        var height = Balls.Node.Position.Y;
        var nearBeams = play.Tagged("Obstacle").FindAll(beam => MathF.Abs(beam.Position.Y - height) < reachableDistance);
        for (var seconds = 0f; seconds < 3; seconds += step)
        {
            var isRising = seconds >= secondsToTap && seconds < secondsToTap + PushSeconds;
            if (isRising) speed = sqtzPlayerController.moveSpeed;
            else speed = MathF.Max(speed - sqtzPlayerController.gravity * step, -sqtzPlayerController.topSpeed);
            height += speed * step;

            var center = new Vector2(0, height);
            var angle = Balls.Angle + sqtzPlayerController.angularSpeed * seconds;
            var centerToBall = Angles.Direction(angle) * BallPairs.HalfRodLength;
            var firstBall = center + centerToBall;
            var secondBall = center - centerToBall;
            if (nearBeams.Exists(beam => Hits(firstBall, beam, seconds) || Hits(secondBall, beam, seconds))) return seconds;
        }
        return float.PositiveInfinity;
    }

    /// <summary>Whether a ball at this position will touch the beam after this many seconds. The beam may move until then.</summary>
    static bool Hits(Vector2 ball, Node beam, float seconds)
    {
        var shift = beam.Get<sqtzMoveObstacle>() is { } moving ? moving.moveSpeed * seconds : 0;
        var rotation = beam.Parent!.Get<sqtzRotateObstacle>() is { } rotating ? rotating.angularSpeed * seconds : 0;
        var beamCenter = beam.Position2D + new Vector2(shift, 0);
        // The beam itself never rotates, but its parent may. The beam is then centred on the parent, so only the angle changes.
        var beamAngle = beam.Parent.LocalAngle + rotation;

        // Rotates the ball's offset back, so that the beam is horizontal.
        var offset = Vector2.Transform(ball - beamCenter, Matrix3x2.CreateRotation(-beamAngle * Angles.ToRadians));
        var halfSize = beam.Get<BoxCollider3D>()!.Size.XY() / 2;
        var distance = Vector2.Max(Vector2.Abs(offset) - halfSize, Vector2.Zero).Length();
        return distance < BallRadius;
    }
}
