namespace Whale.Dichoptic.CardPairs;

/// <summary>Deals the cards of a level, which the child has to remove in pairs before the time is up.</summary>
public sealed class LlkGameManager : Game
{
    /// <summary>Time limit for a level, in seconds.</summary>
    const float timeLimit = 180;

    const float CardGap = 24;

    /// <summary>Seconds after a mismatch during which taps don't count.</summary>
    const float PenaltyTime = 0.5f;

    /// <summary>The levels of the game. The last one repeats endlessly.</summary>
    static readonly LevelData[] levels =
    [
        new(3, 6, Theme.Blue), new(4, 8, Theme.Amber), new(5, 10, Theme.Green), new(6, 12, Theme.Pink), new(6, 14, Theme.Purple),
        new(6, 30, Theme.Teal),
    ];

    public Node gameOverPanel, levelWinPanel, cardContainer;
    public Label levelText;
    public RoundTimer clock;

    int currentLevel;
    int remainingCards;

    /// <summary>The first card of a pair, until the child taps the second one.</summary>
    LlkAnimalCard? firstSelectedCard;

    public void StartGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        firstSelectedCard = null;
        foreach (var card in cardContainer.Children) card.Destroy();
    }

    protected override void Begin()
    {
        levelText.Text = $"关卡: {currentLevel}";
        clock.Begin(timeLimit, () => LoseUnlessRecord(gameOverPanel, after: 0));
        GenerateCards(levels[Math.Min(currentLevel, levels.Length) - 1]);
    }

    void GenerateCards(LevelData level)
    {
        remainingCards = level.TotalCardCount;
        int[] types = [.. Enumerable.Range(0, remainingCards).Select(card => card / 2 % level.AnimalTypeCount)];
        Random.Shuffle(types);
        var (rows, side) = BoardArea.Fit(remainingCards);
        for (var row = 0; row < rows; row++)
        {
            var (first, end) = (FirstOf(row), FirstOf(row + 1));
            for (var i = first; i < end; i++)
            {
                var position = BoardArea.Room.Center + new Vector2(i - (first + end - 1) / 2f, (rows - 1) / 2f - row) * side;
                var card = new LlkAnimalCard { animalTypeId = types[i], animal = Animals.All[types[i]], color = level.Color, gameManager = this };
                cardContainer.AddElement(Drawing(card, side - CardGap, side - CardGap)).At(position.X, position.Y);
                card.Node.UniformScale = 0;
                card.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(i * 0.03f);
            }
        }

        int FirstOf(int row) => (int)MathF.Round((float)remainingCards * row / rows);
    }

    public void OnCardSelected(LlkAnimalCard card)
    {
        if (IsCoolingDown) return;
        if (!firstSelectedCard)
        {
            firstSelectedCard = card;
            card.SetSelected(true);
            Sound.Play(Sounds.Pop);
            return;
        }
        var first = firstSelectedCard;
        firstSelectedCard = null;
        if (card == first) card.SetSelected(false);
        else if (card.animalTypeId != first.animalTypeId)
        {
            first.SetSelected(false);
            card.MarkWrong();
            CoolDown(PenaltyTime, cardContainer);
        }
        else
        {
            card.MarkCorrect();
            first.MatchSuccess(card);
            card.MatchSuccess(first);
            remainingCards -= 2;
            if (remainingCards == 0) WinLevel();
        }
    }

    /// <summary>Ends the level. The next one starts automatically.</summary>
    void WinLevel()
    {
        currentLevel++;
        if (!IsPlaying) return;
        Win(levelWinPanel, after: 1);
        After(2.5f, Play);
    }

    readonly record struct LevelData(int AnimalTypeCount, int TotalCardCount, Color Color);
}
