using Whale.MatchPuzzles.FruitBoss;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FruitBossTests
{
    readonly Play play = Play.Open(new FruitBossScene()).Tap("简单").Wait(1).Tap("开始").Wait(2);

    FrGameManager Game => play.Get<FrGameManager>();
    FrBossManager Boss => play.Get<FrBossManager>();
    int Score => int.Parse(play.Texts.Single(text => text.StartsWith("分数: "))[4..]);

    internal GameTrial GameTrial => new(play, SwapTwo, () => Score);

    void SwapTwo(SimulatedChild child)
    {
        if (!Game.isProcessing && Game.FindSwap() is var (cell, other)) child.Drag(Game.board.PieceAt(cell)!, Game.board.PieceAt(other)!, search: 4);
    }

    FrFruit At(int row, int column) => Game.board.PieceAt(new(column, row))!;

    /// <summary>Fills the board so that no matching fruits line up, then puts the given fruits into the given cells.</summary>
    void Lay(params (int Row, int Column, FrFruitType Type)[] fruits)
    {
        foreach (var cell in Game.board.Cells) Game.board.PieceAt(cell)!.fruitType = (FrFruitType)((cell.Y * 2 + cell.X) % 6);
        foreach (var (row, column, type) in fruits) At(row, column).fruitType = type;
    }

    void Swap(FrFruit fruit, FrFruit other) => play.Tap(fruit.Node).Tap(other.Node);

    void Settle() => play.Until(() => !Game.isProcessing);

    [Fact]
    public void Random_swaps_score_a_third_at_most() => Assert.True(BlindPlayerList.IsBeaten("small drags anywhere", "FruitBoss"));

    [Fact]
    public void A_child_who_swaps_well_beats_all_bosses()
    {
        var position = play.World.Pointer.WorldToScreen(At(4, 4).Node.Position);
        for (var swaps = 0; swaps < 300 && (Boss.currentHealth > 0 || Boss.currentBossIndex < 7); swaps++)
        {
            var (boss, health, score, passes) = (Boss.currentBossIndex, Boss.currentHealth, Score, 0);
            var (cell, other) = Game.FindSwap()!.Value;
            Swap(Game.board.PieceAt(cell)!, Game.board.PieceAt(other)!);
            Assert.True(Game.isProcessing);
            play.Until(() => !Game.isProcessing, () =>
            {
                if (Score > score) (score, passes) = (Score, passes + 1);
                play.Tap(position);
            });

            Assert.Empty(Lines.Among(Game.board.Cells, Game.KindAt));
            Assert.Equal(64, Game.board.Pieces.Count());
            var damage = passes == 1 ? 10 : Enumerable.Range(2, passes - 1).Sum(combo => combo * 10) + passes * 10;
            if (Boss.currentBossIndex == boss && Boss.currentHealth > 0) Assert.Equal(health - damage, Boss.currentHealth);
        }
        Assert.Equal((7, 0), (Boss.currentBossIndex, Boss.currentHealth));
        Assert.Contains("0/500", play.Texts);
        play.Wait(2).Tap("再玩一次").Wait(2);
        Assert.Equal((0, 0, 60), (Score, Boss.currentBossIndex, Boss.currentHealth));
    }

    [Fact]
    public void Crossing_lines_count_each_fruit_once()
    {
        Lay((0, 0, FrFruitType.Pear), (0, 1, FrFruitType.Pear), (0, 3, FrFruitType.Pear),
            (1, 2, FrFruitType.Pear), (2, 2, FrFruitType.Pear), (0, 2, FrFruitType.Apple));
        Swap(At(0, 3), At(0, 2));
        play.Wait(0.35f);
        Assert.Equal(50, Score);
    }

    /// <summary>Dragging a fruit has to work even if the child has already selected the fruit with a tap.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fruit_dragged_onto_its_neighbour_swaps_with_it(bool isChosen)
    {
        Lay((0, 0, FrFruitType.Pear), (0, 1, FrFruitType.Pear), (1, 2, FrFruitType.Pear));
        var (fruit, other) = (At(1, 2), At(0, 2));
        if (isChosen) play.Tap(fruit.Node);
        play.Down(fruit.Node).MoveTo(play.World.Pointer.ScreenPositionOf(other.Node)).Up();
        Settle();
        Assert.Equal(30, Score);
    }

    [Fact]
    public void A_swap_without_a_line_is_undone()
    {
        Lay((0, 0, FrFruitType.Pear), (0, 1, FrFruitType.Pear), (1, 2, FrFruitType.Pear));
        var (fruit, other) = (At(2, 2), At(2, 3));
        Swap(fruit, other);
        Settle();
        Assert.Equal((fruit, other, 0), (At(2, 2), At(2, 3), Score));
        Assert.True(fruit.Node.Position2D.X < other.Node.Position2D.X);
    }

    [Fact]
    public void New_fruits_appear_without_points_when_no_swap_would_form_a_line()
    {
        Lay((0, 0, FrFruitType.Pear), (0, 1, FrFruitType.Pear), (1, 2, FrFruitType.Pear));
        Swap(At(0, 2), At(1, 2));
        Settle();
        var score = Score;
        Lay();
        Assert.Null(Game.FindSwap());
        Swap(At(4, 4), At(4, 5));
        Settle();
        Assert.NotNull(Game.FindSwap());
        Assert.Empty(Lines.Among(Game.board.Cells, Game.KindAt));
        Assert.Equal(score, Score);
    }

    [Fact]
    public void A_tap_selects_a_fruit_and_the_back_key_deselects_it()
    {
        Lay();
        play.Tap(At(1, 1).Node).Tap(At(5, 5).Node).Wait(0.3f);
        Assert.Equal((1, 1.125f), (At(1, 1).Look.Node.UniformScale, At(5, 5).Look.Node.UniformScale));
        play.Tap(Key.Escape).Wait(0.3f);
        Assert.Equal(1, At(5, 5).Look.Node.UniformScale);
        Assert.True(Game.IsPlaying);
        play.Tap(At(1, 1).Node).Tap(At(1, 1).Node).Tap(At(1, 2).Node);
        Assert.False(Game.isProcessing);
    }

    [Fact]
    public void A_new_game_keeps_nothing_of_the_one_before()
    {
        Lay((0, 0, FrFruitType.Pear), (0, 1, FrFruitType.Pear), (1, 2, FrFruitType.Pear));
        Swap(At(0, 2), At(1, 2));
        play.Wait(1.45f);
        Game.Play();
        play.Wait(3);
        Assert.Equal((0, 60, 64), (Score, Boss.currentHealth, Game.board.Pieces.Count()));
    }
}
