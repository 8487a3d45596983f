using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>A ring in a red and a blue copy follows the finger and catches fish.</summary>
public sealed class RingAndFishScene : RedBlueScene
{
    const float RingSize = 250;

    /// <summary>Height of the area where fish swim, between the clock and the lower edge of the screen.</summary>
    const float SeaHeight = 640;

    /// <summary>Distance from the sides of the screen at which a fish turns back.</summary>
    const float ShoreWidth = 100;

    static readonly Art RingPicture = Art.Emoji("ring-buoy");

    static readonly Art[] FishPictures =
    [
        Art.Emoji("tropical-fish"),
        Art.Emoji("blowfish"),
        Art.Emoji("fish"),
        Art.Emoji("octopus"),
        Art.Emoji("turtle"),
        Art.Emoji("squid"),
        Art.Emoji("lobster"),
    ];

    /// <summary>Icon of the game: a caught fish.</summary>
    static readonly Art GameIcon = Art.Painted(100, 100, canvas =>
    {
        RingPicture.Paint(canvas, 0, 0, 100);
        FishPictures[0].Paint(canvas, 22, 22, 56);
    });

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        Root.AddChild("Sea").Add(new Bubbles());
        var game = Add<jhtyGameManager>();
        var ring = Layer().Named("Ring");
        var copies = RedBluePair.WithMarkers(RingPicture, RingSize, ring);
        // The copies of the ring move apart and back together, and the eyes have to follow them to see a single ring. The speed is that of
        // the eye tests before the game.
        game.ring = ring.Add(new jhtyCircleController { copies = copies, separateSpeed = RangeTest.DefaultSpeed, autoMoveSpeed = 1 });
        var shoreX = Screen.Size.X / 2 - ShoreWidth;
        game.fishSpawner = Layer().Add(new jhtyFishSpawner
        {
            fishTemplates = [.. FishPictures.Select(FishTemplate)],
            spawnAreaWidth = shoreX * 2,
            spawnAreaHeight = SeaHeight,
            leftBoundary = -shoreX,
            rightBoundary = shoreX,
        });

        game.selectionPanel = RangeTest.Page(
            title: "套小鱼",
            sentenceStart: "当前检测", // "Now we measure". The RangeTest adds which range is measured.
            doublePictureName: "两个圈",
            art: RingPicture,
            height: RingSize,
            gameIcon: GameIcon,
            createGameDemo: pair => new CatchDemo(pair, FishPictures[0]),
            startGame: game.StartGame);
        Pages(
            game.selectionPanel,
            game.gamePanel = Layer(
                game.fishSpawner,
                ring,
                game.clock = RoundClock().At(Anchor.Top),
                game.scoreText = Counter(FishPictures[0], "0").At(Anchor.TopRight),
                game.retestButton = RetestButton().WithConfirmation().At(Anchor.BottomRight)),
            game.gameOverPanel = TimeUpPopup("时间到！",
                game.finalScoreText = Title(""),
                Row(
                    Button(Icons.Again, "再玩一次", Theme.Teal, game.RestartGame),
                    RetestButton())));

        Button RetestButton() => Button("重新检测", Theme.Blue, () => game.selectionPanel.Open());
    }

    static Template FishTemplate(Art picture) => new("Fish", node => RedBluePair.Add(picture, height: 130, node));
}
