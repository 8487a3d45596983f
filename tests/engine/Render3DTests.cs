namespace Whale.Tests.Engine;

/// <summary>
/// Tests what a camera shows of a 3D world. The usual camera in these tests is at (0, 0, -10) and looks forward, in the direction of z.
/// </summary>
public class Render3DTests
{
    /// <summary>Height of the striped floor.</summary>
    const float FloorY = -2;

    static readonly Color Red = new(1, 0, 0);
    static readonly Color Blue = new(0, 0, 1);
    static readonly Color Background = new(0.2f, 0.6f, 0.4f);

    /// <summary>Positions of balls that don't cover each other.</summary>
    static readonly Vector3[] BallPositions = [new(0, 0, 0), new(-4, 2, 3), new(5, -1, 8), new(2, 3, -2)];

    /// <summary>Shows the exact colour of the model.</summary>
    static readonly Material Unlit = new() { SelfIllumination = 1 };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Objects_appear_where_the_camera_projects_them(bool isPerspective)
    {
        const float ballRadius = 0.5f;
        var play = Open(isPerspective, root => Array.ForEach(BallPositions, position => AddBall(root, position, Red)));
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        var right = Vector3.Transform(Vector3.UnitX, camera.Node.Rotation);
        foreach (var position in BallPositions)
        {
            Assert.Equal(Red, ColorAt(screenshot, camera, position));
            Assert.Equal(Red, ColorAt(screenshot, camera, position + right * (ballRadius - 0.05f)));
            AssertNear(Background, ColorAt(screenshot, camera, position + right * (ballRadius + 0.08f)));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_screen_point_can_be_converted_back_to_the_position_in_the_world(bool isPerspective)
    {
        var camera = Open(isPerspective, _ => { }).Get<Camera>();
        foreach (var position in BallPositions)
        {
            var screenPoint = camera.WorldToScreen(position); // Its z is the distance from the camera.
            var convertedBack = camera.ScreenToWorld(screenPoint.XY(), screenPoint.Z);
            Assert.Equal(0, Vector3.Distance(position, convertedBack), 0.001f);
        }
    }

    [Fact]
    public void Pictures_are_sorted_among_solid_objects_and_a_canvas_covers_both()
    {
        var play = Open(isPerspective: true, root =>
        {
            AddPanel(root.AddChild("Behind"), new(0, 0, 2), size: 4);
            AddBall(root, default, Red);
            AddPanel(root.AddChild("In front"), new(0, -0.5f, -2), size: 0.5f);
            var canvas = root.AddChild("Canvas").Add(new Canvas()).Node;
            AddPanel(canvas.AddChild("Over all"), new(0, 300, 0), size: 100);
        });
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        Vector3 upperHalfOfBall = new(0, 0.3f, 0);
        Vector3 besideBall = new(0, 1.5f, 2);
        Vector3 onFrontPanel = new(0, -0.5f, -2);
        Assert.Equal(Red, ColorAt(screenshot, camera, upperHalfOfBall));
        AssertNear(Blue, ColorAt(screenshot, camera, besideBall));
        AssertNear(Blue, ColorAt(screenshot, camera, onFrontPanel));
        var colorOnCanvas = screenshot[ScreenshotCenter.X, ScreenshotCenter.Y - 300];
        AssertNear(Blue, colorOnCanvas);
    }

    static void AddPanel(Node node, Vector3 position, float size)
    {
        node.LocalPosition = position;
        node.Add(new RoundedPanel { Radius = 0, HasShadow = false, Color = Blue, Size = new(size) });
    }

    [Fact]
    public void A_3D_object_for_one_eye_keeps_the_colours_of_the_other_eye()
    {
        var play = Open(isPerspective: true, root => AddBall(root, default, Color.White).Eye = Eye.Left);
        var color = ColorAt(play.Screenshot(), play.Get<Camera>(), default);
        // Through the coloured glasses, the left eye sees only blue.
        AssertNear(Background with { B = 1 }, color);
    }

    [Theory]
    [InlineData(5, 0)] // in front of the fog
    [InlineData(20, 0.5f)]
    [InlineData(29, 0.95f)]
    public void Distant_objects_fade_into_the_fog(float distance, float expectedFog)
    {
        // With pure red, the test would overlook fog that makes the red stronger instead of weaker.
        var dullRed = new Color(0.7f, 0.3f, 0.2f);
        const float cameraZ = -10;
        var position = new Vector3(0, 0, cameraZ + distance);
        var play = Open(isPerspective: true, root =>
        {
            root.Add(new Sky { FogStart = 10, FogEnd = 30 });
            AddBall(root, position, dullRed);
        });
        var color = ColorAt(play.Screenshot(), play.Get<Camera>(), position);
        AssertNear(Color.Lerp(dullRed, Background, expectedFog), color, tolerance: 0.03f);
    }

    [Fact]
    public void Objects_behind_a_sky_arent_drawn()
    {
        var objectBehind = new DrawCounter();
        var play = Open(isPerspective: true, root =>
        {
            root.AddChild("Backdrop").Add(new Canvas { Order = -1 }).Node.AddChild("Behind").Add(objectBehind);
            root.Add<Sky>();
            AddBall(root, default, Red);
        });
        Assert.Equal(Red, ColorAt(play.Screenshot(), play.Get<Camera>(), default));
        Assert.Equal(0, objectBehind.Draws);
    }

    [Fact]
    public void Distant_objects_bend_away_from_the_camera()
    {
        var position = new Vector3(0, 0, 40);
        var play = Open(isPerspective: true, root =>
        {
            root.Add(new Sky { Bend = new(10, -20) });
            AddBall(root, position, Red).Node.UniformScale = 4;
        });

        // At a distance of 100 units from the camera, objects are shifted by the whole bend. The shift grows with the square of the
        // distance, so the ball, which is 50 units away, is shifted by a quarter.
        var shift = new Vector3(10, -20, 0) / 4;
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        Assert.Equal(Red, ColorAt(screenshot, camera, position + shift));
        Assert.NotEqual(Red, ColorAt(screenshot, camera, position));
    }

    [Fact]
    public void Nearby_stripes_on_the_floor_are_exact()
    {
        var play = Open(isPerspective: true, AddStripedFloor);
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        for (var stripe = -4; stripe < 4; stripe++)
        {
            var middleOfStripe = new Vector3(0, FloorY, stripe + 0.5f);
            var expected = stripe % 2 == 0 ? Color.White : Color.Black;
            Assert.Equal(expected, ColorAt(screenshot, camera, middleOfStripe));
        }
    }

    [Fact]
    public void Distant_stripes_that_are_finer_than_pixels_blend_into_grey()
    {
        var play = Open(isPerspective: true, AddStripedFloor);
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        var grey = new Color(0.5f, 0.5f, 0.5f);
        for (var z = 150; z < 400; z += 10)
            AssertNear(grey, ColorAt(screenshot, camera, new(0, FloorY, z)), tolerance: 0.2f);
    }

    /// <summary>Adds a floor whose stripes lie across the view. Each is 1 unit wide, and one of them begins at z = 0.</summary>
    static void AddStripedFloor(Node root)
    {
        // The width of the stripes is set in points. In perspective, a unit of the world counts as 108 points at any distance.
        const float pointsPerUnit = 108;
        var floor = root.AddChild("Floor").Add(new Grating { Size = new(1000, 40), StripeWidth = pointsPerUnit });
        floor.Node.Position = new(0, FloorY, 0);
        var flatWithStripesAcrossView = Angles.FromEuler(90, 0, -90);
        floor.Node.Rotation = flatWithStripesAcrossView;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_nearest_object_under_the_pointer_is_clicked(bool isPerspective)
    {
        var far = new ClickCounter();
        var near = new ClickCounter();
        var aside = new ClickCounter();
        var play = Open(isPerspective, root =>
        {
            AddClickableBall(root, new(0, 0, 4), far);
            AddClickableBall(root, new(0, 0, 0), near);
            AddClickableBall(root, new(3, 0, 8), aside);
        });
        play.Tap(near).Tap(aside);
        Assert.Equal(0, far.Count);
        Assert.Equal(1, near.Count);
        Assert.Equal(1, aside.Count);
    }

    static void AddClickableBall(Node root, Vector3 position, ClickCounter counter)
    {
        var ball = AddBall(root, position, Red).Node;
        ball.Add(new SphereCollider { IsTrigger = true });
        ball.Add(counter);
    }

    sealed class ClickCounter : Component
    {
        public int Count { get; private set; }

        protected override void OnPointerClick() => Count++;
    }

    /// <summary>
    /// Opens a scene with a perspective camera that looks straight ahead, or with an orthographic one that looks down askew.
    /// </summary>
    static Play Open(bool isPerspective, Action<Node> build) => Play.Scene(root =>
    {
        var camera = root.AddChild("Camera").Add(new Camera { HalfHeight = 6, IsPerspective = isPerspective, Background = Background });
        camera.Node.Position = isPerspective ? new(0, 0, -10) : new(0, 5, -10);
        if (!isPerspective) camera.Node.Rotation = Angles.FromEuler(20, 10, 30);
        build(root);
    });

    static Model AddBall(Node root, Vector3 position, Color color)
    {
        var node = root.AddChild("Ball");
        node.Position = position;
        return node.Add(new Model { Mesh = Mesh.Sphere, Material = Unlit, Tint = color });
    }

    static Color ColorAt(Screenshot screenshot, Camera camera, Vector3 position)
    {
        var positionOnScreen = camera.WorldToScreen(position);
        return screenshot[(int)positionOnScreen.X, (int)(Screen.Size.Y - positionOnScreen.Y)];
    }

    static void AssertNear(Color expected, Color color, float tolerance = 0.01f)
    {
        Assert.Equal(expected.R, color.R, tolerance);
        Assert.Equal(expected.G, color.G, tolerance);
        Assert.Equal(expected.B, color.B, tolerance);
    }
}
