using Whale.Vision.RedBlue;
using Whale.Vision.TrueSize;

namespace Whale.Vision.SupplyDrop;

/// <summary>A red and a blue aircraft move apart and back together, while the child drops boxes onto the ships below.</summary>
public sealed class SupplyDropScene : RedBlueScene
{
    const float ShipWidth = 2.8f;
    const float ShipHeight = ShipWidth * 160 / 600;
    const float DeckHeight = ShipHeight / 2 - 0.15f;
    const float BoxSize = 0.9f;

    const float PlaneHeight = 3;
    const float SeaLevel = -3;
    const float GravityScale = 2;

    /// <summary>Screen points per world unit.</summary>
    const float Unit = Screen.Height / 10;

    static readonly Template Box = new("Supply box", node =>
    {
        EyePair.Of(Art.Emoji("package"), BoxSize, node);
        node.Add(new Body2D { GravityScale = GravityScale, CanRotate = false });
        // The collider covers only the middle of the box, so that a box can't land with just its edge on a ship. It is a
        // trigger, so that boxes don't push each other.
        node.Add(new BoxCollider2D { IsTrigger = true, Size = new Vector2(0.3f, 0.8f) * BoxSize });
    });

    static readonly Template Ship = new("Ship", node =>
    {
        EyePair.Of(Pictures.Ship, ShipHeight, node);
        node.AddChild(jhfkRunway.Zone).At(0, DeckHeight - 0.05f).Add(new BoxCollider2D { IsTrigger = true, Size = new(ShipWidth * 0.95f, 0.2f) });
        node.AddChild(jhfkRunway.Body).At(0, -0.15f).Add(new BoxCollider2D { Size = new(ShipWidth * 0.9f, ShipHeight - 0.4f) });
        node.Add(new jhfkRunway());
    });

    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        Root.AddChild("Water").At(0, SeaLevel - 0.4f).Add(new Water { Order = 1 });
        var game = Add<jhfkGameManager>();
        // On narrow screens, the aircraft is further left, so that ships are visible for long enough before the drop.
        var aside = (Screen.Size.X - Screen.MaxWidth) / 2 / Unit;
        var sky = Root.AddChild("Sky").At(aside, PlaneHeight);
        game.planeController = sky.Add(new jhfkPlaneController
        {
            game = game,
            planes = EyePair.ToPart(Pictures.Plane, 2, sky),
            supplyBoxTemplate = Box,
            spawnPoint = sky,
        });
        game.runwaySpawner = Add<jhfkRunwaySpawner>();
        (game.runwaySpawner.runwayTemplate, game.runwaySpawner.spawnPosition) = (Ship, new(13 + aside, SeaLevel, 0));
        var gravity = World.Physics2D.Gravity * GravityScale;
        var fall = MathF.Sqrt(2 * (PlaneHeight - SeaLevel - DeckHeight) / -gravity.Y);
        game.guide = sky.AddChild("Guide");
        game.guide.Add(new Trajectory { Velocity = jhfkPlaneController.throwVelocity, Gravity = gravity, Seconds = fall });
        var (meeting, sea) = ((jhfkPlaneController.throwVelocity.X + jhfkRunway.moveSpeed) * fall, SeaLevel - PlaneHeight);
        const float early = jhfkRunway.moveSpeed * jhfkGameManager.Early;
        game.shipMarker = sky.AddChild("Place of a ship").At(meeting, sea);
        var outline = game.shipMarker.AddChild("Outline").At(early, 0);
        game.outline = outline.Add(new Outline { Halves = EyePair.Of(Pictures.Outline, ShipHeight, outline) });
        game.tapMarker = game.shipMarker.AddChild("Tap here").At(early, -1);

        var example = Layer();
        Pages(
            Panel("空投包裹",
                Preview.Of(example, new DropDemo(example), EyePair.Reminder, height: 320),
                Text("点一下，让包裹落到船上。"),
                Button(Icons.Play, "开始", Theme.Teal, () => CardPage.OpenIfNeeded(World.Ruler, game.Play)),
                CardPage.CalibrationLink()),
            game.gamePanel = Layer(game.scoreText = Counter(Art.Emoji("package"), "").At(Anchor.TopRight)),
            game.failPanel = Popup("包裹送完了",
                Picture(Art.Emoji("package"), 220),
                game.resultText = Text(""),
                Button(Icons.Again, "再玩一次", Theme.Teal, game.Play)));
    }
}
