using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Shows when to tap: early enough for the box to hit the ship.</summary>
sealed class DropDemo : Demo
{
    const float Drop = 0.5f, Landing = 0.75f;
    const float FillStart = 0.43f, FillEnd = 0.57f;

    const float ShipHeight = 180;

    static readonly Vector2 Plane = new(-420, 250);
    static readonly Vector2 Deck = new(120, -230);
    static readonly Vector2 ShipTravel = new(-1000, 0);

    /// <summary>Height of the deck above the middle of the ship.</summary>
    const float DeckHeight = 60;

    /// <summary>Height of a box's middle above the deck on which it stands.</summary>
    const float BoxHeight = 60;

    readonly Node ship, box;
    readonly EyePair planes, outline;

    /// <summary>The demo isn't repeated during a round, because it would cover the aircraft.</summary>
    public override bool AppearsWhenIdle => false;

    public DropDemo(Node scene)
    {
        planes = EyePair.ToPart(Pictures.Plane, 280, scene.AddChild("Planes").At(Plane.X, Plane.Y));
        var position = ShipAt(Drop);
        EyePair.Of(Pictures.Ship, ShipHeight, ship = scene.AddChild("Ship"));
        outline = EyePair.Of(Pictures.Outline, ShipHeight, scene.AddChild("Place of a ship").At(position.X, position.Y));
        box = scene.AddChild("Box");
        EyePair.Of(Art.Emoji("package"), 160, box);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        planes.Offset = 120 * MathF.Sin(LoopProgress * MathF.Tau);
        ship.LocalPosition2D = ShipAt(LoopProgress);
        outline.Red.Art = outline.Blue.Art = LoopProgress is > FillStart and < FillEnd ? Pictures.FilledOutline : Pictures.Outline;
        var fallen = (LoopProgress - Drop) / (Landing - Drop);
        box.IsActive = fallen > 0;
        box.LocalPosition2D = fallen > 1 ? DeckNow + new Vector2(0, BoxHeight) : Fall(fallen);
    }

    /// <summary>Draws the path of the falling box as dots, and a hand that taps in a free corner.</summary>
    protected override void Draw(Painter painter)
    {
        var zoom = Area.Size.Y / Screen.Height;
        if (LoopProgress is > Drop and < Landing)
            for (var dot = 0.35f; dot < 1; dot += 0.1f)
                painter.Circle(Fall(dot) * zoom, 9, Theme.White.WithAlpha(0.7f));
        if (LoopProgress > Landing) DrawTick(painter, (DeckNow + new Vector2(260, 240)) * zoom);
        DrawHand(painter, new(Area.Max.X - 75, Area.Min.Y + 135));
    }

    Vector2 DeckNow => ShipAt(LoopProgress) + new Vector2(0, DeckHeight);

    static Vector2 ShipAt(float moment) => Deck - new Vector2(0, DeckHeight) + ShipTravel * (moment - Landing);

    /// <param name="fraction">Progress of the fall, from 0 to 1.</param>
    static Vector2 Fall(float fraction) => new(float.Lerp(Plane.X, Deck.X, fraction), float.Lerp(Plane.Y, Deck.Y + BoxHeight, fraction * fraction));
}
