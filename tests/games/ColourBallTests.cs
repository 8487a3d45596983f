using Whale.Runners.ColourBall;

namespace Whale.Tests.Games;

public class ColourBallTests
{
    readonly Play play = Play.Open(new ColourBallScene());

    JsGameManager Game => play.The<JsGameManager>();
    JsPlayerController Ball => play.The<JsPlayerController>();

    /// <summary>A swipe counts as soon as it is long enough, and may turn round for another one.</summary>
    [Theory]
    [InlineData(new[] { 60f }, 2)]
    [InlineData(new[] { -60f }, 0)]
    [InlineData(new[] { 60f, 700f }, 2)]
    [InlineData(new[] { -60f, -700f, -640f }, 1)]
    [InlineData(new[] { 60f, 0f }, 1)]
    [InlineData(new[] { 50f }, 1)]
    public void However_slow_a_swipe_leads_the_ball_to_the_next_lane(float[] places, int lane)
    {
        play.Tap("开始").Wait(0.4f).Down(new Vector2(1200, 500)).Wait(0.6f);
        foreach (var place in places) play.MoveTo(new(1200 + place, 500)).Wait(0.1f);
        Assert.Equal(lane, Ball.currentLane);
        play.Wait(0.5f);
        Assert.Equal(lane * 3 - 3, Ball.Node.Position.X, 0.1f);
    }

    [Fact]
    public void Slow_hands_run_far_if_they_look_ahead()
    {
        Assert.InRange(Run((child, way) => child.Tap(way < 0 ? Key.Left : Key.Right)), 400, 1200);
        Assert.InRange(Run((child, _) => child.TapBlindly()), 10, 100);

        static float Run(Action<Beginner, float> want)
        {
            var play = Play.Open(new ColourBallScene()).Tap("开始");
            var (child, game, ball) = (new Beginner(play), play.The<JsGameManager>(), play.The<JsPlayerController>());
            child.Play(600, () =>
            {
                var place = ball.Node.Position.Z;
                var row = play.World.FindAll<JsTargetBall>().Where(one => one.Node.Position.Z > place + game.currentSpeed * 0.8f)
                    .GroupBy(one => one.Node.Position.Z).MinBy(row => row.Key)!;
                var gate = play.World.FindAll<JsPlatform>().Find(gate => gate.Node.Position.Z > place && gate.Node.Position.Z < row.Key);
                var color = gate ? gate.platformColor : ball.currentColor;
                var way = row.First(one => one.ballColor == color).Node.Position.X - (ball.currentLane * 3 - 3);
                if (way != 0) want(child, way);
            }, until: () => game.CurrentState == GameState.GameOver);
            return game.distance;
        }
    }

    /// <summary>The player here sees everything, but makes four swipes a second at most.</summary>
    [Fact]
    public void Whoever_swipes_to_the_right_colour_runs_on()
    {
        play.Tap("开始");
        var rows = new HashSet<float>();
        while (Game.distance < 600)
        {
            var place = Ball.Node.Position.Z;
            var row = play.World.FindAll<JsTargetBall>().Where(ball => ball.Node.Position.Z > place - 0.3f)
                .GroupBy(ball => ball.Node.Position.Z).OrderBy(row => row.Key).First(row => row.Count() == 3);
            rows.Add(row.Key);
            Assert.Equal(3, row.Select(ball => ball.ballColor).Distinct().Count());

            var gate = play.World.FindAll<JsPlatform>().First(gate => gate.Node.Position.Z > place - 1);
            var color = gate.Node.Position.Z < row.Key ? gate.platformColor : Ball.currentColor;
            var way = row.First(ball => ball.ballColor == color).Node.Position.X - (Ball.currentLane * 3 - 3);
            if (way == 0) play.Frames(1);
            else Swipe(MathF.Sign(way) * 100, 0.1f).Wait(0.15f);
            Assert.Equal(GameState.Playing, Game.CurrentState);
        }
        Assert.InRange(Game.scoreMultiplier, rows.Count, rows.Count + 1);
        Assert.Equal(10 + 0.1f * play.World.Time.Now, Game.currentSpeed, 0.1f);
        Assert.InRange(play.World.FindAll<JsPlatform>().Count, 2, 10);
        Assert.Empty(play.Errors);
    }

    [Fact]
    public void A_ball_of_another_colour_ends_the_run_and_the_next_one_begins_anew()
    {
        play.Tap("开始");
        while (Game.CurrentState == GameState.Playing) play.Frames(1);
        var distance = Game.distance;
        play.Wait(1);
        Assert.Contains($"{distance:0}m", play.Texts);
        Assert.True(distance > 12, $"Over after {distance} m.");

        play.Tap("再玩一次").Frames(2);
        Assert.Equal(GameState.Playing, Game.CurrentState);
        Assert.InRange(Game.distance, 0, 1);
        Assert.Equal((1, Game.blueColor), (Game.scoreMultiplier, Ball.currentColor));
        Assert.InRange(play.World.FindAll<JsTargetBall>().Min(ball => ball.Node.Position.Z), 12, 40);
    }

    [Fact]
    public void The_back_key_holds_the_run_and_leaves_the_game_from_its_menu_only()
    {
        var hasLeft = false;
        play.World.Leave = () => hasLeft = true;
        play.Tap("开始").Wait(1).Tap(Key.Escape).Wait(1);
        Assert.Contains("暂停", play.Texts);
        Assert.InRange(Ball.Node.Position.Z, 9, 11);
        play.Tap("继续").Wait(0.5f);
        Assert.InRange(Ball.Node.Position.Z, 14, 17);

        play.World.Focus(false);
        play.Wait(1).World.Focus(true);
        play.Tap("返回菜单");
        Assert.Equal(GameState.MainMenu, Game.CurrentState);
        play.Tap(Key.Escape).Wait(1);
        Assert.Contains("再按一次返回键退出游戏", play.Texts);
        play.Wait(1.1f);
        Assert.DoesNotContain("再按一次返回键退出游戏", play.Texts);
        play.Tap(Key.Escape).Wait(1);
        Assert.False(hasLeft);
        play.Tap(Key.Escape);
        Assert.True(hasLeft);
    }

    Play Swipe(float way, float seconds)
    {
        play.Down(new Vector2(1200, 500)).Wait(seconds);
        return play.MoveTo(new Vector2(1200 + way, 500)).Up();
    }
}
