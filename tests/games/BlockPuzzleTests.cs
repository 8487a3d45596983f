using Whale.PlacementPuzzles.BlockPuzzle;

namespace Whale.Tests.Games;

public class BlockPuzzleTests
{
    readonly Play play = Play.Open(new BlockPuzzleScene()).Tap("开始").Wait(0.5f);

    PtGameManager Game => play.Get<PtGameManager>();
    PtGameArea Area => play.Get<PtGameArea>();

    internal GameTrial GameTrial => new(play.Wait(0.5f), Fit, () => Game.packs.Levels.Next);

    int looks, turns;

    /// <summary>Drags the shapes one by one to their positions in the solution.</summary>
    void Fit(SimulatedChild child)
    {
        const int pick = 4, carry = 10, rest = 20;
        var goals = PtPackInfo.All[Game.packs.Pack].Level(Game.packs.Levels.Current).Shapes;
        var wrong = Area.Shapes.Index().Where(shape => shape.Item.Cell != goals[shape.Index][0]).ToArray();
        if (!Game.IsPlaying || wrong.Length == 0) return;
        looks = (looks + 1) % rest;
        if (looks == 0) turns++;
        var (index, shape) = wrong[turns % wrong.Length];
        var goal = goals[index][0];
        if (looks < carry) child.Hold(OnScreen(looks < pick ? shape.Cell is { } cell ? Area.PositionOf(cell) : shape.Slot : Area.PositionOf(goal) - shape.Anchor - new Vector2(0, shape.Covered.Y / 2)));
    }

    [Fact]
    public void Each_level_is_cut_into_connected_shapes_that_cover_it()
    {
        foreach (var pack in PtPackInfo.All)
        {
            for (var number = 1; number <= PtPackInfo.Levels; number++)
            {
                var level = pack.Level(number);
                Assert.Equal(level.Cells.Where(cell => level.TypeOf(cell) == CellType.Normal).OrderBy(cell => (cell.X, cell.Y)), level.Shapes.SelectMany(shape => shape).OrderBy(cell => (cell.X, cell.Y)));
                Assert.Equal(pack.Start + (number - 1) / 7, level.Shapes.Count);
                Assert.All(level.Shapes, shape => Assert.True(IsConnected(level.Tiling, shape)));
            }
        }
    }

    static bool IsConnected(Tiling tiling, Cell[] shape)
    {
        var reached = new HashSet<Cell> { shape[0] };
        while (shape.FirstOrDefault(cell => !reached.Contains(cell) && tiling.Beside(cell).Any(reached.Contains), new(-1, -1)) is { X: >= 0 } next) reached.Add(next);
        return reached.Count == shape.Length;
    }

    /// <summary>The level has 3 x 2 cells: four belong to two shapes, one is a block, and one is blank.</summary>
    [Fact]
    public void A_level_can_be_read_from_a_line_of_numbers()
    {
        var level = new PtLevelData("A,0,False,2,3,5,5,3,0,1,3\n");
        Assert.Equal((3, 2), (level.XCells, level.YCells));
        Assert.Equal([CellType.Normal, CellType.Normal, CellType.Normal, CellType.Blank, CellType.Block, CellType.Normal], level.GridCellTypes);
        Assert.Equal([[new Cell(0, 0), new(1, 0)], [new(2, 0), new(2, 1)]], level.Shapes);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hexagon_shape_keeps_its_form_wherever_it_is_moved(bool isLying)
    {
        var tiling = new Tiling(LevelType.Hexagon, isLying);
        Cell[] shape = [new(1, 1), new(2, 1), new(1, 2), new(2, 2), new(1, 3)];
        foreach (var from in shape)
            foreach (var to in new Cell[] { new(4, 4), new(4, 5), new(5, 4), new(5, 5) })
                foreach (var cell in shape)
                {
                    var (before, after) = (tiling.PositionOf(cell) - tiling.PositionOf(from), tiling.PositionOf(tiling.Moved(cell, from, to)) - tiling.PositionOf(to));
                    Assert.InRange(Vector2.Distance(before, after), 0, 0.001f);
                }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 12)]
    [InlineData(4, 25)]
    [InlineData(5, 25)]
    public void A_child_can_drag_each_shape_to_its_goal(int pack, int level)
    {
        Game.packs.Play(pack, level);
        play.Wait(1.5f);
        var solution = PtPackInfo.All[pack].Level(level).Shapes;
        foreach (var shape in Area.Shapes.Index())
        {
            var goal = solution[shape.Index][0];
            for (var tries = 0; shape.Item.Cell != goal && tries < 8; tries++) Drag(shape.Item, goal, tries * 8);
            Assert.Equal(goal, shape.Item.Cell);
        }
        play.Wait(2.5f);
        Assert.Contains("拼好了！", play.Texts);
        Assert.Contains(level < PtPackInfo.Levels ? "下一关" : "全部过关！", play.Texts);
        Assert.Equal([pack], Enumerable.Range(0, PtPackInfo.All.Count).Where(item => Game.packs.IsWon(item, level)));
    }

