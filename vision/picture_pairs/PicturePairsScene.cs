using Whale.Vision.RedBlue;
using Whale.Vision.TrueSize;

namespace Whale.Vision.PicturePairs;

/// <summary>A red and a blue picture part and become one again, and the eyes go with them.</summary>
public sealed class PicturePairsScene : RedBlueScene
{
    public override float LeastWidth => Screen.Widest;
    const float PictureHeight = 540;

    /// <summary>The ends of the slider, in ways a second. The pictures begin slowly, so that the eyes can go with them.</summary>
    const float SlowestSpeed = 0.5f, FastestSpeed = 3;

    static readonly Art[] Pictures = [.. new[] { "butterfly", "peacock", "carousel-horse", "ferris-wheel", "japanese-castle" }.Select(Art.Icon)];
    static readonly Art Apart = Arrows(Signs.Left, Signs.Right);
    static readonly Art Together = Arrows(Signs.Right, Signs.Left);

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        var pictures = Layer().At(0, 90);
        var images = pictures.Add(new skImageController
        {
            halves = Pair.ToPart(Pictures[0], PictureHeight, pictures),
            redSprites = Pictures,
            blueSprites = Pictures,
            autoMoveSpeed = SlowestSpeed,
        });

        var speed = Slider(460);
        (speed.Min, speed.Max) = (SlowestSpeed, FastestSpeed);
        speed.Changed.Bind(images.SetAutoSpeed);

        var screens = Add<skUIManager>();
        var gamePanel = Layer(
            pictures,
            Column(screens.previousImageButton = Button(Signs.Up, Theme.Night), screens.nextImageButton = Button(Signs.Down, Theme.Night)).At(Place.BottomRight),
            Row(screens.autoModeButton = Button(Signs.Play, "自动", Theme.Night), screens.manualModeButton = Button(Example.Hand, "手动", Theme.Night)).At(Place.BottomLeft),
            screens.autoModeControlPanel = Row(Picture(Art.Icon("turtle"), 90), speed, Picture(Art.Icon("rabbit"), 90)).At(Place.Bottom),
            screens.manualModeControlPanel =
                Row(screens.separateButton = Button(Apart, Theme.Night).WithKey(Key.Left), screens.mergeButton = Button(Together, Theme.Night).WithKey(Key.Right)).At(Place.Bottom));

        var startPanel = Panel("两张变一张",
            Preview.Of(PartingPictures(), note: Pair.Reminder),
            Text("让两张图合成一张。"),
            screens.startGameButton = Button(Signs.Play, "开始", Theme.Teal),
            CardPage.WayThere());
        Pages(screens.startPanel = startPanel, screens.gamePanel = gamePanel);

        Root.AddChild("Game").Add(new skGameManager { uiManager = screens, imageController = images });
    }

    static Node PartingPictures()
    {
        var pictures = Layer();
        return pictures.With(new Parting { halves = Pair.ToPart(Pictures[0], PictureHeight, pictures) });
    }

    static Art Arrows(Art left, Art right) => Art.Draw(150, 100, canvas =>
    {
        left.Paint(canvas, -10, 0, 100);
        right.Paint(canvas, 60, 0, 100);
    });
}
