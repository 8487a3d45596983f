using Whale.Runners.FruitJumper;

namespace Whale.Tests.Games;

public class FruitJumperTests
{
    const float LongestRound = 200;

    readonly Play play = Play.Open(new FruitJumperScene()).Tap("开始");

    ggtgGameManager Game => play.Get<ggtgGameManager>();

    internal GameTrial GameTrial => new(play, JumpInTime) { IsOver = () => !Game.IsPlaying, Seconds = LongestRound };

    [Fact]
    public void A_child_who_jumps_over_low_balls_lasts_for_minutes_and_blind_taps_for_seconds()
    {
        Assert.InRange(PlayRounds(JumpInTime), 100, LongestRound + 1);
        Assert.InRange(PlayRounds(_ => { }), 3, 10);
        Assert.InRange(PlayRounds(child => child.TapBlindly()), 3, 20);
        Assert.InRange(PlayRounds(child => child.Hammer(Key.Space)), 3, 30);
    }

    [Fact]
    public void The_second_jump_goes_higher_and_a_third_one_is_ignored()
    {
        Assert.InRange(Jump(taps: 1), 2.1f, 2.4f);
        Assert.InRange(Jump(taps: 2), 5.8f, 6.4f);
        Assert.InRange(Jump(taps: 3), 5.8f, 6.4f);
        Assert.InRange(Jump(taps: 1), 2.1f, 2.4f);
    }

    [Fact]
    public void A_further_finger_on_the_button_jumps_when_it_comes_down_and_again_when_it_is_lifted()
    {
        play.Touch(1, Screen.Size / 2).Wait(1.2f);
        var fruit = Game.currentFruit!;
        Assert.False(fruit.IsTakingOff);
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
        play.World.Settings.Set("HighScore", 11);
        play.Wait(0.5f);
        var fruit = Game.currentFruit!.Node;
        Game.CoinSpawner.coin.Instantiate(Game.CoinSpawner.Node, fruit.Position).Get<ggtgCoin>()!.game = Game;
        play.Wait(0.1f);
        Assert.Contains("分数: 10", play.Texts);
        for (var ball = 1; ball <= 2; ball++)
        {
            var passed = Game.ObstacleSpawner.obstacles[0].Instantiate(Game.ObstacleSpawner.Node, new(0.9f, 3, 0)).Get<ggtgObstacle>()!;
            (passed.game, passed.moveSpeed, passed.moveDirection) = (Game, 5, 1);
            play.Wait(0.5f);
            Assert.Contains($"分数: {10 + ball}", play.Texts);
        }
        Assert.Equal(12, play.World.Settings.GetInt("HighScore"));
    }

    /// <summary>Makes the fruit jump, with a new tap at the peak of each jump. Returns the maximum height of the fruit.</summary>
    float Jump(int taps)
    {
        play.Wait(0.5f);
        Game.ObstacleSpawner.Clear();
        var fruit = Game.currentFruit!.Node;
        var (ground, highest) = (fruit.Position2D.Y, 0f);
        for (var frame = 0; frame < 150; frame++)
        {
            if (frame % 27 == 0 && frame / 27 < taps) play.Tap(Key.Space);
            else play.Frames(1);
            highest = MathF.Max(highest, fruit.Position2D.Y - ground);
        }
        return highest;
    }

    /// <summary>Jumps over a low ball, and uses the button for high jumps if the ball is higher.</summary>
    void JumpInTime(SimulatedChild child)
    {
        foreach (var ball in play.World.FindAll<ggtgObstacle>())
        {
            var (height, arrival) = (ball.Node.Position2D.Y, -ball.Node.Position2D.X * ball.moveDirection / ball.moveSpeed - child.Reaction);
            if (ball.Waits || height < -1.1f && arrival is > 0.2f and < 0.42f) child.Tap(Key.Space);
            else if (height is > -1.1f and < -0.7f && arrival is > 0.3f and < 0.6f) child.Tap(Game.jumpButton);
        }
    }

    /// <summary>Plays several rounds and returns their mean duration in seconds.</summary>
    float PlayRounds(Action<SimulatedChild> want)
    {
        const int rounds = 6;
        var seconds = 0f;
        for (var round = 0; round < rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            seconds += child.Play(LongestRound, () => want(child), until: () => !Game.IsPlaying) / rounds;
            if (!Game.IsPlaying) play.Wait(2).Tap("再试一次");
            else play.Tap(Key.Escape).Wait(1).Tap("开始");
        }
        return seconds;
    }
}
