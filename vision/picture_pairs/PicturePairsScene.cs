using Whale.Vision.RedBlue;
using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>A red and a blue picture move apart and become one again, and the child's eyes follow them.</summary>
public sealed class PicturePairsScene : RedBlueScene
{
    const float PictureHeight = 540;

    /// <summary>Vertical position of the two buttons at the bottom that appear only in manual mode.</summary>
    const float ButtonY = -377;

    /// <summary>Limits of the speed slider. At a speed of 1, the pictures move fully apart in one second.</summary>
    const float SlowestSpeed = 0.5f, FastestSpeed = 3;

    static readonly Art[] Pictures = [.. new[] { "butterfly", "peacock", "carousel-horse", "ferris-wheel", "japanese-castle" }.Select(Art.Emoji)];
    static readonly Art Apart = Between(Icons.Left, Icons.Right, 47, 123);
    internal static readonly Art Together = Between(Icons.Right, Icons.Left, 85);

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        var pictures = Layer().At(0, 90);
        var images = pictures.Add(new skImageController
        {
            halves = EyePair.ToPart(Pictures[0], PictureHeight, pictures),
            redSprites = Pictures,
            blueSprites = Pictures,
            autoMoveSpeed = SlowestSpeed,
        });

        var speed = Slider(420);
        (speed.Min, speed.Max) = (SlowestSpeed, FastestSpeed);
        speed.Changed.Add(images.SetAutoSpeed);

        var screens = Add<skUIManager>();
        var gamePanel = Layer(
            pictures,
            Column(screens.previousImageButton = Button(Icons.Up, Theme.Night), screens.nextImageButton = Button(Icons.Down, Theme.Night)).At(Anchor.BottomRight),
            screens.mergeButton = HoldButton(Together, Theme.Night).WithKey(Key.Right).At(Anchor.Bottom),
            screens.autoModeControlPanel = Row(Picture(Art.Emoji("turtle"), 90), speed, Picture(Art.Emoji("rabbit"), 90)).At(Anchor.BottomLeft),
            screens.manualModeControlPanel = Layer(
                screens.separateButton = HoldButton(Apart, Theme.Night).WithKey(Key.Left).At(-400, ButtonY),
                screens.autoModeButton = Button(Icons.Play, Theme.Night).At(280, ButtonY)));

        var example = Layer();
        var startPanel = Panel("两张变一张",
            Preview.Of(example, new JoiningDemo(EyePair.ToPart(Pictures[0], 380, example.AddElement(Layer()).At(0, 115))), EyePair.Reminder, height: 330),
            Text("让两张图合成一张。"),
            screens.startGameButton = Button(Icons.Play, "开始", Theme.Teal),
            CardPage.CalibrationLink());
        Pages(screens.startPanel = startPanel, screens.gamePanel = gamePanel);

        Root.AddChild("Game").Add(new skGameManager { uiManager = screens, imageController = images });
    }

    /// <summary>Draws an icon with butterflies at these positions, between two arrows.</summary>
    static Art Between(Art left, Art right, params float[] positions) => Art.Draw(240, 100, canvas =>
    {
        left.Paint(canvas, positions[0] - 50, 22, 56);
        foreach (var x in positions) Pictures[0].Paint(canvas, x, 15, 70);
        right.Paint(canvas, positions[^1] + 64, 22, 56);
    });
}
