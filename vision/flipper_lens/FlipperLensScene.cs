using Whale.Vision.Following;
using Whale.Vision.Optotypes;

namespace Whale.Vision.FlipperLens;

/// <summary>The child reads a large and a small E by turns, and turns a flipper lens over before the eyes each time.</summary>
public sealed class FlipperLensScene : GameScene
{
    protected override void Build()
    {
        var manager = Add<FzeGameManager>();
        manager.instructionPanel = InstructionPanel();
        manager.gamePanel = GamePanel();
        manager.statisticsPanel = StatisticsPanel();
        var sounds = Add<FzeAudioManager>();
        (sounds.correctSound, sounds.wrongSound, sounds.changeSound) = (Sounds.Right, Sounds.Wrong, Sounds.Turn);
    }

    static Node InstructionPanel()
    {
        var panel = new FzeInstructionPanel { instructionText = Note(""), startGameButton = Button(Signs.Play, "开始训练", Theme.Teal) };
        (panel.instructionText.Align, panel.instructionText.FontSize, panel.instructionText.Tint) = (0, 42, Theme.Ink);
        var face = Drawing(new Face(), 300, 300);
        face.Put(Drawing(new Flipper(), 280, 280)).At(0, -43);
        var example = Drawing(new DirectionExample
        {
            Sizes = [0.8f, 0.4f],
            Middle = new(0, 0.35f),
            Places = [new(-0.3f, -0.6f), new(0.9f, -0.6f), new(0.3f, -0.6f), new(-0.9f, -0.6f)],
        }, 560, 420);
        return Panel("", Row(Column(example, face), panel.instructionText), panel.startGameButton).With(panel);
    }

    static Node GamePanel()
    {
        var panel = new FzeGamePanel { minVision = 0.15f };
        var page = Layer(
            panel.eCharacter = Drawing(new FzeECharacter(), 0, 0).At(0, 40),
            panel.trainingProgress = Bar(Theme.Teal).At(Place.Top),
            Row(
                panel.leftButton = Button(Signs.Left),
                panel.upButton = Button(Signs.Up),
                panel.downButton = Button(Signs.Down),
                panel.rightButton = Button(Signs.Right)).At(Place.Bottom),
            panel.scoreText = Note("").At(Place.BottomLeft),
            panel.timerText = Note("").At(Place.BottomRight));
        page.Hide();
        return page.With(new Backdrop { Scenery = Scenery.Even(Color.White) }).With(panel);
    }

    static Node StatisticsPanel()
    {
        var panel = new FzeStatisticsPanel();
        var page = Panel("训练完成",
            Picture(Art.Icon("clapping-hands"), 200),
            Row(panel.correctCountText = Text(""), panel.wrongCountText = Text("")),
            panel.perMinuteText = Text(""),
            panel.resultText = Title(""),
            Row(panel.restartButton = Button(Signs.Again, "再练一次", Theme.Teal), panel.backButton = Button("返回", Theme.Grey)));
        page.Hide();
        return page.With(panel);
    }
}
