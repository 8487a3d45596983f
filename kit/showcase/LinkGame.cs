namespace Whale.Kit.Showcase;

/// <summary>The player has a minute to link as many fruits as possible, always at least three of the same kind.</summary>
public sealed class LinkGame : Game
{
    public Node overPanel;
    public Label scoreText, resultText;
    public RoundClock clock;
    public Board<Fruit> board;

    const float RoundSeconds = 60;

    Chain<Fruit> chain = null!;
    int score;

    protected override void OnCreate()
    {
        chain = board.Node.Add(new Chain<Fruit>(board, AreAlike, () => Fruit.CreateRandom(Random)));
        chain.Linked.Add(fruit => fruit.ScaleTo(1.2f, 0.1f));
        chain.Unlinked.Add(fruit => fruit.ScaleTo(1, 0.1f));
        chain.Finished.Add(fruits => ShowScore(score + fruits.Length));
    }

    static bool AreAlike(Fruit fruit, Fruit other) => fruit.Kind == other.Kind;

    protected override void Begin()
    {
        chain.FillBoard();
        ShowScore(0);
        clock.Begin(RoundSeconds, ShowResult);
    }

    void ShowScore(int newScore)
    {
        score = newScore;
        scoreText.Text = $"{score}";
    }

    void ShowResult()
    {
        resultText.Text = $"你收了 {score} 个水果！";
        Win(overPanel, after: 0);
    }
}
