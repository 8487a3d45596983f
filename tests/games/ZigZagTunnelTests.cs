using Whale.Engine.Storage;
using Whale.Runners.ZigZagTunnel;

namespace Whale.Tests.Games;

public class ZigZagTunnelTests
{
    readonly Settings settings = new(new MemorySettings());

    /// <summary>The part of the settings that the game reads. <see cref="Play.Open"/> names the game "Test".</summary>
    Settings SavedSettings => settings.ForGame(player: 0, game: "Test");

    [Fact]
    public void A_child_who_looks_ahead_gets_much_further_than_blind_taps()
    {
        int[] seeds = [1, 2, 3, 4, 5];
        var looking = seeds.Average(seed => ScoreOfRun(seed, isLooking: true));
        var tappingBlindly = seeds.Average(seed => ScoreOfRun(seed, isLooking: false));
        Assert.True(looking > 75, $"A child who looks scored only {looking} points.");
        Assert.InRange(tappingBlindly, 0, looking / 5);
    }

    /// <summary>Plays a run of at most two minutes and returns the score.</summary>
    static float ScoreOfRun(int seed, bool isLooking)
    {
        var play = Play.Open(new ZigZagTunnelScene());
        var game = play.Get<sdcyGameManager>();
        // Each restart generates another path.
        for (var i = 0; i < seed; i++) game.Play();
        var child = new SimulatedChild(play, seed);
        child.Play(120, Act, until: () => !game.IsPlaying);
        return game.CurrentScore;

        void Act()
        {
            if (isLooking) TurnAtBend(child, game);
            else child.TapBlindly();
        }
    }

    [Fact]
    public void Each_section_has_its_requested_width_and_the_walls_have_no_gaps()
    {
        const float length = 4;
        float[] widths = [3, 2, 4, 2.5f, 3];
        var corridor = new Corridor();
        corridor.Begin(widths[0], behind: 5);
        foreach (var nextWidth in widths[1..]) corridor.Grow(length, nextWidth);

        for (var section = 0; section < widths.Length - 1; section++)
        {
            var start = corridor.Corners[section];
            var end = corridor.Corners[section + 1];
            // The sections lead to the left and to the right in turn. There is a right angle between these two directions.
            var isToLeft = section % 2 == 0;
            var along = isToLeft ? Corridor.ToLeft : Corridor.ToRight;
            var across = isToLeft ? Corridor.ToRight : Corridor.ToLeft;

            var leftWallToRightWall = start.Right - start.Left;
            var width = MathF.Abs(Vector2.Dot(leftWallToRightWall, across));
            Assert.Equal(widths[section], width, 1e-3f);
            AssertWall(end.Left - start.Left, along, across);
            AssertWall(end.Right - start.Right, along, across);
        }

        // Checks that a wall is parallel to its section, and at least as long.
        static void AssertWall(Vector2 wall, Vector2 along, Vector2 across)
        {
            Assert.Equal(0, Vector2.Dot(wall, across), 1e-3f);
            Assert.True(Vector2.Dot(wall, along) > length - 0.01f);
        }
    }

    [Fact]
    public void The_ball_waits_for_the_first_tap_and_then_at_each_bend_where_the_guide_hand_is_shown()
    {
        var play = Play.Open(new ZigZagTunnelScene()).Tap("开始").Wait(3);
        var game = play.Get<sdcyGameManager>();
        Assert.Equal(0, game.CurrentScore);

        play.Tap(Key.Space);
        for (var bend = 0; bend < 2; bend++)
        {
            play.Wait(0.5f).Tap(Key.Space); // too early, so this tap doesn't count
            play.Wait(20);
            Assert.True(game.IsPlaying, "The ball hit the wall, although the guide hand was still shown.");
            play.Tap(Key.Space);
        }
    }

