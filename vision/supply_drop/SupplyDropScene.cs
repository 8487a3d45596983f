using Whale.Vision.RedBlue;
using Whale.Vision.TrueSize;

namespace Whale.Vision.SupplyDrop;

/// <summary>A red and a blue aircraft move apart and back together, while the child drops boxes onto the ships below.</summary>
public sealed class SupplyDropScene : RedBlueScene
{
    /// <summary>Width of a ship. Most boxes land even if the child taps only a second after the outline has lit up.</summary>
    const float ShipWidth = 3.4f;

    /// <summary>Height of a ship. Its picture has a size of 600 x 160 points.</summary>
    const float ShipHeight = ShipWidth * 160 / 600;

    const float BoxSize = 0.9f;

    const float PlaneY = 3;

    /// <summary>Vertical position of the ships' centres.</summary>
    const float ShipY = -3;

    /// <summary>Vertical offset from the centre of a ship to its deck.</summary>
    const float DeckOffsetY = ShipHeight / 2 - 0.15f;

    /// <summary>Horizontal position at which ships appear, just beyond the right edge of the widest screen.</summary>
    const float ShipStartX = 13;

    /// <summary>Screen points per world unit. The screen is ten units high.</summary>
    const float PointsPerUnit = Screen.Height / 10;

    static readonly Template Box = new("Supply box", node =>
    {
        RedBluePair.Add(Art.Emoji("package"), BoxSize, node);
        node.Add(new Body2D { CanRotate = false });
        // The collider covers only the middle of the box, so that a box can't land with just its edge on a ship. It is a
        // trigger, so that boxes don't push each other.
        node.Add(new BoxCollider2D { IsTrigger = true, Size = new Vector2(0.3f, 0.8f) * BoxSize });
    });

    static readonly Template Ship = new("Ship", node =>
    {
        RedBluePair.Add(Pictures.Ship, ShipHeight, node);
        var landingZone = node.AddChild(jhfkRunway.ZoneName).At(0, DeckOffsetY - 0.05f);
        landingZone.Add(new BoxCollider2D { IsTrigger = true, Size = new(ShipWidth * 0.95f, 0.2f) });
        var hull = node.AddChild(jhfkRunway.BodyName).At(0, -0.15f);
        hull.Add(new BoxCollider2D { Size = new(ShipWidth * 0.9f, ShipHeight - 0.4f) });
    });

    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        Root.AddChild("Water").At(0, ShipY - 0.4f).Add(new Water { Order = 1 });
        var game = Add<jhfkGameManager>();

        // On narrow screens, the aircraft is further left, so that ships are visible for long enough before the drop. On the widest screen,
        // this offset is 0.
        var skyX = (Screen.Size.X - Screen.MaxWidth) / 2 / PointsPerUnit;
        var planeNode = Root.AddChild("Sky").At(skyX, PlaneY);
        game.planeController = planeNode.Add(new jhfkPlaneController
        {
            game = game,
            planes = RedBluePair.WithMarkers(Pictures.Plane, height: 2, planeNode),
            supplyBoxTemplate = Box,
            spawnPoint = planeNode,
            fallHeight = PlaneY - ShipY - DeckOffsetY,
        });

        game.runwaySpawner = Add<jhfkRunwaySpawner>();
        game.runwaySpawner.runwayTemplate = Ship;
        game.runwaySpawner.spawnPosition = new(ShipStartX + skyX, ShipY, 0);
        AddAimingHelp(game);

        var demoObjects = Layer(); // The demo adds its objects to this layer, and the preview shows them.
        Pages(
            Panel("空投包裹",
                Preview.Of(demoObjects, new DropDemo(demoObjects), RedBluePair.Reminder, height: 320),
                Text("点一下，让包裹落到船上。"),
                Button(Icons.Play, "开始", Theme.Teal, () => CalibrationPage.OpenIfNeeded(World.Ruler, game.Play)),
                CalibrationPage.CalibrationLink()),
            game.gamePanel = Layer(game.scoreText = Counter(Art.Emoji("package"), "").At(Anchor.TopRight)),
            game.failPanel = Popup("包裹送完了",
                Picture(Art.Emoji("package"), 220),
                game.resultText = Text(""),
                Button(Icons.Again, "再玩一次", Theme.Teal, game.Play)));
    }

    /// <summary>Shows the path of a falling box, and where a ship has to be when the child taps.</summary>
    static void AddAimingHelp(jhfkGameManager game)
    {
        var planeNode = game.planeController.Node;
        game.guide = planeNode.AddChild("Guide");
        game.guide.Add(new Trajectory { Plane = game.planeController });

        // When a round begins, the game moves this marker sideways.
        game.shipMarker = planeNode.AddChild("Place of a ship").At(0, ShipY - PlaneY);
        // The outline and the hand are a little further to the right, from where the ships come. So a ship reaches them early, and a tap
        // that comes a moment later still hits.
        const float earlyTapDistance = 1.1f;
        var outline = game.shipMarker.AddChild("Outline").At(earlyTapDistance, 0);
        game.outline = outline.Add(new Outline { Copies = RedBluePair.Add(Pictures.Outline, ShipHeight, outline) });
        game.tapMarker = game.shipMarker.AddChild("Tap here").At(earlyTapDistance, -1);
    }
}
