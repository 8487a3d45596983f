using Whale.MatchPuzzles.SpecialMatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SpecialMatchTests
{
    readonly Play play = Play.Open(new xxlMatchScene()).Tap("开始").Wait(2);

    xxlGridManager Manager => play.Get<xxlGridManager>();
    Board<xxlTile> Grid => Manager.grid;
    int Score => int.Parse(play.Texts.Single(text => text.EndsWith(" / 1000"))[..^7]);
    IEnumerable<xxlSpecialTile> Specials => Grid.Pieces.OfType<xxlSpecialTile>();

    internal GameTrial GameTrial => new(play, SwapTwo, () => Score);

    void SwapTwo(SimulatedChild child)
    {
        if (!Manager.isProcessing && Manager.FindMove() is var (cell, other)) child.Drag(Grid.PieceAt(cell)!, Grid.PieceAt(other)!, search: 4);
    }

    /// <summary>Fills the given cells with matching tiles, and all other cells with tiles that don't match.</summary>
    void Lay(params (int X, int Y)[] matching)
    {
        foreach (var cell in Grid.Cells)
        {
            Grid.RemovePiece(cell)!.Node.Destroy();
            Grid.Put(xxlGridManager.SpawnTile(matching.Contains((cell.X, cell.Y)) ? 5 : (cell.X + cell.Y * 2) % 5), cell);
        }
    }

    void Settle()
    {
        play.Until(() => !Manager.isProcessing);
    }

    Play Swap(Cell cell, Cell other) => play.Tap(Grid.PieceAt(cell)!).Tap(Grid.PieceAt(other)!);

    [Fact]
    public void Random_swaps_score_a_third_at_most() => Assert.True(BlindPlayerList.IsBeaten("small drags anywhere", "SpecialMatch"));

    [Fact]
    public void Four_tiles_at_once_leave_an_arrow_and_five_a_bomb()
    {
        Lay((0, 0), (1, 0), (3, 0), (2, 1));
        Swap(new(2, 0), new(2, 1)).Wait(0.4f);
        Assert.Equal(40, Score);
        play.Until(() => Specials.Any());
        Assert.NotEqual(SpecialType.Bomb, Specials.Single().specialType);
        Assert.Equal(0, Grid.CellOf(Specials.Single()).X);

        Settle();
        play.Wait(0.5f);
        Lay((0, 0), (1, 0), (2, 1), (2, 2), (3, 0));
        Swap(new(3, 0), new(2, 0)).Wait(0.4f);
        play.Until(() => Specials.Any());
        Assert.Equal(SpecialType.Bomb, Specials.Single().specialType);
    }

    [Theory]
    [InlineData(SpecialType.Bomb, 8)]
    [InlineData(SpecialType.Row, 6)]
    [InlineData(SpecialType.Column, 7)]
    public void A_special_tile_clears_its_range_except_for_other_special_tiles(SpecialType type, int cleared)
    {
        Lay();
        foreach (var (cell, special) in new[] { (new Cell(3, 3), type), (new Cell(6, 3), SpecialType.Bomb) })
        {
            Grid.RemovePiece(cell)!.Node.Destroy();
            Manager.SpawnSpecialTile(special, cell);
        }
        play.Wait(0.5f).Tap(Grid.PieceAt(new(3, 3))!).Tap(Grid.PieceAt(new(6, 3))!).Wait(0.5f);
        Assert.Equal(cleared * 10, Score);
        Settle();
        Assert.Contains(new Cell(6, 3), Specials.Select(tile => Grid.CellOf(tile)));
        Assert.Equal(64, Grid.Pieces.Count());
        Assert.DoesNotContain(Grid.Cells, cell => Lines.Through(cell, Manager.KindAt).Count > 0);
    }

    [Fact]
    public void A_swap_without_a_line_is_undone_and_a_swipe_also_swaps()
    {
        Lay((0, 0), (1, 0), (2, 1));
        var (tile, other) = (Grid.PieceAt(new(4, 4))!, Grid.PieceAt(new(5, 4))!);
        Swap(new(4, 4), new(5, 4));
        Settle();
        Assert.Equal((tile, other, 0), (Grid.PieceAt(new(4, 4)), Grid.PieceAt(new(5, 4)), Score));
        play.Down(Grid.PieceAt(new(2, 1))!).MoveTo(play.World.Pointer.ScreenPositionOf(Grid.PieceAt(new(2, 0))!.Node)).Up().Wait(0.4f);
        Assert.Equal(30, Score);
        play.Get<xxlGameManager>().Play();
        Assert.Equal(0, Score);
    }

    [Fact]
    public void A_slow_child_reaches_the_goal_in_time_and_blind_taps_dont()
    {
        var child = new SimulatedChild(play);
        child.Play(200, child.TapBlindly, until: () => !play.Get<xxlGameManager>().IsPlaying);
        Assert.InRange(Score, 0, 700);
        play.Wait(1.5f);
        Assert.Contains("时间到！", play.Texts);

        play.Tap("再玩一次").Wait(2);
        Assert.Equal(0, Score);
        var lookedFor = 0f;
        var took = child.Play(200, () =>
        {
            lookedFor = Manager.isProcessing ? 0 : lookedFor + 0.1f;
            if (lookedFor > 3.5f && Manager.FindMove() is var (cell, other)) child.Drag(Grid.PieceAt(cell)!, Grid.PieceAt(other)!);
        }, until: () => !play.Get<xxlGameManager>().IsPlaying);
        Assert.InRange(took, 40, 175);
        play.Wait(1.5f);
        Assert.Contains("太棒了！", play.Texts);
    }
}
