namespace Whale.PlacementPuzzles.MemoryCards;

/// <summary>Deals pairs of cards, shows them for a while, and lets the child find the pairs. Each level has one more pair.</summary>
public sealed class FcGameManager : Game
{
    /// <summary>Seconds between two cards when they are dealt.</summary>
    const float DealStep = 0.03f;

    /// <summary>Seconds from the last pair of a level to the next level.</summary>
    const float SecondsToNextLevel = 1.2f;

    /// <summary>Seconds in which a dealt card grows to its full size.</summary>
    const float GrowSeconds = 0.3f;

    /// <summary>Number of pairs in the first level.</summary>
    public int initialPairs = 3;

    /// <summary>Maximum number of pairs in later levels. There are never more pairs than animals.</summary>
    public int maxPairs = 10;

    /// <summary>
    /// Seconds for which the child can look at the cards in the first level before they are turned over. Each further level has 0.3 s less,
    /// down to 2 s.
    /// </summary>
    public float memorizeTime = 5;

    /// <summary>
    /// Seconds for which two cards that don't match stay visible in the first level. Each further level has 0.05 s less, down to 0.3 s.
    /// </summary>
    public float flipBackDelay = 0.8f;

    /// <summary>Seconds that a card takes to turn over.</summary>
    public float flipDuration = 0.3f;

    /// <summary>Gap between the touch areas of neighbouring cards, in screen points.</summary>
    public float touchAreaPadding = 20;

    // Limits for the width of a card, in screen points. By default, cards are as large as the table allows.
    public float minCardSize = 0;
    public float maxCardSize = float.PositiveInfinity;

    public Art[] animalSprites = [];
    public Label levelText;

    /// <summary>The table on which the cards lie.</summary>
    public Node cardContainer;

    readonly List<FcCard> cards = [];
    int currentLevel;
    int matchedPairs;

    /// <summary>The first of the two cards that the child turns over, or null.</summary>
    FcCard? firstCard;

    /// <summary>Whether the child can turn over cards now.</summary>
    bool canFlip;

    Node? confetti;

    /// <summary>Seconds until the last card has been dealt.</summary>
    float dealTime => GrowSeconds + DealStep * cards.Count;

    /// <summary>The <see cref="memorizeTime"/> of the current level.</summary>
    float CurrentMemorizeTime => MathF.Max(2, memorizeTime - 0.3f * (currentLevel - 1));

    /// <summary>The <see cref="flipBackDelay"/> of the current level.</summary>
    float CurrentFlipBackDelay => MathF.Max(0.3f, flipBackDelay - 0.05f * (currentLevel - 1));

    protected override void ResetRound() => ClearCards();

    protected override void Begin() => SetupGame(1);

    void SetupGame(int level)
    {
        currentLevel = level;
        levelText.Text = $"关卡 {level}";
        ClearCards();
        RemoveConfetti();
        CreateCards(pairs: Math.Min(initialPairs + level - 1, maxPairs));
        Run(StartMemorizePhase());
    }

    void ClearCards()
    {
        StopCoroutines();
        canFlip = false;
        matchedPairs = 0;
        firstCard = null;
        foreach (var card in cards) card.Node.Destroy();
        cards.Clear();
    }

    /// <summary>Removes the confetti for the previous level, so that it doesn't cover the cards that the child has to remember.</summary>
    void RemoveConfetti()
    {
        if (confetti) confetti.FadeTo(0, 0.3f).Then(confetti.Destroy);
    }

    // ---- Dealing ----

