using Whale.Vision.Gratings;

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
        Backgrounds.ChoiceOfStripes();
        foreach (var (icon, x, y, size) in Plants) Sprite(Art.Icon(icon), size).At(x, y);
        Sprite(Clearing, 6.4f).At(0, -0.5f);
        var game = Add<ZpGameManager>();
        game.animalDisplay = Sprite(Friends.All[0].Animal, 3.6f).At(0, -0.5f).Node.Add<ZpAnimal>();
        game.eggPositions = [.. EggPlaces.Select(place => Egg(place, game))];
        Pages(
            Panel("找朋友",
                Drawing(new EggExample(), 900, 440),
                Text("哪个蛋是它的？点一下！"),
                Button(Signs.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                game.clock = Clock().At(Place.Top),
                game.errorMessagePanel = Tag("答错了！请重新选择", Theme.Red).At(Place.Bottom).Node),
            game.gameOverPanel = Popup("时间到！",
                Picture(Art.Icon("hatching-chick"), 200),
                game.finalScoreText = Text(""),
                Row(Button("返回", Theme.Grey, game.Leave), Button(Signs.Again, "再玩一次", click: game.Play))));
    }

    ZpEgg Egg(Vector2 place, ZpGameManager game)
    {
        var egg = Root.AddChild("Egg").At(place.X, place.Y).With(new CircleCollider { Radius = 1.7f, IsTrigger = true });
        egg.AddChild("Nest").At(0, -1.25f).Sprite(Friends.Nest, 3.5f).Order = 2;
        return egg.Add(new ZpEgg { game = game, look = egg.AddChild("Look").Sprite(Friends.PinkEgg, ZpEgg.Width) });
    }
}
