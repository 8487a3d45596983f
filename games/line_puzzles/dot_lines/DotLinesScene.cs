namespace Whale.LinePuzzles.DotLines;

/// <summary>A board among the stars, with pairs of coloured dots to be joined.</summary>
public sealed class DotLinesScene : GameScene
{
    const float BoardSize = 9.3f;

    /// <summary>So that a finger beside the board still reaches the dots at its edge.</summary>
    const float Reach = 2;

    static readonly Template Cell = new("Cell", node => node.Add(new LiGridNode { sprite = node.Sprite(Props.Cell, 1) }));

    /// <summary>With a light rim, since dark colours are lost on the board.</summary>
    static readonly Template Stroke = new("Line", node =>
    {
        var rim = node.Add(new Line { Width = 0.42f, Colors = [Color.White], Order = 1 });
        node.Add(new LiLine { stroke = node.Add(new Line { Points = rim.Points, Width = 0.32f, Order = 1 }) });
    });

    static readonly Template Dot = new("Dot", node =>
    {
        var sprite = node.Sprite(Props.Dot, 0.84f);
        sprite.Order = 2;
        node.AddChild("Face").Sprite(Props.Face, 0.84f).Order = 3;
        node.Add(new LiDot { sprite = sprite });
    });

    protected override Scenery Scenery => Scenery.Space;
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        Sprite(Art.Icon("ringed-planet"), 2.6f).At(-7.6f, 0.6f).MoveBy(new(0, 0.3f), 3).Ease(Ease.InOut).Swing().Repeat();
        Sprite(Art.Icon("rocket"), 1.9f).At(7.6f, 0.5f).MoveBy(new(0.4f, 0.4f), 2).Ease(Ease.InOut).Swing().Repeat();
        var board = Root.AddChild("Board");
        board.Add(new BoxCollider { Size = new(BoardSize + Reach), IsTrigger = true });
        var cells = board.AddChild("Cells");
        cells.Add(new Plate { Size = new(BoardSize), Radius = 0.4f, Color = Theme.Night.WithAlpha(0.75f), Order = -1 });
        board.Add(new LiGameManager
        {
            uiManager = Screens(),
            gridManager = cells.Add(new LiGridManager { nodePrefab = Cell }),
            dotPrefab = Dot,
            linePrefab = Stroke,
        });
    }

    LiUIManager Screens()
    {
        var (start, again, restart) = (Button(Signs.Play, "开始"), Button(Signs.Again, "再试一次"), RestartButton());
        var (level, clock) = (Tag("", Theme.Purple), Clock());
        var complete = Layer(Picture(Art.Icon("glowing-star"), 360).At(0, 60), Banner("连好了！").At(0, -190));
        var screens = Root.AddChild("Screens").Add(new LiUIManager
        {
            startPanel = Panel("连线", Drawing(new LineExample(), 760, 400), Text("把颜色一样的小圆点连起来，线不能交叉！"), start),
            gamePanel = Layer(level.At(Place.TopLeft), clock.At(Place.TopRight), restart.At(Place.BottomRight), complete),
            levelCompleteImage = complete,
            gameOverPanel = Popup("时间到了", Text("没关系，再连一次吧！"), again),
            levelText = level,
            clock = clock,
            startGameButton = start,
            restartGameButton = again,
            restartLevelButton = restart,
        });
        Pages(screens.startPanel, screens.gamePanel, screens.gameOverPanel);
        return screens;
    }
}
