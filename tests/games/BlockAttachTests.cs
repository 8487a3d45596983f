using Whale.LinePuzzles.BlockAttach;
using PaintBoard = Whale.LinePuzzles.BlockAttach.Board;

namespace Whale.Tests.Games;

public class BlockAttachTests
{
    const string GameOverText = "没有空位啦！";

    // The names of these colours differ from what the screen shows.
    const BColor ShownAsRed = BColor.Cyan;
    const BColor ShownAsBlue = BColor.Teal;
    const BColor ShownAsOrange = BColor.Red;
    const BColor ShownAsPurple = BColor.Blue;

    /// <summary>After this time, a new piece can be dropped.</summary>
    const float SecondsUntilDrop = 0.8f;

    readonly Play play = Play.Open(new BlockAttachScene());
    readonly BlockAttachPlayer player;

    public BlockAttachTests() => player = new(play);

    Overall Game => play.Get<Overall>();
    bool IsGameOver => play.Texts.Contains(GameOverText);

    /// <summary>The paint on the first cell of the piece that the child drops next.</summary>
    Block NextPaint => Game.NextPiece.blocks[default];

    /// <summary>The points that the game shows, as in "分数: 20".</summary>
    int Points
    {
        get
        {
            var pointsText = play.Texts.First(text => text.StartsWith("分数: "));
            return int.Parse(pointsText[4..]);
        }
    }

    Play Start() => play.Tap("开始").Wait(SecondsUntilDrop);

    /// <param name="color">Colour of the paint on a cell.</param>
    /// <param name="drops">Number of drops of which this paint consists.</param>
    /// <param name="newDrop">Colour of the drop that falls on it.</param>
    /// <param name="mixedDrops">Expected number of drops. In black paint, it has no effect.</param>
    [Theory]
    [InlineData(ShownAsRed, 2, ShownAsRed, ShownAsRed, 3)]
    [InlineData(ShownAsRed, 3, BColor.Yellow, ShownAsOrange, 1)]
    [InlineData(BColor.Yellow, 1, ShownAsBlue, BColor.Green, 1)]
    [InlineData(ShownAsBlue, 1, ShownAsRed, ShownAsPurple, 1)]
    [InlineData(ShownAsOrange, 2, BColor.Yellow, ShownAsOrange, 3)]
    [InlineData(BColor.Yellow, 2, ShownAsOrange, ShownAsOrange, 3)]
    [InlineData(ShownAsOrange, 2, ShownAsBlue, BColor.Black, 2)]
    [InlineData(BColor.Green, 1, ShownAsRed, BColor.Black, 1)]
    [InlineData(BColor.Green, 3, ShownAsOrange, BColor.Black, 1)]
    public void Two_paints_mix_to_a_third_colour_or_to_black(BColor color, int drops, BColor newDrop, BColor mixedColor, int mixedDrops)
    {
        var paint = new Block(color, drops);
        Assert.Equal(new Block(mixedColor, mixedDrops), paint.Mix(newDrop));
    }

    [Fact]
    public void A_line_needs_three_neighbours_of_the_same_colour()
    {
        var paint = PaintFrom(
            ".b...",
            ".b...",
            "cb...",
            "ctt..",
            "ccc.c");
        // The row and the column of cyan paint. Black paint, here "b", never makes a line.
        Cell[] cellsOfLines = [new(0, 0), new(0, 1), new(0, 2), new(1, 0), new(2, 0)];
        Assert.Equal(cellsOfLines, paint.Lines().OrderBy(cell => (cell.X, cell.Y)));
    }

    /// <summary>Creates paint from rows of letters. The lower left cell is (0, 0).</summary>
    static Piece PaintFrom(params string[] rows)
    {
        var paint = new Piece();
        for (var y = 0; y < rows.Length; y++)
        {
            var row = rows[^(y + 1)];
            for (var x = 0; x < row.Length; x++)
            {
                if (row[x] == '.') continue;
                var color = row[x] switch
                {
                    'c' => BColor.Cyan,
                    't' => BColor.Teal,
                    _ => BColor.Black,
                };
                paint.blocks[new(x, y)] = new(color);
            }
        }
        return paint;
    }

    [Fact]
    public void A_piece_waits_in_place_while_it_is_rotated()
    {
        Start();
        // The piece has one cell, (0, 0). The test adds the cell on its right, which a turn moves above the first one.
        Game.NextPiece.blocks[new(1, 0)] = new(BColor.Cyan);
        play.Tap("Turn").Wait(0.5f);
        Cell[] turnedCells = [new(0, 0), new(0, 1)];
        Assert.Equal(turnedCells, Game.NextPiece.blocks.Keys);
        Assert.False(Game.cur_piece_render.IsCarried);

        play.MoveTo(Screen.Size / 2); // The piece follows the pointer again.
        Assert.True(Game.cur_piece_render.IsCarried);
    }

    [Fact]
    public void A_piece_that_was_turned_comes_back_turned()
    {
        var library = new PieceLib(new Dice(1));
        library.AddToLevel(1); // adds a piece with two cells side by side
        NextPair().Rotate();
        Cell[] upright = [new(0, 0), new(0, 1)];
        Assert.Equal(upright, NextPair().blocks.Keys);

        Piece NextPair()
        {
            while (true)
            {
                var piece = library.GenNewPiece();
                if (piece.blocks.Count == 2) return piece;
            }
        }
    }

    [Fact]
    public void Two_pieces_that_drop_on_the_same_cell_mix()
    {
        Start();
        var center = Screen.Size / 2; // the cell (0, 0) of the board
        var firstPaint = NextPaint;
        play.MoveTo(center).Tap(center).Wait(SecondsUntilDrop);
        var secondPaint = NextPaint;
        play.Tap(center);
        Assert.Equal(firstPaint.Mix(secondPaint.bColor), Game.Paint.blocks[new(0, 0)]);
    }

