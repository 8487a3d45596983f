namespace Whale.Tests.Engine;

public class Render3DTests
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Blue = new(0, 0, 1);
    static readonly Color Background = new(0.2f, 0.6f, 0.4f);

    /// <summary>Shows the exact colour of the model.</summary>
    static readonly Material Unlit = new() { SelfIllumination = 1 };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Objects_appear_where_the_camera_projects_them(bool isPerspective)
    {
        Vector3[] positions = [new(0, 0, 0), new(-4, 2, 3), new(5, -1, 8), new(2, 3, -2)];
        var play = Open(isPerspective, root => Array.ForEach(positions, position => AddBall(root, position, Red)));
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        foreach (var position in positions)
        {
            var positionOnScreen = camera.WorldToScreen(position);
            var positionInWorld = camera.ScreenToWorld(positionOnScreen.XY(), positionOnScreen.Z);
            Assert.True(Vector3.Distance(position, positionInWorld) < 0.001f);

            // The radius of a ball is 0.5.
            var right = Vector3.Transform(Vector3.UnitX, camera.Node.Rotation);
            Assert.Equal(Red, ColorAt(screenshot, camera, position));
            Assert.Equal(Red, ColorAt(screenshot, camera, position + right * 0.45f));
            AssertNear(Background, ColorAt(screenshot, camera, position + right * 0.58f));
        }
    }

    [Fact]
    public void Pictures_are_sorted_among_solid_objects_and_a_canvas_covers_both()
    {
        var play = Open(isPerspective: true, root =>
        {
            AddBall(root, default, Red);
            AddPanel(root.AddChild("Behind"), new(0, 0, 2), size: 4);
            AddPanel(root.AddChild("In front"), new(0, -0.5f, -2), size: 0.5f);
            var canvas = root.AddChild("Canvas").Add(new Canvas()).Node;
            AddPanel(canvas.AddChild("Over all"), new(0, 300, 0), size: 100);
        });
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        Assert.Equal(Red, ColorAt(screenshot, camera, new(0, 0.3f, 0)));
        AssertNear(Blue, ColorAt(screenshot, camera, new(0, 1.5f, 2)));
        AssertNear(Blue, ColorAt(screenshot, camera, new(0, -0.5f, -2)));
        AssertNear(Blue, screenshot[screenshot.Width / 2, screenshot.Height / 2 - 300]);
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
    [InlineData(5, 0)]
    [InlineData(20, 0.5f)]
    [InlineData(29, 0.95f)]
    public void Distant_objects_fade_into_the_fog(float distance, float expectedFog)
    {
        var position = new Vector3(0, 0, distance - 10); // The camera is at z = -10.
        var play = Open(isPerspective: true, root =>
        {
            root.Add(new Sky { FogStart = 10, FogEnd = 30 });
            AddBall(root, position, Red);
        });
        var color = ColorAt(play.Screenshot(), play.Get<Camera>(), position);
        AssertNear(Color.Lerp(Red, Background, expectedFog), color, tolerance: 0.05f);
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
        var play = Open(isPerspective: true, root =>
        {
            root.Add(new Sky { Bend = new(10, -20) });
            AddBall(root, new(0, 0, 40), Red).Node.UniformScale = 4;
        });

        // At a distance of 100 units from the camera, objects are shifted by the whole bend. The shift grows with the square of the
        // distance, so the ball, which is 50 units away, is shifted by a quarter.
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        Assert.Equal(Red, ColorAt(screenshot, camera, new(2.5f, -5, 40)));
        Assert.NotEqual(Red, ColorAt(screenshot, camera, new(0, 0, 40)));
    }

    [Fact]
    public void Stripes_are_exact_nearby_and_blend_where_they_are_finer_than_pixels()
    {
        const float floorY = -2;
        var play = Open(isPerspective: true, root =>
        {
            // Each stripe is 1 unit wide, but its width is set in points. In perspective, a unit of the world counts as 108 points at any
            // distance.
            const float pointsPerUnit = 108;
            var floor = root.AddChild("Floor").Add(new Grating { Size = new(1000, 40), StripeWidth = pointsPerUnit });
            floor.Node.Position = new(0, floorY, 0);
            var flatWithStripesAcrossView = Angles.FromEuler(90, 0, -90);
            floor.Node.Rotation = flatWithStripesAcrossView;
        });
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        for (var z = -4; z < 4; z++)
        {
            var expected = z % 2 == 0 ? Color.White : Color.Black;
            Assert.Equal(expected, ColorAt(screenshot, camera, new(0, floorY, z + 0.5f)));
        }
        for (var z = 150; z < 400; z += 10)
        {
            var grey = new Color(0.5f, 0.5f, 0.5f);
            AssertNear(grey, ColorAt(screenshot, camera, new(0, floorY, z)), tolerance: 0.2f);
        }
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
