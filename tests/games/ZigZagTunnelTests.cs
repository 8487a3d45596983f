using Whale.Engine.Storage;
using Whale.Runners.ZigZagTunnel;

namespace Whale.Tests.Games;

public class ZigZagTunnelTests
{
    readonly Settings settings = new(new MemorySettings());

    internal GameTrial GameTrial
    {
        get
        {
            var play = Play.Open(new ZigZagTunnelScene()).Tap("开始");
            var game = play.Get<sdcyGameManager>();
            return new(play, child => TurnAtBend(child, game), () => game.CurrentScore) { IsOver = () => !game.IsPlaying };
        }
    }

    [Fact]
    public void A_child_who_looks_ahead_gets_much_further_than_blind_taps()
    {
        var (looking, blind) = (0f, 0f);
        for (var seed = 1; seed <= 5; seed++)
        {
            looking += Run(seed, isLooking: true) / 5;
            blind += Run(seed, isLooking: false) / 5;
        }
        Assert.True(looking > 75 && looking > blind * 5, $"A child who looks scored {looking} points, and one who taps blindly {blind}.");
    }

    [Fact]
    public void Each_straight_has_its_requested_width_and_the_walls_have_no_gaps()
    {
        var corridor = new Corridor();
        corridor.Begin(width: 3, behind: 5);
        float[] widths = [3, 2, 4, 2.5f, 3];
        foreach (var width in widths[1..]) corridor.Grow(length: 4, width);
        for (var i = 1; i < widths.Length; i++)
        {
            var (before, here) = (corridor.Corners[i - 1], corridor.Corners[i]);
            var (along, across) = i % 2 == 1 ? (Corridor.ToLeft, Corridor.ToRight) : (Corridor.ToRight, Corridor.ToLeft);
            Assert.Equal(widths[i - 1], MathF.Abs(Vector2.Dot(before.Right - before.Left, across)), 1e-3f);
            Assert.Equal(0, Vector2.Dot(here.Left - before.Left, across), 1e-3f);
            Assert.Equal(0, Vector2.Dot(here.Right - before.Right, across), 1e-3f);
            Assert.True(Vector2.Dot(here.Left - before.Left, along) > 3.99f && Vector2.Dot(here.Right - before.Right, along) > 3.99f);
        }
    }

    [Fact]
    public void The_ball_waits_for_the_first_tap_and_for_a_child_who_needs_the_guide_hand()
    {
        var play = Play.Open(new ZigZagTunnelScene(), settings).Tap("开始");
        var game = play.Get<sdcyGameManager>();
        var scores = new List<int>();
        for (var round = 1; round <= 3; round++)
        {
            play.Wait(3);
            Assert.Equal(0, game.CurrentScore);
            play.Tap(Key.Space);
            if (round == 1)
            {
                for (var bend = 0; bend < 2; bend++)
                {
                    play.Wait(0.5f).Tap(Key.Space).Wait(20);
                    Assert.True(game.IsPlaying, "A tap that came too early ended the run, although the guide hand was still shown.");
                    play.Tap(Key.Space);
                }
            }
            play.Until(() => !game.IsPlaying);
            scores.Add(game.CurrentScore);
            play.Wait(1.5f);
            Assert.Contains(round > 1 && scores.IndexOf(scores.Max()) == round - 1 ? "新纪录！" : $"最高分: {scores.Max()}", play.Texts);
            Assert.Equal(round, game.TimesPlayed);
            play.Tap("再试一次").Wait(0.2f);
            Assert.True(game.IsPlaying && game.CurrentScore < 2);
        }
        play.Tap(Key.Escape).Wait(0.2f);
        Assert.Contains("弯弯的小路", play.Texts);
    }

    [Fact]
    public void The_average_score_is_correct_after_many_runs()
    {
        var mine = settings.ForGame(0, "Test");
        mine.Set("TunnelGame_TimesPlayed", 10);
        mine.Set("TunnelGame_AverageScore", 20);
        var play = Play.Open(new ZigZagTunnelScene(), mine).Tap("开始");
        var game = play.Get<sdcyGameManager>();
        var scores = new List<int>(Enumerable.Repeat(20, 10));
        while (scores.Count < 20)
        {
            play.Until(() => !game.IsPlaying, () => play.Tap(Key.Space).Wait(0.5f));
            scores.Add(game.CurrentScore);
            play.Wait(1.5f);
            Assert.Contains($"平均分: {scores.Sum() / scores.Count}", play.Texts);
            play.Tap("再试一次");
        }
    }

    [Fact]
    public void A_ball_is_paid_for_once_and_used_at_once()
    {
        settings.ForGame(0, "Test").Set("TunnelGame_DropsCollected", 15);
        settings.ForGame(0, "Test").Set("TunnelGame_CurrentPlayerIndex", 99);
        var play = Play.Open(new ZigZagTunnelScene(), settings.ForGame(0, "Test"));
        var shelf = play.Get<BallShelf>();
        Assert.Equal(BallKind.All.Count - 1, shelf.CurrentPlayerIndex);
        Assert.False(shelf.Unlock(2));
        Assert.True(shelf.Unlock(1));
        Assert.False(shelf.Unlock(1));
        Assert.Equal((0, 1, true, false), (shelf.DropsCollected, shelf.CurrentPlayerIndex, shelf.IsUnlocked(1), shelf.IsUnlocked(2)));
    }

    /// <summary>Plays a run of at most two minutes and returns the score.</summary>
    static float Run(int seed, bool isLooking)
    {
        var play = Play.Open(new ZigZagTunnelScene());
        var game = play.Get<sdcyGameManager>();
        for (var i = 0; i < seed; i++) game.Play();
        var child = new SimulatedChild(play, seed);
        child.Play(120, () =>
        {
            if (isLooking) TurnAtBend(child, game);
            else child.TapBlindly();
        }, until: () => !game.IsPlaying);
        return game.CurrentScore;
    }

    static void TurnAtBend(SimulatedChild child, sdcyGameManager game)
    {
        var ball = game.player;
        var bend = game.garden.Corridor.Corners.First(vertex => vertex.Center.Y > ball.Position.Y - 0.01f).Center;
        if (Vector2.Dot(bend - ball.Position, ball.Direction) < child.Reaction * sdcyGameManager.speed) child.Tap(new Vector2(1200, 300));
    }
}
