namespace Whale.TapGames.TruckCatch;

/// <summary>The inside of a truck's trailer. The number on the trailer multiplies the points of each ball that falls in.</summary>
public sealed class sgdTruckScoreCalculator : Component
{
    /// <summary>Colours of the truck's trailer, one for each score multiplier, starting at 1.</summary>
    static readonly Color[] Colors =
    [
        .. new[]
        {
            "#56C6CC", "#56CC9A", "#56CC6F", "#47D138", "#6FD138", "#97D138", "#BAD138", "#D1CC9A",
            "#D1A938", "#D18F38", "#D17B38", "#D15938", "#D1383A", "#D13855", "#D61B3F",
        }.Select(Color.Hex),
    ];

    public Body2D truckBody;
    public RoundedPanel trailer;
    public Label multiplierText, scoreText;
    public Node[] wheels = [];

    public int multiplier { get; private set; } = 1;

    /// <summary>Points that the truck has earned since it last appeared.</summary>
    int score;

    /// <summary>Raised when a ball falls into the trailer.</summary>
    public Signal<Ball> Caught { get; } = new();

    /// <summary>Prepares the truck for its next run: sets a random multiplier, and clears the points of the last run.</summary>
    /// <param name="level">Highest possible multiplier.</param>
    public void ScoreMultiplier(int level)
    {
        multiplier = Random.Range(1, level + 1);
        multiplierText.Text = $"{multiplier}X";
        trailer.Color = Colors[Math.Min(multiplier, Colors.Length) - 1];
        score = 0;
        scoreText.Text = "";
    }

    /// <param name="points">Points of a ball. They are already multiplied.</param>
    public void AddPoints(int points)
    {
        score += points;
        scoreText.Text = $"+{score}";
        scoreText.StopTweens();
        scoreText.Node.UniformScale = 1.3f;
        scoreText.ScaleTo(1, 0.2f);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<Ball>() is { } ball) Caught.Raise(ball);
    }
}
