using Whale.Runners.FruitJumper;

namespace Whale.Tests.Games;

public class FruitJumperTests
{
    /// <summary>Maximum duration of a simulated round, in seconds.</summary>
    const float LongestRound = 200;

    readonly Play play = Play.Open(new FruitJumperScene()).Tap("开始");

    ggtgGameManager Game => play.Get<ggtgGameManager>();

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: JumpInTime) { IsOver = () => !Game.IsPlaying, Seconds = LongestRound };

    [Fact]
    public void A_child_who_jumps_over_low_balls_lasts_for_minutes_and_blind_taps_for_seconds()
    {
        Assert.InRange(MeanDuration(JumpInTime), 100, LongestRound + 1);
        Assert.InRange(MeanDuration(DoNothing), 3, 10);
        Assert.InRange(MeanDuration(child => child.TapBlindly()), 3, 20);
        Assert.InRange(MeanDuration(child => child.Hammer(Key.Space)), 3, 30);

        static void DoNothing(SimulatedChild child) { }
    }

    /// <summary>Plays several rounds and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int rounds = 6;
        var totalSeconds = 0f;
        for (var round = 0; round < rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(LongestRound, () => act(child), until: () => !Game.IsPlaying);
            if (Game.IsPlaying) play.Tap(Key.Escape).Wait(1).Tap("开始");
            else play.Wait(2).Tap("再试一次");
        }
        return totalSeconds / rounds;
    }

    /// <summary>Jumps over a low ball, and uses the button for high jumps if the ball is higher.</summary>
    void JumpInTime(SimulatedChild child)
    {
        // A simple jump is enough for balls below the first height. Balls above the second one fly over the fruit.
        const float maxLowBallY = -1.1f;
        const float maxDangerousBallY = -0.7f;
        foreach (var ball in play.World.FindAll<ggtgObstacle>())
        {
            var ballY = ball.Node.Position2D.Y;
            var offsetToFruit = -ball.Node.Position2D.X; // the fruit is at x = 0
            var distanceToFruit = offsetToFruit * ball.moveDirection; // negative once the ball has passed
            var secondsToFruit = distanceToFruit / ball.moveSpeed;
            var secondsLeft = secondsToFruit - child.Reaction;
            var needsJump = ballY < maxLowBallY && secondsLeft is > 0.2f and < 0.42f;
            var needsHighJump = ballY is > maxLowBallY and < maxDangerousBallY && secondsLeft is > 0.3f and < 0.6f;
            // The first balls of a run stop in front of the fruit until it jumps.
            if (ball.IsWaiting || needsJump) child.Tap(Key.Space);
            else if (needsHighJump) child.Tap(Game.jumpButton);
        }
    }

    [Fact]
    public void The_second_jump_goes_higher_and_a_third_one_is_ignored()
    {
        Assert.InRange(JumpHeight(taps: 1), 2.1f, 2.4f);
        Assert.InRange(JumpHeight(taps: 2), 5.8f, 6.4f);
        Assert.InRange(JumpHeight(taps: 3), 5.8f, 6.4f);
        // After the landing, the next jump is a first one again.
        Assert.InRange(JumpHeight(taps: 1), 2.1f, 2.4f);
    }

    /// <summary>Makes the fruit jump, with a new tap at the peak of each jump. Returns the maximum height of the fruit.</summary>
    float JumpHeight(int taps)
    {
        const int framesToPeak = 28;
        const int framesUntilLanded = 150;
        play.Wait(0.5f);
        Game.ObstacleSpawner.Clear();
        var fruit = Game.currentFruit!.Node;
        var groundY = fruit.Position2D.Y;
        var maxHeight = 0f;
        for (var frame = 0; frame < framesUntilLanded; frame++)
        {
            var isTimeToTap = frame % framesToPeak == 0 && frame / framesToPeak < taps;
            play.Hold(Key.Space, isHeld: isTimeToTap); // for one frame
            play.Frames(1);
            maxHeight = MathF.Max(maxHeight, fruit.Position2D.Y - groundY);
        }
        return maxHeight;
    }

    [Fact]
    public void A_tap_on_the_button_for_high_jumps_jumps_twice_even_with_another_finger_on_the_screen()
    {
        // The first finger stays on the screen. Its jump is soon over.
        play.Touch(1, Screen.Size / 2).Wait(1.2f);
        var fruit = Game.currentFruit!;
        Assert.False(fruit.IsTakingOff);

        // The first jump begins when the second finger touches the button, and the second one when the finger is lifted.
        play.Touch(2, Game.jumpButton);
        Assert.True(fruit.IsTakingOff);
        play.Wait(0.4f);
        Assert.False(fruit.IsTakingOff);

        play.Lift(2);
        Assert.True(fruit.IsTakingOff);
    }

    [Fact]
    public void A_coin_scores_ten_points_and_a_passed_ball_one()
    {
        play.World.Settings.Set("HighScore", 11); // so that the second ball beats the record
        play.Wait(0.5f);
        PutCoinOnFruit();
        play.Wait(0.1f);
        Assert.Contains("分数: 10", play.Texts);

        LetBallPass();
        Assert.Contains("分数: 11", play.Texts);
        LetBallPass();
        Assert.Contains("分数: 12", play.Texts);
        Assert.Equal(12, play.World.Settings.GetInt("HighScore"));

        void PutCoinOnFruit()
        {
            var spawner = Game.CoinSpawner;
            var coin = spawner.coin.Instantiate(spawner.Node, Game.currentFruit!.Node.Position);
            coin.Get<ggtgCoin>()!.game = Game;
        }

        // Adds a ball that has almost passed the fruit, high above it.
        void LetBallPass()
        {
            var spawner = Game.ObstacleSpawner;
            var ball = spawner.obstacles[0].Instantiate(spawner.Node, new(0.9f, 3, 0)).Get<ggtgObstacle>()!;
            ball.game = Game;
            ball.moveSpeed = 5;
            ball.moveDirection = 1;
            play.Wait(0.5f);
        }
    }
}
