namespace Whale.Dichoptic.FriendEggs;

/// <summary>An animal stands among four eggs, and the child taps the one that looks like it.</summary>
public sealed class FriendEggsScene : GameScene
{
    static readonly Vector2[] EggPlaces = [new(-5.4f, 2), new(5.4f, 2), new(-5.4f, -2.6f), new(5.4f, -2.6f)];

    static readonly (string Icon, float X, float Y, float Size)[] Plants =
    [
        ("deciduous-tree", -9.4f, 1.2f, 2.6f), ("evergreen-tree", 9.6f, 0.4f, 2.6f), ("tulip", -9.5f, -3.6f, 1.1f), ("tulip", -8.7f, -4.1f, 1),
        ("sunflower", 9.3f, -3.8f, 1.3f), ("mushroom", 8.5f, -4.2f, 0.8f), ("blossom", -2.3f, -4.3f, 0.8f), ("herb", 2.4f, -4.2f, 0.8f),
    ];

    static readonly Art Clearing = Art.Svg(100, 74, """<ellipse cx="50" cy="37" rx="49" ry="36" fill="#FFF3CF"/>""");

    protected override Scenery Scenery => Scenery.Even(Color.Hex("#9ADB78"));
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        foreach (var (icon, x, y, size) in Plants) Sprite(Art.Icon(icon), size).At(x, y);
        Sprite(Clearing, 6.4f).At(0, -0.5f);
        var screens = Add<ZpUIManager>();
        Root.AddChild("Game").Add(new ZpGameManager
        {
            uiManager = screens,
            audioManager = Add<ZpAudioManager>(),
            animalDisplay = Sprite(Friends.All[0].Animal, 3.6f).At(0, -0.5f).Node.Add<ZpAnimal>(),
            eggPositions = [.. EggPlaces.Select(Egg)],
        });

        Pages(
            screens.startPanel = Panel("找朋友",
                Drawing(new EggExample(), 900, 440),
                Text("哪个蛋是它的？点一下！"),
                screens.startButton = Button(Signs.Play, "开始")),
            screens.gamePanel = Layer(
                screens.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                screens.clock = Clock().At(Place.Top),
                screens.errorMessagePanel = Tag("答错了！请重新选择", Theme.Red).At(Place.Bottom).Node),
            screens.gameOverPanel = Popup("时间到！",
                Picture(Art.Icon("hatching-chick"), 200),
                screens.finalScoreText = Text(""),
                Row(screens.quitButton = Button("返回", Theme.Grey), screens.restartButton = Button(Signs.Again, "再玩一次"))));
    }

    ZpEgg Egg(Vector2 place)
    {
        var egg = Root.AddChild("Egg").At(place.X, place.Y).With(new CircleCollider { Radius = 1.7f, IsTrigger = true });
        egg.AddChild("Nest").At(0, -1.25f).Sprite(Friends.Nest, 3.5f).Order = 2;
        return egg.Add(new ZpEgg { look = egg.AddChild("Look").Sprite(Friends.PinkEgg, ZpEgg.Width) });
    }
}
