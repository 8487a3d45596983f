namespace Whale.Kit.Showcase;

public sealed class LinkGame : Component
{
    public Node startPanel, gamePanel, overPanel;
    public Button startButton, againButton;
    public Label scoreText, resultText;
    public Clock clock;
    public Board<Fruit> board;

    Chain<Fruit> chain = null!;
    int score;

    protected override void OnStart()
    {
        startButton.OnClick(Begin);
        againButton.OnClick(Begin);
        chain = board.Node.Add(new Chain<Fruit>(board, (one, other) => one.Kind == other.Kind, () => Fruit.Any(Random)));
        chain.Linked.Add(fruit => fruit.ScaleTo(1.2f, 0.1f));
        chain.LetGo.Add(fruit => fruit.ScaleTo(1, 0.1f));
        chain.Finished.Add(fruits => scoreText.SetText($"{score += fruits.Length}"));
    }

    void Begin()
    {
        gamePanel.Open(back: () => startPanel.Open());
        chain.Deal();
        scoreText.SetText($"{score = 0}");
        clock.Begin(60, End);
    }

    void End()
    {
        resultText.SetText($"你收了 {score} 个水果！");
        overPanel.Open(back: () => startPanel.Open());
    }
}
