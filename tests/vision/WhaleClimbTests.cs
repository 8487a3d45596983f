using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

public class WhaleClimbTests
{
    /// <summary>Seconds that a child takes from one tap to the next.</summary>
    const float Tap = 0.4f;

    /// <summary>What the screen shows of the world, from its middle up.</summary>
    const float TopOfScreen = 5;

    [Fact]
    public void What_was_measured_moves_the_halves_of_the_whale_by_half_as_much()
    {
        var play = Begin(gatherSeconds: 5, separateSeconds: 2.5f);
        var whale = play.The<jhcccWhale>();
        var (farthest, nearest) = (0f, 0f);
        for (var second = 0; second < 31; second++)
        {
            play.Wait(1);
            var aside = whale.blueWhale.Node.LocalPosition.X; // To the right the eyes turn inwards.
            Assert.Equal(-aside, whale.redWhale.Node.LocalPosition.X);
            (farthest, nearest) = (MathF.Max(farthest, aside), MathF.Min(nearest, aside));
        }
        Assert.Equal(1, farthest, 0.1f);
        Assert.Equal(-0.5f, nearest, 0.1f);
    }

    [Fact]
    public void Who_never_sees_two_whales_has_nothing_measured_and_they_stay_one()
    {
        var play = Play.Open(new WhaleClimbScene());
        for (var way = 0; way < 2; way++) Part(play).Wait(27);
        play.Wait(2);
        Assert.True(play.The<jhcccGameManager>().IsPlaying);
        Assert.Equal(0, play.The<jhcccWhale>().redWhale.Node.LocalPosition.X);
    }

    [Fact]
    public void A_careful_child_climbs_floor_by_floor_and_the_first_touch_ends_it()
    {
        var play = Begin(1, 1);
        var game = play.The<jhcccGameManager>();
        for (var time = 0f; time < 90; time += Tap) play.Tap(Way(play)).Wait(Tap - 2 / 60f);
        Assert.InRange(game.CurrentFloor, 16, 19);

        play.Wait(30);
        Assert.False(game.IsPlaying);
        Assert.Contains($"游戏结束!\n到达层数: {game.CurrentFloor}F", play.Texts);
        play.Tap("再玩一次").Wait(2);
        Assert.Equal((true, 0), (game.IsPlaying, game.CurrentFloor));
    }

    [Fact]
    public void Power_ups_give_the_whale_a_size_that_does_not_add_up()
    {
        var play = Begin(1, 1);
        var (whale, spawner) = (play.The<jhcccWhale>(), play.The<jhcccObstacleSpawner>());
        foreach (var (template, size) in new[] { (spawner.powerUpBigTemplate, 2), (spawner.powerUpBigTemplate, 2), (spawner.powerUpSmallTemplate, 0.5f) })
        {
            template.Make(play.World.SceneRoot, whale.Node.Position);
            play.Wait(0.3f);
            Assert.Equal(size, whale.Node.Zoom);
        }
    }

    /// <summary>Lets the pictures part for some seconds, each way, and the climb begins.</summary>
    internal static Play Begin(float gatherSeconds, float separateSeconds)
    {
        var play = Play.Open(new WhaleClimbScene());
        foreach (var seconds in new[] { gatherSeconds, separateSeconds })
            Part(play).Wait(seconds - 1 / 60f).Tap(play.The<jhcccSelectionPanel>().confirmButton!);
        return play;
    }

    /// <summary>Lets the pictures set out. What the child tapped before was in the same place.</summary>
    internal static Play Part(Play play) => play.Wait(0.4f).Tap(play.The<jhcccSelectionPanel>().separateButton!);

    /// <summary>The key that leads to the gap of the next floor in sight.</summary>
    static Key Way(Play play)
    {
        var whale = play.The<jhcccWhale>().Node.Position;
        var floor = play.World.FindAll<jhcccObstacle>().FirstOrDefault(floor => floor.Node.Position.Y > whale.Y - 1.5f && floor.Node.Position.Y < TopOfScreen);
        if (!floor) return Key.Up;
        var gap = floor.Node.GetAll<Collider>().Average(reef => reef.Bounds.Min.X + reef.Bounds.Max.X);
        return MathF.Abs(gap - whale.X) < 1 ? Key.Up : gap < whale.X ? Key.Left : Key.Right;
    }
}
