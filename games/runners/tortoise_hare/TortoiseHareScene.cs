namespace Whale.Runners.TortoiseHare;

/// <summary>A tortoise changes lanes to avoid obstacles. With each collision, the hare behind it comes closer.</summary>
public sealed class TortoiseHareScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.ForTrainedEye(Eye.Right);
    protected override SoundClip Music => Tunes.Running;

    protected override void Build()
    {
        var game = Add<TrGameManager>();
        game.background = Root.AddChild("Background").Add(new TrBackgroundScroller { game = game, Order = -1 });
        game.obstacleSpawner = Root.AddChild("Obstacles").Add(new TrObstacleSpawner { game = game });
        var turtle = AddTurtle(game);
        game.currentTurtle = turtle;
        game.currentRabbit = AddRabbit(game);
        Pages(
            EyePanel(game.SetTheme, Drawing(new LaneDemo(), width: 900, height: 400), hiddenObjects: "石头"),
            game.startPanel = Panel("龟兔赛跑",
                Drawing(new LaneDemo(), width: 900, height: 400),
                Text("戴上红蓝眼镜，上下换道，别撞石头！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                Row(game.scoreText = Counter(Art.Emoji("star"), ""), game.reminder = EyeReminder(game)).At(Anchor.TopLeft),
                Row(
                    turtle.moveUpButton = ControlButton(Icons.Up),
                    turtle.moveDownButton = ControlButton(Icons.Down)).At(Anchor.BottomLeft)),
            // The title depends on how the race ended, so it isn't the fixed one of the popup.
            game.gameOverPanel = Popup("",
                game.gameOverTitle = Title(""),
                game.gameOverPicture = Picture(Art.Emoji("rabbit"), height: 220),
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }

    TrTurtle AddTurtle(TrGameManager game)
    {
        var node = Root.AddChild("Turtle");
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CircleCollider { Radius = 0.6f, IsTrigger = true });
        var turtle = node.Add(new TrTurtle
        {
            game = game,
            picture = node.AddChild("Picture").AddPicture(Props.Tortoise, 1.9f),
            // Shows the child which animal is theirs.
            arrow = node.AddChild("Arrow").At(0, 1.2f).AddPicture(Icons.Down, 0.9f),
            // A second, pale tortoise in the lane without an obstacle.
            freeLaneMarker = node.AddChild("FreeLaneMarker").AddPicture(Props.Tortoise, 1.9f),
        });
        turtle.freeLaneMarker.Tint = Color.White.WithAlpha(0.35f);
        return turtle;
    }

    TrRabbit AddRabbit(TrGameManager game)
    {
        var node = Root.AddChild("Rabbit");
        var picture = node.AddChild("Picture").AddPicture(Art.Emoji("rabbit"), 1.5f);
        picture.IsMirrored = true;
        picture.Order = 1;
        return node.Add(new TrRabbit { game = game, picture = picture });
    }
}
