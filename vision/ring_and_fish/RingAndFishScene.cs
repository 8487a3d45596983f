using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>A ring with a red and a blue half follows the finger and catches fish.</summary>
public sealed class RingAndFishScene : RedBlueScene
{
    const float RingSize = 250;

    /// <summary>Between the time at the top and the edge of the screen.</summary>
    const float SeaHeight = 640;

    static readonly Art Ring = Art.Icon("ring-buoy");
    static readonly Art[] Kinds = [Art.Icon("tropical-fish"), Art.Icon("fish"), Art.Icon("blowfish")];

    static readonly Template Fish = new("Fish", node =>
    {
        Pair.Of(node.World.Random.Pick(Kinds), 130, node);
        node.Add(new CircleCollider { IsTrigger = true, Radius = 45 });
        node.Add(new jhtyFish());
    });

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        Root.AddChild("Sea").Add(new Bubbles());
        var (measured, playing) = (AddRing(), AddRing());
        playing.Node.Add(new Body2D { Moves = Moves.ByHand });
        playing.Node.Add(new CircleCollider { IsTrigger = true, Radius = playing.circleRadius });

        var sea = Layer().Add(new jhtyFishSpawner { fishTemplate = Fish, spawnAreaHeight = SeaHeight });
        var screens = Add<jhtyUIManager>();
        screens.selectionPanel = Layer(
            measured,
            screens.restingPage = RangeGuide.Card(Ring, screens.selectionModeText = Title("")),
            Row(screens.separateButton = RangeGuide.StartButton(), screens.confirmButton = RangeGuide.ConfirmButton()).At(Place.Bottom));
        screens.separatedPage = screens.confirmButton.Node;
        screens.gamePanel = Layer(
            sea,
            playing,
            screens.timerText = Counter(Art.Icon("hourglass-not-done"), "05:00").At(Place.Top),
            screens.scoreText = Counter(Kinds[0], "0").At(Place.TopRight),
            ExampleInCorner());
        screens.gameOverPanel = Popup("时间到！",
            screens.finalScoreText = Title(""),
            Row(screens.playAgainButton = Button(Signs.Again, "再玩一次", Theme.Teal), screens.retestButton = Button("重新检测", Theme.Blue)));
        Pages(screens.selectionPanel, screens.gamePanel, screens.gameOverPanel);

        Root.AddChild("Game").Add(new jhtyGameManager
        {
            selectionCircleController = measured,
            gameCircleController = playing,
            fishSpawner = sea,
            uiManager = screens,
            catchFishSound = Sounds.Splash,
        });
    }

    static jhtyCircleController AddRing()
    {
        var node = Layer().Named("Ring");
        var (red, blue) = Pair.ToPart(Ring, RingSize, node);
        return node.Add(new jhtyCircleController { redCircle = red, blueCircle = blue, separateSpeed = RangeGuide.Speed, autoMoveSpeed = 1 });
    }

    static Node ExampleInCorner()
    {
        var (width, height) = (420f, 190f);
        var sea = Layer();
        var example = Drawing(new CatchExample(sea, Ring, Kinds[0]), width, height);
        var stage = Drawing(new Plate { Color = Theme.Night, Radius = 40 }, width, height).At(Place.BottomLeft).Node;
        stage.Put(sea);
        stage.Put(example);
        return stage;
    }
}
