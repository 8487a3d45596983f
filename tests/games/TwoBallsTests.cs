using Whale.Characters;
using Whale.Jumps.TwoBalls;

namespace Whale.Tests.Games;

public class TwoBallsTests(Xunit.Abstractions.ITestOutputHelper o)
{
    readonly Play play = Play.Open(new TwoBallsScene());

    sqtzGameManager Game => play.The<sqtzGameManager>();
    sqtzPlayerController Balls => Game.playerController;

    [Fact]
    public void Numbers()
    {
        foreach (var way in new[] { "look", "blind", "none" })
        {
            var text = $"  0 {way}";
            for (var seed = 1; seed <= 12; seed++)
            {
                play.Tap("开始");
                var child = new Beginner(play, seed);
                var took = child.Play(180, () =>
                {
                    if (way == "blind") child.TapBlindly();
                    if (way == "look" && SecondsToHit(9) is < 2.2f and var drop && SecondsToHit(Beginner.Delay) > drop) child.Tap(Key.Space);
                }, () => Game.GameState != GameState.Playing);
                var last = play.World.FindAll<sqtzObstacleController>().MinBy(x => MathF.Abs(x.Node.Position.Y - Balls.Node.Position.Y))!.Node.Name;
                text += $" {took:0}s/{ScoreManager.Instance!.Score}{last}";
                play.Tap(Key.Escape);
            }
            o.WriteLine(text);
        }
        Assert.Empty(play.Errors);
    }

    /// <summary>When a ball will hit something if nobody taps, in the eyes of somebody who sees all go on as it does now.</summary>
    float SecondsToHit(float tap)
    {
        var (speed, height) = (Balls.Speed, Balls.Node.Position.Y);
        var beams = play.World.FindAllTagged("Obstacle").Where(beam => MathF.Abs(beam.Position.Y - height) < 9).ToList();
        var angle = Balls.Node.Child("Spinner")!.Angle;
        for (var t = 0f; t < 3; t += 0.05f)
        {
            if (t >= tap && t < tap + 0.1f) speed = sqtzPlayerController.PushSpeed;
            else speed = MathF.Max(speed - sqtzPlayerController.Gravity * 0.05f, -sqtzPlayerController.TopSpeed);
            height += speed * 0.05f;
            var way = Angles.Direction(angle + sqtzPlayerController.AngularSpeed * t) * Twins.Reach;
            foreach (var beam in beams)
                foreach (var ball in new[] { way, -way })
                {
                    var slide = beam.Get<sqtzMoveObstacle>() is { } moving ? moving.moveSpeed * t : 0;
                    var mill = beam.Parent!.Get<sqtzRotateObstacle>()?.angularSpeed * t ?? 0;
                    var from = new Vector2(-slide, height) + ball - beam.Position2D;
                    var turn = -(beam.Parent.Angle + mill) * Angles.Radians;
                    var at = Vector2.Abs(new(from.X * MathF.Cos(turn) - from.Y * MathF.Sin(turn), from.X * MathF.Sin(turn) + from.Y * MathF.Cos(turn)));
                    var size = beam.Get<BlockCollider>()!.Size.XY() / 2;
                    if (Vector2.Max(at - size, default).Length() < 0.55f) return t;
                }
        }
        return 9;
    }
}
