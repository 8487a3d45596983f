using Whale.Vision.TrueSize;

namespace Whale.Vision.RedBlue;

/// <summary>
/// Measures how far two pictures can move apart before the child sees double. In the first test the eyes converge, in the second they
/// diverge. Both tests start again each time their page opens.
/// </summary>
public sealed class RangeTest : Component
{
    /// <summary>Default of <see cref="moveSpeed"/>. It is slow, so that late reactions hardly change the result.</summary>
    public const float DefaultSpeed = 40;

    /// <summary>Seconds for which the pictures overlap at the start of a test, so that the eyes can fuse them.</summary>
    public const float FusionSeconds = 1;

    /// <summary>
    /// An answer is early if it comes within this many seconds after the pictures start to move. Either the child was hasty, or they see
    /// double from the start.
    /// </summary>
    const float EarlyAnswerSeconds = 0.5f;

    /// <summary>Number of early answers that only restart the test. The next one counts, because the child does see double.</summary>
    const int MaxEarlyAnswers = 2;

    /// <summary>The child can still answer for this many seconds after the pictures have stopped at their maximum distance.</summary>
    const float LastAnswerSeconds = 2;

    /// <summary>Seconds between the end of the tests and the start of the game.</summary>
    public const float SecondsBeforeGame = 2;

    // Indices of the two tests and the game in the `ProgressSteps`. The index of a step is also the number of finished steps before it.
    const int ConvergenceStep = 0;
    const int DivergenceStep = 1;
    const int GameStep = 2;

    /// <summary>
    /// Speed of each picture in points per second. The faster the pictures are, the more a late reaction changes the result.
    /// </summary>
    public float moveSpeed = DefaultSpeed;

    readonly string sentenceStart;
    readonly Action<float, float> startGame;
    readonly RedBluePair pair;
    readonly RangeGuide testDemo;
    readonly Demo gameDemo;
    readonly ProgressSteps steps;
    readonly ProgressSteps stepsOnDonePage;

    /// <summary>Shows which range is being measured.</summary>
    readonly Label modeText = Note("");

    /// <summary>Explains the glasses, and what to do if one of the two pictures is missing.</summary>
    readonly Label advice = Note($"{Glasses.Explanation}\n{RedBluePair.Reminder}");

    readonly Node instructionPage;
    readonly Node testPage;
    readonly Node donePage;
    readonly Node testPreview;
    readonly Node gamePreview;

    /// <summary>Whether the current test is the first one, in which the eyes converge.</summary>
    bool isConverging;

    bool isMoving;

    /// <summary>Whether a test has started, so the parent has already measured the display, or chosen not to.</summary>
    bool hasStartedTest;

    /// <summary>Whether the pictures have already reached the edge of the screen before the child answered.</summary>
    bool hasReachedEdge;

    /// <summary>Number of early answers in the current test.</summary>
    int earlyAnswers;

    /// <summary>Seconds since the current test started, excluding pauses.</summary>
    float time;

    /// <summary>Time at which the child last tapped the button for the answer.</summary>
    double lastTapTime = double.NegativeInfinity;

    /// <summary>Result of the first test in millimetres.</summary>
    float convergence;

    RangeTest(
        Node page,
        string title,
        string sentenceStart,
        string doublePictureName,
        Art art,
        float height,
        Art gameIcon,
        Func<RedBluePair, Demo> createGameDemo,
        Action<float, float> startGame)
    {
        this.sentenceStart = sentenceStart;
        this.startGame = startGame;
        pair = RedBluePair.WithMarkers(art, height, page);

        testPage = Layer(PauseButton.At(Anchor.BottomLeft), ConfirmButton.At(Anchor.Bottom));
        page.AddElement(testPage);

        stepsOnDonePage = ProgressSteps.Of(art, gameIcon);
        stepsOnDonePage.Node.UniformScale = 1.5f;
        donePage = Layer(stepsOnDonePage.At(0, -330));
        page.AddElement(donePage);

        var screenSize = new Vector2(740, 600);
        var testScene = Layer().At(0, 50);
        testDemo = new RangeGuide(RedBluePair.WithMarkers(art, height: 500, testScene));
        testPreview = Preview.SmallScreen(testScene, testDemo, screenSize);

        var gameScene = Layer();
        gameDemo = createGameDemo(RedBluePair.Add(art, height: 330, gameScene));
        gamePreview = Preview.SmallScreen(gameScene, gameDemo, screenSize);

        steps = ProgressSteps.Of(art, gameIcon);
        // The guide hand can extend below the start button, so no text is there.
        instructionPage = Panel("",
            Row(
                Preview.Face(130),
                Column(advice, CalibrationPage.CalibrationLink())),
            Row(
                testPreview,
                gamePreview,
                Column(Title(title), steps, modeText, Text($"看见{doublePictureName}，马上按 ✓"), StartButton)));
        page.AddElement(instructionPage);
    }

