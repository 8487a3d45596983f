using Whale.Vision.RedBlue;
using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>A red and a blue picture move apart and become one again, and the child's eyes follow them.</summary>
public sealed class PicturePairsScene : RedBlueScene
{
    const float PictureHeight = 540;

    /// <summary>Vertical position of the buttons beside the merge button, which appear only in manual mode.</summary>
    const float ButtonY = -377;

    // Limits of the speed slider. At a speed of 1, the pictures move fully apart in one second.
    const float MinSpeed = 0.5f;
    const float MaxSpeed = 3;

    static readonly Art[] Pictures =
    [
        Art.Emoji("butterfly"),
        Art.Emoji("peacock"),
        Art.Emoji("carousel-horse"),
        Art.Emoji("ferris-wheel"),
        Art.Emoji("japanese-castle"),
    ];

    static readonly Art SeparateIcon = ButterfliesBetween(Icons.Left, Icons.Right, 47, 123);
    internal static readonly Art JoinIcon = ButterfliesBetween(Icons.Right, Icons.Left, 85);

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        var pictureLayer = Layer().At(0, 90);
        var imageController = pictureLayer.Add(new skImageController
        {
            pair = RedBluePair.WithMarkers(Pictures[0], PictureHeight, pictureLayer),
            // Both eyes see the same pictures. The pair colours one copy red and the other one blue.
            redSprites = Pictures,
            blueSprites = Pictures,
            autoMoveSpeed = MinSpeed,
        });

        var speedSlider = Slider(420);
        speedSlider.Min = MinSpeed;
        speedSlider.Max = MaxSpeed;
        speedSlider.Value = imageController.autoMoveSpeed;
        speedSlider.Changed.Add(imageController.SetAutoSpeed);

        var ui = Add<skUIManager>();
        ui.gamePanel = Layer(
            pictureLayer,
            Column(
                ui.previousImageButton = Button(Icons.Up, Theme.Night),
                ui.nextImageButton = Button(Icons.Down, Theme.Night)).At(Anchor.BottomRight),
            ui.mergeButton = ControlButton(JoinIcon, Theme.Night).WithKey(Key.Right).At(Anchor.Bottom),
            ui.autoModeControlPanel = Row(
                SpeedAnimal("turtle", speedSlider, MinSpeed),
                speedSlider,
                SpeedAnimal("rabbit", speedSlider, MaxSpeed)).At(Anchor.BottomLeft),
            ui.manualModeControlPanel = Layer(
                ui.separateButton = ControlButton(SeparateIcon, Theme.Night).WithKey(Key.Left).At(-400, ButtonY),
                ui.autoModeButton = Button(Icons.Play, Theme.Night).At(280, ButtonY)));

        // The demo moves the pictures, and draws a button and the hand in front of them. The pictures are above the button.
        var example = Layer();
        var examplePictures = example.AddElement(Layer()).At(0, 115);
        var demo = new JoiningDemo(RedBluePair.WithMarkers(Pictures[0], height: 380, examplePictures));
        ui.startPanel = Panel("两张变一张",
            Preview.Of(example, demo, RedBluePair.Reminder, height: 330),
            Text("让两张图合成一张。"),
            ui.startGameButton = Button(Icons.Play, "开始", Theme.Teal),
            CalibrationPage.CalibrationLink());
        Pages(ui.startPanel, ui.gamePanel);

        Root.AddChild("Game").Add(new skGameManager { uiManager = ui, imageController = imageController });
    }

    /// <summary>Creates a picture for one end of the slider. A tap on it moves the slider to this end.</summary>
    static Picture SpeedAnimal(string emoji, Slider slider, float speed)
    {
        var animal = Picture(Art.Emoji(emoji), 90);
        animal.Node.Add<Button>().OnClick(() => slider.Value = speed);
        return animal;
    }

    /// <summary>Draws an icon with butterflies between two arrows.</summary>
    /// <param name="butterfliesX">Left edge of each butterfly.</param>
    static Art ButterfliesBetween(Art leftArrow, Art rightArrow, params float[] butterfliesX) => Art.Painted(240, 100, canvas =>
    {
        leftArrow.Paint(canvas, butterfliesX[0] - 50, 22, 56);
        foreach (var x in butterfliesX) Pictures[0].Paint(canvas, x, 15, 70);
        rightArrow.Paint(canvas, butterfliesX[^1] + 64, 22, 56);
    });
}
