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

    readonly string wording;
    readonly Action<float, float> next;
    readonly Pair pair;
    readonly RangeGuide guide;
    readonly Steps steps;
    readonly Label modeText = Note("");
    readonly Node restingPage, movingPage;

    bool isGathering, isMoving;
    float gathered;

    /// <param name="wording">Begins the sentence that tells what is measured.</param>
    /// <param name="game">How the game looks that follows.</param>
    /// <param name="next">Gets how far each picture went from the middle, in points: inwards, and apart.</param>
    RangeTest(Node page, string title, string wording, Art art, float height, Art game, Action<float, float> next)
    {
        (this.wording, this.next) = (wording, next);
        pair = Pair.ToPart(art, height, page);
        page.Put(movingPage = Layer(PauseButton.At(Place.BottomLeft), ConfirmButton.At(Place.Bottom)));
        var example = Layer();
        guide = new(Pair.ToPart(art, 480, example));
        steps = Steps.Of(art, game);
        page.Put(restingPage = Panel("",
            Row(Title(title), steps),
            Preview.Of(example, guide, Pair.Reminder),
            Row(modeText, Text("看见两个，马上按 ✓")),
            StartButton,
            CardPage.WayThere()));
    }

    public Button StartButton { get; } = Button(Signs.Play, "开始", Theme.Teal);

    /// <summary>Small and aside, so that a child finds the other one.</summary>
    public Button PauseButton { get; } = Button(Signs.Pause, Theme.Night);


    /// <summary>Has a key too, so that nobody has to look away from the pictures.</summary>
    public Button ConfirmButton { get; } = HoldButton(Signs.Check, Theme.Night).WithKey(Key.Space);

    /// <summary>Who still sees one of them here looks with one eye alone, and nothing was measured.</summary>
    bool IsAtEdge => pair.Distance + pair.Blue.Size.X / 2 >= Screen.Size.X / 2;

    /// <inheritdoc cref="RangeTest(Node, string, string, Art, float, Art, Action{float, float})"/>
    public static Node Page(string title, string wording, Art art, float height, Art game, Action<float, float> next)
    {
        var page = Layer();
        return page.With(new RangeTest(page, title, wording, art, height, game, next));
    }

    protected override void OnStart()
    {
        StartButton.OnClick(() =>
        {
            if (isGathering) CardPage.OpenIfNeeded(Ruler, SetOut);
            else SetOut();
        });
        PauseButton.OnClick(() => Move(!isMoving));
        ConfirmButton.OnClick(() => Take(MathF.Abs(pair.Distance)));
    }

    protected override void OnEnable() => Prepare(isGathering: true);

    /// <summary>Back to what is to be done, and to the start of this way.</summary>
    protected override bool OnBack()
    {
        if (!movingPage.IsShown) return false;
        Prepare(isGathering);
        return true;
    }

    protected override void OnUpdate()
    {
        if (!isMoving) return;
        var goal = pair.Distance + (isGathering ? Speed : -Speed) * Time.Delta;
        pair.Distance = goal;
        if (isGathering && IsAtEdge) Take(0);
        else if (pair.Distance != goal) Take(-pair.Distance); // eyes can't part further
    }

    void Prepare(bool isGathering)
    {
        (this.isGathering, guide.IsGathering, isMoving, pair.Distance) = (isGathering, isGathering, false, 0);
        steps.Show(isGathering ? 0 : 1);
        modeText.Text = $"{wording}{(isGathering ? "集合" : "散开")}范围";
        restingPage.ShowInsteadOf(movingPage);
    }

    void SetOut()
    {
        movingPage.ShowInsteadOf(restingPage);
        Move(true);
    }

    void Move(bool isMoving)
    {
        this.isMoving = isMoving;
        PauseButton.SetPicture(isMoving ? Signs.Pause : Signs.Play);
    }

    void Take(float distance)
    {
        Log.Info($"{(isGathering ? "集合" : "散开")}值: {distance}");
        isMoving = false;
        if (isGathering)
        {
            gathered = distance;
            Prepare(isGathering: false);
            steps.Praise(0);
        }
        else next(gathered, distance);
    }
}
