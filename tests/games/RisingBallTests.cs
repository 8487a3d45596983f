using Whale.TapGames.RisingBall;

namespace Whale.Tests.Games;

public class RisingBallTests
{
    static readonly Vector2 DragStart = new(960, 300);

    readonly Play play = Play.Open(new RisingBallScene()).Tap("开始");

    Player Ball => play.Get<Player>();
    Rotate Tower => play.Get<Rotate>();

    [Fact]
    public void A_child_who_turns_the_gaps_under_the_ball_gets_much_further_than_steady_turning()
    {
        var looking = AverageScore(TurnGapBelowBall);
        var lookingQuickly = AverageScore(TurnGapBelowBall, SimulatedChild.GoodDelay);
        var turningSteadily = AverageScore(child => child.Hold(Key.Left));
        var waiting = PlayRound(act: _ => { });
        Assert.InRange(looking, 40, 110);
        Assert.InRange(lookingQuickly, looking, 250);
        Assert.InRange(turningSteadily, 2, looking / 4);
        Assert.Equal(0, waiting);
    }

    double AverageScore(Action<SimulatedChild> act, float delay = SimulatedChild.Delay)
    {
        var scores = new List<int>();
        for (var round = 0; round < 24; round++) scores.Add(PlayRound(act, delay));
        return scores.Average();
    }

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
    public void The_guide_hand_doesnt_turn_back_while_a_child_follows_it()
    {
        var child = new SimulatedChild(play);
        var previousDistance = 0f;
        child.Play(30, FollowHand, until: () => Ball.score == 3);
        Assert.Equal(3, Ball.score);

        void FollowHand()
        {
            var hand = play.World.Find<GuideHand>();
            var isDragging = hand && hand.IsPressing;
            if (isDragging) child.Hold(hand!);

            var isFollowed = isDragging && play.World.Pointer.IsHeldInWorld;
            var distance = isFollowed ? MathF.Abs(hand!.Node.Position2D.X) : 0; // Each drag begins in the middle of the screen.
            if (isFollowed) Assert.True(distance >= previousDistance);
            previousDistance = distance;
        }
    }

    [Fact]
    public void A_drag_to_the_right_or_up_turns_the_tower()
    {
        play.Wait(1);
        DragBy(new(300, 0));
        play.Wait(0.5f); // The tower lags behind the finger.
        Assert.Equal(60, Tower.Angle, 1f);
        var front = Vector3.Transform(-Vector3.UnitZ, Tower.Node.LocalRotation);
        Assert.True(front.X > 0, "The front of the tower doesn't follow the finger to the right.");
        DragBy(new(0, 300));
        play.Wait(0.5f);
        Assert.Equal(120, Tower.Angle, 1f);
    }

    [Fact]
    public void A_held_key_stops_turning_the_tower_when_the_ball_falls()
    {
        const float secondsUntilChildSeesFall = 1.1f;
        play.Hold(Key.Right, isHeld: true);
        play.Until(() => Ball.score == 1);
        var angle = Tower.Angle;
        play.Wait(secondsUntilChildSeesFall);
        Assert.Equal(angle, Tower.Angle);

        // A new press counts at once.
        play.Hold(Key.Right, isHeld: false);
        play.Frames(1);
        play.Hold(Key.Right, isHeld: true);
        play.Frames(2);
        Assert.True(Tower.Angle > angle);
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
    internal GameTrial StartTrial() => new(play, Act: TurnGapBelowBall, Score: () => Ball.score)
    {
        IsOver = () => !Ball.IsPlaying,
        Seconds = 300,
    };

    void TurnGapBelowBall(SimulatedChild child)
    {
        var platform = play.Get<pingtai>().Platforms.FirstOrDefault();
        if (!platform) return;
        var isGapBelowBall = platform.PartAt(Tower.Angle) == PlatformPart.Gap;
        if (isGapBelowBall) return;

        var steps = platform.StepsToGap(Tower.Angle);
        var key = steps > 0 ? Key.Right : Key.Left;
        // The child turns a little further, so that the ball doesn't touch the edge of the gap.
        const float additionalDegrees = Platform.DegreesPerPart / 3;
        var degrees = Math.Abs(steps) * Platform.DegreesPerPart + additionalDegrees;
        child.Tap(key, seconds: degrees / Rotate.KeySpeed);
    }
}
