using Whale.Engine.Storage;
using Whale.PlacementPuzzles.GravityTiles;
using Whale.Tests.Puzzles;

namespace Whale.Tests.Games;

/// <summary>Tests the levels that children draw themselves in the editor of <see cref="GravityTilesScene"/>.</summary>
public class GravityEditorTests
{
    const string LevelSaved = "关卡保存成功！";
    const string SavingFailed = "保存失败";
    const string StartMissing = "无法保存关卡：缺少玩家起始点！";
    const string SecondStart = "只能放置一个玩家起始点！";
    const string AlreadySaved = "文件已存在";

    const Key BlockTool = Key.Digit1;
    const Key PlayerTool = Key.Digit2;
    const Key SpikeTool = Key.Digit3;
    const Key FlagTool = Key.Digit4;

    /// <summary>
    /// Three blocks in a row, with the player on the first one and the flag on the last one. Each line contains x, y and the type of a
    /// tile: 0 is a block, 1 the player, 2 spikes and 3 the flag.
    /// </summary>
    const string ShortLevel = "4,3,0\n4,4,1\n5,3,0\n6,3,0\n6,4,3\n";

    /// <summary>File of the first level that the child draws.</summary>
    const string FirstFileName = "Level24.txt";

    static readonly int BuiltInCount = LevelShelf.BuiltInCount;

    [Fact]
    public void Invalid_lines_of_a_level_are_skipped()
    {
        string[] lines =
        [
            "3,4,0",
            "3,8,1\r", // a line end from Windows
            "5,2,2,1", // Spikes also have a rotation.
            "5,0,2,x", // The rotation is no number, so the spikes aren't rotated.
            "", // An empty line doesn't count as skipped.
            "19,2,0", // outside the board
            "-1,2,0", // outside the board
            "2,2,4", // unknown type
            "a,2,0", // no number
            "2,2", // no type
            "8,8,3",
        ];
        var log = new Log();
        var skippedCount = 0;
        log.Written += entry =>
        {
            if (entry.Text.Contains("跳过行")) skippedCount++;
        };

        var level = Level.Read(string.Join('\n', lines), log);
        Assert.Equal(5, level.Tiles.Count());
        Assert.Equal(5, skippedCount);
        Assert.Equal("3,4,0\n3,8,1\n5,0,2,0\n5,2,2,1\n8,8,3\n", level.ToText());
    }

    [Fact]
    public void The_toolbar_shows_how_the_next_spikes_are_turned()
    {
        var play = Play.Open(new GravityEditorScene());
        play.Tap(Key.R);
        Draw(play, SpikeTool, new Cell(4, 3));

        var editor = play.Get<zltxLevelEditor>();
        var spikeIcon = editor.toolButtons[2].Icon().Node;
        var spikes = editor.Node.Children.Single();
        Assert.Equal(270, spikes.LocalAngle, 0.01);
        Assert.Equal(spikes.LocalAngle, spikeIcon.LocalAngle, 0.01);
    }

    [Fact]
    public void A_level_is_saved_once_and_only_if_it_is_complete()
    {
        var editor = Play.Open(new GravityEditorScene());
        Save(editor);
        Assert.Contains(StartMissing, editor.Texts);

        Draw(editor, BlockTool, new(4, 3), new(5, 3), new(6, 3));
        Draw(editor, PlayerTool, new(4, 4), new(5, 4));
        Assert.Contains(SecondStart, editor.Texts);

        Draw(editor, FlagTool, new Cell(6, 4));
        Save(editor);
        Assert.Contains(LevelSaved, editor.Texts);

        Save(editor); // a double tap
        Assert.Contains(LevelSaved, editor.Texts);

        Draw(editor, BlockTool, new Cell(9, 9));
        Save(editor);
        Assert.Contains(AlreadySaved, editor.Texts);

        var file = Path.Combine(LevelFolderOf(editor), FirstFileName);
        Assert.Equal(ShortLevel, File.ReadAllText(file));
    }

    [Fact]
    public void A_child_who_only_taps_the_board_and_saves_completes_a_level()
    {
        var editor = Play.Open(new GravityEditorScene());
        Draw(editor, BlockTool, new(4, 3), new(5, 3), new(6, 3));
        Save(editor); // The start is missing, so the editor selects it.
        TapCells(editor, new Cell(4, 4));
        Save(editor); // The flag is missing.
        TapCells(editor, new Cell(6, 4));
        Save(editor);
        Assert.Contains(LevelSaved, editor.Texts);
    }

    [Fact]
    public void A_drawn_level_becomes_the_last_one_and_restarts_after_a_fall()
    {
        var play = Play.Open(new GravityTilesScene()).Tap("开始").Wait(0.5f);
        Directory.CreateDirectory(LevelFolderOf(play));
        File.WriteAllText(Path.Combine(LevelFolderOf(play), FirstFileName), ShortLevel);
        play.Get<zltxGameManager>().levels.Play(BuiltInCount + 1);
        play.Wait(1);

        // The character falls off the board, and returns to the start.
        play.Tap(Key.Left).Wait(3);
        Assert.Equal(new Vector2(4, 4), play.Get<zltxPlayer>().Node.Position2D);

        play.Tap(Key.Right).Wait(0.5f);
        play.Tap(Key.Right).Wait(3);
        Assert.Contains("走到小旗那里啦！", play.Texts);
        // The file and the setting keep their numbers even if the game gets more built-in levels, so that the level stays won.
        Assert.Equal(1, play.World.Settings.GetInt("Level25"));
    }

