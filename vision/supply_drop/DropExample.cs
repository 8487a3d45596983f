using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Shows in small when to tap: so early that the box meets the ship.</summary>
sealed class DropExample : Example
{
    const float Drop = 0.5f, Landing = 0.75f;

    static readonly Vector2 Plane = new(0, 200);
    static readonly Vector2 Deck = new(420, -210);
    static readonly Vector2 ShipWay = new(-1800, 0);

    readonly Node planes, ship, box;
    readonly Picture red, blue;

    public DropExample(Node scene)
    {
        (planes, ship, box) = (scene.AddChild("Planes"), scene.AddChild("Ship"), scene.AddChild("Box"));
        planes.LocalPosition2D = Plane;
        (red, blue) = Pair.ToPart(Pictures.Plane, 360, planes);
        Pair.Of(Pictures.Ship, 250, ship);
        Pair.Of(Art.Icon("package"), 210, box);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Pair.Part(red, blue, 180 * MathF.Sin(Moment * MathF.Tau));
        var sinceLanding = Moment - Landing;
        ship.LocalPosition2D = Deck - new Vector2(0, 190) + ShipWay * sinceLanding;
        var fallen = Math.Clamp((Moment - Drop) / (Landing - Drop), 0, 1);
        box.IsActive = fallen > 0;
        box.LocalPosition2D = sinceLanding > 0
            ? Deck + ShipWay * sinceLanding
            : new(float.Lerp(Plane.X, Deck.X, fallen), float.Lerp(Plane.Y, Deck.Y, fallen * fallen));
    }

    protected override void Draw(Painter painter) => DrawHand(painter, Area.Middle - new Vector2(160, 20));
}
