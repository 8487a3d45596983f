using Whale.MatchPuzzles.SpecialMatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SpecialMatchTests
{
    /// <summary>End of the text that shows the score, as in "40 / 1000".</summary>
    const string ScoreSuffix = " / 1000";

    readonly Play play = Play.Open(new xxlMatchScene()).Tap("开始").Wait(2);

    xxlGameManager Game => play.Get<xxlGameManager>();
    xxlGridManager Manager => play.Get<xxlGridManager>();
    Board<xxlTile> Grid => Manager.grid;
    int Score => int.Parse(play.Texts.Single(text => text.EndsWith(ScoreSuffix)).Replace(ScoreSuffix, ""));
    IEnumerable<xxlSpecialTile> Specials => Grid.Pieces.OfType<xxlSpecialTile>();

    [Fact]
    public void A_child_scores_far_more_than_a_player_who_swaps_at_random() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "SpecialMatch", againstBlindPlayer: "small drags anywhere");

    [Fact]
    public void Four_tiles_at_once_leave_an_arrow()
    {
        // The fourth tile is above the gap in the lowest row. The swap moves it down.
        Fill(matching: [(0, 0), (1, 0), (3, 0), (2, 1)]);
        Swap(new(2, 1), new(2, 0)).Wait(0.4f);
        Assert.Equal(40, Score);

        play.Until(() => Specials.Any());
        var arrow = Specials.Single();
        Assert.NotEqual(SpecialType.Bomb, arrow.specialType);
        Assert.Equal(0, Grid.CellOf(arrow).X); // the leftmost column of the line
    }

    [Fact]
    public void Five_tiles_at_once_leave_a_bomb()
    {
        // The swap moves the tile on the right into the gap, where it completes a corner:
        //     . . x .
        //     . . x .
        //     x x . x
        Fill(matching: [(0, 0), (1, 0), (2, 1), (2, 2), (3, 0)]);
        Swap(new(3, 0), new(2, 0)).Wait(0.4f);
        play.Until(() => Specials.Any());
        Assert.Equal(SpecialType.Bomb, Specials.Single().specialType);
    }

    /// <summary>
    /// Fills the given cells with matching tiles, and all other cells with tiles that don't match. The first cell is the lower left one.
    /// </summary>
    void Fill((int X, int Y)[] matching)
    {
        const int matchingKind = 5;
        foreach (var cell in Grid.Cells)
        {
            // Neighbours get different kinds from 0 to 4: the kind rises by 1 with each column, and by 2 with each row.
            var otherKind = (cell.X + cell.Y * 2) % 5;
            var kind = matching.Contains((cell.X, cell.Y)) ? matchingKind : otherKind;
            Grid.RemovePiece(cell)!.Node.Destroy();
            Grid.Put(Manager.SpawnTile(kind), cell);
        }
    }

    Play Swap(Cell cell, Cell other) => play.Tap(Grid.PieceAt(cell)!).Tap(Grid.PieceAt(other)!);

    void WaitUntilStill() => play.Until(() => !Manager.isProcessing);

    [Theory]
    [InlineData(SpecialType.Bomb, 8)] // the eight tiles around the bomb
    [InlineData(SpecialType.Row, 6)] // the eight tiles of the row without the two special ones
    [InlineData(SpecialType.Column, 7)] // the eight tiles of the column without the special one
    public void A_special_tile_clears_its_range_except_for_other_special_tiles(SpecialType type, int clearedCount)
    {
        var specialCell = new Cell(3, 3);
        var otherSpecialCell = new Cell(6, 3); // in the same row
        Fill(matching: []);
        PutSpecial(type, specialCell);
        PutSpecial(SpecialType.Bomb, otherSpecialCell);

        play.Wait(0.5f);
        play.Tap(Grid.PieceAt(specialCell)!);
        play.Tap(Grid.PieceAt(otherSpecialCell)!); // has no effect, because the first tile is still clearing its range
        play.Wait(0.5f);
        Assert.Equal(clearedCount * 10, Score);

        WaitUntilStill();
        Assert.Contains(otherSpecialCell, Specials.Select(Grid.CellOf));
        // New tiles fill the board again, without forming a line.
        Assert.Equal(Grid.Columns * Grid.Rows, Grid.Pieces.Count());
        Assert.DoesNotContain(Grid.Cells, cell => Lines.Through(cell, Manager.KindAt).Count > 0);
    }

    [Fact]
    public void The_guide_hand_taps_a_special_tile_if_only_that_helps()
    {
        Fill(matching: []);
        var specialCell = new Cell(3, 3);
        PutSpecial(SpecialType.Bomb, specialCell);
        Swap(new(0, 0), new(1, 0)); // makes no line, and then the game searches for a useful swap
        WaitUntilStill();
        Assert.Null(Manager.FindMove());
        play.Until(() => play.World.Find<GuideHand>() is { IsVisible: true });
        Assert.Same(Grid.PieceAt(specialCell)!.Node, play.World.Find<GuideHand>()!.Target);
    }

    void PutSpecial(SpecialType type, Cell cell)
    {
        Grid.RemovePiece(cell)!.Node.Destroy();
        Manager.SpawnSpecialTile(type, cell);
    }

    [Fact]
    public void A_swap_without_a_line_is_undone()
    {
        FillWithOneUsefulSwap();
        var cell = new Cell(4, 4);
        var otherCell = new Cell(5, 4);
        var tile = Grid.PieceAt(cell);
        var otherTile = Grid.PieceAt(otherCell);
        Swap(cell, otherCell);
        WaitUntilStill();
        Assert.Same(tile, Grid.PieceAt(cell));
        Assert.Same(otherTile, Grid.PieceAt(otherCell));
        Assert.Equal(0, Score);
    }

    /// <summary>
    /// Fills the board so that a swap of (2, 1) and (2, 0) completes a line of three. If no swap completed a line, the game would replace
    /// all tiles after the next move.
    /// </summary>
    void FillWithOneUsefulSwap() => Fill(matching: [(0, 0), (1, 0), (2, 1)]);

    [Fact]
    public void A_swipe_also_swaps_and_a_new_round_resets_the_score()
    {
        FillWithOneUsefulSwap();
        // The swipe moves the tile down, where it completes a line.
        var tile = Grid.PieceAt(new(2, 1))!;
        var tileBelow = Grid.PieceAt(new(2, 0))!;
        var positionBelow = play.World.Viewport.ScreenPositionOf(tileBelow.Node);
        play.Down(tile).MoveTo(positionBelow).Up().Wait(0.4f);
        Assert.Equal(30, Score);

        Game.Play();
        Assert.Equal(0, Score);
    }

    [Fact]
    public void Blind_taps_dont_reach_the_goal_in_time()
    {
        var blindPlayer = new SimulatedChild(play);
        blindPlayer.Play(200, blindPlayer.TapBlindly, until: () => !Game.IsPlaying);
        Assert.InRange(Score, 0, 700);
        play.Wait(1.5f);
        Assert.Contains("时间到！", play.Texts);
        Assert.NotNull(play.World.FindNode("Confetti")); // The end of the time is a win, too.
    }

    [Fact]
    public void A_slow_child_reaches_the_goal_in_time()
    {
        var child = new SimulatedChild(play);
        var playingSeconds = child.Play(200, () => SwapTwo(child, reactionTimesToSearch: 5), until: () => !Game.IsPlaying);
        Assert.InRange(playingSeconds, 40, 175);
        play.Wait(1.5f);
        Assert.Contains("太棒了！", play.Texts);
    }

    // The child searches for a swap for four times the usual reaction time.
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: child => SwapTwo(child, reactionTimesToSearch: 4), Score: () => Score);

    void SwapTwo(SimulatedChild child, float reactionTimesToSearch = 0)
    {
        if (Manager.isProcessing || Manager.FindMove() is not { } move) return;
        child.Drag(Grid.PieceAt(move.One)!, Grid.PieceAt(move.Other)!, reactionTimesToSearch);
    }
}
