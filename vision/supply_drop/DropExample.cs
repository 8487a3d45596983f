using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Shows in small when to tap: so early that the box meets the ship.</summary>
sealed class DropExample : Example
{
    const float Drop = 0.5f, Landing = 0.75f;

    static readonly Vector2 Plane = new(-200, 190);
    static readonly Vector2 Deck = new(220, -90);
    static readonly Vector2 ShipWay = new(-1800, 0);

    readonly Node ship, box;
    readonly Pair planes;

    /// <summary>Another hand shows it in the game, and nothing may lie over the planes.</summary>
    public override bool ComesBack => false;

    public DropExample(Node scene)
    {
        planes = Pair.ToPart(Pictures.Plane, 360, scene.AddChild("Planes").At(Plane.X, Plane.Y));
        (ship, box) = (scene.AddChild("Ship"), scene.AddChild("Box"));
        Pair.Of(Pictures.Ship, 250, ship);
        Pair.Of(Art.Icon("package"), 210, box);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        planes.Distance = 180 * MathF.Sin(Moment * MathF.Tau);
        var sinceLanding = Moment - Landing;
        ship.LocalPosition2D = Deck - new Vector2(0, 190) + ShipWay * sinceLanding;
        var fallen = Math.Clamp((Moment - Drop) / (Landing - Drop), 0, 1);
        box.IsActive = fallen > 0;
        box.LocalPosition2D = sinceLanding > 0
            ? Deck + ShipWay * sinceLanding
            : new(float.Lerp(Plane.X, Deck.X, fallen), float.Lerp(Plane.Y, Deck.Y, fallen * fallen));
    }

    /// <summary>On the ship as it is when the box has to fall.</summary>
    protected override void Draw(Painter painter) => DrawHand(painter, (Deck + ShipWay * (Drop - Landing) - new Vector2(0, 210)) * Area.Size.Y / Screen.Height);
}
