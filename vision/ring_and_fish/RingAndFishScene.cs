using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>A ring with a red and a blue half follows the finger and catches fish.</summary>
public sealed class RingAndFishScene : RedBlueScene
{
    const float RingSize = 250;

    /// <summary>Height of the area where fish swim, between the clock and the lower edge of the screen.</summary>
    const float SeaHeight = 640;

    /// <summary>Distance from the sides of the screen at which a fish turns back.</summary>
    const float Shore = 100;

    static readonly Art Ring = Art.Emoji("ring-buoy");
    static readonly Art[] Kinds = [.. new[] { "tropical-fish", "blowfish", "fish", "octopus", "turtle", "squid", "lobster" }.Select(Art.Emoji)];

    /// <summary>Icon of the game: a caught fish.</summary>
    static readonly Art Catch = Art.Draw(100, 100, canvas =>
    {
        Ring.Paint(canvas, 0, 0, 100);
        Kinds[0].Paint(canvas, 22, 22, 56);
    });

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        Root.AddChild("Sea").Add(new Bubbles());
        var game = Add<jhtyGameManager>();
        var ring = Layer().Named("Ring");
        game.ring = ring.Add(new jhtyCircleController { halves = EyePair.ToPart(Ring, RingSize, ring), separateSpeed = RangeTest.Speed });
        game.fishSpawner = Layer().Add(new jhtyFishSpawner
        {
            fishTemplates = [.. Kinds.Select(Fish)],
            spawnAreaWidth = Screen.Size.X - Shore * 2,
            spawnAreaHeight = SeaHeight,
        });

        game.selectionPanel = RangeTest.Page("套小鱼", "当前检测", Ring, RingSize, Catch, ring => new CatchDemo(ring, Kinds[0]), game.StartGame);
        Pages(
            game.selectionPanel,
            game.gamePanel = Layer(
                game.fishSpawner,
                ring,
                (game.clock = RoundTimer()).At(Anchor.Top),
                game.scoreText = Counter(Kinds[0], "0").At(Anchor.TopRight),
                game.retestButton = Button("重新检测", Theme.Blue, () => game.selectionPanel.Open()).WithConfirmation().At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("时间到！",
                game.finalScoreText = Title(""),
                Row(Button(Icons.Again, "再玩一次", Theme.Teal, game.RestartGame), Button("重新检测", Theme.Blue, () => game.selectionPanel.Open()))));
    }

    static Template Fish(Art kind) => new("Fish", node => EyePair.Of(kind, 130, node));
}
