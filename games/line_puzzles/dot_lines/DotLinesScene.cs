namespace Whale.LinePuzzles.DotLines;

/// <summary>A puzzle among the stars, in which the child connects pairs of coloured dots with lines.</summary>
public sealed class DotLinesScene : GameScene
{
    /// <summary>Width of a dot, in cells.</summary>
    const float DotSize = 0.98f;

    static readonly Template Dot = new("Dot", node =>
    {
        var sprite = node.AddPicture(Props.Dot, DotSize);
        sprite.Order = 2;
        var face = node.AddChild("Face").Add(new Face { Size = new(DotSize), Order = 3 });
        node.Add(new LiDot { sprite = sprite, face = face });
    });

    protected override Scenery Scenery => Scenery.Space;
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        var planet = WorldPicture(Art.Emoji("ringed-planet"), 2.6f).At(-6.6f, 0.6f);
        planet.MoveBy(new(0, 0.3f), 3).Ease(Ease.InOut).PingPong().Repeat();
        var rocket = WorldPicture(Art.Emoji("rocket"), 1.9f).At(6.6f, -0.2f);
        rocket.MoveBy(new(0.4f, 0.4f), 2).Ease(Ease.InOut).PingPong().Repeat();
        Add<Camera>().HalfHeight = 4.75f;

        var game = Root.AddChild("Game").Add<LiGameManager>();
        game.board = Root.AddChild("Board").Add(new Board<LiDot>(columns: 9, rows: 9, cellSize: 1) { Color = Theme.Night, Order = -1 });
        game.dotPrefab = Dot;
        // StartNewGame begins with the first level, and Play repeats the current one.
        Pages(
            Panel("连线",
                Drawing(new LineDemo(), 760, 400),
                Text("把颜色一样的小圆点连起来，线不能交叉！"),
                Button(Icons.Play, "开始", click: game.StartNewGame)),
            game.gamePanel = Layer(
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                game.clock = RoundClock().At(740, 300),
                RestartButton(game.Play).At(Anchor.BottomRight),
                game.levelCompleteImage = Layer(
                    Picture(Art.Emoji("glowing-star"), 360).At(0, 60),
                    game.completeText = Banner("").At(0, -190))),
            game.gameOverPanel = TimeUpPopup("时间到了",
                Text("没关系，再连一次吧！"),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