    [Fact]
    public void The_first_level_replaces_a_drawn_one_whose_file_has_disappeared()
    {
        var play = Play.Open(new GravityTilesScene());
        play.Get<zltxGameManager>().levels.Play(BuiltInCount + 1);
        var error = Assert.Throws<LoggedError>(() => play.Wait(1));
        Assert.Contains(FirstFileName, error.Message);
        Assert.Equal(GravityTilesLevels.Load(1).ToText(), play.Get<zltxPlayer>().level.ToText());
    }

    [Fact]
    public void A_half_drawn_level_survives_a_crash_of_the_app()
    {
        var savedSettings = new MemorySettings();
        var editor = Play.Open(new GravityEditorScene(), new Settings(savedSettings));
        Draw(editor, BlockTool, new(4, 3), new(5, 3), new(6, 3));
        Draw(editor, PlayerTool, new Cell(4, 4));

        var nextEditor = Play.Open(new GravityEditorScene(), new Settings(savedSettings)).Wait(0.5f);
        Draw(nextEditor, FlagTool, new Cell(6, 4));
        Save(nextEditor);
        Assert.Contains(LevelSaved, nextEditor.Texts);
    }

    [Fact]
    public void A_drawn_level_stays_in_the_editor_until_it_is_saved()
    {
        var editor = Play.Open(new GravityEditorScene());
        Draw(editor, BlockTool, new(4, 3), new(5, 3), new(6, 3));
        Draw(editor, PlayerTool, new Cell(4, 4));
        Draw(editor, FlagTool, new Cell(6, 4));

        // Saving fails, because a file lies where the folder should be. The game logs this error, and so the tap throws it.
        Directory.CreateDirectory(editor.World.Folder);
        File.WriteAllText(LevelFolderOf(editor), "");
        Assert.Throws<LoggedError>(() => editor.Tap("保存"));
        Assert.Contains(SavingFailed, editor.Texts);

        // The level is still there when the editor opens again.
        editor.World.Reload();
        File.Delete(LevelFolderOf(editor));
        editor.Wait(2);
        Save(editor);
        Assert.Contains(LevelSaved, editor.Texts);

        // After the level has been saved, the editor is empty.
        editor.World.Reload();
        editor.Wait(0.5f);
        Save(editor);
        Assert.Contains(StartMissing, editor.Texts);
    }

    [Fact]
    public void An_enlarged_board_can_be_moved_to_each_corner()
    {
        var editor = Play.Open(new GravityEditorScene());
        editor.World.Input.TurnWheel(100);
        editor.Hold(Key.Left, isHeld: true);
        editor.Hold(Key.Down, isHeld: true);
        editor.Wait(5);
        Draw(editor, BlockTool, new Cell(0, 0));
        var drawnTile = Assert.Single(editor.Get<zltxLevelEditor>().Node.Children);
        Assert.Equal(Vector2.Zero, drawnTile.Position2D);
    }

    [Fact]
    public void Arrow_keys_dont_shift_a_board_that_is_completely_visible()
    {
        var editor = Play.Open(new GravityEditorScene()).Wait(0.5f);
        var preview = editor.Get<zltxLevelEditor>().preview;
        var nearRightEdgeOfCell = new Vector3(6.45f, 4, 0);
        editor.MoveTo(editor.World.Viewport.WorldToScreen(nearRightEdgeOfCell));
        editor.Hold(Key.Right, isHeld: true);
        editor.Wait(0.1f);
        Assert.Equal(new Vector2(6, 4), preview.Position2D);
    }

    static void Save(Play editor) => editor.Tap("保存").Wait(0.2f);

    static void Draw(Play editor, Key tool, params Cell[] cells)
    {
        editor.Tap(tool);
        TapCells(editor, cells);
    }

    static void TapCells(Play editor, params Cell[] cells)
    {
        foreach (var cell in cells)
        {
            var cellPosition = new Vector3(cell.X, cell.Y, 0);
            editor.Tap(editor.World.Viewport.WorldToScreen(cellPosition));
        }
    }

    static string LevelFolderOf(Play play) => Path.Combine(play.World.Folder, "Levels");

    [Fact]
    public void Each_child_has_their_own_drawn_levels_and_shares_the_older_ones()
    {
        var world = Play.Open(new GravityTilesScene()).World;
        SaveNewLevels(1); // No child has been chosen yet, so that all children share this level.
        world.PlayerId = 1;
        SaveNewLevels(2);
        world.PlayerId = 2;
        SaveNewLevels(1);

        const int shared = 1;
        world.PlayerId = 1;
        Assert.Equal(BuiltInCount + shared + 2, LevelShelf.CountOf(world));
        world.PlayerId = 2;
        Assert.Equal(BuiltInCount + shared + 1, LevelShelf.CountOf(world));

        void SaveNewLevels(int count)
        {
            for (var i = 0; i < count; i++)
            {
                var number = LevelShelf.CountOf(world) + 1;
                var isSaved = LevelShelf.Save(world, number, GravityTilesLevels.Load(1));
                Assert.True(isSaved);
            }
        }
    }
}