    public Button StartButton { get; } = Button(Icons.Play, "开始", Theme.Teal);

    /// <summary>Button in a corner, where it doesn't distract from the <see cref="ConfirmButton"/>.</summary>
    public Button PauseButton { get; } = Button(Icons.Pause, Theme.Night);

    /// <summary>Can also be pressed with the space key, so that the child doesn't have to look away from the pictures.</summary>
    public Button ConfirmButton { get; } = ControlButton(Icons.Check, Theme.Night).WithKey(Key.Space);

    /// <summary>Index of the current test in the <see cref="ProgressSteps"/>.</summary>
    int TestStep => isConverging ? ConvergenceStep : DivergenceStep;

    bool IsAtEdge => pair.Offset + pair.Blue.Size.X / 2 >= Screen.Size.X / 2;

    /// <summary>Creates a page with the two eye tests.</summary>
    /// <param name="sentenceStart">Start of the sentence that tells the child what is measured.</param>
    /// <param name="doublePictureName">
    /// Name of the picture when the child sees it double, such as "two rings". The word "two" alone could also mean the star and the heart.
    /// </param>
    /// <param name="art">Picture that the child has to fuse.</param>
    /// <param name="height">Height of the picture during the tests.</param>
    /// <param name="gameIcon">Icon of the game that follows the tests.</param>
    /// <param name="createGameDemo">Creates the demo of the game from a red picture and a blue picture.</param>
    /// <param name="startGame">
    /// Called after both tests with their results: the distance in millimetres that each picture could move before the child saw double.
    /// The first result is for converging eyes, the second for diverging eyes.
    /// </param>
    public static Node Page(
        string title,
        string sentenceStart,
        string doublePictureName,
        Art art,
        float height,
        Art gameIcon,
        Func<RedBluePair, Demo> createGameDemo,
        Action<float, float> startGame)
    {
        var page = Layer();
        return page.With(new RangeTest(page, title, sentenceStart, doublePictureName, art, height, gameIcon, createGameDemo, startGame));
    }

    protected override void OnStart()
    {
        StartButton.OnClick(() =>
        {
            if (hasStartedTest) StartTest();
            else CalibrationPage.OpenIfNeeded(Ruler, StartTest);
        });
        PauseButton.OnClick(() => Move(!isMoving));
        ConfirmButton.OnPress(Answer);
    }

    protected override void OnEnable()
    {
        hasReachedEdge = false;
        Prepare(isConverging: true);
    }

    /// <summary>Shows the instructions again, and restarts the current test.</summary>
    protected override bool OnBack()
    {
        if (instructionPage.IsActiveInTree) return false;
        Prepare(isConverging);
        return true;
    }

    /// <summary>Shows the instructions for a test.</summary>
    void Prepare(bool isConverging)
    {
        this.isConverging = isConverging;
        testDemo.IsConverging = isConverging;
        isMoving = false;
        pair.Offset = 0;
        earlyAnswers = 0;
        CancelCalls();
        ShowTestDemo();
        var direction = isConverging ? "集合" : "散开";
        modeText.Text = $"{sentenceStart}{direction}范围";
        instructionPage.ShowInsteadOf(testPage, donePage);
    }

    void ShowTestDemo()
    {
        steps.Show(current: TestStep, done: TestStep);
        testPreview.ShowInsteadOf(gamePreview);
    }

    /// <summary>Highlights the game, although a test is still to come, because the demo of the game is visible.</summary>
    void ShowGameDemo()
    {
        steps.Show(current: GameStep, done: TestStep);
        gamePreview.ShowInsteadOf(testPreview);
    }

    void StartTest()
    {
        hasStartedTest = true;
        time = 0;
        testPage.ShowInsteadOf(instructionPage);
        Move(isMoving: true);
    }

    /// <summary>Starts or pauses the movement of the pictures.</summary>
    void Move(bool isMoving)
    {
        this.isMoving = isMoving;
        PauseButton.SetPicture(isMoving ? Icons.Pause : Icons.Play);
    }

