namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>The child pops numbered bubbles in order. Only one eye sees the bubbles.</summary>
public sealed class NumbersInOrderScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Plain(Theme.Night);
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var boardArea = BoardArea.Bounds;
        var board = Drawing(new RoundedPanel(), boardArea.Size.X, boardArea.Size.Y);
        board.At(boardArea.Center.X, boardArea.Center.Y);
        var savedChoices = Add<shxqGameManager>(); // Despite its name, this class doesn't run the game.
        var background = Layer().Add<StripedBackground>();
        var game = board.Node.Add(new shxqLevelManager { gameManager = savedChoices, background = background });
        var eyePanel = EyePanel(game.SelectEye, NewDemo(), hiddenObjects: "泡泡");
        Pages(
            eyePanel,
            game.startPanel = Panel("数字泡泡",
                NewDemo(),
                Text("戴上红蓝眼镜。从 1 开始，按顺序点泡泡！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                board,
                game.levelCompleteUI = Banner("太棒了！"),
                Row(
                    EyeButton(eyePanel),
                    game.levelText = Badge("", Theme.Purple),
                    game.reminder = EyeReminder(game)).At(Anchor.TopLeft)));

        // The eye page and the start page each show a demo of their own.
        static OrderDemo NewDemo() => Drawing(new OrderDemo(), 900, 400);
    }
}
