namespace Whale.Runners.ZigZagTunnel;

/// <summary>A ball rolls along a winding garden path. At each bend the child taps, and the ball turns.</summary>
public sealed class ZigZagTunnelScene : GameScene
{
    protected override SoundClip Music => Tunes.Teahouse;

    protected override void Build()
    {
        var player = Root.AddChild("Ball").Add<sdcyPlayer>();
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.FieldOfView = 32;
        camera.Background = Color.Hex("#D6F3FF");
        camera.Node.Add(new PathCamera { Player = player });
        Add<Sky>();

        var game = Add<sdcyGameManager>();
        game.belongings = Add<Belongings>();
        game.player = player;
        game.garden = Root.AddChild("Garden").Add(new Garden { Camera = camera, Corridor = new Corridor() });
        Add(new CollisionOutlines { Game = game });

        var scoreDisplay = new sdcyGameUI { game = game, gameCamera = camera };
        var ballPage = BallPage(game.belongings);
        Pages(
            Panel("弯弯的小路",
                Drawing(new TurnDemo(), 700, 360),
                Text("小路拐弯了，点一下，球就跟着拐弯！"),
                Row(BallButton(), Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(
                scoreDisplay.currentScoreText = Counter(Art.Emoji("star"), "0").At(Anchor.TopRight),
                scoreDisplay.highScoreMarker = Badge("", Theme.Amber).At(Anchor.Left).Node,
                scoreDisplay.averageScoreMarker = Badge("", Theme.Teal).At(Anchor.Left).Node)
                .With(scoreDisplay),
            game.overPanel = Popup("哎呀！",
                game.scoreText = NumberLabel("0"),
                Row(game.highScoreText = Text(""), game.averageScoreText = Text("")),
                Row(
                    game.coinsAmountText = Counter(Art.Emoji("droplet"), "0"),
                    BallButton(),
                    Button(Icons.Again, "再试一次", click: game.Play))),
            ballPage);

        Button BallButton() => Button(BallKind.All[0].Icon, Theme.Blue, () => ballPage.Open());
    }

    /// <summary>Creates the page on which the child picks a ball or buys one with water drops.</summary>
    static Node BallPage(Belongings belongings)
    {
        Node page = null!; // set before the child can press the button that closes it
        var selection = new sdcyPlayerSelectUI { belongings = belongings };
        selection.listItems = [.. BallKind.All.Select((kind, i) => ListItem(belongings, kind, i))];
        page = Panel("选一个球",
            Row([.. selection.listItems.Select(ItemColumn)]),
            Row(
                selection.coinsAmountText = Counter(Art.Emoji("droplet"), "0"),
                Button(Icons.Check, "好了", click: () => page.Close()))).With(selection);
        return page;
    }

    static sdcyPlayerSelectListItem ListItem(Belongings belongings, BallKind kind, int index)
    {
        var item = new sdcyPlayerSelectListItem
        {
            belongings = belongings,
            playerInfoIndex = index,
            selectButton = Button(Icons.Check, Theme.Green),
            unlockButton = Button(Art.Emoji("droplet"), $"{kind.UnlockAmount}", Theme.Amber),
        };
        // Make the button narrow enough for all of them to fit in one row.
        item.unlockButton.Sized(240, Theme.ControlHeight).Node.Get<Layout>()!.Padding = new(24);
        return item;
    }

    /// <summary>Creates a column with the picture of a ball and the buttons below it.</summary>
    static Node ItemColumn(sdcyPlayerSelectListItem item)
    {
        var icon = BallKind.All[item.playerInfoIndex].Icon;
        return Column(Picture(icon, 170), item.selectButton, item.unlockButton).With(item);
    }
}
