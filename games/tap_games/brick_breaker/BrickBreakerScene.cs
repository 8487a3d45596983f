namespace Whale.TapGames.BrickBreaker;

/// <summary>A court under the stars: bricks above, the paddle below, walls on three sides and nothing at the bottom.</summary>
public sealed class BrickBreakerScene : GameScene
{
    /// <summary>Half the height of the camera's view, in units.</summary>
    const float HalfHeight = 6;

    /// <summary>Half the width of the court, in units.</summary>
    const float HalfWidth = 6.2f;

    /// <summary>Vertical position of the court's upper edge.</summary>
    const float Top = HalfHeight - 0.5f;

    const float WallThickness = 2;
    const float PaddleWidth = 5;
    const float BallSize = 0.56f;

    /// <summary>Degrees by which the side walls are tilted, so that no ball flies back and forth on the same line for ever.</summary>
    const float SideTilt = 1.5f;

    /// <summary>Degrees by which the upper wall is tilted, for the same reason as the side walls.</summary>
    const float TopTilt = 1;

    protected override Scenery Scenery => Scenery.Space;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = HalfHeight;
        WorldPicture(Art.Emoji("ringed-planet"), 2.8f).At(8.7f, 2.2f).MoveBy(new(0, 0.3f), 3).Ease(Ease.InOut).PingPong().Repeat();
        AddCourt();

        var game = Add<dzkGameManager_script>();
        game.brickLayout = Add<dzkBrickLayout>();
        game.brickLayout.brickPrefabs = [Brick(score: 100), Brick(score: 200), Brick(score: 300)];
        game.bottom = Add<dzkGameOverDetector_script>().At(0, -HalfHeight - 1).With(new BoxCollider2D { Size = new(20, 2) });
        var paddle = AddPaddle();
        game.paddle = paddle;
        game.paddleStartPosition = new(0, 1.4f - HalfHeight, 0); // just above the lower edge of the screen
        game.ballStartPosition = game.paddleStartPosition + new Vector3(0, 0.55f, 0);
        game.maxBallX = HalfWidth - BallSize / 2;

        var scoreCounter = Counter(Art.Emoji("star"), "000000").At(Anchor.Right);
        game.PausePanel = Popup("暂停", Row(
            Button(Icons.Again, "重新开始", Theme.Blue, game.Play),
            Button(Icons.Play, "继续", click: game.Resume)));
        Pages(
            Panel("打砖块",
                Drawing(new PaddleDemo(), 900, 400),
                Text("接住小球，打掉所有的砖块！"),
                Row(
                    Button(Icons.Left, "退出", Theme.Blue, () => World.LeaveGame()),
                    Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(
                scoreCounter,
                paddle.leftButton = ControlButton(Icons.Left).At(Anchor.BottomLeft),
                paddle.rightButton = ControlButton(Icons.Right).At(Anchor.BottomRight)),
            game.PausePanel,
            game.gameOverPanel = Popup("小球掉下去了",
                game.resultText = Text(""),
                Button(Icons.Again, "再玩一次", click: game.Play)));

        game.ballPrefab = new Template("Ball", node =>
        {
            node.AddPicture(Props.Ball, BallSize).With(new CircleCollider { Bounce = 1, Friction = 0 });
            node.Add(new Trail { Width = 0.46f, Seconds = 0.25f });
            node.Add(new dzkBall_script
            {
                ballInitialVelocity = 5,
                speedIncrement = 0.04f,
                txtScore = scoreCounter, // The ball counts the points itself.
            });
        });
    }

    void AddCourt()
    {
        const float height = Top + HalfHeight * 2; // so tall that the lower end of the court is never visible
        var court = Root.AddChild("Court").Add(new Court { Size = new(HalfWidth * 2, height), Order = -2 });
        court.Node.Position2D = new(0, Top - height / 2);

        const float sideWallX = HalfWidth + WallThickness / 2;
        const float topWallY = Top + WallThickness / 2;
        AddWall(new(-sideWallX, 0), new(WallThickness, 20)).LocalAngle = -SideTilt;
        AddWall(new(sideWallX, 0), new(WallThickness, 20)).LocalAngle = SideTilt;
        AddWall(new(0, topWallY), new(20, WallThickness)).LocalAngle = TopTilt;
    }

    Node AddWall(Vector2 position, Vector2 size)
    {
        var wall = Root.AddChild("Wall").At(position.X, position.Y).With(new BoxCollider2D { Size = size, Friction = 0 });
        wall.Tag = dzkBall_script.WallTag;
        return wall;
    }

    static Template Brick(int score) => new("Brick", node =>
    {
        node.AddPicture(Props.Brick, 0.68f).With(new BoxCollider2D { Size = new(0.68f, 0.4f), Friction = 0 });
        node.Add(new dzkBrick_script { score = score });
    });

    dzkPaddle_script AddPaddle()
    {
        var paddle = Add<dzkPaddle_script>();
        paddle.Node.Tag = dzkBall_script.PaddleTag;
        paddle.With(new BoxCollider2D { Size = new(PaddleWidth, 0.5f), Friction = 0 });
        paddle.look = paddle.Node.AddChild("Look").AddPicture(Props.Paddle, PaddleWidth).Node;
        paddle.boundary = new(xMin: PaddleWidth / 2 - HalfWidth, xMax: HalfWidth - PaddleWidth / 2);
        return paddle;
    }
}
