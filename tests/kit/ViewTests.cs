namespace Whale.Tests.Kit;

/// <summary>Tests which part of a 2D world the camera shows.</summary>
public class ViewTests
{
    [Fact]
    public void An_object_that_was_visible_reports_once_that_it_has_left_the_view()
    {
        var (told, never) = (0, 0);
        var play = Play.Scene(scene =>
        {
            Widgets.WorldPicture(Art.Emoji("red-apple"), 2).At(0, 7).With(Falling()).OnLeaveView(() => told++);
            Widgets.WorldPicture(Art.Emoji("pear"), 2).At(0, -7).With(Falling()).OnLeaveView(() => never++);
        });
        play.Wait(1.28f); // The upper edge of the apple is still visible.
        Assert.Equal(0, told);
        play.Wait(0.1f);
        Assert.Equal(1, told);
        play.Wait(1);
        Assert.Equal((1, 0), (told, never));

        static Body2D Falling() => new() { Type = BodyType.Kinematic, Velocity = new(0, -10) };
    }

    [Fact]
    public void A_camera_follows_its_target_without_leaving_the_room()
    {
        Node hero = null!;
        Camera camera = null!;
        var play = Play.Scene(scene =>
        {
            hero = scene.AddChild("Hero");
            camera = scene.AddChild("Camera").Add<Camera>()
                .With(new CameraFollower { Target = hero, Offset = new(2, 0, 0), Limits = new(new(-20, -5), new(40, 30)) });
        });
        Assert.Equal(new(2, 0), camera.Node.Position2D);
        hero.Position2D = new(10, 8);
        play.Frames(5);
        Assert.InRange(camera.Node.Position2D.X, 2.1f, 10);
        play.Wait(3);
        Assert.True(Vector2.Distance(new(12, 8), camera.Node.Position2D) < 0.01f);
        hero.Position2D = new(100, -100);
        play.Wait(4);
        Assert.True(Vector2.Distance(new(40 - Screen.Size.X / 216, 0), camera.Node.Position2D) < 0.01f);
    }

    [Fact]
    public void The_scenery_moves_down_when_the_camera_rises()
    {
        var play = Play.Open(new Meadow());
        var low = play.Screenshot();
        play.World.Find<Camera>()!.Node.Position2D = new(0, 40);
        var high = play.Screenshot();
        Assert.True(low[1200, 1060].B < 0.6f);
        Assert.True(high[1200, 1060].B > 0.9f); // the sky
    }

    [Fact]
    public void Scattered_positions_keep_their_distance_if_there_is_room()
    {
        var room = new Rect(new(-10, -4), new(10, 4));
        var positions = new Dice(1).Scatter(20, room, gap: 1.5f);
        Assert.All(positions, position => Assert.True(room.Overlaps(new Rect(position, position))));
        for (var i = 0; i < positions.Length; i++)
            Assert.All(positions[..i], other => Assert.True(Vector2.Distance(other, positions[i]) >= 1.5f));
        Assert.Equal(200, new Dice(1).Scatter(200, room, gap: 3).Distinct().Count());
    }

    sealed class Meadow : GameScene
    {
        protected override Scenery Scenery => Scenery.Meadow;
        protected override void Build() => Add<Camera>();
    }
}
