namespace Whale.Tests.Kit;

/// <summary>
/// A game without any objects, for tests of what all games share. From its page "Start", the player comes to the page "Choice", where the
/// button "Play" begins a round.
/// </summary>
sealed class SampleGame : Game
{
    public const string BestScoreKey = "BestScore";

    public Node choice;
    public Node result;

    /// <summary>A popup that no button opens.</summary>
    public Node hint;

    /// <summary>A text that is visible during a round.</summary>
    public Label Message { get; set; } = null!;

    public int RoundsBegun { get; private set; }

    /// <summary>The score of this round, which the test sets. It is saved when the round ends.</summary>
    public float Score { get; set; }

    /// <summary>Counts the seconds of the latest round by delayed calls.</summary>
    public int SecondsPlayed { get; private set; }

    /// <summary>Music that stops at the end of each round, or null.</summary>
    public SoundClip? Music { get; init; }

    protected override SoundClip? RoundMusic => Music;

    /// <summary>Called every frame, for example to show the guide hand.</summary>
    public Action Updated { get; set; } = () => { };

    public void Build(Node scene)
    {
        scene.Add(this);
        Pages(
            Panel("Start", Button("Choose", click: () => choice.Open())),
            choice = Panel("Choice", Button("Play", click: Play)),
            gamePanel = Layer(Text("Round"), Message = Text("Oh")),
            result = Popup("Result", Button("Again", click: Play)),
            hint = Popup("Hint").Named("Hint"));
    }

    /// <summary>Adds the game with a round that covers only the upper half of the screen, so that a demo has room below it.</summary>
    /// <param name="buildFirstPage">Creates the page with the demo and the button that begins the round.</param>
    public void BuildInUpperHalf(Node scene, Func<Node> buildFirstPage)
    {
        scene.Add(this);
        var firstPage = buildFirstPage();
        gamePanel = Layer(Drawing(new RoundedPanel(), 1900, 500).At(Anchor.Top));
        var popup = Popup("Result");
        Pages(firstPage, gamePanel, popup);
        // The tests of demos don't open the other pages, so one popup takes the place of all.
        choice = popup;
        result = popup;
        hint = popup;
        Message = Text("");
    }

    /// <summary>Loses the round, unless the test has saved a new record.</summary>
    public void Lose(Node? subject = null) => WinIfRecordElseLose(result, closeUpOf: subject);

    public void ContinueToNext() => End(Play);
    public void WinAndContinue() => Win(Play);

    protected override void ResetRound()
    {
        Score = 0;
        SecondsPlayed = 0;
    }

    protected override void SaveResult() => SaveBest(BestScoreKey, Score);

    protected override void Begin()
    {
        RoundsBegun++;
        Every(1, () => SecondsPlayed++);
    }

    protected override void OnUpdate() => Updated();
}
