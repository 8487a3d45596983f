namespace Whale.Dichoptic.CardPairs;

/// <summary>Deals the cards of a level, which the child has to remove in pairs before the time is up.</summary>
public sealed class LlkGameManager : Game
{
    /// <summary>Distance between neighbouring cards.</summary>
    const float CardGap = 24;

    /// <summary>Seconds between a win and the next level. Meanwhile, the child sees that all pairs are found.</summary>
    const float NextLevelDelay = 2.5f;

    /// <summary>The levels of the game. The last one repeats endlessly.</summary>
    public LevelData[] levels =
    [
        new(AnimalTypeCount: 3, TotalCardCount: 6, Theme.Blue),
        new(AnimalTypeCount: 4, TotalCardCount: 8, Theme.Amber),
        new(AnimalTypeCount: 5, TotalCardCount: 10, Theme.Green),
        new(AnimalTypeCount: 6, TotalCardCount: 12, Theme.Pink),
        new(AnimalTypeCount: 6, TotalCardCount: 14, Theme.Purple),
        new(AnimalTypeCount: 6, TotalCardCount: 30, Theme.Teal),
    ];

    /// <summary>Time limit for a level, in seconds.</summary>
    public float timeLimit = 180;

    public Node gameOverPanel, levelWinPanel, cardContainer;
    public Label levelText;
    public RoundClock clock;

    int currentLevel;
    int remainingCards;

    /// <summary>The first card of a pair, until the child taps the second one.</summary>
    LlkAnimalCard? firstSelectedCard;

    /// <summary>Starts again with the first level.</summary>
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
        clock.Begin(timeLimit, () => Lose(gameOverPanel));
        var level = Math.Min(currentLevel, levels.Length);
        GenerateCards(levels[level - 1]);
    }

    /// <summary>Deals the cards in rows that are as equal in length as possible.</summary>
    void GenerateCards(LevelData level)
    {
        remainingCards = level.TotalCardCount;
        // Until they are shuffled, each two successive cards form a pair. If there are more pairs than animals, the animals repeat.
        var types = new int[level.TotalCardCount];
        for (var index = 0; index < types.Length; index++)
        {
            var pair = index / 2;
            types[index] = pair % level.AnimalTypeCount;
        }
        Random.Shuffle(types);

        var (rowCount, cellSize) = BoardArea.Fit(level.TotalCardCount);
        var middleRow = (rowCount - 1) / 2f;
        for (var row = 0; row < rowCount; row++)
        {
            var firstIndex = FirstIndexIn(row);
            var lastIndex = FirstIndexIn(row + 1) - 1;
            var middleIndex = (firstIndex + lastIndex) / 2f;
            for (var index = firstIndex; index <= lastIndex; index++)
            {
                var cellsFromMiddle = new Vector2(index - middleIndex, middleRow - row);
                var position = BoardArea.Bounds.Center + cellsFromMiddle * cellSize;
                AddCard(index, types[index], level.Color, position, size: cellSize - CardGap);
            }
        }

        int FirstIndexIn(int row) => (int)MathF.Round((float)level.TotalCardCount * row / rowCount);
    }

    /// <param name="index">Index of the card in the order in which the cards appear.</param>
    void AddCard(int index, int type, Color color, Vector2 position, float size)
    {
        var card = new LlkAnimalCard { animalTypeId = type, picture = Animals.All[type], color = color, gameManager = this };
        cardContainer.AddElement(Drawing(card, size, size)).At(position.X, position.Y);
        card.Node.UniformScale = 0;
        card.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(index * 0.03f);
    }

    public void OnCardSelected(LlkAnimalCard card)
    {
        if (!IsPlaying) return; // The time is up, and the result page is about to open.
        if (!firstSelectedCard)
        {
            firstSelectedCard = card;
            card.SetSelected(true);
            Sound.Play(Sounds.Pop);
            ExpectLateTaps(SlowestReaction);
            return;
        }

        // Many children tap twice, or until they see that the card is selected.
        if (card == firstSelectedCard && IsTapLate) return;

        var firstCard = firstSelectedCard;
        firstSelectedCard = null;
        if (card == firstCard)
        {
            card.SetSelected(false);
        }
        else if (card.animalTypeId == firstCard.animalTypeId)
        {
            RemovePair(firstCard, card);
        }
        else
        {
            firstCard.SetSelected(false);
            card.MarkWrong();
        }
    }

    void RemovePair(LlkAnimalCard firstCard, LlkAnimalCard secondCard)
    {
        secondCard.MarkCorrect(); // One check mark is enough for the pair.
        firstCard.MatchSuccess(secondCard);
        secondCard.MatchSuccess(firstCard);
        remainingCards -= 2;
        if (remainingCards == 0) WinLevel();
    }

    /// <summary>Ends the level. The next one starts automatically.</summary>
    void WinLevel()
    {
        currentLevel++;
        Win(levelWinPanel, after: 1);
        After(NextLevelDelay, Play);
    }

    /// <param name="AnimalTypeCount">Number of different animals, up to 18.</param>
    /// <param name="TotalCardCount">Number of cards. It must be even.</param>
    /// <param name="Color">Colour of the cards.</param>
    public readonly record struct LevelData(int AnimalTypeCount, int TotalCardCount, Color Color);
}
