using Whale.Vision.TrueSize;

namespace Whale.Vision.RedBlue;

/// <summary>
/// Measures how far two pictures can move apart before the child sees double. In the first test the eyes converge, in the second they
/// diverge. Both tests start again each time their page opens.
/// </summary>
public sealed class RangeTest : Component
{
    /// <summary>Speed of each picture in points per second. It is slow, so that late reactions hardly change the result.</summary>
    public const float Speed = 40;

    /// <summary>Seconds for which the pictures overlap at the start of a test, so that the eyes can fuse them.</summary>
    public const float Together = 1;

    /// <summary>
    /// An answer is early if it comes within this many seconds after the pictures start to move. Either the child was hasty, or they see
    /// double from the start.
    /// </summary>
    const float Soonest = 0.5f;

    /// <summary>Number of early answers that only restart the test. The next one counts, because the child does see double.</summary>
    const int SecondChances = 2;

    /// <summary>An answer within this many seconds after a restart is ignored, because it is the second click of a double click.</summary>
    const float DoubleClick = 0.35f;

    /// <summary>The child can still answer for this many seconds after the pictures have stopped at their maximum distance.</summary>
    const float LastLook = 2;

    /// <summary>Seconds between the end of the tests and the start of the game.</summary>
    public const float Farewell = 2;

    readonly string wording;
    readonly Action<float, float> next;
    readonly EyePair pair;
    readonly RangeGuide guide;
    readonly Demo gameExample;
    readonly ProgressSteps steps, done;
    readonly Label modeText = Note("");
    readonly Node restingPage, movingPage, donePage, testScreen, gameScreen;

    bool isConverging, isMoving;

    /// <summary>Whether the pictures reached the edge of the screen before the child answered. The test is then repeated once.</summary>
    bool wasAtEdge;

    /// <summary>Number of early answers in the current test.</summary>
    int earlyAnswers;

    /// <summary>Seconds since the current test started, excluding pauses.</summary>
    float time;

    float convergence;

    RangeTest(Node page, string title, string wording, Art art, float height, Art game, Func<EyePair, Demo> showGame, Action<float, float> next)
    {
        (this.wording, this.next) = (wording, next);
        pair = EyePair.ToPart(art, height, page);
        page.AddElement(movingPage = Layer(PauseButton.At(Anchor.BottomLeft), ConfirmButton.At(Anchor.Bottom)));
        page.AddElement(donePage = Layer((done = ProgressSteps.Of(art, game)).At(0, -330)));
        done.Node.UniformScale = 1.5f;
        var (test, play) = (Layer().At(0, 50), Layer());
        testScreen = Preview.SmallScreen(test, guide = new(EyePair.ToPart(art, 500, test)), new(740, 600));
        gameScreen = Preview.SmallScreen(play, gameExample = showGame(EyePair.Of(art, 330, play)), new(740, 600));
        steps = ProgressSteps.Of(art, game);
        page.AddElement(restingPage = Panel("",
            Row(
                testScreen,
                gameScreen,
                Column(Title(title), steps, modeText, Text("看见两个，马上按 ✓"), StartButton)),
            Row(Preview.Face(130), Column(Note($"{Glasses.Explanation}\n{EyePair.Reminder}"), CardPage.CalibrationLink()))));
    }

    public Button StartButton { get; } = Button(Icons.Play, "开始", Theme.Teal);

    /// <summary>Button in a corner, where it doesn't distract from the <see cref="ConfirmButton"/>.</summary>
    public Button PauseButton { get; } = Button(Icons.Pause, Theme.Night);

    /// <summary>Can also be pressed with the space key, so that the child doesn't have to look away from the pictures.</summary>
    public Button ConfirmButton { get; } = HoldButton(Icons.Check, Theme.Night).WithKey(Key.Space);

    bool IsAtEdge => pair.Offset + pair.Blue.Size.X / 2 >= Screen.Size.X / 2;

