using Whale.PlacementPuzzles.BlockPuzzle;

namespace Whale.Tests.Games;

public class BlockPuzzleTests
{
    readonly Play play = Play.Open(new BlockPuzzleScene()).Tap("开始").Wait(0.5f);
    readonly BlockPuzzlePlayer player;

    public BlockPuzzleTests() => player = new(play);

    PtGameManager Game => play.Get<PtGameManager>();
    PtGameArea Area => play.Get<PtGameArea>();

    // ---- Levels ----

    [Fact]
    public void Each_level_is_cut_into_connected_shapes_that_cover_it()
    {
        foreach (var pack in PtPackInfo.All)
        {
            var levels = Enumerable.Range(1, pack.LevelCount).Select(pack.Level).ToArray();
            var description = $"{levels[0].Shapes.Count}–{levels[^1].Shapes.Count} 个图形";
            Assert.True(pack.packDescription == description, $"Change the text of {pack.packId} in PtPackInfo.cs to \"{description}\".");
            foreach (var level in levels)
            {
                var cellsToCover = level.Cells.Where(cell => level.TypeOf(cell) == CellType.Normal);
                var coveredCells = level.Shapes.SelectMany(shape => shape);
                Assert.Equal(Sorted(cellsToCover), Sorted(coveredCells));
                Assert.All(level.Shapes, shape => Assert.True(IsConnected(level.Tiling, shape)));
            }
        }

        static IEnumerable<Cell> Sorted(IEnumerable<Cell> cells) => cells.OrderBy(cell => (cell.X, cell.Y));
    }

    static bool IsConnected(Tiling tiling, Cell[] shape)
    {
        var reached = new HashSet<Cell> { shape[0] };
        var queue = new Queue<Cell>(reached);
        while (queue.TryDequeue(out var cell))
        {
            foreach (var neighbour in tiling.NeighboursOf(cell))
            {
                if (shape.Contains(neighbour) && reached.Add(neighbour)) queue.Enqueue(neighbour);
            }
        }
        return reached.Count == shape.Length;
    }

