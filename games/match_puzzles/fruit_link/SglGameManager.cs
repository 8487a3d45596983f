namespace Whale.MatchPuzzles.FruitLink;

/// <summary>Counts the child's points. The game has no fixed end.</summary>
public sealed class SglGameManager : Game
{
    public const int gridWidth = 7, gridHeight = 7;
    public const float cellSize = 143;
    const int minMatchCount = 3, baseScore = 100, bonusScorePerFruit = 50;

    /// <summary>A combo ends if the child links nothing for this many seconds.</summary>
    const float comboTimeLimit = 3;
    const int maxCombo = 10;

    const string HIGH_SCORE_KEY = "SglHighScore";

    /// <summary>Ranks of the player, and the score at which each rank is reached.</summary>
    static readonly (int Score, string Name)[] Ranks =
        [(10000, "传奇大师"), (5000, "超级高手"), (2000, "熟练玩家"), (1000, "进阶玩家"), (500, "初级玩家"), (0, "新手")];

    public Board<SglFruit> board;
    public Label scoreText, highScoreText, rankText, comboText;

    Chain<SglFruit> chain = null!;
    int currentScore;

    /// <summary>Number of chains so far, each linked soon after the one before.</summary>
    int currentCombo;

    protected override void OnCreate()
    {
        chain = board.Node.Add(new Chain<SglFruit>(board, (fruit, other) => fruit.fruitType == other.fruitType, NewFruit) { VanishTime = 0.5f });
        chain.Linked.Add(fruit => Wake(fruit, true));
        chain.Unlinked.Add(fruit => Wake(fruit, false));
        chain.Finished.Add(AddScore);
    }

    protected override void Begin()
    {
        currentScore = 0;
        ResetCombo();
        ShowScore();
        chain.FillBoard();
    }

    SglFruit NewFruit()
    {
        var fruit = new SglFruit { fruitType = Random.Range(0, SglFruit.Kinds) };
        Drawing(fruit, cellSize * 0.9f, cellSize * 0.9f);
        return fruit;
    }

    static void Wake(SglFruit fruit, bool isAwake)
    {
        fruit.isSelected = isAwake;
        fruit.ScaleTo(isAwake ? 1.12f : 1, 0.1f);
    }

    void AddScore(SglFruit[] fruits)
    {
        var points = baseScore + bonusScorePerFruit * (fruits.Length - minMatchCount) + ComboBonus;
        var (before, wasRecord) = (RankOf(currentScore), IsRecord);
        currentScore += points;
        ContinueCombo();
        SaveBest(HIGH_SCORE_KEY, currentScore);
        fruits[^1].ShowFloatingText($"+{points}");
        ShowScore();
        if (IsRecord && !wasRecord) Praise("新纪录！");
        else if (RankOf(currentScore) is var rank && rank != before) Praise($"{rank}！");
        else Sound.Play(Sounds.Right);
    }

    /// <summary>20 points for the second chain of a combo, 50 for the third, 90 for the fourth, and so on.</summary>
    int ComboBonus => 5 * currentCombo * (currentCombo + 3);

    void ContinueCombo()
    {
        currentCombo = Math.Min(currentCombo + 1, maxCombo);
        Cancel(ResetCombo);
        After(comboTimeLimit, ResetCombo);
        if (currentCombo == 1) return;
        comboText.Text = $"连击 x{currentCombo}!";
        comboText.PunchScale(1.3f);
    }

    void ResetCombo()
    {
        currentCombo = 0;
        comboText.Text = "";
    }

    void ShowScore()
    {
        scoreText.Text = $"{currentScore:N0}";
        highScoreText.Text = $"最高分：{Settings.GetInt(HIGH_SCORE_KEY):N0}";
        rankText.Text = RankOf(currentScore);
    }

    void Praise(string text)
    {
        board.ShowFloatingText(text);
        rankText.PunchScale();
        Celebrate();
        Sound.Play(Sounds.LevelUp);
    }

    static string RankOf(int score) => Ranks.First(rank => score >= rank.Score).Name;
}