    protected override void OnUpdate()
    {
        if (instructionPage.IsActiveInTree) AlternateDemos();
        if (isMoving) MovePictures();
    }

    /// <summary>Shows the demo of the test and the demo of the game alternately.</summary>
    void AlternateDemos()
    {
        var isTestDemo = testPreview.IsActiveInTree;
        Demo demo = isTestDemo ? testDemo : gameDemo;
        var hasEnded = demo.Repetition > 0;
        if (!hasEnded) return;
        if (isTestDemo) ShowGameDemo();
        else ShowTestDemo();
    }

    void MovePictures()
    {
        time += Time.Delta;
        var distance = moveSpeed * MathF.Max(0, time - FusionSeconds);
        pair.Offset = isConverging ? distance : -distance;
        if (isConverging)
        {
            if (IsAtEdge) EndUnanswered();
            return;
        }

        // Setting `Offset` limits the distance of diverging pictures, so the pictures may be closer together than `distance`. The
        // difference keeps growing, and so measures the time since they stopped.
        var shownDistance = -pair.Offset;
        var secondsSinceStop = (distance - shownDistance) / moveSpeed;
        var isTooLate = secondsSinceStop > LastAnswerSeconds;
        if (isTooLate) FinishTests(shownDistance);
    }

    /// <summary>
    /// Ends the test when the child reports double vision. An early answer restarts the test instead, but isn't marked as wrong, because it
    /// may be true.
    /// </summary>
    void Answer()
    {
        // The child can't have seen yet that the test has started.
        var hasJustStarted = time < Game.UsualReaction;
        // Some children tap all the time without looking.
        var isRepeatedTap = Time.Now - lastTapTime < Game.UsualReaction;
        lastTapTime = Time.Now;
        if (hasJustStarted || isRepeatedTap) return;

        var isEarly = time < FusionSeconds + EarlyAnswerSeconds;
        if (isEarly && earlyAnswers < MaxEarlyAnswers)
        {
            earlyAnswers++;
            StartTest();
            // Shows the child that the test has started again.
            pair.Red.PunchScale();
            pair.Blue.PunchScale();
            return;
        }

        // An early answer means double vision from the start, even if the pictures have already moved a little.
        var distance = isEarly ? 0 : MathF.Abs(pair.Offset);
        if (isConverging)
        {
            PrepareSecondTest(distance);
            steps.MarkCorrect(ConvergenceStep);
        }
        else
        {
            FinishTests(distance);
        }
    }

    /// <summary>
    /// Ends the convergence test when the pictures have reached the edge of the screen without an answer. The first time, the test starts
    /// again. The second time, the child either fuses very well or uses only one eye. For both kinds of children, the result is then the
    /// maximum offset of the divergence test, which isn't too far for any child.
    /// </summary>
    void EndUnanswered()
    {
        var maxDivergence = Ruler.FromMillimetresOrLess(RedBluePair.MaxOffsetMillimetres);
        if (hasReachedEdge) PrepareSecondTest(maxDivergence);
        else Prepare(isConverging);
        advice.Tint = Theme.Ink; // Stands out now, because the child has probably seen only one picture.
        advice.PunchScale(1.05f).Repeat(3); // More would cover the face beside it.
        hasReachedEdge = true;
    }

    /// <summary>Saves the result of the first test, and shows the instructions for the second one.</summary>
    /// <param name="distance">Distance of each picture from the middle, in points.</param>
    void PrepareSecondTest(float distance)
    {
        Log.Info($"集合值: {distance}");
        convergence = ToMillimetres(distance);
        Prepare(isConverging: false);
    }

    /// <summary>Shows that both tests are done, and then starts the game with their results.</summary>
    /// <param name="distance">Distance of each picture from the middle in the second test, in points.</param>
    void FinishTests(float distance)
    {
        Log.Info($"散开值: {distance}");
        isMoving = false;
        pair.Offset = 0;
        donePage.ShowInsteadOf(testPage);
        stepsOnDonePage.Show(current: GameStep, done: GameStep);
        // Unlike an unanswered convergence test, an unanswered divergence test has a result of its own: the distance at which the pictures
        // have stopped.
        stepsOnDonePage.MarkCorrect(DivergenceStep);
        var divergence = ToMillimetres(distance);
        After(SecondsBeforeGame, () => startGame(convergence, divergence));
    }

    float ToMillimetres(float points) => points / Ruler.FromMillimetres(1);
}
