using Whale.Vision.Following;
using Whale.Vision.Optotypes;
using Whale.Vision.TrueSize;

namespace Whale.Vision.FlipperLens;

/// <summary>The child reads a large and a small letter E alternately, and flips to another pair of lenses each time.</summary>
public sealed class FlipperLensScene : GameScene
{
    /// <summary>Size of the white board behind the letter E. It has room for the largest E, even on the smallest display.</summary>
    static readonly Vector2 Board = new(560, 400);

    protected override Scenery Scenery => Scenery.Calm with { TopColor = Color.Hex("#D9F2C9"), BottomColor = Color.Hex("#B5DF9C") };

    protected override void Build()
    {
        var game = Add<FzeGamePanel>();
        var board = Drawing(new RoundedPanel { Color = Theme.DarkerShade(Theme.Amber), Radius = 50 }, Board.X + 50, Board.Y + 50);
        board.AddElement(Drawing(new RoundedPanel { Color = Color.White, Radius = 30 }, Board.X, Board.Y));
        // The face and the texts are halfway between the board and the edges of the screen.
        var sideX = (Screen.Size.X + Board.X) / 4;
        game.flipper = new Flipper();
        var arrows = Row(
            game.leftButton = ControlButton(Icons.Left),
            game.upButton = ControlButton(Icons.Up),
            game.downButton = ControlButton(Icons.Down),
            game.rightButton = ControlButton(Icons.Right)).At(Anchor.Bottom);
        arrows.UniformScale = 0.8f;
        Pages(
            InstructionPanel(game),
            game.gamePanel = Layer(
                board,
                game.eCharacter = Drawing(new FzeECharacter(), width: 0, height: 0), // draws itself in its own size
                game.face = FaceWithLenses(420, game.flipper).At(-sideX, 0),
                game.trainingProgress = Bar(Theme.Teal).At(0, 470),
                arrows,
                Column(
                    game.clock = RoundClock(format: secondsLeft => $"剩余时间: {MathF.Ceiling(secondsLeft).ToClock()}"),
                    game.scoreText = Note("")).At(sideX, 0)),
            game.statisticsPage = StatisticsPanel(game));
        game.scoreText.Tint = Theme.Ink;
    }

    static Node InstructionPanel(FzeGamePanel game)
    {
        var text = Text($"""
            【翻转拍 - 视觉训练】

            游戏玩法：
            1. 屏幕中央会显示一个E字标，方向随机（上/下/左/右）
            2. E字标会在"大"和"小"两个状态之间切换
            3. 请在不同状态下识别E字标的开口方向
            4. 并点击下方对应的方向按钮
            5. 配合翻转拍使用，训练视觉调节能力
            6. 训练时间为{game.gameDuration / 60}分钟
            """);
        const float left = 0;
        text.Align = left;
        text.FontSize = Theme.NoteSize;

        var demo = new DirectionDemo
        {
            // Sizes and positions are multiples of half the demo's height.
            LetterSizes = [0.7f, 0.35f],
            LetterPosition = new(0.5f, 0.45f),
            LeftArrow = new(-0.9f, -0.35f),
            UpArrow = new(-0.3f, -0.35f),
            DownArrow = new(0.3f, -0.35f),
            RightArrow = new(0.9f, -0.35f),
        };
        var example = Drawing(demo, 740, 640);
        example.AddElement(FaceWithLenses(240, new Flipper { DemoInterval = 2.2f })).At(-170, 150);

        var startButton = Button(Icons.Play, "开始训练", Theme.Teal, () => CalibrationPage.OpenIfNeeded(game.World.Ruler, game.Play));
        return Panel("", Row(example, Column(text, startButton, CalibrationPage.CalibrationLink())));
    }

    /// <summary>Creates a cartoon face with lenses in front of its eyes.</summary>
    static Face FaceWithLenses(float size, Flipper flipper)
    {
        var face = Drawing(new Face { GazeDirection = new(0.8f, 0) }, size, size);
        face.AddElement(Drawing(flipper, size * 0.93f, size * 0.93f)).At(0, size * -0.14f);
        return face;
    }

    static Node StatisticsPanel(FzeGamePanel game)
    {
        var statistics = new FzeStatisticsPanel();
        game.statisticsPanel = statistics;
        var page = Popup("训练完成",
            statistics.praise = Picture(Art.Emoji("clapping-hands"), 200),
            Row(statistics.correctCountText = Text(""), statistics.wrongCountText = Text("")),
            statistics.perMinuteText = Text(""),
            statistics.resultText = Title(""),
            Row(
                Button(Icons.Again, "再练一次", Theme.Teal, game.Play),
                Button(Icons.Left, "返回", Theme.Grey, game.LeaveRound)));
        return page.With(statistics);
    }
}
