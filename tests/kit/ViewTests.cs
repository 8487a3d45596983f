namespace Whale.Tests.Kit;

/// <summary>Tests which part of a 2D world the camera shows, and how objects are scattered in it.</summary>
public class ViewTests
{
    /// <summary>The area that the camera may show while it follows the hero.</summary>
    static readonly Rect Room = new(Min: new(-20, -5), Max: new(40, 30));

    /// <summary>The camera keeps this offset from the hero.</summary>
    static readonly Vector2 OffsetFromHero = new(2, 0);

    [Fact]
    public void An_object_that_was_visible_reports_once_that_it_has_left_the_view()
    {
        var reportsOfApple = 0;
        var reportsOfPear = 0;
        var play = Play.Scene(_ =>
        {
            // New pictures belong to the scene that is being built.
            Widgets.WorldPicture(Art.Emoji("red-apple"), 2).At(0, 7).With(FallingBody()).OnLeaveView(() => reportsOfApple++);
            // The pear starts below the view, so it never enters it.
            Widgets.WorldPicture(Art.Emoji("pear"), 2).At(0, -7).With(FallingBody()).OnLeaveView(() => reportsOfPear++);
        });
        // The apple falls from 7 to -6 at a speed of 10 until its upper edge leaves the view, which takes 1.3 seconds.
        play.Wait(1.28f);
        Assert.Equal(0, reportsOfApple); // The upper edge of the apple is still visible.

        play.Wait(0.1f);
        Assert.Equal(1, reportsOfApple);

        play.Wait(1);
        Assert.Equal(1, reportsOfApple);
        Assert.Equal(0, reportsOfPear);

        static Body2D FallingBody() => new() { Type = BodyType.Kinematic, Velocity = new(0, -10) };
    }

    [Theory]
    [InlineData(1280, 960)]
    [InlineData(1920, 1080)]
    [InlineData(2400, 1080)]
    public void The_area_below_the_counters_fills_the_rest_of_a_window_of_any_shape(int width, int height)
    {
        Label counter = null!;
        var play = Play.Scene(scene =>
        {
            scene.AddChild("Camera").Add(new Camera { HalfHeight = 7 });
            counter = Widgets.Counter(Art.Emoji("star"), "0").At(Anchor.TopLeft);
        });
        play.World.SetWindowSize(new(width, height));
        var window = VisibleArea.Window(play.World);
        var area = VisibleArea.BelowCounters(play.World);
        Assert.Equal(window.Min, area.Min);
        Assert.Equal(window.Max.X, area.Max.X);

        var centerOfCounter = play.World.Viewport.ScreenPositionOf(counter.Node);
        var lowerEdgeOfRow = centerOfCounter - new Vector2(0, Theme.ControlHeight / 2);
        Assert.Equal(play.World.Viewport.ScreenToWorld(lowerEdgeOfRow).Y, area.Max.Y, tolerance: 0.01f);
    }

    [Fact]
    public void A_camera_follows_its_target_smoothly()
    {
        var (play, hero, camera) = OpenRoomWithHero();
        Assert.Equal(OffsetFromHero, camera.Position2D); // The hero is at (0, 0).

        hero.Position2D = new(10, 8);
        play.Frames(5);
        Assert.InRange(camera.Position2D.X, OffsetFromHero.X + 0.1f, 10); // on its way
        play.Wait(3);
        AssertNear(hero.Position2D + OffsetFromHero, camera.Position2D);
    }

    [Fact]
    public void A_camera_never_shows_what_lies_outside_of_the_room()
    {
        var (play, hero, _) = OpenRoomWithHero();
        hero.Position2D = new(100, -100); // far beyond the lower right corner
        play.Wait(4);
        var view = VisibleArea.Window(play.World);
        AssertNear(new(Room.Max.X, Room.Min.Y), new(view.Max.X, view.Min.Y));
    }

    [Fact]
    public void The_scenery_moves_down_when_the_camera_rises()
    {
        var play = Play.Open(new Meadow());
        var fromGround = play.Screenshot();
        play.World.Find<Camera>()!.Node.Position2D = new(0, 40);
        var fromAbove = play.Screenshot();

        // Near the lower edge there is grass at first, and then the blue sky.
        Assert.True(fromGround[1200, 1060].B < 0.6f);
        Assert.True(fromAbove[1200, 1060].B > 0.9f);
    }

    [Fact]
    public void Scattered_positions_keep_their_distance_if_there_is_room()
    {
        const float minDistance = 1.5f;
        var room = new Rect(Min: new(-10, -4), Max: new(10, 4));
        var random = new Dice(seed: 1);
        var positions = random.Scatter(20, room, gap: minDistance);

        Assert.All(positions, position => Assert.True(room.Contains(position)));
        for (var i = 0; i < positions.Length; i++)
        {
            var earlierPositions = positions[..i];
            Assert.All(earlierPositions, other => Assert.True(Vector2.Distance(other, positions[i]) >= minDistance));
        }
    }

    [Fact]
    public void Scattering_ends_even_if_there_are_too_many_positions_for_the_room()
    {
        var room = new Rect(Min: new(-10, -4), Max: new(10, 4));
        var random = new Dice(seed: 1);
        var positions = random.Scatter(200, room, gap: 3);
        Assert.Equal(200, positions.Distinct().Count());
    }

    // ---- Helpers ----

    static (Play, Node Hero, Node Camera) OpenRoomWithHero()
    {
        Node hero = null!;
        Node camera = null!;
        var play = Play.Scene(scene =>
        {
            hero = scene.AddChild("Hero");
            var follower = new CameraFollower { Target = hero, Offset = new(OffsetFromHero, 0), Limits = Room };
            camera = scene.AddChild("Camera").Add<Camera>().With(follower).Node;
        });
        return (play, hero, camera);
    }

    static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"{actual} isn't near {expected}.");

    sealed class Meadow : GameScene
    {
        protected override Scenery Scenery => Scenery.Meadow;
        protected override void Build() => Add<Camera>();
    }
}