    /// <summary>Creates a page with the two eye tests.</summary>
    /// <param name="wording">Start of the sentence that tells the child what is measured.</param>
    /// <param name="game">Icon of the game that follows the tests.</param>
    /// <param name="showGame">Creates the demo of the game from a red picture and a blue picture.</param>
    /// <param name="next">
    /// Called after both tests with their results: the distance in millimetres that each picture could move before the child saw double.
    /// The first result is for converging eyes, the second for diverging eyes.
    /// </param>
    public static Node Page(string title, string wording, Art art, float height, Art game, Func<EyePair, Demo> showGame, Action<float, float> next)
    {
        var page = Layer();
        return page.With(new RangeTest(page, title, wording, art, height, game, showGame, next));
    }

    protected override void OnStart()
    {
        StartButton.OnClick(() =>
        {
            if (isConverging) CardPage.OpenIfNeeded(Ruler, SetOut);
            else SetOut();
        });
        PauseButton.OnClick(() => Move(!isMoving));
        ConfirmButton.OnClick(Answer);
    }

    protected override void OnEnable()
    {
        wasAtEdge = false;
        Prepare(isConverging: true);
    }

    /// <summary>Shows the instructions again, and restarts the current test.</summary>
    protected override bool OnBack()
    {
        if (restingPage.IsActiveInTree) return false;
        Prepare(isConverging);
        return true;
    }

    protected override void OnUpdate()
    {
        if (restingPage.IsActiveInTree && (testScreen.IsActiveInTree ? guide : gameExample).Repetition > 0) ShowExample(ofGame: testScreen.IsActiveInTree);
        if (!isMoving) return;
        time += Time.Delta;
        var distance = Speed * MathF.Max(0, time - Together);
        pair.Offset = isConverging ? distance : -distance;
        if (isConverging && IsAtEdge) EndUnanswered();
        else if (!isConverging && distance + pair.Offset > Speed * LastLook) Record(-pair.Offset); // the child hasn't answered in time
    }

    void Prepare(bool isConverging)
    {
        (this.isConverging, guide.IsConverging, isMoving, pair.Offset, earlyAnswers) = (isConverging, isConverging, false, 0, 0);
        CancelCalls();
        ShowExample(ofGame: false);
        modeText.Text = $"{wording}{(isConverging ? "集合" : "散开")}范围";
        restingPage.ShowInsteadOf(movingPage, donePage);
    }

    /// <summary>Shows the demo of the game if <paramref name="ofGame"/> is true, and otherwise the demo of the next test.</summary>
    void ShowExample(bool ofGame)
    {
        var test = isConverging ? 0 : 1;
        steps.Show(lit: ofGame ? 2 : test, done: test);
        (ofGame ? gameScreen : testScreen).ShowInsteadOf(testScreen, gameScreen);
    }

    void SetOut()
    {
        time = 0;
        movingPage.ShowInsteadOf(restingPage);
        Move(true);
    }

    void Move(bool isMoving)
    {
        this.isMoving = isMoving;
        PauseButton.SetPicture(isMoving ? Icons.Pause : Icons.Play);
    }

    /// <summary>
    /// Ends the test when the child reports double vision. An early answer restarts the test instead, but isn't marked as wrong, because it
    /// may be true.
    /// </summary>
    void Answer()
    {
        if (time < DoubleClick) return;
        if (time < Together + Soonest && earlyAnswers++ < SecondChances)
        {
            SetOut();
            pair.Red.PunchScale();
            pair.Blue.PunchScale();
            return;
        }
        var isFirst = isConverging;
        Record(MathF.Abs(pair.Offset));
        if (isFirst) steps.Praise(0);
    }

    /// <summary>
    /// Restarts the test the first time it ends without an answer. The second time, the child either fuses very well or uses only one eye.
    /// The result is then only the maximum distance of the other test, which is small enough for both.
    /// </summary>
    void EndUnanswered()
    {
        if (wasAtEdge) Record(Ruler.FromMillimetresAtMost(EyePair.Farthest));
        else Prepare(isConverging);
        wasAtEdge = true;
    }

    void Record(float distance)
    {
        Log.Info($"{(isConverging ? "集合" : "散开")}值: {distance}");
        isMoving = false;
        var millimetres = distance / Ruler.FromMillimetres(1);
        if (isConverging)
        {
            convergence = millimetres;
            Prepare(isConverging: false);
        }
        else
        {
            pair.Offset = 0;
            donePage.ShowInsteadOf(movingPage);
            done.Show(lit: 2, done: 2);
            done.Praise(1);
            After(Farewell, () => next(convergence, millimetres));
        }
    }
}
