namespace Whale.Runners.TortoiseHare;

/// <summary>A tortoise changes lanes to avoid obstacles. With each collision, the hare behind it comes closer.</summary>
public sealed class TortoiseHareScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Plain(TrBackgroundScroller.Blues[0]);
    protected override SoundClip Music => Tunes.Running;

    protected override void Build()
    {
        var game = Add<TrGameManager>();
        game.background = Root.AddChild("Background").Add(new TrBackgroundScroller { game = game, Order = -1 });
        game.obstacleSpawner = Root.AddChild("Obstacles").Add(new TrObstacleSpawner { game = game });
        var turtle = Root.AddChild("Turtle").With(new Body2D { Type = BodyType.Kinematic }).With(new CircleCollider { Radius = 0.6f, IsTrigger = true });
        game.currentTurtle = turtle.Add(new TrTurtle
        {
            game = game,
            picture = turtle.AddChild("Picture").AddPicture(Props.Tortoise, 1.9f),
            arrow = turtle.AddChild("Arrow").At(0, 1.2f).AddPicture(Icons.Down, 0.9f),
            goal = turtle.AddChild("Goal").AddPicture(Props.Tortoise, 1.9f),
        });
        game.currentTurtle.goal.Tint = Color.White.WithAlpha(0.35f);
        var rabbit = Root.AddChild("Rabbit");
        game.currentRabbit = rabbit.Add(new TrRabbit { game = game, picture = rabbit.AddChild("Picture").AddPicture(Art.Emoji("rabbit"), 1.5f) });
        (game.currentRabbit.picture.IsMirrored, game.currentRabbit.picture.Order) = (true, 1);
        Pages(
            EyePanel(game.SetTheme, Drawing(new LaneDemo(), 900, 400)),
            game.startPanel = Panel("龟兔赛跑",
                Drawing(new LaneDemo(), 900, 400),
                Text("戴上红蓝眼镜，上下换道，别撞石头！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopLeft),
                Row(
                    game.currentTurtle.moveUpButton = HoldButton(Icons.Up),
                    game.currentTurtle.moveDownButton = HoldButton(Icons.Down)).At(Anchor.BottomLeft)),
            game.gameOverPanel = Popup("",
                game.gameOverTitle = Title(""),
                game.gameOverPicture = Picture(Art.Emoji("rabbit"), 220),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }
}
