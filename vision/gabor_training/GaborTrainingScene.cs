using Whale.Vision.Following;
using Whale.Vision.Optotypes;
using Whale.Vision.TrueSize;

namespace Whale.Vision.GaborTraining;

/// <summary>
/// An acuity test with a letter E that gets smaller, and then training with Gabor patches. The test determines the size of the patches.
/// </summary>
public sealed class GaborTrainingScene : GameScene
{
    /// <summary>
    /// Background colour of the training. It is the mean colour of a Gabor patch, so that the edges of the patches are invisible.
    /// </summary>
    internal static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    const float ArrowDistance = 425;

    /// <summary>The scene always has the width of the widest screen. This leaves room for the buttons beside the wide answers.</summary>
    public override float MinWidth => Screen.MaxWidth;

    protected override void Build()
    {
        Add<zyzzGameManager>();
        Add<zyzzVisionTest>();
        var sounds = Add<zyzzAudioFeedback>();
        sounds.correctSound = Sounds.Right;
        sounds.incorrectSound = Sounds.Wrong;

        var ui = Add<zyzzUIManager>();
        var demo = new DirectionDemo
        {
            // Sizes and positions are multiples of half the demo's height.
            LetterSizes = [0.55f, 0.4f, 0.25f],
            UpArrow = new(0, 0.7f),
            RightArrow = new(0.7f, 0),
            DownArrow = new(0, -0.7f),
            LeftArrow = new(-0.7f, 0),
        };
        var goodSide = GoodEye.SideFor(World.Settings);
        // The text also names the good eye, because an adult who faces the child may take the face for the child's, not for a mirror.
        var goodEye = goodSide switch { < 0 => "好眼（左眼）", > 0 => "好眼（右眼）", _ => "好眼" };
        var preview = Drawing(demo, 500, 420);
        ui.mainMenuPanel = Panel("E 朝哪边？",
            goodSide == 0 ? Row(preview) : Row(FaceWithCoveredEye(300, goodSide), preview),
            Text($"遮住{goodEye}，坐到离屏幕 2 米的地方，\n说出 E 朝哪边。大人按键盘上的方向键。"),
            ui.startTestButton = Button(Icons.Play, "开始", Theme.Teal),
            CalibrationPage.CalibrationLink());

        ui.visionTestPanel = Layer(
            ui.eOptotypeImage = Drawing(new AcuityTestE(), width: 0, height: 0), // draws itself in its own size
            ui.upButton = Button(Icons.Up).WithKey(Key.Up).At(0, ArrowDistance),
            ui.downButton = Button(Icons.Down).WithKey(Key.Down).At(0, -ArrowDistance),
            ui.leftButton = Button(Icons.Left).WithKey(Key.Left).At(-ArrowDistance, 0),
            ui.rightButton = Button(Icons.Right).WithKey(Key.Right).At(ArrowDistance, 0),
            Row(
                ui.visionLevelText = Note(""),
                ui.questionCountText = Note("")).At(Anchor.BottomLeft),
            ui.feedbackText = Title("").At(Anchor.BottomRight));
        ui.visionTestPanel.With(new Backdrop { Scenery = Scenery.Plain(Color.White) });

        ui.difficultySelectionPanel = Panel("",
            Row(ui.testResultText = Text(""), Drawing(new LineDemo(), 720, 420)),
            ui.hintText = Text(""),
            Row(
                ui.easyButton = Button("低级", Theme.Green),
                ui.mediumButton = Button("中级", Theme.Amber),
                ui.hardButton = Button("高级", Theme.Coral)));

        var level = Add<zyzzTrainingLevel>();
        level.gaborPairs = [AnswerAt(y: 230), AnswerAt(y: -40), AnswerAt(y: -310)];
        ui.trainingPanel = Layer(
        [
            .. level.gaborPairs,
            Row(
                ui.difficultyText = Text(""),
                ui.statsText = Text("")).At(Anchor.TopLeft),
            ui.trainingFeedbackText = Banner("").At(150, 440),
            ui.returnToMenuButton = Button(Icons.Again, Theme.Grey).WithConfirmation().At(Anchor.BottomLeft),
            ui.newQuestionButton = Button(Icons.Right, Theme.Grey).At(Anchor.BottomRight),
        ]);
        ui.trainingPanel.With(new Backdrop { Scenery = Scenery.Plain(Grey) });

        Pages(ui.mainMenuPanel, ui.visionTestPanel, ui.difficultySelectionPanel, ui.trainingPanel);
    }

    /// <summary>Creates a face with a patch over the good eye. The other eye looks at the demo.</summary>
    static Face FaceWithCoveredEye(float size, int goodSide)
    {
        var face = Drawing(new Face { GazeDirection = new(1, 0) }, size, size);
        var eyePatch = Drawing(new RoundedPanel { Color = Theme.Ink, Radius = size / 4 }, size * 0.4f, size * 0.4f);
        face.AddElement(eyePatch).At(goodSide * size * 0.2f, size * 0.08f);
        return face;
    }

    static zyzzGaborPair AnswerAt(float y)
    {
        var border = Drawing(new FeedbackBorder(), 1800, 260).At(0, y);
        // The rows get their size when they show their first patches.
        var leftRow = Drawing(new GaborRow(), width: 0, height: 0);
        var rightRow = Drawing(new GaborRow(), width: 0, height: 0);
        var rows = Row(leftRow, rightRow);
        rows.Get<Layout>()!.Gap = default; // Each row already has half a gap at both ends.
        border.AddElement(rows);
        return border.Node.Add(new zyzzGaborPair
        {
            // Despite the names of these fields, both rows are horizontal.
            leftColumn = leftRow,
            rightColumn = rightRow,
            feedbackBorder = border,
            clickButton = border.Node.Add<Button>(),
        });
    }
}
