using Whale.Engine.Storage;
using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Games;

public class PathConnectTests
{
    readonly Play play = Play.Open(new PathConnectScene()).Tap("开始").Wait(0.5f);

    /// <summary>
    /// Cells on which the simulated child still has to hold the finger, one for each call of <see cref="ConnectLamps"/>. Null lifts the
    /// finger.
    /// </summary>
    readonly Queue<Cell?> plannedCells = [];

    jgdLevelManager Game => play.Get<jgdLevelManager>();
    jgdGameBoard Board => play.Get<jgdGameBoard>();

    // The game has no points, but the number of the next level rises with each win.
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: ConnectLamps, Score: () => Game.groups.Levels.Next);

    /// <summary>Draws one cable after another, with a pause between them.</summary>
    void ConnectLamps(SimulatedChild child)
    {
        if (!Game.IsPlaying) plannedCells.Clear();
        else if (plannedCells.Count == 0) PlanCables();
        // The finger is lifted in each call that doesn't hold it.
        if (plannedCells.TryDequeue(out var next) && next is { } cell) child.Hold(Screen.Size / 2 + Board.PositionOf(cell));
    }

    void PlanCables()
    {
        // There are ten calls per second.
        const int callsPerCell = 2;
        const int callsPerPause = 3;
        var group = LevelGroup.All[Game.groups.PackIndex];
        var level = group.Level(Game.groups.Levels.Current);
        foreach (var path in level.paths)
        {
            foreach (var cell in path.points)
            {
                for (var i = 0; i < callsPerCell; i++) plannedCells.Enqueue(cell);
            }
            for (var i = 0; i < callsPerPause; i++) plannedCells.Enqueue(null);
        }
    }

    [Fact]
    public void Every_level_is_covered_by_connected_paths()
    {
        foreach (var group in LevelGroup.All)
        {
            for (var number = 1; number <= LevelGroup.LevelsPerGroup; number++)
            {
                var level = group.Level(number);
                var cellCount = level.grid * level.grid;
                var coveredCells = level.paths.SelectMany(path => path.points).ToArray();
                Assert.Equal(cellCount, coveredCells.Distinct().Count());
                Assert.Equal(cellCount, coveredCells.Length);
                Assert.All(level.paths, AssertConnected);
            }
        }

        static void AssertConnected(PathData path)
        {
            var steps = path.points.Zip(path.points.Skip(1));
            Assert.All(steps, step => Assert.True(step.First.IsBeside(step.Second)));
        }
    }

    [Theory]
    [InlineData(0, 1, "Level 2")]
    [InlineData(3, LevelGroup.LevelsPerGroup, "Congratulations!")]
    public void A_child_who_joins_all_lamps_over_all_cells_wins(int group, int level, string nextText)
    {
        Game.groups.Play(group, level);
        play.Wait(0.5f);
        foreach (var path in LevelGroup.All[group].Level(level).paths)
        {
            Assert.False(Board.IsCompleted);
            Draw([.. path.points]);
        }
        play.Wait(2);
        Assert.Contains("全亮了！", play.Texts);
        Assert.True(Game.groups.IsWon(group, level));

        play.Tap("下一关").Wait(0.5f);
        Assert.Contains(nextText, play.Texts);
    }

    [Fact]
    public void The_back_key_asks_before_it_leaves_a_level()
    {
        play.Tap(Key.Escape).Wait(1);
        play.Tap("No").Wait(0.5f);
        Assert.True(Game.IsPlaying);

        play.Tap(Key.Escape).Wait(1);
        play.Tap("Yes").Wait(0.5f);
        Assert.False(Game.IsPlaying);
        Assert.Contains("小花园", play.Texts);
    }

    [Fact]
    public void A_line_cuts_others_in_its_way_and_can_be_undone()
    {
        // The lamps a and b on the board:
        //   b . b
        //   a . .
        //   a . .
        Game.groups.Play(pack: 0, level: 1);
        // The text contains the size of the board, and then the x and y of each cable's cells.
        Board.SetUp(Level.Parse("3:0,0,1,0,2,0,2,1,1,1,0,1;0,2,1,2,2,2")!);
        Draw(new(0, 2), new(1, 2), new(2, 2));
        AssertLit(a: false, b: true);

        // A short cable connects the other two lamps, but leaves cells free.
        Draw(new(0, 0), new(0, 1));
        AssertLit(a: true, b: true);
        Assert.False(Board.IsCompleted);

        // A new cable from lamp a replaces the old one, and cuts the cable between the lamps b.
        Draw(new(0, 0), new(1, 0), new(1, 1), new(1, 2));
        AssertLit(a: false, b: false);
        play.Tap(Game.undoButton);
        AssertLit(a: true, b: true);
        play.Tap(Game.undoButton);
        AssertLit(a: false, b: true);

        // On its way, the finger goes back once.
        Draw(new(0, 0), new(1, 0), new(2, 0), new(1, 0), new(2, 0), new(2, 1), new(1, 1), new(0, 1));
        Assert.True(Board.IsCompleted);
        var canUndoAfterWin = Board.HasUndo;
        Assert.False(canUndoAfterWin);

        void AssertLit(bool a, bool b)
        {
            // The y positions of one row may differ by a rounding error.
            var lampsFromBottomLeft =
                from lamp in play.World.FindAll<jgdGridTile>()
                let position = lamp.Node.Position2D
                orderby MathF.Round(position.Y), position.X
                select lamp;
            Assert.Equal([a, a, b, b], lampsFromBottomLeft.Select(lamp => lamp.IsLit));
        }
    }

    [Fact]
    public void A_level_drawn_by_the_child_can_be_played_and_changed()
    {
        var world = new World(
        [
            new(PathConnectScene.Name, "Game", () => new PathConnectScene()),
            new(PathConnectScene.EditorName, "Game", () => new PathConnectEditorScene()),
        ]);
        world.Load(PathConnectScene.Name);
        var playWithEditor = new Play(world);
        // None of these stored levels is valid, so the game ignores them. In the last one, the last number is missing.
        world.Settings.Set("OwnLevels", "4:0,0,1,0|what?|3:0,0,9,9|0:|2:0,1,0,0,1,0,1");
        playWithEditor.Tap("我画的").Wait(0.5f).Tap("画一关").Wait(0.5f);
        DrawLevel(4);

        // Replaces the level by a larger one.
        playWithEditor.Tap("我画的").Wait(0.5f).Tap("1").Wait(0.5f);
        playWithEditor.Tap(playWithEditor.Get<jgdLevelManager>().editButton).Wait(0.5f);
        Assert.True(playWithEditor.Get<jgdLevelEditorBoard>().Level.IsGridCovered);
        playWithEditor.Tap("5 × 5").Wait(0.6f); // This only asks whether to discard the cables. DrawLevel taps again.
        DrawLevel(5);

        playWithEditor.Tap("我画的").Wait(0.5f);
        Assert.DoesNotContain("2", playWithEditor.Texts); // There is still only one level.
        playWithEditor.Tap("1").Wait(0.5f);
        DrawAllRows(playWithEditor.Get<jgdGameBoard>(), 5);
        playWithEditor.Wait(2);
        Assert.Contains("全亮了！", playWithEditor.Texts);

        void DrawLevel(int size)
        {
            playWithEditor.Tap($"{size} × {size}").Wait(0.2f);
            DrawAllRows(playWithEditor.Get<jgdLevelEditorBoard>(), size);
            playWithEditor.Tap("画好了").Wait(2);
        }

        void DrawAllRows(jgdBoard board, int size)
        {
            for (var y = 0; y < size; y++) DrawRow(playWithEditor, board, y, size);
        }
    }

    [Fact]
    public void A_half_drawn_level_survives_a_crash_of_the_app()
    {
        var savedSettings = new MemorySettings();
        var editor = OpenEditor();
        editor.Tap("4 × 4").Wait(0.2f);
        var board = editor.Get<jgdLevelEditorBoard>();
        DrawRow(editor, board, y: 0, width: 4);
        DrawRow(editor, board, y: 1, width: 4);

        editor = OpenEditor();
        board = editor.Get<jgdLevelEditorBoard>();
        Assert.Equal("4:0,0,1,0,2,0,3,0;0,1,1,1,2,1,3,1", $"{board.Level}");
        // The cables survive a single tap on another size, which only asks whether to discard them.
        editor.Tap("5 × 5").Wait(0.2f);
        DrawRow(editor, board, y: 2, width: 4);
        DrawRow(editor, board, y: 3, width: 4);
        editor.Tap("画好了").Wait(1);
        Assert.Contains("画好了！", editor.Texts);

        // The draft is gone, so the editor begins with a new level.
        editor = OpenEditor();
        Assert.Empty(editor.Get<jgdLevelEditorBoard>().Level.paths);

        // Opens the editor in a new app with the same saved settings, as after a crash.
        Play OpenEditor() => Play.Open(new PathConnectEditorScene(), new Settings(savedSettings));
    }

    [Fact]
    public void Each_pair_of_lamps_has_its_own_look()
    {
        const int size = 6;
        const int cableCount = 12;
        var editor = Play.Open(new PathConnectEditorScene()).Tap("6 × 6").Wait(0.2f);
        var board = editor.Get<jgdLevelEditorBoard>();
        for (var y = 0; y < size; y++)
        {
            DrawCable(editor, board, new(0, y), new(1, y), new(2, y));
            DrawCable(editor, board, new(3, y), new(4, y), new(5, y));
        }
        Assert.True(board.Level.IsGridCovered);
        Assert.Equal(cableCount, board.Level.paths.Count);

        var screenshot = editor.Screenshot();
        var looks = board.Level.paths.Select(LookOf);
        Assert.Equal(cableCount, looks.Distinct().Count());

        // Both lamps of a cable look the same, so this returns the look of only one lamp, unless they differ.
        string LookOf(PathData path)
        {
            string[] lampLooks = [LookOfLamp(path.points[0]), LookOfLamp(path.points[^1])];
            return string.Join(' ', lampLooks.Distinct());
        }

        // Returns the lamp's colours at two points: left of the centre, and in the upper left corner, which only square lamps fill.
        string LookOfLamp(Cell cell)
        {
            var centre = Screen.Size / 2 + board.PositionOf(cell);
            return $"{ColorAt(centre + new Vector2(-35, 0))} {ColorAt(centre + new Vector2(-44, 44))}";
        }

        Color ColorAt(Vector2 point) => screenshot[(int)point.X, (int)(screenshot.Height - point.Y)];
    }

    void Draw(params Cell[] cells) => DrawCable(play, Board, cells);

    /// <summary>Draws a cable through the whole row.</summary>
    static void DrawRow(Play play, jgdBoard board, int y, int width)
    {
        var cells = Enumerable.Range(0, width).Select(x => new Cell(x, y));
        DrawCable(play, board, [.. cells]);
    }

    /// <summary>Moves the finger through these cells.</summary>
    static void DrawCable(Play play, jgdBoard board, params Cell[] cells)
    {
        play.Down(ScreenPositionOf(cells[0]));
        foreach (var cell in cells) play.MoveTo(ScreenPositionOf(cell));
        play.Up();

        Vector2 ScreenPositionOf(Cell cell) => Screen.Size / 2 + board.PositionOf(cell);
    }
}
