namespace Whale.Kit.Showcase;

public sealed class LinkGame : Component
{
    public Node startPanel, gamePanel, overPanel;
    public Button startButton, againButton;
    public Label scoreText, resultText;
    public Clock clock;
    public Board<Fruit> board;

    readonly List<Cell> chain = [];
    int score;

    protected override void OnStart()
    {
        startButton.OnClick(Begin);
        againButton.OnClick(Begin);
        board.Pressed.Add(Link);
        board.Entered.Add(Link);
        board.Released.Add(() => Run(Take()));
    }

    void Begin()
    {
        gamePanel.Open(back: () => startPanel.Open());
        foreach (var fruit in board.Pieces) fruit.Node.Destroy();
        board.Refill(_ => Fruit.Any(Random));
        scoreText.SetText($"{score = 0}");
        clock.Begin(60, End);
    }

    /// <summary>The chain grows by a neighbour of the same kind.</summary>
    void Link(Cell cell)
    {
        if (board.PieceAt(cell) is not { } fruit || chain.Contains(cell)) return;
        if (chain.Count > 0 && (!cell.Touches(chain[^1]) || board.PieceAt(chain[^1])?.Kind != fruit.Kind)) return;
        chain.Add(cell);
        fruit.ScaleTo(1.2f, 0.1f);
        Sound.Play(Sounds.Combo(chain.Count));
    }

    IEnumerator<Wait> Take()
    {
        foreach (var cell in chain)
        {
            if (chain.Count < 3) board.PieceAt(cell)?.ScaleTo(1, 0.1f);
            else if (board.Take(cell) is { } fruit)
            {
                fruit.Burst();
                fruit.ScaleTo(0, 0.15f).Then(fruit.Node.Destroy);
                scoreText.SetText($"{++score}");
            }
        }
        chain.Clear();
        yield return Wait.Seconds(0.15f);
        board.Fall();
        yield return board.Refill(_ => Fruit.Any(Random));
    }

    void End()
    {
        resultText.SetText($"你收了 {score} 个水果！");
        overPanel.Open(back: () => startPanel.Open());
    }
}
