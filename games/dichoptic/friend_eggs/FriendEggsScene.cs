namespace Whale.Dichoptic.FriendEggs;

/// <summary>An animal stands among four eggs, and the child taps the egg that looks like the animal.</summary>
public sealed class FriendEggsScene : GameScene
{
    /// <summary>Vertical position of the animal and of the clearing on which it stands.</summary>
    const float AnimalY = -0.7f;

    static readonly Vector2[] EggPositions = [new(-6, 1.5f), new(6, 1.5f), new(-6, -2.9f), new(6, -2.9f)];

    static readonly Art Clearing = Art.Svg(100, 74, """<ellipse cx="50" cy="37" rx="49" ry="36" fill="#FFF3CF"/>""");

    protected override Scenery Scenery => Scenery.Plain(Color.Hex("#9ADB78"));
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        BackgroundStripes.LetChildChoose();

        WorldPicture(Clearing, 7.2f).At(0, AnimalY);
        var game = Add<ZpGameManager>();
        game.animalDisplay = AddAnimal();
        ZpEgg[] eggs = [.. EggPositions.Select(position => AddEgg(position, game))];
        game.eggPositions = eggs;
        Pages(
            Panel("找朋友",
                Drawing(new EggDemo(), 900, 420),
                Text("哪个蛋是它的？点一下！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Row(game.levelText = Badge("", Theme.Purple), game.clock = RoundClock()).At(Anchor.Top),
                game.errorMessagePanel = Badge("答错了！请重新选择", Theme.Red).At(Anchor.Bottom).Node),
            game.gameOverPanel = Popup("时间到！",
                Picture(Art.Emoji("hatching-chick"), 200),
                game.finalScoreText = Text(""),
                Row(
                    Button(Icons.Left, "返回", Theme.Grey, game.LeaveRound),
                    Button(Icons.Again, "再玩一次", click: game.Play))));
    }

    ZpAnimal AddAnimal()
    {
        var animal = Root.AddChild("Animal").At(0, AnimalY);
        var picture = animal.AddChild("Look").AddPicture(Friends.All[0].Animal, 4.2f);
        return animal.Add(new ZpAnimal { picture = picture, eggPositions = EggPositions });
    }

    ZpEgg AddEgg(Vector2 position, ZpGameManager game)
    {
        var egg = Root.AddChild("Egg").At(position.X, position.Y);
        egg.Add(new CircleCollider { Radius = 2, Offset = new(0, -0.35f), IsTrigger = true }); // includes the nest
        egg.AddChild("Nest").At(0, -1.25f).AddPicture(Friends.Nest, 3.5f).Order = 2;
        var picture = egg.AddChild("Look").AddPicture(Friends.PinkEgg, ZpEgg.Width);
        return egg.Add(new ZpEgg { game = game, picture = picture });
    }
}
