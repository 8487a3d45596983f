using Whale.Vision.TrueSize;

namespace Whale.Vision.RedBlue;

/// <summary>
/// Measures how far two pictures can move apart until the child sees double. In the first test the eyes converge, in the second they
/// diverge. The measurement starts over each time its page is shown.
/// </summary>
public sealed class RangeTest : Component
{
    /// <summary>
    /// Speed of each picture in points per second. It is low, because children press late, which would distort the result.
    /// </summary>
    public const float Speed = 40;

    /// <summary>Seconds for which the pictures first lie on each other, so that the eyes can fuse them.</summary>
    public const float Together = 1;

    /// <summary>An answer within this many seconds after the pictures start to move is too early to be true.</summary>
    const float Soonest = 0.5f;

    /// <summary>Seconds for which the pictures wait where eyes can't diverge further, in case a child sees double only there.</summary>
    const float LastLook = 2;

    /// <summary>Seconds between the second answer and the game, in which the child sees that both tests are done.</summary>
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

    /// <summary>Whether the pictures have already reached the edge once without an answer.</summary>
    bool wasAtEdge;

    /// <summary>Seconds since the current test started, without pauses.</summary>
    float time;

    float convergence;

    /// <param name="wording">Start of the sentence that says what is measured.</param>
    /// <param name="game">Picture of the game that follows.</param>
    /// <param name="showGame">Creates the demo of the game, with the pictures that it gets.</param>
    /// <param name="next">
    /// Called with the results: the largest distance of each picture from the middle, in millimetres, when the eyes converge and when they
    /// diverge.
    /// </param>
    RangeTest(Node page, string title, string wording, Art art, float height, Art game, Func<EyePair, Demo> showGame, Action<float, float> next)
    {
        (this.wording, this.next) = (wording, next);
        pair = EyePair.ToPart(art, height, page);
        page.Put(movingPage = Layer(PauseButton.At(Anchor.BottomLeft), ConfirmButton.At(Anchor.Bottom)));
        page.Put(donePage = Layer((done = ProgressSteps.Of(art, game)).At(0, -330)));
        done.Node.Zoom = 1.5f;
        var (test, play) = (Layer().At(0, 50), Layer());
        testScreen = Preview.SmallScreen(test, guide = new(EyePair.ToPart(art, 500, test)), new(740, 600));
        gameScreen = Preview.SmallScreen(play, gameExample = showGame(EyePair.Of(art, 330, play)), new(740, 600));
        steps = ProgressSteps.Of(art, game);
        page.Put(restingPage = Panel("",
            Row(
                testScreen,
                gameScreen,
                Column(Title(title), steps, modeText, Text("看见两个，马上按 ✓"), StartButton)),
            Row(Preview.Face(130), Column(Note($"{Glasses.Sides}\n{EyePair.Reminder}"), CardPage.CalibrationLink()))));
    }

    public Button StartButton { get; } = Button(Signs.Play, "开始", Theme.Teal);

    /// <summary>Stands in a corner, where it doesn't distract from <see cref="ConfirmButton"/>.</summary>
    public Button PauseButton { get; } = Button(Signs.Pause, Theme.Night);

    /// <summary>Also has a key, so that the child doesn't have to look away from the pictures.</summary>
    public Button ConfirmButton { get; } = HoldButton(Signs.Check, Theme.Night).WithKey(Key.Space);

    bool IsAtEdge => pair.Distance + pair.Blue.Size.X / 2 >= Screen.Size.X / 2;

    /// <inheritdoc cref="RangeTest(Node, string, string, Art, float, Art, Func{EyePair, Demo}, Action{float, float})"/>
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

    /// <summary>Returns to the instructions and to the start of the current test.</summary>
    protected override bool OnBack()
    {
        if (restingPage.IsShown) return false;
        Prepare(isConverging);
        return true;
    }

    protected override void OnUpdate()
    {
        if (restingPage.IsShown && (testScreen.IsShown ? guide : gameExample).Round > 0) ShowExample(ofGame: testScreen.IsShown);
        if (!isMoving) return;
        time += Time.Delta;
        var distance = Speed * MathF.Max(0, time - Together);
        pair.Distance = isConverging ? distance : -distance;
        if (isConverging && IsAtEdge) EndUnanswered();
        else if (!isConverging && distance + pair.Distance > Speed * LastLook) Record(-pair.Distance); // eyes can't diverge further
    }

    void Prepare(bool isConverging)
    {
        (this.isConverging, guide.IsConverging, isMoving, pair.Distance) = (isConverging, isConverging, false, 0);
        CancelAll();
        ShowExample(ofGame: false);
        modeText.Text = $"{wording}{(isConverging ? "集合" : "散开")}范围";
        restingPage.ShowInsteadOf(movingPage, donePage);
    }

    /// <summary>Shows the demo of the next test or of the game. The two alternate.</summary>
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
        PauseButton.SetPicture(isMoving ? Signs.Pause : Signs.Play);
    }

    /// <summary>Handles the answer that there are two pictures. If it comes too early to be true, the test starts again.</summary>
    void Answer()
    {
        if (time < Together + Soonest)
        {
            ConfirmButton.Refuse();
            SetOut();
            return;
        }
        var isFirst = isConverging;
        Record(MathF.Abs(pair.Distance));
        if (isFirst) steps.Praise(0);
    }

    /// <summary>
    /// Handles pictures that have reached the edge without an answer. The first time, the child may not have understood, and the
    /// instructions return. The second time, the child probably looks with one eye only, so the result is 0.
    /// </summary>
    void EndUnanswered()
    {
        if (wasAtEdge) Record(0);
        else Prepare(isConverging);
        wasAtEdge = true;
    }

    void Record(float distance)
    {
        Log.Info($"{(isConverging ? "集合" : "散开")}值: {distance}");
        isMoving = false;
        var millimetres = distance / Ruler.Points(1);
        if (isConverging)
        {
            convergence = millimetres;
            Prepare(isConverging: false);
        }
        else
        {
            pair.Distance = 0;
            donePage.ShowInsteadOf(movingPage);
            done.Show(lit: 2, done: 2);
            done.Praise(1);
            After(Farewell, () => next(convergence, millimetres));
        }
    }
}
