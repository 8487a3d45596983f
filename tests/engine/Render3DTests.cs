namespace Whale.Tests.Engine;

public class Render3DTests
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Blue = new(0, 0, 1);
    static readonly Color Ground = new(0.2f, 0.6f, 0.4f);
    static readonly Material Exact = new() { SelfIllumination = 1 };

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void Objects_appear_where_the_camera_projects_them(float halfHeight)
    {
        Vector3[] positions = [new(0, 0, 0), new(-4, 2, 3), new(5, -1, 8), new(2, 3, -2)];
        var play = Open(halfHeight, root => Array.ForEach(positions, position => Put(root, position, Red)));
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        foreach (var position in positions)
        {
            var onScreen = camera.WorldToScreen(position);
            Assert.Equal(position, camera.ScreenToWorld(onScreen.XY(), onScreen.Z), (a, b) => Vector3.Distance(a, b) < 0.001f);
            Assert.Equal(Red, At(screenshot, camera, position));
            Assert.Equal(Red, At(screenshot, camera, position + Vector3.Transform(new(0.45f, 0, 0), camera.Node.Rotation)));
            Assert.Equal(Ground, At(screenshot, camera, position + Vector3.Transform(new(0.58f, 0, 0), camera.Node.Rotation)), IsNear);
        }
    }

    [Fact]
    public void Pictures_are_sorted_among_solid_objects_and_a_canvas_covers_both()
    {
        var play = Open(0, root =>
        {
            Put(root, new(0, 0, 0), Red);
            Fill(root.AddChild("Behind"), new(0, 0, 2), 4);
            Fill(root.AddChild("Before"), new(0, -0.5f, -2), 0.5f);
            Fill(root.AddChild("Canvas").Add(new Canvas()).Node.AddChild("Over"), new(0, 300, 0), 100);
        });
        var camera = play.Get<Camera>();
        var screenshot = play.Screenshot();
        Assert.Equal(Red, At(screenshot, camera, new(0, 0.3f, 0)));
        Assert.Equal(Blue, At(screenshot, camera, new(0, 1.5f, 2)), IsNear);
        Assert.Equal(Blue, At(screenshot, camera, new(0, -0.5f, -2)), IsNear);
        Assert.Equal(Blue, screenshot[1200, 240], IsNear);
    }

    [Fact]
    public void A_3D_object_for_one_eye_keeps_the_colours_of_the_other_eye()
    {
        var play = Open(0, root => Put(root, default, Color.White).Eye = Eye.Left);
        Assert.Equal(Ground with { B = 1 }, At(play.Screenshot(), play.Get<Camera>(), default), IsNear);
    }

    [Theory]
    [InlineData(5, 0)]
    [InlineData(20, 0.5f)]
    [InlineData(29, 0.95f)]
    public void Distant_objects_fade_into_the_fog(float distance, float haze)
    {
        var play = Open(0, root =>
        {
            root.Add(new Sky { FogStart = 10, FogEnd = 30 });
            Put(root, new(0, 0, distance - 10), Red);
        });
        var color = At(play.Screenshot(), play.Get<Camera>(), new(0, 0, distance - 10));
        Assert.Equal(Color.Lerp(Red, Ground, haze), color, (a, b) => Difference(a, b) < 0.05f);
    }

    [Fact]
    public void Objects_behind_a_sky_arent_drawn()
    {
        var beneath = new DrawCounter();
        var play = Open(0, root =>
        {
            root.AddChild("Backdrop").Add(new Canvas { Order = -1 }).Node.AddChild("Beneath").Add(beneath);
            root.Add<Sky>();
            Put(root, default, Red);
        });
        Assert.Equal(Red, At(play.Screenshot(), play.Get<Camera>(), default));
        Assert.Equal(0, beneath.Draws);
    }

    [Fact]
    public void Distant_objects_bend_away_from_the_camera()
    {
        var play = Open(0, root =>
        {
            root.Add(new Sky { Bend = new(10, -20) });
            Put(root, new(0, 0, 40), Red).Node.UniformScale = 4;
        });
        var (camera, screenshot) = (play.Get<Camera>(), play.Screenshot());
        Assert.Equal(Red, At(screenshot, camera, new(2.5f, -5, 40)));
        Assert.NotEqual(Red, At(screenshot, camera, new(0, 0, 40)));
    }

    [Fact]
    public void Stripes_are_exact_nearby_and_blend_where_they_are_finer_than_pixels()
    {
        var play = Open(0, root =>
        {
            var floor = root.AddChild("Floor").Add(new Grating { Size = new(1000, 40), StripeWidth = 108 });
            (floor.Node.Position, floor.Node.Rotation) = (new(0, -2, 0), Angles.FromEuler(90, 0, -90));
        });
        var (camera, screenshot) = (play.Get<Camera>(), play.Screenshot());
        for (var z = -4; z < 4; z++)
            Assert.Equal(z % 2 == 0 ? Color.White : Color.Black, At(screenshot, camera, new(0, -2, z + 0.5f)));
        for (var z = 150; z < 400; z += 10)
            Assert.Equal(new Color(0.5f, 0.5f, 0.5f), At(screenshot, camera, new(0, -2, z)), (a, b) => Difference(a, b) < 0.2f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void The_nearest_object_under_the_pointer_is_clicked(float halfHeight)
    {
        var play = Open(halfHeight, root =>
        {
            foreach (var depth in new[] { 4, 0, 8 })
                Put(root, new(depth == 8 ? 3 : 0, 0, depth), Red).Node.Add(new SphereCollider { IsTrigger = true }).Node.Add<Clicks>();
        });
        var balls = play.World.FindAll<Clicks>();
        play.Tap(balls[1]).Tap(balls[2]);
        Assert.Equal([0, 1, 1], balls.Select(ball => ball.Count));
    }

    sealed class Clicks : Component
    {
        public int Count { get; private set; }

        protected override void OnPointerClick() => Count++;
    }

    static Play Open(float halfHeight, Action<Node> build) => Play.Scene(root =>
    {
        var camera = root.AddChild("Camera").Add(new Camera { HalfHeight = halfHeight, IsPerspective = halfHeight == 0, Background = Ground });
        (camera.Node.Position, camera.Node.Rotation) = (new(0, 0, -10), Angles.FromEuler(0, 0, 0));
        if (halfHeight > 0) (camera.Node.Position, camera.Node.Rotation) = (new(0, 5, -10), Angles.FromEuler(20, 10, 30));
        build(root);
    });

    static Model Put(Node root, Vector3 position, Color color)
    {
        var node = root.AddChild("Ball");
        node.Position = position;
        return node.Add(new Model { Mesh = Mesh.Sphere, Material = Exact, Tint = color });
    }

    static void Fill(Node node, Vector3 position, float size)
    {
        node.LocalPosition = position;
        node.Add(new RoundedPanel { Radius = 0, HasShadow = false, Color = Blue, Size = new(size) });
    }

    static Color At(Screenshot screenshot, Camera camera, Vector3 position)
    {
        var point = camera.WorldToScreen(position);
        return screenshot[(int)point.X, (int)(Screen.Size.Y - point.Y)];
    }

    static bool IsNear(Color a, Color b) => Difference(a, b) < 0.01f;
    static float Difference(Color a, Color b) => MathF.Max(MathF.Abs(a.R - b.R), MathF.Max(MathF.Abs(a.G - b.G), MathF.Abs(a.B - b.B)));
}
