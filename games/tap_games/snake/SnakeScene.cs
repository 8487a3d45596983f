namespace Whale.TapGames.Snake;

/// <summary>A snake on a chequered meadow. When it leaves the board on one side, it comes back on the other.</summary>
public sealed class SnakeScene : GameScene
{
    /// <summary>Number of cells from the middle of the board to its edge.</summary>
    const int HalfWidth = 7, HalfHeight = 4;

    /// <summary>Centre of the board, which lies below the counters and next to the joystick.</summary>
    static readonly Vector2 Center = new(-1.6f, -0.88f);

    static readonly Template Head = Part("Head", Props.Head, 1.5f, 3);
    static readonly Template Body = Part("Body", Props.Body, 1.25f, 2);

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 250 };
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.8f;
        WorldPicture(Props.Board(HalfWidth * 2 + 1, HalfHeight * 2 + 1), HalfWidth * 2 + 1.5f).At(Center.X, Center.Y);
        var field = Root.AddChild("Board").At(Center.X, Center.Y);
        var obstacles = field.AddChild("Obstacles").Add(new SnObstacleManager { obstacle = Part("Stone", Art.Emoji("rock"), 1.2f, 1) });
        var snake = field.AddChild("Snake").Add(new SnSnake { head = Head, body = Body, obstacles = obstacles, screenBoundaryX = HalfWidth, screenBoundaryY = HalfHeight });
        var food = field.AddChild("Food");
        food.AddPicture(Props.Apples[0], 1.5f).Order = 1;

        var game = field.Add(new SnGameManager { snakeController = snake, obstacleManager = obstacles });
        game.foodController = food.Add(new SnFood { snake = snake, obstacles = obstacles });
        Pages(
            Panel("贪吃蛇",
                Drawing(new SnakeDemo(), 900, 400),
                Text("点哪儿，小蛇就去哪儿。带它去吃果子！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Props.Apples[0], "").At(Anchor.TopLeft),
                game.levelDisplayText = Counter(Art.Emoji("star"), "").At(Anchor.TopRight),
                game.levelText = Banner(""),
                snake.joystick = Joystick().At(Anchor.BottomRight)),
            game.gameOverPanel = Popup("小蛇要歇一歇！",
                game.finalText = Title(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }

    static Template Part(string name, Art look, float width, int order) => new(name, node => node.AddPicture(look, width).Order = order);
}
