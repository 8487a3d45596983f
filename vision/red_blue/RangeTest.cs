using Whale.Vision.TrueSize;

namespace Whale.Vision.RedBlue;

/// <summary>
/// Finds out how far two pictures may part until the child sees two of them: first so that the eyes turn inwards, and then so that
/// they part. It begins anew each time its page is shown.
/// </summary>
public sealed class RangeTest : Component
{
    /// <summary>Points a second of each picture. A child presses late, which must add little to what is measured.</summary>
    public const float Speed = 40;

    /// <summary>Seconds for which the pictures lie on each other first, so that the eyes find them and the child sees one.</summary>
    public const float Together = 1;

    /// <summary>Nobody sees two pictures and presses within so many seconds after they have set out.</summary>
    const float Soonest = 0.5f;

    /// <summary>Seconds for which they wait where eyes can't part further, for who sees two only there.</summary>
    const float LastLook = 2;

    /// <summary>Seconds from the second answer to the game, in which the child sees that both tests are done.</summary>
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

    /// <summary>Whether they have come to the edge already while nobody pressed.</summary>
    bool wasAtEdge;

    /// <summary>Seconds since the pictures were first seen together.</summary>
    float time;

    float convergence;

    /// <param name="wording">Begins the sentence that tells what is measured.</param>
    /// <param name="game">How the game looks that follows.</param>
    /// <param name="showGame">Shows in small how it is played, with the pictures as it has them.</param>
    /// <param name="next">Gets how far each picture went from the middle, in millimetres: inwards, and apart.</param>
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

    /// <summary>Small and aside, so that a child finds the other one.</summary>
    public Button PauseButton { get; } = Button(Signs.Pause, Theme.Night);

    /// <summary>Has a key too, so that nobody has to look away from the pictures.</summary>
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

    /// <summary>Back to what is to be done, and to the start of this way.</summary>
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
        else if (!isConverging && distance + pair.Distance > Speed * LastLook) Record(-pair.Distance); // eyes can't part further
    }

    void Prepare(bool isConverging)
    {
        (this.isConverging, guide.IsConverging, isMoving, pair.Distance) = (isConverging, isConverging, false, 0);
        CancelAll();
        ShowExample(ofGame: false);
        modeText.Text = $"{wording}{(isConverging ? "集合" : "散开")}范围";
        restingPage.ShowInsteadOf(movingPage, donePage);
    }

    /// <summary>The test that comes and the game are shown in turn.</summary>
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

    /// <summary>The child says that there are two. Who says so before it can be true sees the pictures together once more.</summary>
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
    /// Who didn't press may not have understood, and sees once more what to do. The second time the child does see one picture, and looks
    /// with one eye alone: nothing was measured.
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
