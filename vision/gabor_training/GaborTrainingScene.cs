using Whale.Vision.Following;
using Whale.Vision.Optotypes;
using Whale.Vision.TrueSize;

namespace Whale.Vision.GaborTraining;

/// <summary>
/// An acuity test with a letter E that gets smaller, and then training with Gabor patches. The test determines the size of the patches.
/// </summary>
public sealed class GaborTrainingScene : GameScene
{
    public override float MinWidth => Screen.MaxWidth;
    /// <summary>
    /// Background colour of the training. It is the mean colour of a Gabor patch, so that the edges of the patches are invisible.
    /// </summary>
    internal static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    const float ArrowDistance = 425;

    protected override void Build()
    {
        Add<zyzzGameManager>();
        Add<zyzzVisionTest>();
        var sounds = Add<zyzzAudioFeedback>();
        (sounds.correctSound, sounds.incorrectSound) = (Sounds.Right, Sounds.Wrong);

        var screens = Add<zyzzUIManager>();
        screens.mainMenuPanel = Panel("E 朝哪边？",
            Row(
                CoveredEye(300),
                Drawing(new DirectionDemo { Sizes = [0.55f, 0.4f, 0.25f], Positions = [new(0, 0.7f), new(0.7f, 0), new(0, -0.7f), new(-0.7f, 0)] }, 500, 420)),
            Text("遮住好眼，坐到离屏幕 2 米的地方，\n说出 E 朝哪边。大人按键盘上的方向键。"),
            screens.startTestButton = Button(Icons.Play, "开始", Theme.Teal),
            CardPage.CalibrationLink());

        screens.visionTestPanel = Layer(
            screens.eOptotypeImage = Drawing(new TrueE(), 0, 0),
            screens.upButton = Button(Icons.Up).WithKey(Key.Up).At(0, ArrowDistance),
            screens.downButton = Button(Icons.Down).WithKey(Key.Down).At(0, -ArrowDistance),
            screens.leftButton = Button(Icons.Left).WithKey(Key.Left).At(-ArrowDistance, 0),
            screens.rightButton = Button(Icons.Right).WithKey(Key.Right).At(ArrowDistance, 0),
            Row(screens.visionLevelText = Note(""), screens.questionCountText = Note("")).At(Anchor.BottomLeft),
            screens.feedbackText = Title("").At(Anchor.BottomRight)).With(new Backdrop { Scenery = Scenery.Plain(Color.White) });

        screens.difficultySelectionPanel = Panel("",
            Row(screens.testResultText = Text(""), Drawing(new LineDemo(), 720, 420)),
            screens.hintText = Note(""),
            Row(screens.easyButton = Button("低级", Theme.Green), screens.mediumButton = Button("中级", Theme.Amber), screens.hardButton = Button("高级", Theme.Coral)));

        var level = Add<zyzzTrainingLevel>();
        level.gaborPairs = [Pair(230), Pair(-40), Pair(-310)];
        screens.trainingPanel = Layer(
            [.. level.gaborPairs,
            Row(screens.difficultyText = Text(""), screens.statsText = Text("")).At(Anchor.TopLeft),
            screens.trainingFeedbackText = Banner("").At(150, 440),
            screens.returnToMenuButton = Button(Icons.Again, Theme.Grey).At(Anchor.BottomLeft),
            screens.newQuestionButton = Button(Icons.Right, Theme.Grey).At(Anchor.BottomRight)]).With(new Backdrop { Scenery = Scenery.Plain(Grey) });
        Pages(screens.mainMenuPanel, screens.visionTestPanel, screens.difficultySelectionPanel, screens.trainingPanel);
    }

    /// <summary>Creates a face with a patch over one eye. The other eye looks at the demo.</summary>
    static Face CoveredEye(float size)
    {
        var face = Drawing(new Face { Look = new(1, 0) }, size, size);
        face.AddElement(Drawing(new RoundedPanel { Color = Theme.Ink, Radius = size / 4 }, size * 0.4f, size * 0.4f)).At(size * -0.2f, size * 0.08f);
        return face;
    }

    static zyzzGaborPair Pair(float height)
    {
        var frame = Drawing(new FeedbackBorder(), 1800, 260).At(0, height);
        var (left, right) = (Drawing(new GaborRow(), 0, 0), Drawing(new GaborRow(), 0, 0));
        var rows = Row(left, right);
        rows.Get<Layout>()!.Gap = default;
        frame.AddElement(rows);
        return frame.Node.Add(new zyzzGaborPair
        {
            leftColumn = left,
            rightColumn = right,
            feedbackBorder = frame,
            clickButton = frame.Node.Add<Button>(),
        });
    }
}
