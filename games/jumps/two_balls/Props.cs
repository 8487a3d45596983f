namespace Whale.Jumps.TwoBalls;

static class Props
{
    public static readonly Mesh Hub = Mesh.Join(
        Mesh.Cylinder.Scaled(1.1f, 1.7f, 1.1f).Turned(90, 0, 0).Painted(Color.White),
        Mesh.Cylinder.Scaled(0.6f, 1.8f, 0.6f).Turned(90, 0, 0).Painted(Theme.Grey));

    public static readonly Template Coin = new("Coin", node =>
    {
        node.Add(new SphereCollider { Radius = 0.5f, IsTrigger = true });
        node.Add<Coin>();
    });

    public static readonly Mesh Cloud = Mesh.Join(
        Mesh.Sphere.Scaled(2.6f, 1.9f, 1.6f), Mesh.Sphere.Scaled(2, 1.3f, 1.4f).At(1.5f, -0.25f, 0), Mesh.Sphere.Scaled(1.9f, 1.2f, 1.4f).At(-1.5f, -0.3f, 0),
        Mesh.Sphere.Scaled(4.6f, 0.8f, 1.2f).At(0, -0.5f, 0)).Painted(Color.White);

    public static readonly Mesh[] Balloons = [Balloon(Theme.Coral, Theme.Yellow), Balloon(Theme.Purple, Theme.White), Balloon(Theme.Teal, Theme.Amber)];

    static Mesh Balloon(Color one, Color other) => Mesh.Join(
        Mesh.Lathe(16, new(0.4f, -1.5f), new(1.1f, -0.5f), new(1.3f, 0.4f), new(0.9f, 1.2f), new(0, 1.5f))
            .Painted(place => (int)MathF.Round(MathF.Atan2(place.Z, place.X) * 8 / MathF.PI) % 4 < 2 ? one : other),
        Mesh.Block(0.6f, 0.5f, 0.6f).At(0, -2.1f, 0).Painted(Color.Hex("#B9794A")));
}
