using Whale.TapGames.RisingBall;

namespace Whale.Tests.Games;

public class RisingBallTests
{
    static readonly Vector2 DragStart = new(960, 300);

    readonly Play play = Play.Open(new RisingBallScene()).Tap("开始");

    Player Ball => play.Get<Player>();
    Rotate Tower => play.Get<Rotate>();
    Platform? NextPlatform => play.Get<pingtai>().Platforms.FirstOrDefault();

    [Fact]
    public void A_child_who_turns_the_gaps_under_the_ball_gets_much_further_than_steady_turning()
    {
        var looking = AverageScore(Turn);
        var lookingQuickly = AverageScore(Turn, SimulatedChild.GoodDelay);
        var turningSteadily = AverageScore(child => child.Hold(Key.Left));
        var waiting = PlayRound(_ => { });
        Assert.InRange(looking, 40, 110);
        Assert.InRange(lookingQuickly, looking, 250);
        Assert.InRange(turningSteadily, 2, looking / 4);
        Assert.Equal(0, waiting);
    }

    double AverageScore(Action<SimulatedChild> act, float delay = SimulatedChild.Delay) =>
        Enumerable.Range(0, 8).Average(_ => PlayRound(act, delay));

    /// <summary>Plays a round, returns the score and starts the next round.</summary>
    /// <param name="delay">Reaction time in seconds.</param>
    int PlayRound(Action<SimulatedChild> act, float delay = SimulatedChild.Delay)
    {
        var child = new SimulatedChild(play, delay: delay);
        child.Play(600, () => act(child), until: () => !Ball.IsPlaying);
        var score = Ball.score;
        play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void A_drag_to_the_right_or_up_turns_the_tower()
    {
        play.Wait(1);
        DragBy(new(300, 0)); // 0.2 degrees per screen point
        Assert.Equal(-60, Tower.Angle, 1f);
        DragBy(new(0, 300));
        Assert.Equal(-120, Tower.Angle, 1f);
    }

    [Fact]
    public void A_pause_stops_the_tower_and_the_ball()
    {
        play.Wait(1);
        var angle = Tower.Angle;
        play.Tap(Key.Escape).Wait(0.5f);
        var position = Ball.Node.Position;
        DragBy(new(300, 0));
        play.Wait(1);
        Assert.Equal(angle, Tower.Angle);
        Assert.Equal(position, Ball.Node.Position);

        play.Tap("继续").Wait(0.2f);
        Assert.NotEqual(position, Ball.Node.Position);
    }

    void DragBy(Vector2 offset) => play.Down(DragStart).MoveTo(DragStart + offset).Up();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Turn, Score: () => Ball.score) { IsOver = () => !Ball.IsPlaying, Seconds = 300 };

    /// <summary>Rotates the next platform until its gap is below the ball. Avoids red parts on the way.</summary>
    void Turn(SimulatedChild child)
    {
        var next = NextPlatform;
        if (!next) return;
        // Up to eleven parts in each direction.
        var rotations = Enumerable.Range(-11, 23).Select(parts => parts * Platform.DegreesPerPart);
        var rotationsToGap = rotations.Where(degrees => next.PartAt(Tower.Angle + degrees) == PlatformPart.Gap);
        var rotation = rotationsToGap.MinBy(degrees => Cost(next, degrees));
        var isGapBelowBall = rotation == 0;
        if (isGapBelowBall) return;

        var key = rotation > 0 ? Key.Left : Key.Right;
        // Turns a little further, so that the ball doesn't touch the edge of the gap.
        var degreesToTurn = MathF.Abs(rotation) + Platform.DegreesPerPart / 3;
        child.Tap(key, degreesToTurn / Rotate.KeySpeed);
    }

    /// <summary>Returns the degrees of a rotation, and 360 more for each red part that passes below the ball.</summary>
    float Cost(Platform platform, float rotation)
    {
        var distance = MathF.Abs(rotation);
        var cost = distance;
        for (var turned = 0f; turned < distance; turned += Platform.DegreesPerPart)
        {
            var part = platform.PartAt(Tower.Angle + MathF.Sign(rotation) * turned);
            var isRed = part == PlatformPart.Red;
            if (isRed) cost += 360;
        }
        return cost;
    }
}
