namespace Whale.TapGames.Snake;

/// <summary>A snake on a chequered meadow. When it leaves the board on one side, it comes back on the other.</summary>
public sealed class SnakeScene : GameScene
{
    // Number of cells from the middle of the board to its edges.
    const int HalfWidth = 7;
    const int HalfHeight = 4;

    /// <summary>Centre of the board, which lies below the counters and next to the joystick.</summary>
    static readonly Vector2 Center = new(-1.6f, -0.88f);

    static readonly Template Head = PictureTemplate("Head", Props.Head, width: 1.5f, order: 3);
    static readonly Template Body = PictureTemplate("Body", Props.Body, width: 1.25f, order: 2);
    static readonly Template Stone = PictureTemplate("Stone", Art.Emoji("rock"), width: 1.2f, order: 1);

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 250 };
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5.8f;
        // A cell is one unit wide, and the border adds a quarter on each side.
        WorldPicture(Props.Board(HalfWidth * 2 + 1, HalfHeight * 2 + 1), HalfWidth * 2 + 1.5f).At(Center.X, Center.Y);

        var field = Root.AddChild("Board").At(Center.X, Center.Y);
        var obstacles = field.AddChild("Obstacles").Add(new SnObstacleManager { obstacle = Stone });
        var snake = field.AddChild("Snake").Add(new SnSnake
        {
            head = Head,
            body = Body,
            obstacles = obstacles,
            screenBoundaryX = HalfWidth,
            screenBoundaryY = HalfHeight,
        });
        obstacles.snake = snake;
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

    /// <param name="order">Drawing order. Pictures with a higher order cover the others.</param>
    static Template PictureTemplate(string name, Art look, float width, int order) =>
        new(name, node => node.AddPicture(look, width).Order = order);
}