    [Fact]
    public void A_level_can_be_read_from_a_line_of_numbers()
    {
        const string header = "A,0,False,2,3"; // version A, square cells, no flat tops, 2 rows and 3 columns
        // 0 is blank and 1 is a block. The cells with a 5 form one shape, and the cells with a 3 another one.
        const string upperRow = "5,5,3";
        const string lowerRow = "0,1,3";
        var level = new PtLevelData($"{header},{upperRow},{lowerRow}\n");
        Assert.Equal(3, level.XCells);
        Assert.Equal(2, level.YCells);
        CellType[] upperRowTypes = [CellType.Normal, CellType.Normal, CellType.Normal];
        CellType[] lowerRowTypes = [CellType.Blank, CellType.Block, CellType.Normal];
        Assert.Equal([.. upperRowTypes, .. lowerRowTypes], level.GridCellTypes);
        Cell[] shapeOfFives = [new(0, 0), new(1, 0)];
        Cell[] shapeOfThrees = [new(2, 0), new(2, 1)];
        Assert.Equal([shapeOfFives, shapeOfThrees], level.Shapes);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hexagon_shape_keeps_its_form_wherever_it_is_moved(bool hasFlatTop)
    {
        var tiling = new Tiling(LevelType.Hexagon, hasFlatTop);
        Cell[] shape = [new(1, 1), new(2, 1), new(1, 2), new(2, 2), new(1, 3)];
        Cell[] targets = [new(4, 4), new(4, 5), new(5, 4), new(5, 5)]; // even and odd columns and rows
        foreach (var from in shape)
        {
            foreach (var to in targets)
            {
                foreach (var cell in shape)
                {
                    var offsetBefore = tiling.PositionOf(cell) - tiling.PositionOf(from);
                    var movedCell = tiling.Moved(cell, from, to);
                    var offsetAfter = tiling.PositionOf(movedCell) - tiling.PositionOf(to);
                    Assert.InRange(Vector2.Distance(offsetBefore, offsetAfter), 0, 0.001f);
                }
            }
        }
    }

    // ---- Choosing a pack ----

    [Fact]
    public void The_arrows_lead_to_the_packs_of_other_bundles()
    {
        OpenPacks();
        play.Tap(Key.Right).Wait(0.2f);
        play.Tap(Key.Right).Wait(1); // ignored, because the packs are still sliding
        play.Tap("三角 2").Wait(1);
        Assert.Equal("more-triangles", Game.CurrentPack.packId);
        Assert.Contains("LEVEL 1", play.Texts);

        play.Tap(Key.Escape).Wait(0.5f).Tap("选关").Wait(1);
        Assert.Contains("三角", play.Texts);
        play.Tap(Key.Escape).Wait(1);
        Assert.Contains("BUNDLES", play.Texts);
        play.Tap("三角 1").Wait(1); // The page still shows the same bundle.
        Assert.Equal("triangles", Game.CurrentPack.packId);
    }

    [Fact]
    public void A_swipe_leads_to_the_next_bundle()
    {
        OpenPacks();
        Swipe(-300, 100);
        Assert.Contains("三角", play.Texts);
        Swipe(20, 300); // The finger moves up, not sideways.
        Assert.Contains("三角", play.Texts);
        Swipe(300, 0);
        Swipe(300, 0); // There is no bundle before the first one.
        play.Tap("方块 2").Wait(1);
        Assert.Equal("more-squares", Game.CurrentPack.packId);
    }

    [Fact]
    public void Packs_that_were_dragged_when_their_page_closed_are_back_in_their_place()
    {
        OpenPacks();
        var start = Screen.Size / 2;
        play.Down(start).MoveTo(start - new Vector2(250, 0));
        play.Tap(Key.Escape).Up().Wait(1);
        Game.packs.Open();
        play.Wait(1);
        var packList = play.Get<PtBundleScreen>().Node.Get<ScrollList>()!;
        Assert.Equal(Vector2.Zero, packList.Position);
    }

    void OpenPacks()
    {
        Game.packs.Levels.SaveWin(); // Until the child has won a level, the first one starts at once.
        Game.packs.Open();
        play.Wait(1);
    }

    void Swipe(float x, float y)
    {
        var start = Screen.Size / 2;
        play.Down(start).MoveTo(start + new Vector2(x, y)).Up().Wait(1);
    }

    // ---- Playing ----

    [Theory]
    [InlineData(0, 1)] // squares
    [InlineData(2, 12)] // hexagons
    [InlineData(4, 25)] // triangles
    [InlineData(5, 25)] // hexagons with a flat top
    public void A_child_can_drag_each_shape_to_its_goal(int pack, int level)
    {
        PlayLevel(pack, level);
        play.Wait(0.5f);
        foreach (var (index, shape) in Area.Shapes.Index())
        {
            var goal = GoalOf(index, pack, level);
            Drag(shape, goal);
            Assert.Equal(goal, shape.PlacedCell);
        }
        play.Wait(2.5f);
        Assert.Contains("拼好了！", play.Texts);
        Assert.Contains(level < PtPackInfo.All[pack].LevelCount ? "下一关" : "好了", play.Texts);

        // The level with the same number in the other packs isn't won.
        var packIndices = Enumerable.Range(0, PtPackInfo.All.Count);
        var packsWithWin = packIndices.Where(packIndex => Game.packs.IsWon(packIndex, level));
        Assert.Equal([pack], packsWithWin);
    }

    [Theory]
    [InlineData(0, 1)] // a long bar of squares
    [InlineData(2, 5)] // a long bar of hexagons
    [InlineData(3, 2)] // long shapes that lie close together
    public void A_shape_floats_centred_above_the_finger_wherever_the_child_grabs_it(int pack, int level)
    {
        PlayLevel(pack, level);
        play.Wait(0.5f);
        foreach (var shape in Area.Shapes)
        {
            var middle = shape.Tiling.BoundsOf(shape.Cells).Center;
            foreach (var cell in shape.Cells)
            {
                var tileOffset = (shape.Tiling.PositionOf(cell) - middle) * shape.TileWidth * shape.TrayZoom;
                var finger = shape.TrayPosition + tileOffset;
                play.Down(player.OnScreen(finger));
                var middleAboveFinger = finger + new Vector2(0, shape.CoveredSize.Y / 2);
                Assert.InRange(Vector2.Distance(middleAboveFinger, shape.Node.LocalPosition2D), 0, 1);
                play.Up().Wait(0.3f); // The shape returns to the tray.
            }
        }
    }

    [Fact]
    public void Shapes_and_hints_are_kept_when_a_child_returns_to_a_level()
    {
        PlayLevel(pack: 0, level: 3);
        var goal = GoalOf(shape: 1, pack: 0, level: 3);
        Drag(Area.Shapes[1], goal);
        Assert.Equal(goal, Area.Shapes[1].PlacedCell);

        LeaveAndReturn();
        Assert.Equal(goal, Area.Shapes[1].PlacedCell);
        var countWithoutHint = AreaChildCount;
        play.Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(countWithoutHint + 1, AreaChildCount);

        LeaveAndReturn();
        Assert.Equal(goal, Area.Shapes[1].PlacedCell);
        Assert.Equal(countWithoutHint + 1, AreaChildCount);

        void LeaveAndReturn()
        {
            play.Tap(Key.Escape).Wait(0.5f); // pauses the level
            play.Tap("选关").Wait(0.5f);
            PlayLevel(pack: 0, level: 3);
        }
    }

    /// <summary>Number of visible objects in the game area. Each hint is one of them.</summary>
    int AreaChildCount => Area.Node.Children.Count();

    [Fact]
    public void A_double_click_buys_only_one_hint()
    {
        PlayLevel(pack: 0, level: 3);
        var coinsBefore = Coins;
        play.Tap(Game.hintButton).Wait(0.1f).Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(coinsBefore - Game.hintCoinCost, Coins);
    }

    [Fact]
    public void Free_hints_need_no_coins()
    {
        Game.freeHints = true;
        PlayLevel(pack: 0, level: 3);
        Coins = 0;
        var countWithoutHint = AreaChildCount;
        play.Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(countWithoutHint + 1, AreaChildCount);
    }

    [Fact]
    public void A_child_without_enough_coins_gets_the_next_hint_within_half_a_minute()
    {
        PlayLevel(pack: 0, level: 3);
        Coins = 0;
        var countWithoutHint = AreaChildCount;
        play.Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(countWithoutHint, AreaChildCount);

        play.Wait(30);
        Assert.Equal(Game.hintCoinCost, Coins); // no more than the price of one hint
        play.Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(countWithoutHint + 1, AreaChildCount);
    }

    [Fact]
    public void Every_fifth_new_win_in_any_pack_brings_a_gift()
    {
        const int secondsToCoins = 5; // from the last drag until the coins come out of the gift
        WinLevel(pack: 0, level: 1);
        WinLevel(pack: 1, level: 1);
        WinLevel(pack: 2, level: 1);
        WinLevel(pack: 0, level: 2);
        var coinsBefore = Coins;
        WinLevel(pack: 1, level: 2);
        play.Wait(secondsToCoins);
        Assert.Contains("5 / 5", play.Texts);
        Assert.Contains("+100", play.Texts);

        // The child leaves while the gift opens, and wins the same level again.
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Equal(coinsBefore + PtGameManager.GiftAmount, Coins);
        WinLevel(pack: 1, level: 2);
        play.Wait(secondsToCoins);
        Assert.Contains("0 / 5", play.Texts);
        Assert.DoesNotContain("+100", play.Texts);
        Assert.Equal(coinsBefore + PtGameManager.GiftAmount, Coins);
    }

    [Fact]
    public void A_child_who_has_won_all_levels_is_promised_no_further_gift()
    {
        for (var pack = 0; pack < PtPackInfo.All.Count; pack++)
        {
            for (var level = 1; level <= PtPackInfo.All[pack].LevelCount; level++)
            {
                Game.packs.Play(pack, level);
                Game.packs.Levels.SaveWin();
            }
        }
        WinLevel(pack: 0, level: 1);
        play.Wait(2);
        Assert.Contains("拼好了！", play.Texts);
        Assert.DoesNotContain("0 / 5", play.Texts);
    }

    int Coins
    {
        get => play.Get<PtCurrencyManager>().GetAmount();
        set => play.Get<PtCurrencyManager>().Give(value - Coins);
    }

    void WinLevel(int pack, int level)
    {
        PlayLevel(pack, level);
        foreach (var (index, shape) in Area.Shapes.Index()) Drag(shape, GoalOf(index, pack, level));
    }

    [Fact]
    public void The_restart_button_returns_all_shapes_to_the_tray()
    {
        PlayLevel(pack: 0, level: 3);
        Drag(Area.Shapes[1], GoalOf(shape: 1, pack: 0, level: 3));
        Assert.NotNull(Area.Shapes[1].PlacedCell);

        // The restart button is beside the hint button, and asks for a second tap.
        var buttonRow = Game.hintButton.Node.Parent!;
        var restartButton = buttonRow.Children.Last();
        play.Tap(restartButton).Wait(0.6f);
        play.Tap(restartButton).Wait(1);
        Assert.All(Area.Shapes, shape => Assert.Null(shape.PlacedCell));
    }

    [Fact]
    public void A_shape_drops_where_the_finger_points_even_in_the_upper_row()
    {
        PlayLevel(pack: 0, level: 1);
        var shape = Area.Shapes[0];
        var upperRowY = PtPackInfo.All[0].Level(1).Cells.Max(cell => Area.PositionOf(cell).Y);
        var fingerXAtGoal = player.FingerPositionFor(shape, shape.Goal).X;
        // The shape floats above the finger, and so above the grid. It still drops onto the nearest cells.
        DragFinger(shape.TrayPosition, new(fingerXAtGoal, upperRowY));
        Assert.NotNull(shape.PlacedCell);

        // The shape has left the tray, so a second drag from there moves nothing.
        var middleOfArea = Vector2.Zero;
        DragFinger(shape.TrayPosition, middleOfArea);
        Assert.NotNull(shape.PlacedCell);
        var otherShapes = Area.Shapes.Where(other => other != shape);
        Assert.All(otherShapes, other => Assert.Null(other.PlacedCell));
    }

    [Fact]
    public void A_solved_level_gives_no_hint_and_can_be_played_again()
    {
        WinLevel(pack: 0, level: 1);
        Assert.False(Game.IsPlaying);

        var countWithoutHint = AreaChildCount;
        play.Tap(Game.hintButton).Wait(0.5f);
        Assert.Equal(countWithoutHint, AreaChildCount);

        play.Wait(2.5f).Tap(Key.Escape).Wait(0.5f);
        PlayLevel(pack: 0, level: 1);
        Assert.All(Area.Shapes, shape => Assert.Null(shape.PlacedCell));
    }

    /// <summary>Stands for the positions of all shapes in the solution, because an attribute can't compute them.</summary>
    const string SolutionPlaceholder = "solution";

    [Theory]
    [InlineData("0,0,0,0,0,0")] // three shapes on the same cell
    [InlineData("0,0,0,0,-1,-1")] // two shapes on the same cell, and one that isn't placed yet
    [InlineData(SolutionPlaceholder)] // all shapes are in place, but the game never saves a solved level
    public void Damaged_saved_positions_dont_win_a_level(string positions)
    {
        var level = PtPackInfo.All[0].Level(1);
        if (positions == SolutionPlaceholder)
        {
            positions = string.Join(',', level.Shapes.Select(shape => $"{shape[0].X},{shape[0].Y}"));
        }
        const string noHints = "";
        play.World.Settings.Set("squares_1", $"{level.Timestamp};{positions};{noHints}");
        PlayLevel(pack: 0, level: 1);
        // At most one of the three shapes is put on the grid.
        var countInTray = Area.Shapes.Count(shape => shape.PlacedCell == null);
        Assert.InRange(countInTray, 2, 3);

        var lastShape = Area.Shapes[^1];
        Drag(lastShape, level.Shapes[^1][0]);
        Assert.NotNull(lastShape.PlacedCell);
        Assert.True(Game.IsPlaying);
    }

    void PlayLevel(int pack, int level)
    {
        Game.packs.Play(pack, level);
        play.Wait(1);
    }

    /// <summary>Returns the cell of a shape's first tile in the solution.</summary>
    static Cell GoalOf(int shape, int pack, int level) => PtPackInfo.All[pack].Level(level).Shapes[shape][0];

    /// <summary>Drags a shape from the tray, and drops it slightly beside its target cell.</summary>
    void Drag(ShapeObject shape, Cell goal)
    {
        var dropPosition = player.FingerPositionFor(shape, goal) + new Vector2(-10, 10);
        DragFinger(shape.TrayPosition, dropPosition);
    }

    /// <summary>Drags from one position in the game area to another, and waits until a dropped shape lies still.</summary>
    void DragFinger(Vector2 from, Vector2 to)
    {
        play.Down(player.OnScreen(from));
        play.MoveTo(player.OnScreen(to));
        play.Up().Wait(0.4f);
    }

    /// <summary>The game has no points, so the number of the next level is the child's score.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Wait(0.5f), Act: player.Fit, Score: () => Game.packs.Levels.Next);
}
