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

    readonly Play play = Play.Open(new BlockAttachScene());

    /// <summary>The piece for which the simulated child has tapped.</summary>
    Piece? tappedPiece;

    /// <summary>Time at which the child taps again if the last tap had no effect.</summary>
    double nextAttempt;

    Overall Game => play.Get<Overall>();
    int Points => int.Parse(play.Texts.First(text => text.StartsWith("分数: "))[4..]);
    bool IsGameOver => play.Texts.Contains(GameOverText);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(Start(), Act: DropPiece, Score: () => Points) { IsOver = () => !Game.IsPlaying, Seconds = 240 };

    Play Start() => play.Tap("开始").Wait(0.5f);

    /// <summary>Taps the <see cref="BestPosition"/> for each new piece. If a tap has no effect, the child tries again.</summary>
    void DropPiece(SimulatedChild child)
    {
        const double secondsUntilDropSettles = 0.9;
        var isWaiting = Game.NextPiece == tappedPiece && play.World.Time.Now < nextAttempt;
        if (isWaiting) return;
        tappedPiece = Game.NextPiece;
        nextAttempt = play.World.Time.Now + child.Reaction + secondsUntilDropSettles;
        child.Tap(BestPosition);
    }

    // The paint on the cell, the drop that falls on it, and the result. The number of drops in black paint has no effect.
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
    public void A_piece_waits_in_place_while_it_is_rotated_and_drops_at_any_tap()
    {
        Start();
        var game = Game;
        var center = Screen.Size / 2;
        game.NextPiece.blocks[new(1, 0)] = new(BColor.Cyan);
        play.Tap("Turn").Wait(0.5f);
        Assert.Equal([default, new(0, 1)], game.NextPiece.blocks.Keys);
        Assert.False(game.cur_piece_render.IsCarried);

        play.MoveTo(center);
        Assert.True(game.cur_piece_render.IsCarried);

        // Two pieces drop on the same cell.
        var firstPaint = game.NextPiece.blocks[default];
        play.Tap(center).Wait(0.5f);
        var secondPaint = game.NextPiece.blocks[default];
        play.Tap(center);
        Assert.Equal(firstPaint.Mix(secondPaint.bColor), game.Paint.blocks[default]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_guide_hand_completes_a_line_of_its_colour_and_avoids_other_colours(bool isSameColor)
    {
        Start();
        var color = Game.NextPiece.blocks[default].bColor;
        if (!isSameColor) color = color == BColor.Cyan ? BColor.Teal : BColor.Cyan;
        Game.Paint.blocks[new(-1, 0)] = new(color);
        Game.Paint.blocks[new(0, 0)] = new(color);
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
        var game = Game;
        var initialHeight = game.camera.HalfHeight;
        var initialCells = game.board.Cells.Count;

        // A drop in the middle completes the row. The board then grows, and the camera shows more.
        var paint = game.NextPiece.blocks[default];
        game.Paint.blocks[new(-1, 0)] = paint;
        game.Paint.blocks[new(1, 0)] = paint;
        play.MoveTo(Screen.Size / 2).Tap(Screen.Size / 2);
        play.Until(() => game.board.Cells.Count > initialCells);

        play.Tap(Key.Escape).Wait(1);
        Assert.Equal(initialHeight, game.camera.HalfHeight);
    }

    [Fact]
    public void A_child_who_only_waits_loses_the_board_cell_by_cell()
    {
        play.Tap("开始");
        var board = play.Get<PaintBoard>();
        var initialCells = board.Cells.Count;
        play.Wait(16);
        Assert.Equal(initialCells - 1, board.Cells.Count);
        play.Until(() => IsGameOver);
    }

    [Fact]
    public void A_child_who_looks_paints_longer_and_scores_more_than_blind_taps()
    {
        var looking = PlayTenRounds(DropPiece);
        var blind = PlayTenRounds(child => child.TapBlindly());
        var isBetter = looking.Seconds > blind.Seconds && looking.Points > blind.Points * 3;
        Assert.True(
            isBetter,
            $"A child who looks scored {looking.Points} points in {looking.Seconds} s, "
            + $"and one who taps blindly {blind.Points} in {blind.Seconds} s.");

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("颜色拼拼乐", play.Texts);
    }

    /// <summary>Returns the average duration of a round, and the points of all rounds together.</summary>
    (float Seconds, int Points) PlayTenRounds(Action<SimulatedChild> act)
    {
        const int rounds = 10;
        const float maxSeconds = 240;
        var seconds = 0f;
        var points = 0;
        for (var round = 1; round <= rounds; round++)
        {
            play.Tap(play.Texts.Contains("开始") ? "开始" : "再玩一次").Wait(0.5f);
            var child = new SimulatedChild(play, seed: round);
            seconds += child.Play(maxSeconds, () => act(child), until: () => IsGameOver) / rounds;
            points += Points;
            if (!IsGameOver) play.Tap(Key.Escape);
            play.Wait(0.5f);
        }
        return (seconds, points);
    }

    /// <summary>The screen position where the piece helps most to complete lines.</summary>
    Vector2 BestPosition
    {
        get
        {
            var cells = Game.board.Cells;
            var anchors = cells.Where(anchor => Game.NextPiece.blocks.Keys.All(cell => cells.Contains(cell + anchor)));
            var bestAnchor = anchors.OrderByDescending(RateDrop).FirstOrDefault();
            return play.World.Pointer.WorldToScreen(new(PaintBoard.PositionOf(bestAnchor), 0));
        }
    }

    /// <summary>Rates how useful the paint on the board would be if the piece dropped here.</summary>
    int RateDrop(Cell anchor)
    {
        var paint = new Piece();
        paint.MergeWith(Game.Paint, offset: default);
        paint.MergeWith(Game.NextPiece, anchor);
        var lineCells = paint.Lines().Count();
        var badCells = paint.blocks.Values.Count(IsBad);
        var possibleLines = Game.board.Cells.Sum(start => RateLine(start, Cell.Up) + RateLine(start, Cell.Right));
        return lineCells * 30 + possibleLines - 20 * badCells;

        // Black paint blocks its cell, and a cell that is almost full will soon burst.
        static bool IsBad(Block block)
        {
            var drops = block.times;
            return block.bColor == BColor.Black || drops >= Block.MaxDrops - 1;
        }

        // Rates how close three cells are to a line of one colour, from 0 (impossible) to 9 (complete).
        int RateLine(Cell start, Cell direction)
        {
            Cell[] line = [start, start + direction, start + direction + direction];
            var colors = line.Where(paint.blocks.ContainsKey).Select(cell => paint.blocks[cell].bColor).ToArray();
            var isPossible = line.All(Game.board.Cells.Contains) && colors.Distinct().Count() == 1;
            return isPossible ? colors.Length * colors.Length : 0;
        }
    }
}
