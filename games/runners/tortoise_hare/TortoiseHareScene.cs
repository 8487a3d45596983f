namespace Whale.Runners.TortoiseHare;

/// <summary>A tortoise changes lanes to get past what lies in its way, and with each hit the hare behind it comes closer.</summary>
public sealed class TortoiseHareScene : GameScene
{
    protected override SoundClip Music => Tunes.Running;

    protected override void Build()
    {
        var background = Root.AddChild("Background").Add(new TrBackgroundScroller { Order = -1 });
        var spawner = Root.AddChild("Obstacles").Add(new TrObstacleSpawner { obstacleSprite = Art.Icon("rock") });

        var turtle = Root.AddChild("Turtle").With(new Body2D { Moves = Moves.ByHand }).With(new CircleCollider { Radius = 0.6f, IsTrigger = true });
        var game = Root.AddChild("Game").Add(new TrGameManager
        {
            currentTurtle = turtle.Add(new TrTurtle { picture = turtle.AddChild("Picture").Sprite(Props.Tortoise, 1.9f), moveSound = Sounds.Jump }),
            currentRabbit = Rabbit(),
            obstacleSpawner = spawner,
            background = background,
            scoreSound = Sounds.Coin,
            hitSound = Sounds.Hit,
        });

        game.menuPanel = EyePanel(game.SetTheme);
        game.startPanel = Panel("龟兔赛跑",
            Drawing(new LaneExample(), 900, 400),
            Text("戴上红蓝眼镜，上下换道，别撞石头！"),
            game.startGameButton = Button(Signs.Play, "开始"));
        game.gamePanel = Layer(
            game.scoreText = Counter(Art.Icon("star"), "Score: 0").At(Place.TopLeft),
            Row(game.moveUpButton = HoldButton(Signs.Up), game.moveDownButton = HoldButton(Signs.Down)).At(Place.BottomLeft));
        game.gameOverPanel = Popup("兔子追上来了！",
            Picture(Art.Icon("rabbit"), 220),
            game.restartButton = Button(Signs.Again, "再玩一次"));
        Pages(game.menuPanel, game.startPanel, game.gamePanel, game.gameOverPanel);
    }

    TrRabbit Rabbit()
    {
        var rabbit = Root.AddChild("Rabbit");
        var picture = rabbit.AddChild("Picture").Sprite(Art.Icon("rabbit"), 1.5f);
        (picture.IsMirrored, picture.Order) = (true, 1);
        return rabbit.Add(new TrRabbit { picture = picture });
    }
}
