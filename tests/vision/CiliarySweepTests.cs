using Whale.Vision.CiliarySweep;

namespace Whale.Tests.Vision;

public class CiliarySweepTests
{
    [Theory]
    [InlineData(60)]
    [InlineData(25)]
    public void The_ball_takes_four_seconds_from_end_to_end_and_starts_on_the_left(int updateRate)
    {
        var play = Play.Open(new CiliarySweepScene()).Tap("开始训练");
        play.UpdateRate = updateRate;
        var ball = play.Get<JiBallMovement>().Node;
        float[] positionsX = [0, 4, 0, -4, 0, 4];
        foreach (var x in positionsX)
        {
            play.Wait(2);
            Assert.Equal(x, ball.Position.X, tolerance: 0.1f);
        }

        play.Tap(Key.Escape).Tap("开始训练");
        Assert.Equal(-4, ball.Position.X, tolerance: 0.2f);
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
    public void The_debug_scene_reports_its_components_and_a_duplicate_manager()
    {
        var play = Play.Open(new CiliarySweepDebugScene());
        play.Tap("测试开始游戏").Wait(1);
        Assert.Contains(play.Texts, text => text.Contains("✅ BallMovement: 运动中"));
        play.Tap("重置所有组件").Wait(1);
        Assert.Contains(play.Texts, text => text.Contains("✅ BallMovement: 静止"));

        play.World.SceneRoot.AddChild("Second").Add<JiGameManager>();
        var logEntries = new List<string>();
        play.World.Log.Written += entry => logEntries.Add(entry.Text);
        play.Tap(Key.T); // checks for duplicates
        Assert.Contains("⚠️ 发现 2 个 JiGameManager 实例，可能存在重复", logEntries);
    }
}