    void CreateCards(int pairs)
    {
        Random.Shuffle(animalSprites);
        var chosenAnimals = animalSprites.Take(pairs).ToArray();
        Art[] pictures = [.. chosenAnimals, .. chosenAnimals];
        Random.Shuffle(pictures);
        var (columns, rows) = CalculateOptimalGrid(pictures.Length);
        var cardSize = Math.Clamp(CardSizeIn(columns, rows), minCardSize, maxCardSize);
        for (var i = 0; i < pictures.Length; i++)
        {
            var column = i % columns;
            var row = i / columns;
            // The last row may have fewer cards, and is centred too.
            var cardsInRow = Math.Min(columns, pictures.Length - row * columns);
            var columnsFromMiddle = column - (cardsInRow - 1) / 2f;
            var rowsFromMiddle = (rows - 1) / 2f - row;
            var position = new Vector2(columnsFromMiddle, rowsFromMiddle) * (cardSize + touchAreaPadding);

            var card = new FcCard { frontImage = pictures[i], gameManager = this };
            cardContainer.AddElement(Drawing(card, cardSize, cardSize)).At(position.X, position.Y);
            card.Node.UniformScale = 0;
            card.ScaleTo(1, GrowSeconds).Ease(Ease.OutBack).Delay(i * DealStep);
            cards.Add(card);
        }
    }

    /// <summary>Returns the number of columns and rows that makes the cards as large as possible.</summary>
    (int Columns, int Rows) CalculateOptimalGrid(int count)
    {
        var grids = Enumerable.Range(1, count).Select(rows => (Columns: ColumnsFor(rows), Rows: rows));
        return grids.MaxBy(grid => CardSizeIn(grid.Columns, grid.Rows));

        int ColumnsFor(int rows) => (count + rows - 1) / rows;
    }

    /// <summary>Returns how large the cards can be in a grid on the table.</summary>
    float CardSizeIn(int columns, int rows)
    {
        var cellSize = cardContainer.Get<Box>()!.Size / new Vector2(columns, rows);
        return MathF.Min(cellSize.X, cellSize.Y) - touchAreaPadding;
    }

    // ---- Playing ----

    /// <summary>Lets the child look at the cards, and then turns them face down.</summary>
    IEnumerator<Wait> StartMemorizePhase()
    {
        yield return Wait.Seconds(dealTime + CurrentMemorizeTime);
        Sound.Play(Sounds.Turn);
        foreach (var card in cards) card.FlipCard(toFront: false);
        yield return Wait.Seconds(flipDuration);
        canFlip = true;
    }

    public void OnCardClicked(FcCard card)
    {
        var isFaceUp = card.isFlipped;
        if (!canFlip || isFaceUp)
        {
            card.Shake(12);
            return;
        }
        Sound.Play(Sounds.Turn);
        var turning = card.FlipCard(toFront: true);
        if (firstCard) Run(CheckForMatch(firstCard, card, turning));
        else firstCard = card;
    }

    /// <param name="turning">The animation that turns over the second card.</param>
    IEnumerator<Wait> CheckForMatch(FcCard first, FcCard second, Coroutine turning)
    {
        canFlip = false;
        firstCard = null;
        var isPair = first.frontImage == second.frontImage;
        if (isPair)
        {
            // The child can go on while the second card is still turning.
            yield return Wait.Seconds(0.1f);
            canFlip = true;
            yield return turning;
            ConfirmPair(first, second);
            yield break;
        }

        yield return turning;
        Sound.Play(Sounds.Wrong); // MarkWrong() isn't called here, because it would cover the animal with a ✕.
        // Meanwhile, the cards that lie face down are faded, and can't be tapped.
        var closedCards = cards.Where(card => !card.isFlipped);
        CoolDown(CurrentFlipBackDelay, [.. closedCards]);
        yield return Wait.Seconds(CurrentFlipBackDelay);
        Sound.Play(Sounds.Turn);
        first.FlipCard(toFront: false);
        second.FlipCard(toFront: false);
        canFlip = true;
    }

    void ConfirmPair(FcCard first, FcCard second)
    {
        first.ShowBurst();
        second.MarkCorrect();
        matchedPairs++;
        if (matchedPairs * 2 < cards.Count) return;

        Sound.Play(Sounds.Win);
        confetti = Celebrate();
        After(SecondsToNextLevel, StartNextLevel);
    }

    void StartNextLevel() => SetupGame(currentLevel + 1);
}
