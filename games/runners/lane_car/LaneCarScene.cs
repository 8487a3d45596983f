namespace Whale.Runners.LaneCar;

/// <summary>The child's car drives on a road with six lanes, seen from above, and collects coins between the other cars.</summary>
public sealed class LaneCarScene : GameScene
{
    /// <summary>The road is moved to the right by this distance, so that the counters on the left don't cover it.</summary>
    const float RoadOffset = 0.4f;

    protected override Scenery Scenery { get; } = Scenery.Plain(GlRoadController.Grass);
    public override bool HasMultiTouch => false;
    protected override SoundClip Music => Tunes.Road;

    protected override void Build()
    {
        Add<Camera>().Node.At(-RoadOffset, 0);
        var game = Add<GlGameManager>();
        game.roadController = Root.AddChild("Road").Add(new GlRoadController { Size = new(GlRoadController.Width, 20), Order = -1 });
        var player = new GlPlayerController();
        game.playerController = player;
        game.obstacleSpawner = Root.AddChild("Traffic").Add(new GlObstacleSpawner { player = player });
        Pages(
            Panel("小汽车上路",
                Drawing(new SteeringDemo(), width: 900, height: 400),
                Text("躲开别的汽车，捡起金币！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Column(
                    game.coinText = Counter(Art.Emoji("coin"), "0"),
                    game.distanceText = Badge("", Theme.Purple)).At(Anchor.Left),
                player.leftButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                player.rightButton = ControlButton(Icons.Right).At(Anchor.BottomRight),
                game.achievementText = Banner("").At(0, -490)), // below the child's car, where it hides no car that comes in
            game.gameOverPanel = Popup("",
                game.endText = Title(""),
                game.resultText = Text(""),
                Button(Icons.Again, "再开一次", click: game.Play)));
        game.achievementText.FontSize = 56; // The longest achievement fits on one line, so that it covers little of the road.
        // The car needs its buttons as soon as it is in the scene, so it comes last.
        Root.AddChild("Car").At(GlRoadController.LaneX(2), -3).Add(player);
    }
}
