using Whale.Characters;
using Whale.Jumps.TwoBalls;

namespace Whale.Tests.Games;

public class TwoBallsTests
{
    const float LongestRun = 180;

    readonly Play play = Play.Open(new TwoBallsScene());

    internal GameTrial GameTrial => new(play.Tap("开始"), HopOrFall, () => ScoreManager.Instance!.Score) { IsOver = () => !Balls.isAlive };

    sqtzGameManager Game => play.Get<sqtzGameManager>();
    sqtzPlayerController Balls => Game.playerController;

    [Fact]
    public void A_child_who_waits_until_the_balls_fit_gets_much_further_than_blind_taps()
    {
        var looking = AverageScore(HopOrFall);
        var blind = AverageScore(child => child.TapBlindly());
        var idle = AverageScore(_ => { });
        Assert.True(looking > 15 && looking > 3 * MathF.Max(blind, idle), $"A child who looks passed {looking} obstacles, one who taps blindly {blind}, and one who does nothing {idle}.");
    }

    [Fact]
    public void A_run_ends_at_an_obstacle_and_the_next_one_starts_above_the_first_gate()
    {
        play.Tap("开始");
        play.Until(() => !Balls.isAlive, () => play.Tap(Key.Space));
        play.Wait(1.5f);
        Assert.Contains("碰到了！", play.Texts);
        play.Tap("再试一次").Frames(2);
        Assert.Equal((0, true), (ScoreManager.Instance!.Score, Balls.isAlive));
        Assert.Equal(sqtzPlayerController.StartPosition.Y, Balls.Node.Position.Y, 0.2f);
        Assert.Equal(sqtzPlayerController.StartPosition.Y - 5, play.World.FindAll<sqtzObstacleController>().Max(obstacle => obstacle.Node.Position.Y));
    }

    [Fact]
    public void The_balls_wait_above_a_narrow_gate_for_the_tap_that_leads_them_through()
    {
        play.Tap("开始");
        play.Until(() => Balls.isWaiting);
        var passed = ScoreManager.Instance!.Score;
        play.Wait(5);
        Assert.Equal((true, true), (Balls.isAlive, Balls.isWaiting));
        play.Tap(Key.Space).Wait(4);
        Assert.Equal((passed + 1, true), (ScoreManager.Instance!.Score, Balls.isAlive));
    }

    float AverageScore(Action<SimulatedChild> want) => (float)Enumerable.Range(1, 8).Average(seed =>
    {
        play.Tap("开始");
        var child = new SimulatedChild(play, seed);
        child.Play(LongestRun, () => want(child), until: () => !Balls.isAlive);
        var score = ScoreManager.Instance!.Score;
        play.Tap(Key.Escape);
        return score;
    });

    void HopOrFall(SimulatedChild child)
    {
        if (Balls.isWaiting || SecondsToHit(9) is < 2.2f and var drop && SecondsToHit(child.Reaction) > drop) child.Tap(Key.Space);
    }

    /// <summary>Predicts how many seconds pass until a ball hits an obstacle.</summary>
    /// <param name="tap">Seconds until the player's next tap.</param>
    float SecondsToHit(float tap)
    {
        const float Step = 0.05f;
        var (speed, height) = (Balls.Speed, Balls.Node.Position.Y);
        var beams = play.Tagged("Obstacle").FindAll(beam => MathF.Abs(beam.Position.Y - height) < 9);
        var angle = Balls.Node.FindChild("Spinner")!.LocalAngle;
        for (var t = 0f; t < 3; t += Step)
        {
            speed = t >= tap && t < tap + 0.1f ? sqtzPlayerController.moveSpeed : MathF.Max(speed - sqtzPlayerController.gravity * Step, -sqtzPlayerController.topSpeed);
            height += speed * Step;
            var direction = Angles.Direction(angle + sqtzPlayerController.angularSpeed * t) * Twins.Reach;
            if (beams.Exists(beam => Meets(beam, t, new Vector2(0, height) + direction) || Meets(beam, t, new Vector2(0, height) - direction))) return t;
        }
        return 9;
    }

    static bool Meets(Node beam, float seconds, Vector2 ball)
    {
        var slide = beam.Get<sqtzMoveObstacle>() is { } moving ? moving.moveSpeed * seconds : 0;
        var turn = beam.Parent!.Get<sqtzRotateObstacle>() is { } turning ? turning.angularSpeed * seconds : 0;
        var away = ball - beam.Position2D - new Vector2(slide, 0);
        var aside = Vector2.Abs(Vector2.Transform(away, Matrix3x2.CreateRotation(-(beam.Parent.LocalAngle + turn) * Angles.ToRadians)));
        return Vector2.Max(aside - beam.Get<BoxCollider3D>()!.Size.XY() / 2, default).Length() < 0.55f;
    }
}