    [Fact]
    public void The_result_page_shows_a_record_or_else_the_best_score()
    {
        var play = Play.Open(new ZigZagTunnelScene()).Tap("开始");
        var game = play.Get<sdcyGameManager>();
        var scores = new List<int>();
        for (var run = 1; run <= 4; run++)
        {
            TapUntilOver(play, game);
            var isRecord = run > 1 && game.CurrentScore > scores.Max(); // The first run is never a record.
            scores.Add(game.CurrentScore);
            var expectedText = isRecord ? "新纪录！" : $"最高分: {scores.Max()}";
            play.Wait(1.5f);
            Assert.Contains(expectedText, play.Texts);
            Assert.Equal(run, game.TimesPlayed);

            play.Tap("再试一次").Wait(0.2f);
            Assert.True(game.IsPlaying);
            Assert.Equal(0, game.CurrentScore);
        }
    }

    /// <summary>Taps at a steady rhythm, which soon leads into a wall.</summary>
    static void TapUntilOver(Play play, sdcyGameManager game) =>
        play.Until(() => !game.IsPlaying, act: () => play.Tap(Key.Space).Wait(0.5f));

    [Fact]
    public void The_average_score_is_correct_after_many_runs()
    {
        var runCount = 10;
        var totalScore = 200;
        SavedSettings.Set("TunnelGame_TimesPlayed", runCount);
        SavedSettings.Set("TunnelGame_AverageScore", totalScore / runCount);

        var play = Play.Open(new ZigZagTunnelScene(), settings).Tap("开始");
        var game = play.Get<sdcyGameManager>();
        for (var run = 0; run < 10; run++)
        {
            TapUntilOver(play, game);
            runCount++;
            totalScore += game.CurrentScore;
            play.Wait(1.5f);
            Assert.Contains($"平均分: {totalScore / runCount}", play.Texts);
            play.Tap("再试一次");
        }
    }

    [Fact]
    public void A_ball_is_paid_for_once_and_used_at_once()
    {
        // Ball 1 costs 15 drops, and ball 2 more.
        SavedSettings.Set("TunnelGame_DropsCollected", 15);
        var belongings = Play.Open(new ZigZagTunnelScene(), settings).Get<Belongings>();
        Assert.False(belongings.Unlock(2));
        Assert.True(belongings.Unlock(1));
        Assert.False(belongings.Unlock(1));
        Assert.Equal(0, belongings.DropsCollected);
        Assert.Equal(1, belongings.CurrentPlayerIndex);
        Assert.True(belongings.IsUnlocked(1));
        Assert.False(belongings.IsUnlocked(2));
    }

    [Fact]
    public void A_tap_on_the_picture_of_a_ball_does_the_same_as_its_button()
    {
        SavedSettings.Set("TunnelGame_DropsCollected", 15);
        var play = Play.Open(new ZigZagTunnelScene(), settings);
        var page = play.Get<sdcyPlayerSelectUI>();
        page.Node.Open();
        play.Wait(0.5f);
        for (var ball = 1; ball >= 0; ball--)
        {
            play.Tap(page.listItems[ball].Node.GetInChildren<Picture>()!).Wait(0.6f);
            Assert.Equal(ball, play.Get<Belongings>().CurrentPlayerIndex);
        }
    }

    [Fact]
    public void If_the_selected_ball_doesnt_exist_the_last_one_is_used()
    {
        SavedSettings.Set("TunnelGame_CurrentPlayerIndex", 99);
        var belongings = Play.Open(new ZigZagTunnelScene(), settings).Get<Belongings>();
        Assert.Equal(BallKind.All.Count - 1, belongings.CurrentPlayerIndex);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        var play = Play.Open(new ZigZagTunnelScene()).Tap("开始");
        var game = play.Get<sdcyGameManager>();
        return new(play, Act: child => TurnAtBend(child, game), Score: () => game.CurrentScore) { IsOver = () => !game.IsPlaying };
    }

    /// <summary>Taps when the ball will reach the next bend within the child's reaction time.</summary>
    static void TurnAtBend(SimulatedChild child, sdcyGameManager game)
    {
        var ball = game.player;
        const float roundingError = 0.01f; // The ball starts exactly at a corner, which has to be found.
        var nextCorner = game.garden.Corridor.Corners.First(corner => corner.Center.Y > ball.Position.Y - roundingError);
        var distance = Vector2.Dot(nextCorner.Center - ball.Position, ball.Direction);
        var reactionDistance = child.Reaction * game.speed;
        var anywhere = new Vector2(1200, 300);
        if (distance < reactionDistance) child.Tap(anywhere);
    }
}
