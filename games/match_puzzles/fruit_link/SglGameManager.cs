namespace Whale.MatchPuzzles.FruitLink;

/// <summary>Counts the child's points. The game goes on until the child ends it on the pause page.</summary>
public sealed class SglGameManager : Game
{
    const string HIGH_SCORE_KEY = "SglHighScore";

    /// <summary>Ranks of the player, and the score at which each rank is reached.</summary>
    static readonly (int Score, string Name)[] Ranks =
    [
        (10000, "传奇大师"),
        (5000, "超级高手"),
        (2000, "熟练玩家"),
        (1000, "进阶玩家"),
        (500, "初级玩家"),
        (0, "新手"),
    ];

    // Number of columns and rows of the board.
    public int gridWidth = 7;
    public int gridHeight = 7;

    /// <summary>Width and height of a cell, in points. The board may be at most 1080 points high, like the screen.</summary>
    public float cellSize = 143;

    /// <summary>Number of fruits in the shortest possible chain, up to 10.</summary>
    public int minMatchCount = 3;

    /// <summary>Points for the shortest possible chain.</summary>
    public int baseScore = 100;

    /// <summary>Points for each further fruit of a chain.</summary>
    public int bonusScorePerFruit = 50;

    /// <summary>A combo ends if the child links nothing for this many seconds.</summary>
    public float comboTimeLimit = 3;

    /// <summary>The bonus for a combo stops growing at this length.</summary>
    public int maxCombo = 10;

    /// <summary>Seconds that the fruits of a chain take to disappear.</summary>
    public float destroyDuration = 0.5f;

    public Board<SglFruit> board;
    public Label scoreText, highScoreText, rankText, comboText, finalScoreText;
    public Node gameOverPanel;

    /// <summary>The star on the result page.</summary>
    public Picture finalStar;

    Chain<SglFruit> chain = null!;
    int currentScore;

    /// <summary>Number of chains so far, each linked soon after the one before.</summary>
    int currentCombo;

    /// <summary>
    /// Bonus for the next chain: 20 points for the second chain of a combo, 20 + 30 for the third, 20 + 30 + 40 for the fourth, and so on.
    /// </summary>
    int BonusForNextChain
    {
        get
        {
            // The combo doesn't include the next chain yet, so its length is the number of summands.
            const int firstSummand = 20;
            const int increase = 10;
            var lastSummand = firstSummand + increase * (currentCombo - 1);
            return currentCombo * (firstSummand + lastSummand) / 2;
        }
    }

    protected override bool ResumesWithBackKey => true;

    protected override void OnCreate()
    {
        chain = new Chain<SglFruit>(board, areAlike: (fruit, other) => fruit.fruitType == other.fruitType, NewFruit)
        {
            VanishTime = destroyDuration,
        };
        board.Node.Add(chain);
        chain.Linked.Add(fruit => Select(fruit, true));
        chain.Unlinked.Add(fruit => Select(fruit, false));
        chain.Finished.Add(AddScore);
    }

    protected override void Begin()
    {
        currentScore = 0;
        ResetCombo();
        ShowScore();
        chain.CanPlayerLink = true;
        chain.MinLength = minMatchCount;
        chain.FillBoard();
    }

    SglFruit NewFruit()
    {
        var randomType = Random.Range(0, SglFruit.KindCount);
        return Drawing(new SglFruit { fruitType = randomType }, cellSize * 0.9f, cellSize * 0.9f);
    }

    static void Select(SglFruit fruit, bool isSelected)
    {
        fruit.isSelected = isSelected;
        fruit.ScaleTo(isSelected ? 1.12f : 1, 0.1f);
    }

    void AddScore(SglFruit[] linkedFruits)
    {
        var extraFruits = linkedFruits.Length - minMatchCount;
        var points = baseScore + bonusScorePerFruit * extraFruits + BonusForNextChain;
        var oldRank = RankOf(currentScore);
        var wasRecord = IsRecord;
        currentScore += points;
        ContinueCombo();
        SaveBest(HIGH_SCORE_KEY, currentScore); // updates IsRecord
        linkedFruits[^1].ShowFloatingText($"+{points}");
        ShowScore();

        var rank = RankOf(currentScore);
        if (IsRecord && !wasRecord) Praise("新纪录！");
        else if (rank != oldRank) Praise($"{rank}！");
        else Sound.Play(Sounds.Right);
    }

    void ContinueCombo()
    {
        currentCombo = Math.Min(currentCombo + 1, maxCombo);
        Cancel(ResetCombo);
        After(comboTimeLimit, ResetCombo);
        if (currentCombo == 1) return; // A single chain is no combo yet.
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

    /// <summary>Ends the game with the score so far. The result page replaces the pause page at once.</summary>
    public void EndGame()
    {
        chain.CanPlayerLink = false;
        finalScoreText.Text = $"最终分数: {currentScore}";
        finalStar.Node.IsActive = currentScore > 0;
        WinIfRecordElseLose(gameOverPanel, after: 0);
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
