namespace Whale.Tests.Kit;

public class OutlineViewTests
{
    static readonly Color TriggerColor = Color.Hex("#FFE600");

    /// <summary>Returns the colour at an offset from the middle of the screen, in points, when an author shows the outlines.</summary>
    static Color ColorAt(float x, Play play)
    {
        AuthorTools.AddTo(play.World);
        play.Tap(Key.O);
        var middle = Screen.Size / 2;
        return play.Screenshot()[(int)(middle.X + x), (int)middle.Y];
    }

    [Fact]
    public void The_outline_of_a_ball_follows_its_position_and_scale()
    {
        var play = Play.Scene(root =>
        {
            var ball = root.AddChild("Ball").Add(new CircleCollider { Radius = 0.5f, IsTrigger = true }).Node;
            ball.Position2D = new(-4, 0);
            ball.UniformScale = 2;
        });
        const float pointsPerUnit = 108;
        const float rightEdge = -4 + 0.5f * 2;
        Assert.Equal(TriggerColor, ColorAt(rightEdge * pointsPerUnit, play));
    }

    [Fact]
    public void The_outline_of_a_card_is_measured_in_points()
    {
        var play = Play.Scene(root =>
        {
            var canvas = root.AddChild("UI").Add(new Canvas()).Node;
            var card = canvas.AddChild("Card").Add(new BoxCollider2D { Size = new(200, 100), IsTrigger = true }).Node;
            card.Position2D = new(300, 0);
        });
        Assert.Equal(TriggerColor, ColorAt(300 + 200 / 2, play));
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(-10, false)] // behind the camera
    public void In_3D_only_what_is_in_front_of_the_camera_has_an_outline(float distance, bool isVisible)
    {
        var play = Play.Scene(root =>
        {
            root.AddChild("Camera").Add(new Camera { IsPerspective = true, FieldOfView = 90 });
            var ball = root.AddChild("Ball").Add(new SphereCollider { Radius = 1, IsTrigger = true }).Node;
            ball.Position = new(0, 0, distance);
        });
        const float pointsPerUnit = 54; // At a distance of 10 units, the screen shows 20 units from top to bottom.
        var color = ColorAt(pointsPerUnit, play);
        Assert.Equal(isVisible, color == TriggerColor);
    }
}
