using Whale.Runners.FruitJumper;

namespace Whale.Tests.Games;

public class FruitJumperTests
{
    /// <summary>Maximum duration of a simulated round, in seconds.</summary>
    const float LongestRound = 200;

    readonly Play play = Play.Open(new FruitJumperScene()).Tap("开始");
    readonly FruitJumperPlayer player;

    public FruitJumperTests() => player = new(play);

    ggtgGameManager Game => play.Get<ggtgGameManager>();

    [Fact]
    public void A_child_who_jumps_over_low_balls_lasts_for_minutes_and_blind_taps_for_seconds()
    {
        var looking = MeanDuration(player.JumpInTime);
        var doingNothing = MeanDuration(_ => { });
        var tappingBlindly = MeanDuration(child => child.TapBlindly());
        var hammering = MeanDuration(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 80, LongestRound + 1); // The child's last action may end a little after the time limit.
        Assert.InRange(doingNothing, 3, 15);
        Assert.InRange(tappingBlindly, 3, 30);
        Assert.InRange(hammering, 3, 30);
    }

    /// <summary>Plays several rounds and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int rounds = 12;
        var totalSeconds = 0f;
        for (var round = 0; round < rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(LongestRound, () => act(child), until: () => !Game.IsPlaying);
            StartNextRound();
        }
        return totalSeconds / rounds;
    }

    void StartNextRound()
    {
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(1).Tap("开始");
        else play.Wait(2).Tap("再试一次");
    }

    [Fact]
    public void The_youngest_children_rarely_lose_within_ten_seconds()
    {
        const int rounds = 20; // The guide hand is visible only in the first ones.
        var lostRounds = 0;
        for (var round = 0; round < rounds; round++)
        {
            var child = SimulatedChild.Slow(play, seed: round);
            child.Play(10, () => player.JumpInTime(child), until: () => !Game.IsPlaying);
            if (!Game.IsPlaying) lostRounds++;
            StartNextRound();
        }
        Assert.InRange(lostRounds, 0, rounds / 5);
    }

    [Fact]
    public void A_child_who_jumps_over_the_first_ball_gets_a_point()
    {
        for (var round = 0; round < 3; round++)
        {
            play.Until(() => play.World.FindAll<ggtgObstacle>().Exists(ball => ball.IsWaiting));
            play.Tap(Key.Space).Until(() => Game.CurrentScore == 1);
            play.Tap(Key.Escape).Wait(1).Tap("开始");
        }
    }

    [Fact]
    public void The_second_jump_goes_higher_and_a_third_one_is_ignored()
    {
        var heightOfOneJump = JumpHeight(taps: 1);
        var heightOfTwoJumps = JumpHeight(taps: 2);
        var heightOfThreeJumps = JumpHeight(taps: 3);
        var heightAfterLanding = JumpHeight(taps: 1); // The next jump is a first one again.
        Assert.InRange(heightOfOneJump, 1.8f, 2.1f);
        Assert.InRange(heightOfTwoJumps, 5.5f, 6.1f);
        Assert.InRange(heightOfThreeJumps, 5.5f, 6.1f);
        Assert.InRange(heightAfterLanding, 1.8f, 2.1f);
    }

    /// <summary>Makes the fruit jump, with a new tap at the peak of each jump. Returns the maximum height of the fruit.</summary>
    float JumpHeight(int taps)
    {
        const float secondsToPeak = 0.36f;
        const float secondsToLanding = 1.6f;
        play.Wait(0.5f);
        Game.ObstacleSpawner.Clear();
        var fruit = Game.currentFruit!.Node;
        var groundY = fruit.Position2D.Y;
        var maxHeight = 0f;
        for (var tap = 1; tap <= taps; tap++)
        {
            play.Tap(Key.Space);
            WatchFor(secondsToPeak);
        }
        WatchFor(secondsToLanding);
        return maxHeight;

        void WatchFor(float seconds)
        {
            var endTime = play.World.Time.Now + seconds;
            while (play.World.Time.Now < endTime)
            {
                play.Frames(1);
                maxHeight = MathF.Max(maxHeight, fruit.Position2D.Y - groundY);
            }
        }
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

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.JumpInTime) { IsOver = () => !Game.IsPlaying, Seconds = LongestRound };
}
