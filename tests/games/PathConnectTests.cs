using Whale.Engine.Storage;
using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Games;

public class PathConnectTests
{
    readonly Play play = Play.Open(new PathConnectScene()).Tap("开始").Wait(0.5f);

    jgdLevelManager Game => play.Get<jgdLevelManager>();
    jgdGameBoard Board => play.Get<jgdGameBoard>();

    internal GameTrial GameTrial => new(play, Join, () => Game.groups.Levels.Next);

    readonly Queue<Cell?> plan = [];

    /// <summary>Draws one cable after another, with a pause between them.</summary>
    void Join(SimulatedChild child)
    {
        const int rest = 3;
        if (!Game.IsPlaying) plan.Clear();
        else if (plan.Count == 0)
            foreach (var path in LevelGroup.All[Game.groups.Pack].Level(Game.groups.Levels.Current).paths)
                foreach (var cell in path.points.SelectMany(cell => new Cell?[] { cell, cell }).Concat(new Cell?[rest])) plan.Enqueue(cell);
        if (plan.TryDequeue(out var next) && next is { } target) child.Hold(Screen.Size / 2 + Board.PositionOf(target));
    }

    [Fact]
    public void Every_level_is_covered_by_connected_paths()
    {
        foreach (var group in LevelGroup.All)
        {
            for (var no = 1; no <= LevelGroup.Levels; no++)
            {
                var level = group.Level(no);
                var cells = level.paths.SelectMany(path => path.points).ToArray();
                Assert.Equal(level.grid * level.grid, cells.Distinct().Count());
                Assert.Equal(level.grid * level.grid, cells.Length);
                Assert.All(level.paths, path => Assert.All(path.points.Zip(path.points.Skip(1)), step => Assert.True(step.First.IsBeside(step.Second))));
            }
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(3, 25)]
    public void A_child_who_joins_all_lamps_over_all_cells_wins(int group, int no)
    {
        Game.groups.Play(group, no);
        play.Wait(0.5f);
        foreach (var path in LevelGroup.All[group].Level(no).paths)
        {
            Assert.False(Board.IsCompleted);
            Draw([.. path.points]);
        }
        play.Wait(2);
        Assert.Contains("全亮了！", play.Texts);
        Assert.True(Game.groups.IsWon(group, no));
        play.Tap("下一关").Wait(0.5f);
        Assert.Contains(no < LevelGroup.Levels ? $"Level {no + 1}" : "Congratulations!", play.Texts);
    }

    [Fact]
    public void The_back_key_asks_before_it_leaves_a_level()
    {
        play.Tap(Key.Escape).Wait(1).Tap("No").Wait(0.5f);
        Assert.True(Game.IsPlaying);
        play.Tap(Key.Escape).Wait(1).Tap("Yes").Wait(0.5f);
        Assert.False(Game.IsPlaying);
        Assert.Contains("小花园", play.Texts);
    }

    [Fact]
    public void A_line_cuts_others_in_its_way_and_can_be_undone()
    {
        Game.groups.Play(0, 1);
        Board.SetUp(Level.Parse("3:0,0,1,0,2,0,2,1,1,1,0,1;0,2,1,2,2,2")!);
        Draw(new(0, 2), new(1, 2), new(2, 2));
        Assert.Equal([false, false, true, true], Lit);
        Draw(new(0, 0), new(0, 1));
        Assert.Equal([true, true, true, true], Lit);
        Assert.False(Board.IsCompleted);

        Draw(new(0, 0), new(1, 0), new(1, 1), new(1, 2));
        Assert.Equal([false, false, false, false], Lit);
        play.Tap(Game.undoButton);
        Assert.Equal([true, true, true, true], Lit);
        play.Tap(Game.undoButton);
        Assert.Equal([false, false, true, true], Lit);

        Draw(new(0, 0), new(1, 0), new(2, 0), new(1, 0), new(2, 0), new(2, 1), new(1, 1), new(0, 1));
        Assert.True(Board.IsCompleted);
        Assert.False(Board.HasUndo);
    }

    [Fact]
    public void A_level_drawn_by_the_child_can_be_played_and_changed()
    {
        var world = new World([
            new(PathConnectScene.Name, "Game", () => new PathConnectScene()), new(PathConnectScene.EditorName, "Game", () => new PathConnectEditorScene())]);
        world.Load(PathConnectScene.Name);
        var journey = new Play(world);
        world.Settings.Set("OwnLevels", "4:0,0,1,0|what?|3:0,0,9,9|0:");
        journey.Tap("我画的").Wait(0.5f).Tap("画一关").Wait(0.5f);
        DrawLevel(4);
        journey.Tap("我画的").Wait(0.5f).Tap("1").Wait(0.5f).Tap(journey.Get<jgdLevelManager>().editButton).Wait(0.5f);
        Assert.True(journey.Get<jgdLevelEditorBoard>().Level.IsWhole);
        journey.Tap("5 × 5").Wait(0.6f);
        DrawLevel(5);

        journey.Tap("我画的").Wait(0.5f);
        Assert.DoesNotContain("2", journey.Texts);
        journey.Tap("1").Wait(0.5f);
        DrawRows(journey.Get<jgdGameBoard>(), 5);
        journey.Wait(2);
        Assert.Contains("全亮了！", journey.Texts);

        void DrawLevel(int size)
        {
            journey.Tap($"{size} × {size}").Wait(0.2f);
            DrawRows(journey.Get<jgdLevelEditorBoard>(), size);
            journey.Tap("画好了").Wait(2);
        }

        void DrawRows(jgdBoard board, int size)
        {
            for (var y = 0; y < size; y++) DrawIn(journey, board, [.. Enumerable.Range(0, size).Select(x => new Cell(x, y))]);
        }
    }

    [Fact]
    public void A_half_drawn_level_survives_a_crash_of_the_app()
    {
        var file = new MemorySettings();
        var editor = Open().Tap("4 × 4").Wait(0.2f);
        DrawRows(0, 2);

        editor = Open();
        Assert.Equal("4:0,0,1,0,2,0,3,0;0,1,1,1,2,1,3,1", $"{editor.Get<jgdLevelEditorBoard>().Level}");
        editor.Tap("5 × 5").Wait(0.2f); // A single tap only asks whether to discard the cables.
        DrawRows(2, 4);
        editor.Tap("画好了").Wait(1);
        Assert.Contains("画好了！", editor.Texts);
        Assert.Empty(Open().Get<jgdLevelEditorBoard>().Level.paths);

        // Opens the editor in a new app with the same settings file, as after a crash.
        Play Open() => Play.Open(new PathConnectEditorScene(), new Settings(file));

        void DrawRows(int from, int to)
        {
            for (var y = from; y < to; y++) DrawIn(editor, editor.Get<jgdLevelEditorBoard>(), [.. Enumerable.Range(0, 4).Select(x => new Cell(x, y))]);
        }
    }

    [Fact]
    public void Each_pair_of_lamps_has_its_own_look()
    {
        var editor = Play.Open(new PathConnectEditorScene()).Tap("6 × 6").Wait(0.2f);
        var board = editor.Get<jgdLevelEditorBoard>();
        for (var y = 0; y < 6; y++)
            foreach (var x in (int[])[0, 3]) DrawIn(editor, board, new(x, y), new(x + 1, y), new(x + 2, y));
        Assert.True(board.Level.IsWhole);
        Assert.Equal(12, board.Level.paths.Count);
        var screenshot = editor.Screenshot();
        var looks = board.Level.paths.Select(path => string.Join(' ', path.points.Where((_, i) => i != 1).Select(LookOf).Distinct())).ToArray();
        Assert.Equal(12, looks.Distinct().Count());

        // Returns the lamp's colours at two points: left of the centre, and in the upper left corner.
        string LookOf(Cell cell)
        {
            var lamp = Screen.Size / 2 + board.PositionOf(cell);
            return string.Join(' ', new[] { new Vector2(-35, 0), new(-44, 44) }.Select(aside => screenshot[(int)(lamp + aside).X, (int)(screenshot.Height - (lamp + aside).Y)]));
        }
    }

    /// <summary>Whether each lamp is lit, row by row from the bottom.</summary>
    IEnumerable<bool> Lit => play.World.FindAll<jgdGridTile>().OrderBy(lamp => MathF.Round(lamp.Node.Position2D.Y)).ThenBy(lamp => lamp.Node.Position2D.X).Select(lamp => lamp.IsLit);

    void Draw(params Cell[] path) => DrawIn(play, Board, path);

    static void DrawIn(Play play, jgdBoard board, params Cell[] path)
    {
        play.Down(OnScreen(path[0]));
        foreach (var cell in path) play.MoveTo(OnScreen(cell));
        play.Up();

        Vector2 OnScreen(Cell cell) => Screen.Size / 2 + board.PositionOf(cell);
    }
}
