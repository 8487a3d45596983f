namespace Whale.Kit.Showcase;

/// <summary>Shows the built-in 3D shapes in several materials. Each shape responds to a click.</summary>
public sealed class SolidsScene : Scene
{
    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.FieldOfView = 42;
        camera.Background = Color.Hex("#E4F6FF");
        camera.Node.Position = new(0, 3.4f, -8.5f);
        camera.Node.Rotation = Angles.FromEuler(12, 0, 0);

        var sky = Add<Sky>();
        sky.FogStart = 12;
        sky.FogEnd = 28;
        Root.AddChild("Floor").Add(new Model { Mesh = Mesh.Plane.Scaled(60, 1, 60), Tint = Color.Hex("#CBEFB4") });

        AddRow(depth: 0,
            new() { Mesh = Mesh.Sphere, Tint = Theme.Coral },
            new() { Mesh = Mesh.Block(1, 1, 1, edge: 0.2f), Tint = Theme.Amber },
            new() { Mesh = Mesh.Cylinder, Tint = Theme.Green },
            new() { Mesh = Mesh.Cone, Tint = Theme.Teal },
            new() { Mesh = Mesh.Ring(0.3f).Rotated(90, 0, 0), Tint = Theme.Blue },
            new() { Mesh = Mesh.Lathe(sides: 20, new(0, -0.5f), new(0.3f, -0.5f), new(0.5f, -0.1f), new(0.2f, 0.3f), new(0.35f, 0.5f)), Tint = Theme.Purple });
        AddRow(depth: 3,
            new() { Mesh = Mesh.Sphere, Tint = Theme.Pink, Material = new() { Shine = 1 } },
            new() { Mesh = Mesh.Sphere, Tint = Theme.Pink, Material = new() { SelfIllumination = 1 } },
            new() { Mesh = Mesh.Sphere, Tint = Theme.Pink.WithAlpha(0.4f), Material = new() { Shine = 1 } },
            new() { Mesh = Mesh.Sphere, Material = new() { Art = Art.Flag("cn"), Repeat = new(3, 2) } },
            new() { Mesh = Mesh.Block(1, 1, 1), Tint = Theme.Yellow, Material = new() { Art = Art.Emoji("red-heart") } });
        WorldPicture(Art.Emoji("deciduous-tree"), 2.4f).Node.Position = new(-5.5f, 1.2f, 5);
        Note("点一点").At(Anchor.Top);
    }

    void AddRow(float depth, params Model[] models)
    {
        const float distance = 2;
        var middle = (models.Length - 1) / 2f;
        for (var i = 0; i < models.Length; i++)
        {
            var node = Root.AddChild("Solid");
            node.Position = new Vector3((i - middle) * distance, 0.9f, depth);
            node.Add(models[i]);
            node.Add(new GroundShadow());
            node.Add(new SphereCollider { IsTrigger = true });
            node.Add<Spinning>(); // also responds to clicks
        }
    }
}
