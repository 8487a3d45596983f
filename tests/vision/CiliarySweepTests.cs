using Whale.Vision.CiliarySweep;

namespace Whale.Tests.Vision;

/// <summary>Tests the exercise in which the eyes follow a ball from left to right and back.</summary>
public class CiliarySweepTests
{
    const float LeftEnd = -4;
    const float RightEnd = 4;

    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_takes_four_seconds_from_end_to_end_at_any_frame_rate(int updateRate)
    {
        var play = Play.Open(new CiliarySweepScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        // The ball starts at the left end. These are its next positions, two seconds apart.
        float[] positionsX = [0, RightEnd, 0, LeftEnd, 0, RightEnd];
        foreach (var x in positionsX)
        {
            play.Wait(2);
            AssertBallAt(x, play);
        }
    }

    [Fact]
    public void A_new_training_begins_at_the_left_end()
    {
        var play = Play.Open(new CiliarySweepScene()).Tap("开始训练").Wait(4);
        AssertBallAt(RightEnd, play);
        play.Tap(Key.Escape).Tap("开始训练");
        AssertBallAt(LeftEnd, play);
    }

    static void AssertBallAt(float x, Play play)
    {
        var ball = play.Get<JiBallMovement>().Node;
        Assert.Equal(x, ball.Position.X, tolerance: 0.1f);
    }

    [Theory]
    [InlineData(true, new[] { 0, 1, 1, 0f })] // It turns back at 1.5, and is at 1 again at the end of the same frame.
    [InlineData(false, new[] { 0, 1, 1.5f, 0.5f })]
    public void The_ball_can_stop_for_a_frame_where_it_turns_back(bool smoothMovement, float[] positionsX)
    {
        var play = Play.Scene(root => root.AddChild("Ball").Add(new JiBallMovement
        {
            smoothMovement = smoothMovement,
            leftPoint = root.AddChild("Left").At(-1, 2),
            rightPoint = root.AddChild("Right").At(1.5f, -2),
        }));
        play.UpdateRate = 2; // The ball moves by one unit in each frame.
        var ball = play.Get<JiBallMovement>();
        ball.StartMovement();
        foreach (var x in positionsX)
        {
            play.Frames(1);
            Assert.Equal(new Vector2(x, 0), ball.Node.Position2D);
        }
    }

    [Fact]
    public void The_music_plays_from_the_first_page_on_and_is_silent_during_a_rest()
    {
        var play = Play.Open(new CiliarySweepScene());
        var music = play.Get<JiAudioManager>().Node.Get<SoundSource>()!;
        Assert.True(music.IsPlaying);
        play.Tap("开始训练").Wait(61); // After 60 s of training, a rest of 30 s begins.
        Assert.False(music.IsPlaying);
        play.Wait(30);
        Assert.True(music.IsPlaying);
    }

    [Fact]
    public void The_debug_scene_reports_whether_the_ball_moves()
    {
        var play = Play.Open(new CiliarySweepDebugScene());
        play.Tap("测试开始游戏").Wait(1); // "test the start of the game"
        Assert.Contains(play.Texts, text => text.Contains("✅ BallMovement: 运动中")); // "moving"
        play.Tap("重置所有组件").Wait(1); // "reset all components"
        Assert.Contains(play.Texts, text => text.Contains("✅ BallMovement: 静止")); // "still"
    }

    [Fact]
    public void The_debug_scene_warns_of_a_duplicate_manager()
    {
        var play = Play.Open(new CiliarySweepDebugScene());
        play.World.SceneRoot.AddChild("Second").Add<JiGameManager>();
        var logEntries = new List<string>();
        play.World.Log.Written += entry => logEntries.Add(entry.Text);
        play.Tap(Key.T); // checks for duplicates
        Assert.Contains("⚠️ 发现 2 个 JiGameManager 实例，可能存在重复", logEntries);
    }
}