    [Fact]
    public void Shapes_and_hints_are_kept_when_a_child_returns_to_a_level()
    {
        Game.packs.Play(0, 3);
        play.Wait(1);
        var (shape, goal) = (Area.Shapes[1], PtPackInfo.All[0].Level(3).Shapes[1][0]);
        Drag(shape, goal, 0);
        Assert.Equal(goal, shape.Cell);
        ComeBack();
        Assert.Equal(goal, Area.Shapes[1].Cell);
        var pieces = Area.Node.Children.Count();
        play.Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(pieces + 1, Area.Node.Children.Count());

        ComeBack();
        Assert.Equal(goal, Area.Shapes[1].Cell);
        Assert.Equal(pieces + 1, Area.Node.Children.Count());
        var reset = Game.hintButton.Node.Parent!.Children.Last();
        play.Tap(reset).Wait(0.6f).Tap(reset).Wait(1);
        Assert.DoesNotContain(Area.Shapes, other => other.Cell != null);

        void ComeBack()
        {
            play.Tap(Key.Escape).Wait(0.5f);
            Game.packs.Play(0, 3);
            play.Wait(1);
        }
    }

    [Fact]
    public void A_shape_drops_where_the_finger_points_even_in_the_upper_row()
    {
        Game.packs.Play(0, 1);
        play.Wait(1);
        var shape = Area.Shapes[0];
        var upperRow = Area.PositionOf(PtPackInfo.All[0].Level(1).Cells.MaxBy(cell => Area.PositionOf(cell).Y)).Y;
        play.Down(OnScreen(shape.Slot)).MoveTo(OnScreen(new(Area.PositionOf(shape.Cells[0]).X - shape.Anchor.X, upperRow))).Up().Wait(0.4f);
        Assert.NotNull(shape.Cell);
        play.Down(OnScreen(shape.Slot)).MoveTo(OnScreen(default)).Up().Wait(0.4f);
        Assert.All(Area.Shapes, other => Assert.Equal(other == shape, other.Cell != null));
    }

    [Fact]
    public void A_solved_level_gives_no_hint_and_can_be_played_again()
    {
        Game.packs.Play(0, 1);
        play.Wait(1);
        var solution = PtPackInfo.All[0].Level(1).Shapes;
        foreach (var shape in Area.Shapes.Index()) Drag(shape.Item, solution[shape.Index][0], 0);
        Assert.False(Game.IsPlaying);
        play.Tap(Game.hintButton).Wait(3).Tap(Key.Escape).Wait(0.5f);
        Game.packs.Play(0, 1);
        play.Wait(0.5f);
        Assert.All(Area.Shapes, shape => Assert.Null(shape.Cell));
    }

    [Theory]
    [InlineData("0,0,0,0,0,0")] // three shapes on the same cell
    [InlineData("0,0,0,0,-1,-1")] // two shapes on the same cell, and one that isn't placed yet
    [InlineData(null)] // The test replaces null with the positions of the solution.
    public void Damaged_saved_positions_dont_win_a_level(string? places)
    {
        var level = PtPackInfo.All[0].Level(1);
        places ??= string.Join(',', level.Shapes.Select(shape => $"{shape[0].X},{shape[0].Y}"));
        play.World.Settings.Set("squares_1", $"{level.Timestamp};{places};");
        Game.packs.Play(0, 1);
        play.Wait(1);
        Assert.InRange(Area.Shapes.Count(shape => shape.Cell == null), 2, 3);
        var last = Area.Shapes[^1];
        Drag(last, level.Shapes[^1][0], 0);
        Assert.NotNull(last.Cell);
        Assert.True(Game.IsPlaying);
    }

    /// <summary>Drags a shape by a point near its centre, and drops it slightly beside its target cell.</summary>
    void Drag(ShapeObject shape, Cell goal, float aside)
    {
        var held = new Vector2(0, shape.Covered.Y / 2);
        play.Down(OnScreen(shape.Slot));
        play.MoveTo(OnScreen(default)).MoveTo(OnScreen(Area.PositionOf(goal) - shape.Anchor - held + new Vector2(aside % 30 - 10, 10))).Up().Wait(0.4f);
    }

    Vector2 OnScreen(Vector2 position) => Area.Node.Get<Box>()!.LocalToScreen(position);
}
