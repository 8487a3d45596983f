namespace Whale.Shooters.Archer;

/// <summary>The archer, a fox on a cloud, flies up and down and shoots at balloons. Raccoons in the balloons' baskets shoot back.</summary>
public sealed class ArcherScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Meadow with { FloatingObjectSize = 240 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.4f;
        WorldPicture(Art.Emoji("castle"), 3).At(0, -3.6f);
        WorldPicture(Art.Emoji("deciduous-tree"), 2.2f).At(-2.6f, -3.8f);
        WorldPicture(Art.Emoji("deciduous-tree"), 1.6f).At(2.7f, -4.2f);

        var game = Root.AddChild("Game").Add(new BwGameManager { player = Archer() });
        game.levels = game.Node.Add<BwLevelManager>();
        var player = game.player;
        Pages(
            Panel("小狐狸射气球",
                Drawing(new ArcherDemo(), 900, 400),
                Text("点一下气球，小狐狸就去射它。躲开浣熊的箭！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Row(
                    game.levelText = Badge("关卡: 1", Theme.Purple),
                    game.scoreText = Counter(Art.Emoji("star"), "分数: 0")).At(Anchor.Top),
                game.winText = Banner("").At(0, 120),
                Column(
                    player.moveUpButton = ControlButton(Icons.Up),
                    player.moveDownButton = ControlButton(Icons.Down)).At(Anchor.BottomLeft),
                player.shootButton = ControlButton(Art.Emoji("bow-and-arrow"), Theme.Amber).WithKey(Key.Space).At(Anchor.BottomRight)),
            game.losePanel = Popup("哎呀，被射中了！",
                game.finalText = Text(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    BwPlayer Archer()
    {
        var archer = Root.AddChild("Archer").At(-5.6f, 0);
        archer.AddChild("Cloud").At(0, -1.15f).AddPicture(Props.Cloud, 2.6f);
        var fox = archer.AddChild("Fox").At(0, 0.18f).AddFigure(Art.Emoji("fox"), Theme.Green, 2);
        fox.Hat = Props.Hat;
        fox.IsAiming = true;
        var bow = fox.Hand.AddChild("Bow").AddPicture(Props.Bow, 0.7f).Node;
        bow.LocalAngle = -90;
        archer.Add(new BoxCollider2D { Size = new(0.9f, 1.7f), Offset = new(0, 0.1f), IsTrigger = true });
        return archer.Add(new BwPlayer { figure = fox, bow = bow });
    }
}
