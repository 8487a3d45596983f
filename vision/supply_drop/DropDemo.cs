using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Shows when to tap: early enough for the box to hit the ship.</summary>
sealed class DropDemo : Demo
{
    // Moments of the demo, as fractions of its duration.
    const float DropMoment = 0.5f;
    const float LandingMoment = 0.75f;

    // Between these moments, the ship fills the outline.
    const float FillStart = 0.43f;
    const float FillEnd = 0.57f;

    const float ShipHeight = 180;

    /// <summary>
    /// The first dot marks the position of the box after this fraction of its fall. An earlier dot would cover the aircraft.
    /// </summary>
    const float FirstDot = 0.35f;

    const float DotDistance = 0.1f;

    static readonly Vector2 PlanePosition = new(-420, 250);

    /// <summary>Position of the deck when the box lands on it.</summary>
    static readonly Vector2 LandingPosition = new(120, -230);

    /// <summary>Distance that the ship moves during the whole demo.</summary>
    static readonly Vector2 ShipMovement = new(-1000, 0);

    /// <summary>Offset from the middle of the ship to its deck.</summary>
    static readonly Vector2 DeckOffset = new(0, 60);

    /// <summary>Offset from the deck to the middle of a box that stands on it.</summary>
    static readonly Vector2 BoxOffset = new(0, 60);

    readonly Node ship;
    readonly Node box;
    readonly RedBluePair planes;
    readonly RedBluePair outline;

    public DropDemo(Node scene)
    {
        var planesNode = scene.AddChild("Planes").At(PlanePosition.X, PlanePosition.Y);
        planes = RedBluePair.WithMarkers(Pictures.Plane, height: 280, planesNode);

        ship = scene.AddChild("Ship");
        RedBluePair.Add(Pictures.Ship, ShipHeight, ship);

        // The outline shows where the ship has to be at the moment of the tap.
        var outlinePosition = ShipPositionAt(DropMoment);
        var outlineNode = scene.AddChild("Place of a ship").At(outlinePosition.X, outlinePosition.Y);
        outline = RedBluePair.Add(Pictures.Outline, ShipHeight, outlineNode);

        box = scene.AddChild("Box");
        RedBluePair.Add(Art.Emoji("package"), height: 160, box);
    }

    /// <summary>The demo isn't repeated during a round, because it would cover the aircraft.</summary>
    public override bool ReappearsDuringRound => false;

    Vector2 DeckPosition => ShipPositionAt(LoopProgress) + DeckOffset;

    static Vector2 ShipPositionAt(float moment) => LandingPosition - DeckOffset + ShipMovement * (moment - LandingMoment);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // As in the game, the red and the blue aircraft move apart and back together. They meet at the start, and again when the box is
        // dropped.
        planes.Offset = 120 * MathF.Sin(LoopProgress * MathF.Tau);
        ship.LocalPosition2D = ShipPositionAt(LoopProgress);

        var isFilled = LoopProgress is > FillStart and < FillEnd;
        var outlinePicture = isFilled ? Pictures.FilledOutline : Pictures.Outline;
        outline.Red.Art = outlinePicture;
        outline.Blue.Art = outlinePicture;

        var fallProgress = (LoopProgress - DropMoment) / (LandingMoment - DropMoment);
        var hasLanded = fallProgress > 1;
        box.IsActive = fallProgress > 0;
        box.LocalPosition2D = hasLanded ? DeckPosition + BoxOffset : BoxPositionAt(fallProgress);
    }

    /// <summary>Returns the position of the box during its fall, which gets faster.</summary>
    /// <param name="progress">Progress of the fall, from 0 to 1.</param>
    static Vector2 BoxPositionAt(float progress)
    {
        var x = float.Lerp(PlanePosition.X, LandingPosition.X, progress);
        var y = float.Lerp(PlanePosition.Y, LandingPosition.Y + BoxOffset.Y, progress * progress);
        return new(x, y);
    }

    /// <summary>Draws the path of the falling box as dots, and a hand that taps in a free corner.</summary>
    protected override void Draw(Painter painter)
    {
        // The scene with the other pictures is scaled down to the size of the demo. What is drawn here isn't, so its positions are scaled.
        var zoom = Area.Size.Y / Screen.Height;
        if (LoopProgress is > DropMoment and < LandingMoment)
        {
            for (var progress = FirstDot; progress < 1; progress += DotDistance)
                painter.Circle(BoxPositionAt(progress) * zoom, 9, Theme.White.WithAlpha(0.7f));
        }
        if (LoopProgress > LandingMoment) DrawTick(painter, (DeckPosition + new Vector2(260, 240)) * zoom);
        DrawHand(painter, new(Area.Max.X - 75, Area.Min.Y + 135));
    }
}
