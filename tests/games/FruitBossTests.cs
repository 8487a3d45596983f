using Whale.MatchPuzzles.FruitBoss;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FruitBossTests
{
    const int LastBoss = 7;
    const int FirstBossHealth = 60;
    const int LastBossHealth = 500;
    const int CellCount = 64;
    const int PointsPerFruit = 10;
    const string ScoreLabel = "分数: ";

    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new FruitBossScene()).Tap("简单").Wait(1).Tap("开始").Wait(2);

    FrGameManager Game => play.Get<FrGameManager>();
    FrBossManager Boss => play.Get<FrBossManager>();

    /// <summary>The score that the game shows, as in "分数: 20".</summary>
    int Score
    {
        get
        {
            var scoreText = play.Texts.Single(text => text.StartsWith(ScoreLabel));
            return int.Parse(scoreText[ScoreLabel.Length..]);
        }
    }

    [Fact]
    public void A_child_scores_far_more_than_a_player_who_swaps_at_random() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "FruitBoss", againstBlindPlayer: "small drags anywhere");

    [Fact]
    public void A_child_who_swaps_well_beats_all_bosses()
    {
        for (var swaps = 0; swaps < 300 && !HasBeatenAllBosses(); swaps++)
        {
            var bossIndex = Boss.currentBossIndex;
            var health = Boss.currentHealth;
            SwapWell();
            Assert.True(Game.isProcessing); // The game has accepted the swap.
            var comboCount = CountRemovalsWhileTapping();
            Assert.Empty(FindLines());
            Assert.Equal(CellCount, Game.board.Pieces.Count());

            var isSameBoss = Boss.currentBossIndex == bossIndex && Boss.currentHealth > 0;
            if (isSameBoss) Assert.Equal(health - DamageOf(comboCount), Boss.currentHealth);
        }
        Assert.Equal(LastBoss, Boss.currentBossIndex);
        Assert.Equal(0, Boss.currentHealth);
        Assert.Contains($"0/{LastBossHealth}", play.Texts);

        // The child can go on collecting points.
        var score = Score;
        SwapWell();
        WaitUntilStill();
        Assert.True(Score > score);
        Assert.Equal(0, Boss.currentHealth);

        // A new game begins with the first boss.
        Game.Play();
        play.Wait(2);
        Assert.Equal(0, Score);
        Assert.Equal(0, Boss.currentBossIndex);
        Assert.Equal(FirstBossHealth, Boss.currentHealth);

        bool HasBeatenAllBosses() => Boss.currentBossIndex == LastBoss && Boss.currentHealth == 0;
    }

    /// <summary>Swaps two fruits that then make a line.</summary>
    void SwapWell()
    {
        var (cell, other) = Game.FindSwap()!.Value;
        Swap(Game.board.PieceAt(cell)!, Game.board.PieceAt(other)!);
    }

    /// <summary>
    /// Waits until the fruits have come to rest, and counts how often lines are removed meanwhile. Also taps a fruit all the time, which
    /// must have no effect.
    /// </summary>
    int CountRemovalsWhileTapping()
    {
        var cellPosition = Game.board.Node.Position2D + Game.board.PositionOf(new(4, 4));
        var tappedPosition = play.World.Viewport.WorldToScreen(new(cellPosition, 0));
        var removals = 0;
        var lastScore = Score;
        play.Until(() => !Game.isProcessing, () =>
        {
            if (Score > lastScore) removals++;
            lastScore = Score;
            play.Tap(tappedPosition);
        });
        return removals;
    }

    /// <summary>
    /// Returns how much health a combo costs the boss. Each time that lines are removed, a star flies at the boss. It also counts the
    /// removal that follows, if any. So in a combo of 3, the stars have the strengths 2, 3 and 3.
    /// </summary>
    static int DamageOf(int comboCount)
    {
        const int damagePerStrength = 10;
        var totalStrength = 0;
        for (var comboSoFar = 1; comboSoFar <= comboCount; comboSoFar++)
        {
            var doMoreLinesFollow = comboSoFar < comboCount;
            totalStrength += doMoreLinesFollow ? comboSoFar + 1 : comboSoFar;
        }
        return totalStrength * damagePerStrength;
    }

    [Fact]
    public void Crossing_lines_count_each_fruit_once()
    {
        // A swap of the apple with the pear on its right completes a row of three pears and a column of three:
        //     . . P .
        //     . . P .
        //     P P A P
        FillWithoutSwaps();
        PutPears((0, 0), (1, 0), (3, 0), (2, 1), (2, 2));
        At(2, 0).fruitType = FrFruitType.Apple;
        Swap(At(3, 0), At(2, 0));
        play.Wait(0.35f);
        Assert.Equal(5 * PointsPerFruit, Score);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fruit_dragged_onto_its_neighbour_swaps_with_it_even_if_a_tap_has_selected_it(bool isSelected)
    {
        var (pear, other) = FillWithOneSwap();
        if (isSelected) play.Tap(pear.Node);
        play.Down(pear.Node);
        play.MoveTo(play.World.Viewport.ScreenPositionOf(other.Node));
        play.Up();
        // Doesn't wait until all fruits have fallen, because new ones may form further lines.
        play.Until(() => Score > 0);
        Assert.Equal(3 * PointsPerFruit, Score);
    }

    [Fact]
    public void A_swap_without_a_line_is_undone()
    {
        FillWithOneSwap(); // If no swap could form a line, the game would replace all fruits.
        var left = At(2, 2);
        var right = At(3, 2);
        Swap(left, right);
        WaitUntilStill();
        Assert.Same(left, At(2, 2));
        Assert.Same(right, At(3, 2));
        Assert.Equal(0, Score);
        Assert.True(left.Node.Position2D.X < right.Node.Position2D.X);
    }

    [Fact]
    public void New_fruits_appear_without_points_when_no_swap_would_form_a_line()
    {
        // Scores some points, so that the end of the test would notice a reset.
        var (pear, other) = FillWithOneSwap();
        Swap(pear, other);
        WaitUntilStill();
        var score = Score;

        FillWithoutSwaps();
        Assert.Null(Game.FindSwap());
        // After each swap, even one without a line, the game checks whether another swap is possible.
        Swap(At(4, 4), At(5, 4));
        WaitUntilStill();
        Assert.NotNull(Game.FindSwap());
        Assert.Empty(FindLines());
        Assert.Equal(score, Score);
    }

    [Fact]
    public void A_tap_selects_a_fruit_and_the_back_key_deselects_it()
    {
        const float selectedScale = 1.125f;
        FillWithoutSwaps();
        var fruit = At(1, 1);
        var distantFruit = At(5, 5);
        play.Tap(fruit.Node);
        play.Tap(distantFruit.Node).Wait(0.3f); // selects this fruit instead, because only neighbours can be swapped
        Assert.Equal(1, fruit.Look.Node.UniformScale);
        Assert.Equal(selectedScale, distantFruit.Look.Node.UniformScale);

        play.Tap(Key.Escape).Wait(0.3f);
        Assert.Equal(1, distantFruit.Look.Node.UniformScale);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_second_tap_deselects_a_fruit()
    {
        FillWithoutSwaps();
        var fruit = At(1, 1);
        var neighbour = At(2, 1);
        play.Tap(fruit.Node).Wait(0.8f); // After a shorter time, it would be a double tap.
        play.Tap(fruit.Node);
        play.Tap(neighbour.Node); // would swap the two fruits if the first one were still selected
        Assert.False(Game.isProcessing);
    }

    [Fact]
    public void A_new_game_keeps_nothing_of_the_one_before()
    {
        var (pear, other) = FillWithOneSwap();
        Swap(pear, other);
        play.Wait(1.45f); // The star is just flying at the boss.
        Game.Play();
        play.Wait(3);
        Assert.Equal(0, Score);
        Assert.Equal(FirstBossHealth, Boss.currentHealth);
        Assert.Equal(CellCount, Game.board.Pieces.Count());
    }

    /// <summary>Returns the fruit at a cell. (0, 0) is at the bottom left.</summary>
    FrFruit At(int x, int y) => Game.board.PieceAt(new(x, y))!;

    /// <summary>Changes all fruits so that no swap makes a line.</summary>
    void FillWithoutSwaps()
    {
        // Three rows of fruits, which repeat. Equal numbers are too far apart for a line.
        int[][] kinds =
        [
            [0, 1, 2, 3, 4, 5, 0, 1],
            [2, 3, 4, 5, 0, 1, 2, 3],
            [4, 5, 0, 1, 2, 3, 4, 5],
        ];
        foreach (var cell in Game.board.Cells)
        {
            var row = kinds[cell.Y % kinds.Length];
            At(cell.X, cell.Y).fruitType = (FrFruitType)row[cell.X];
        }
    }

    void PutPears(params (int X, int Y)[] cells)
    {
        foreach (var (x, y) in cells) At(x, y).fruitType = FrFruitType.Pear;
    }

    /// <summary>Changes all fruits. The returned pear makes a line of three when it is swapped with the other fruit, below it.</summary>
    (FrFruit Pear, FrFruit Other) FillWithOneSwap()
    {
        // The three pears are P, and the other fruit is at the dot in the lower row:
        //     . . P
        //     P P .
        FillWithoutSwaps();
        PutPears((0, 0), (1, 0), (2, 1));
        return (At(2, 1), At(2, 0));
    }

    List<Cell> FindLines() => Lines.ThroughAny(Game.board.Cells, Game.KindAt);

    void Swap(FrFruit fruit, FrFruit other) => play.Tap(fruit.Node).Tap(other.Node);

    void WaitUntilStill() => play.Until(() => !Game.isProcessing);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: SwapTwo, Score: () => Score);

    void SwapTwo(SimulatedChild child)
    {
        if (Game.isProcessing || Game.FindSwap() is not { } swap) return;
        var fruit = Game.board.PieceAt(swap.One)!;
        var other = Game.board.PieceAt(swap.Other)!;
        // The child searches for a swap for four times the usual reaction time.
        child.Drag(fruit, other, reactionTimesToSearch: 4);
    }
}
