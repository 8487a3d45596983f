namespace Whale.Kit.Showcase;

public sealed class LinkGame : Game
{
    public Node overPanel;
    public Label scoreText, resultText;
    public RoundTimer clock;
    public Board<Fruit> board;

    Chain<Fruit> chain = null!;
    int score;

    protected override void OnCreate()
    {
        chain = board.Node.Add(new Chain<Fruit>(board, (fruit, other) => fruit.Kind == other.Kind, () => Fruit.Any(Random)));
        chain.Linked.Add(fruit => fruit.ScaleTo(1.2f, 0.1f));
        chain.Unlinked.Add(fruit => fruit.ScaleTo(1, 0.1f));
        chain.Finished.Add(fruits => scoreText.Text = $"{score += fruits.Length}");
    }

    protected override void Begin()
    {
        chain.FillBoard();
        scoreText.Text = $"{score = 0}";
        clock.Begin(60, End);
    }

    void End()
    {
        resultText.Text = $"你收了 {score} 个水果！";
        Win(overPanel, after: 0);
    }
}
