using Whale.LinePuzzles.BlockAttach;
using PaintBoard = Whale.LinePuzzles.BlockAttach.Board;

namespace Whale.Tests.Games;

public class BlockAttachTests
{
    readonly Play play = Play.Open(new BlockAttachScene());

    (Piece? Hand, double Until) tapped;

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(0.5f), LookAndTap, () => Points) { IsOver = () => !play.Get<Overall>().IsPlaying, Seconds = 240 };

    int Points => int.Parse(play.Texts.First(text => text.StartsWith("分数: "))[4..]);

    /// <summary>Taps the <see cref="Wanted"/> position for each new piece. If a tap has no effect, the child tries again.</summary>
    void LookAndTap(SimulatedChild child)
    {
        if (play.Get<Overall>().Hand == tapped.Hand && play.World.Time.Now < tapped.Until) return;
        tapped = (play.Get<Overall>().Hand, play.World.Time.Now + child.Reaction + 0.9);
        child.Tap(Wanted);
    }

    [Theory]
    [InlineData(BColor.Cyan, 2, BColor.Cyan, BColor.Cyan, 3)]
    [InlineData(BColor.Cyan, 3, BColor.Yellow, BColor.Red, 1)]
    [InlineData(BColor.Yellow, 1, BColor.Teal, BColor.Green, 1)]
    [InlineData(BColor.Teal, 1, BColor.Cyan, BColor.Blue, 1)]
    [InlineData(BColor.Red, 2, BColor.Yellow, BColor.Red, 3)]
    [InlineData(BColor.Yellow, 2, BColor.Red, BColor.Red, 3)]
    [InlineData(BColor.Red, 2, BColor.Teal, BColor.Black, 2)]
    [InlineData(BColor.Green, 1, BColor.Cyan, BColor.Black, 1)]
    [InlineData(BColor.Green, 3, BColor.Red, BColor.Black, 1)]
    public void Two_paints_mix_to_a_third_colour_or_to_black(BColor below, int drops, BColor drop, BColor color, int times) =>
        Assert.Equal(new Block(color, times), new Block(below, drops).Mix(drop));

    [Fact]
    public void A_line_needs_three_neighbours_of_the_same_colour()
    {
        var paint = new Piece();
        foreach (var (x, y, color) in new[] { (0, 0, BColor.Cyan), (0, 1, BColor.Cyan), (0, 2, BColor.Cyan), (1, 0, BColor.Cyan), (2, 0, BColor.Cyan), (4, 0, BColor.Cyan), (1, 2, BColor.Black), (1, 3, BColor.Black), (1, 4, BColor.Black), (1, 1, BColor.Teal), (2, 1, BColor.Teal) })
            paint.blocks[new(x, y)] = new(color);
        Assert.Equal([new(0, 0), new(0, 1), new(0, 2), new(1, 0), new Cell(2, 0)], paint.Lines().OrderBy(cell => (cell.X, cell.Y)));
    }

    [Fact]
    public void A_piece_waits_in_place_while_it_is_rotated_and_drops_at_any_tap()
    {
        var game = play.Tap("开始").Wait(0.5f).Get<Overall>();
        var center = Screen.Size / 2;
        game.Hand.blocks[new(1, 0)] = new(BColor.Cyan);
        play.Tap("Turn").Wait(0.5f);
        Assert.Equal([default, new(0, 1)], game.Hand.blocks.Keys);
        Assert.False(game.cur_piece_render.IsCarried);
        play.MoveTo(center);
        Assert.True(game.cur_piece_render.IsCarried);
        var first = game.Hand.blocks[default];
        play.Tap(center).Wait(0.5f);
        var second = game.Hand.blocks[default];
        play.Tap(center);
        Assert.Equal(first.Mix(second.bColor), game.Paint.blocks[default]);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_guide_hand_completes_a_line_of_its_colour_and_avoids_other_colours(bool isSame)
    {
        var game = play.Tap("开始").Wait(0.5f).Get<Overall>();
        var color = game.Hand.blocks[default].bColor;
        if (!isSame) color = color == BColor.Cyan ? BColor.Teal : BColor.Cyan;
        foreach (var x in (int[])[-1, 0]) game.Paint.blocks[new(x, 0)] = new(color);
        play.Tap("Turn");
        Assert.Equal(isSame, play.World.Find<GuideHand>()!.Target.Position2D.Y == 0);
    }

    [Fact]
    public void The_guide_hand_shows_another_free_cell_after_each_drop()
    {
        var paint = play.Tap("开始").Wait(0.5f).Get<Overall>().Paint;
        for (var drop = 1; drop <= 2; drop++)
        {
            play.Tap(play.World.Find<GuideHand>()!.Target).Wait(1);
            Assert.Equal(drop, paint.blocks.Count);
            Assert.DoesNotContain(play.World.Find<GuideHand>()!.Target.Position2D, paint.blocks.Keys.Select(PaintBoard.PositionOf));
        }
    }

    [Fact]
    public void Leaving_a_round_resets_the_camera_for_the_next_one()
    {
        var game = play.Tap("开始").Wait(0.5f).Get<Overall>();
        var (height, size) = (game.camera.HalfHeight, game.board.Cells.Count);
        foreach (var x in (int[])[-1, 1]) game.Paint.blocks[new(x, 0)] = game.Hand.blocks[default];
        play.MoveTo(Screen.Size / 2).Tap(Screen.Size / 2);
        play.Until(() => game.board.Cells.Count > size);
        play.Tap(Key.Escape).Wait(1);
        Assert.Equal(height, game.camera.HalfHeight);
    }

    [Fact]
    public void A_child_who_only_waits_loses_the_board_cell_by_cell()
    {
        play.Tap("开始");
        var (board, whole) = (play.Get<PaintBoard>(), play.Get<PaintBoard>().Cells.Count);
        play.Wait(16);
        Assert.Equal(whole - 1, board.Cells.Count);
        play.Until(() => play.Texts.Contains("没有空位啦！"));
    }

    [Fact]
    public void A_child_who_looks_paints_longer_and_scores_more_than_blind_taps()
    {
        var looking = Sum(LookAndTap);
        var blind = Sum(child => child.TapBlindly());
        Assert.True(looking.Seconds > blind.Seconds && looking.Points > blind.Points * 3, $"A child who looks scored {looking.Points} points in {looking.Seconds} s, and one who taps blindly {blind.Points} in {blind.Seconds} s.");
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("颜色拼拼乐", play.Texts);
    }

    (float Seconds, int Points) Sum(Action<SimulatedChild> want)
    {
        var (seconds, points) = (0f, 0);
        for (var round = 1; round <= 10; round++)
        {
            play.Tap(play.Texts.Contains("开始") ? "开始" : "再玩一次").Wait(0.5f);
            var child = new SimulatedChild(play, round);
            seconds += child.Play(240, () => want(child), until: () => play.Texts.Contains("没有空位啦！")) / 10;
            points += Points;
            if (!play.Texts.Contains("没有空位啦！")) play.Tap(Key.Escape);
            play.Wait(0.5f);
        }
        return (seconds, points);
    }

    /// <summary>The screen position where the piece helps most to complete lines.</summary>
    Vector2 Wanted
    {
        get
        {
            var game = play.Get<Overall>();
            var best = game.board.Cells.Where(anchor => game.Hand.blocks.Keys.All(cell => game.board.Cells.Contains(cell + anchor)))
                .OrderByDescending(Worth).FirstOrDefault();
            return play.World.Pointer.WorldToScreen(new(PaintBoard.PositionOf(best), 0));

            int Worth(Cell anchor)
            {
                var after = new Piece();
                after.MergeWith(game.Paint, default);
                after.MergeWith(game.Hand, anchor);
                var open = game.board.Cells.Sum(start => new[] { Cell.Up, Cell.Right }.Sum(direction => Hope([start, start + direction, start + direction + direction])));
                return after.Lines().Count() * 30 + open - 20 * after.blocks.Values.Count(block => block.bColor == BColor.Black || block.times > 2);

                // Rates how close three cells are to a line of one colour, from 0 (impossible) to 9 (complete).
                int Hope(Cell[] row)
                {
                    var paints = row.Where(after.blocks.ContainsKey).Select(cell => after.blocks[cell].bColor).ToArray();
                    return row.All(game.board.Cells.Contains) && paints.Distinct().Count() == 1 ? paints.Length * paints.Length : 0;
                }
            }
        }
    }
}