    [Fact]
    public void A_slow_double_tap_drops_only_one_piece()
    {
        Start();
        var center = Screen.Size / 2;
        play.MoveTo(center).Tap(center).Wait(0.45f).Tap(center);
        var paint = Assert.Single(Game.Paint.blocks.Values);
        Assert.Equal(1, paint.times);
    }

    [Fact]
    public void A_piece_stays_in_the_hand_if_another_window_interrupts_the_child()
    {
        Start();
        play.Down(Screen.Size / 2).Wait(0.5f);
        play.World.ReportFocus(false);
        play.Wait(0.5f);
        Assert.Empty(Game.Paint.blocks);
    }

    [Fact]
    public void Reading_the_help_neither_costs_time_nor_drops_paint()
    {
        Start();
        var initialCells = Game.board.Cells.Count;
        play.Tap("Help").Wait(30); // The child has 15 s to drop the first piece.
        play.Tap("继续").Wait(0.5f);
        Assert.Equal(initialCells, Game.board.Cells.Count);
        Assert.Empty(Game.Paint.blocks);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_guide_hand_completes_a_line_of_its_colour_and_avoids_other_colours(bool isSameColor)
    {
        Start();
        var pieceColor = NextPaint.bColor;
        var otherColor = pieceColor == BColor.Cyan ? BColor.Teal : BColor.Cyan;
        var paint = new Block(isSameColor ? pieceColor : otherColor);
        // Two cells in the middle row already have the same colour.
        Game.Paint.blocks[new(-1, 0)] = paint;
        Game.Paint.blocks[new(0, 0)] = paint;
        play.Tap("Turn"); // After a turn, the guide hand looks for the best cell again.

        var isInPaintedRow = play.World.Find<GuideHand>()!.Target.Position2D.Y == 0;
        Assert.Equal(isSameColor, isInPaintedRow);
    }

    [Fact]
    public void The_guide_hand_shows_another_free_cell_after_each_drop()
    {
        Start();
        var paint = Game.Paint;
        for (var drops = 1; drops <= 2; drops++)
        {
            play.Tap(play.World.Find<GuideHand>()!.Target).Wait(1);
            Assert.Equal(drops, paint.blocks.Count);
            var nextPosition = play.World.Find<GuideHand>()!.Target.Position2D;
            Assert.DoesNotContain(nextPosition, paint.blocks.Keys.Select(PaintBoard.PositionOf));
        }
    }

    [Fact]
    public void Leaving_a_round_resets_the_camera_for_the_next_one()
    {
        Start();
        var initialHeight = Game.camera.HalfHeight;
        var initialCells = Game.board.Cells.Count;

        // A drop in the middle completes the row. The board then grows, and the camera shows more.
        var paint = NextPaint;
        Game.Paint.blocks[new(-1, 0)] = paint;
        Game.Paint.blocks[new(1, 0)] = paint;
        play.MoveTo(Screen.Size / 2).Tap(Screen.Size / 2);
        play.Until(() => Game.board.Cells.Count > initialCells);

        play.Tap(Key.Escape).Wait(1);
        Assert.Equal(initialHeight, Game.camera.HalfHeight);
    }

    [Fact]
    public void An_author_can_start_a_later_level_which_has_a_larger_board()
    {
        AuthorTools.AddTo(play.World);
        play.Wait(0.1f).Tap(Key.Digit9).Wait(1);
        const int initialCells = 9;
        const int addedCells = 8; // one for each level after the first
        Assert.Equal(initialCells + addedCells, Game.board.Cells.Count);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_child_who_only_waits_loses_the_board_cell_by_cell()
    {
        play.Tap("开始");
        var board = play.Get<PaintBoard>();
        var initialCells = board.Cells.Count;
        play.Wait(16); // The child has 15 s to drop the first piece.
        Assert.Equal(initialCells - 1, board.Cells.Count);
        play.Until(() => IsGameOver);
    }

    [Fact]
    public void The_back_key_leads_from_the_result_to_the_first_page()
    {
        Start();
        play.Until(() => IsGameOver).Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("颜色拼拼乐", play.Texts);
    }

    [Fact]
    public void A_child_who_looks_paints_longer_and_scores_more_than_blind_taps()
    {
        var looking = PlayTenRounds(player.DropPiece);
        var blind = PlayTenRounds(child => child.TapBlindly());
        var isBetter = looking.Seconds > blind.Seconds && looking.Points > blind.Points * 3;
        Assert.True(
            isBetter,
            $"A child who looks scored {looking.Points} points in {looking.Seconds} s, "
            + $"and one who taps blindly {blind.Points} in {blind.Seconds} s.");
    }

    /// <summary>Returns the average duration of a round without its pauses, and the points of all rounds together.</summary>
    (float Seconds, int Points) PlayTenRounds(Action<SimulatedChild> act)
    {
        const int rounds = 10;
        const float maxSeconds = 240;
        var seconds = 0f;
        var points = 0;
        for (var round = 1; round <= rounds; round++)
        {
            var isOnFirstPage = play.Texts.Contains("开始");
            play.Tap(isOnFirstPage ? "开始" : "再玩一次").Wait(0.5f);
            var child = new SimulatedChild(play, seed: round);
            var start = play.World.Time.Now;
            child.Play(maxSeconds, () => act(child), until: () => IsGameOver);
            seconds += (float)(play.World.Time.Now - start) / rounds;
            points += Points;
            if (!IsGameOver) play.Tap(Key.Escape);
            play.Wait(0.5f);
        }
        return (seconds, points);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(Start(), Act: player.DropPiece, Score: () => Points)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 240,
    };
}
