using Whale.Engine.Storage;
using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Games;

/// <summary>Tests the levels that children draw themselves in the editor of <see cref="PathConnectScene"/>.</summary>
public class PathConnectEditorTests
{
    [Fact]
    public void A_drawn_level_can_be_played_at_once()
    {
        var play = OpenGameWithEditor();
        DrawNewLevel(play, size: 4);
        play.Tap("1").Wait(0.5f);
        AssertCanBeWon(play, size: 4);
    }

    [Fact]
    public void A_drawn_level_can_be_replaced_by_a_larger_one()
    {
        var play = OpenGameWithEditor();
        DrawNewLevel(play, size: 4);
        play.Tap("1").Wait(0.5f);
        play.Tap(play.Get<jgdLevelManager>().editButton).Wait(0.5f);
        Assert.True(play.Get<jgdLevelEditorBoard>().Level.IsGridCovered);

        play.Tap("5 × 5").Wait(0.6f); // The first tap only asks whether to discard the cables. DrawLevel taps again.
        DrawLevel(play, size: 5);
        Assert.DoesNotContain("2", play.Texts); // There is still only one level.
        play.Tap("1").Wait(0.5f);
        AssertCanBeWon(play, size: 5);
    }

    [Fact]
    public void A_won_level_can_be_changed_without_losing_it_or_an_unfinished_drawing()
    {
        var play = OpenGameWithEditor();
        play.Tap("我画的").Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);
        DrawRow(play, play.Get<jgdLevelEditorBoard>(), y: 0, width: 5);
        var unfinishedDrawing = $"{play.Get<jgdLevelEditorBoard>().Level}";
        play.Tap(Key.Escape).Wait(0.5f); // back to the drawn levels
        play.Tap(Key.Escape).Wait(0.5f);

        play.Tap("开始").Wait(0.5f);
        var builtInLevel = LevelGroup.All[0].Level(1);
        foreach (var cable in builtInLevel.paths) PathConnectPlayer.DrawCable(play, play.Get<jgdGameBoard>(), [.. cable.points]);
        play.Wait(2);
        play.Tap("Edit").Wait(0.5f);
        Assert.Equal($"{builtInLevel}", $"{play.Get<jgdLevelEditorBoard>().Level}");
        play.Tap("4 × 4").Wait(0.6f); // The first tap only asks whether to discard the cables. DrawLevel taps again.
        DrawLevel(play, size: 4);

        play.Tap("1").Wait(0.5f);
        AssertCanBeWon(play, size: 4);
        play.Tap("选关").Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);
        Assert.Equal(unfinishedDrawing, $"{play.Get<jgdLevelEditorBoard>().Level}");
    }

    [Fact]
    public void An_author_can_open_replace_and_add_levels_of_the_game()
    {
        const int groupIndex = 1;
        const int replacedNumber = 3;
        var group = LevelGroup.All[groupIndex];
        var newNumber = group.LevelCount + 1;
        var play = OpenGameWithEditor();
        play.World.Input.HasAuthorKeys = true;
        play.Tap("我画的").Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);

        EnterLevel(replacedNumber).Tap("打开").Wait(0.5f);
        Assert.Equal($"{group.Level(replacedNumber)}", $"{play.Get<jgdLevelEditorBoard>().Level}");

        DrawRowsOnNewGrid(size: 3);
        EnterLevel(replacedNumber).Tap("保存").Wait(0.5f);

        DrawRowsOnNewGrid(size: 9);
        EnterLevel(newNumber + 1);
        Assert.False(play.Get("保存").Get<Button>()!.IsInteractable); // A number would be missing.
        play.Tap(Key.Escape).Wait(0.5f); // closes only the popup
        EnterLevel(newNumber).Tap("保存").Wait(0.5f);

        play.Tap(Key.Escape).Wait(0.5f); // back to the game
        AssertHasLevel(replacedNumber, size: 3);
        AssertHasLevel(newNumber, size: 9);

        Play EnterLevel(int number)
        {
            play.Tap("Level groups").Wait(0.5f);
            play.Tap(group.name);
            play.Get<LevelGroupPopup>().LevelInput.Text = $"{number}";
            return play.Frames(2);
        }

        void DrawRowsOnNewGrid(int size)
        {
            play.Tap("Level groups").Wait(0.5f);
            play.Get<LevelGroupPopup>().GridInput.Text = $"{size}";
            play.Frames(2).Tap("新格子").Wait(0.5f);
            for (var y = 0; y < size; y++) DrawRow(play, play.Get<jgdLevelEditorBoard>(), y, size);
        }

        void AssertHasLevel(int number, int size)
        {
            play.Get<jgdLevelManager>().groups.Play(groupIndex, number);
            play.Wait(0.6f);
            AssertCanBeWon(play, size);
        }
    }

    [Fact]
    public void Invalid_stored_levels_are_ignored()
    {
        // A level is stored as its size, followed by x and y of each cell on a cable.
        string[] invalidLevels =
        [
            "4:0,0,1,0", // leaves cells free
            "what?",
            "3:0,0,9,9", // outside the board
            "0:",
            "2:0,1,0,0,1,0,1", // The last number is missing.
        ];
        var play = OpenGameWithEditor();
        play.World.Settings.Set("OwnLevels", string.Join('|', invalidLevels));
        play.World.Settings.Set("Draft0", "1000000:0,0,0,1,0,2"); // The editor could never build this many cells.
        DrawNewLevel(play, size: 4);
        Assert.Contains("1", play.Texts);
        Assert.DoesNotContain("2", play.Texts);
    }

    static Play OpenGameWithEditor()
    {
        var world = new World(
        [
            new(PathConnectScene.Name, "Game", () => new PathConnectScene()),
            new(PathConnectScene.EditorName, "Game", () => new PathConnectEditorScene()),
        ]);
        world.Load(PathConnectScene.Name);
        return new Play(world);
    }

    static void DrawNewLevel(Play play, int size)
    {
        play.Tap("我画的").Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);
        DrawLevel(play, size);
    }

    /// <summary>Draws a cable through each row, and returns to the drawn levels.</summary>
    static void DrawLevel(Play editor, int size)
    {
        editor.Tap($"{size} × {size}").Wait(0.2f);
        for (var y = 0; y < size; y++) DrawRow(editor, editor.Get<jgdLevelEditorBoard>(), y, size);
        editor.Tap("画好了").Wait(2);
    }

    static void AssertCanBeWon(Play play, int size)
    {
        for (var y = 0; y < size; y++) DrawRow(play, play.Get<jgdGameBoard>(), y, size);
        play.Wait(2);
        Assert.Contains("全亮了！", play.Texts);
    }

    [Fact]
    public void A_half_drawn_level_survives_a_crash_of_the_app()
    {
        var savedSettings = new MemorySettings();
        var editor = OpenEditor();
        editor.Tap("4 × 4").Wait(0.2f);
        DrawRow(editor, editor.Get<jgdLevelEditorBoard>(), y: 0, width: 4);
        DrawRow(editor, editor.Get<jgdLevelEditorBoard>(), y: 1, width: 4);
        editor.Tap("画好了").Wait(1); // only highlights the free cells
        Assert.DoesNotContain("画好了！", editor.Texts);

        var editorAfterCrash = OpenEditor();
        var board = editorAfterCrash.Get<jgdLevelEditorBoard>();
        const string levelWithTwoRows = "4:0,0,1,0,2,0,3,0;0,1,1,1,2,1,3,1";
        Assert.Equal(levelWithTwoRows, $"{board.Level}");

        // The cables survive a single tap on another size, which only asks whether to discard them.
        editorAfterCrash.Tap("5 × 5").Wait(0.2f);
        DrawRow(editorAfterCrash, board, y: 2, width: 4);
        DrawRow(editorAfterCrash, board, y: 3, width: 4);
        editorAfterCrash.Tap("画好了").Wait(1);
        Assert.Contains("画好了！", editorAfterCrash.Texts);

        // The level is finished, so the next time the editor is empty.
        var emptyEditor = OpenEditor();
        Assert.Empty(emptyEditor.Get<jgdLevelEditorBoard>().Level.paths);

        Play OpenEditor() => Play.Open(new PathConnectEditorScene(), new Settings(savedSettings));
    }

    /// <summary>Draws a cable through the whole row.</summary>
    static void DrawRow(Play play, jgdBoard board, int y, int width)
    {
        var cells = Enumerable.Range(0, width).Select(x => new Cell(x, y));
        PathConnectPlayer.DrawCable(play, board, [.. cells]);
    }

    [Fact]
    public void Each_pair_of_lamps_has_its_own_look()
    {
        // The largest board, with as many cables as possible.
        const int cableCount = 21;
        var editor = Play.Open(new PathConnectEditorScene()).Tap("8 × 8").Wait(0.2f);
        var board = editor.Get<jgdLevelEditorBoard>();
        for (var y = 0; y < 8; y++)
        {
            PathConnectPlayer.DrawCable(editor, board, new(0, y), new(1, y), new(2, y));
            PathConnectPlayer.DrawCable(editor, board, new(3, y), new(4, y), new(5, y));
        }
        for (var x = 6; x < 8; x++)
        {
            PathConnectPlayer.DrawCable(editor, board, new(x, 0), new(x, 1), new(x, 2));
            PathConnectPlayer.DrawCable(editor, board, new(x, 3), new(x, 4), new(x, 5));
        }
        PathConnectPlayer.DrawCable(editor, board, new(6, 6), new(7, 6), new(7, 7), new(6, 7));
        var cables = board.Level.paths;
        Assert.Equal(cableCount, cables.Count);

        var screenshot = editor.Screenshot();
        var looks = new List<(Color, Color, Color)>();
        foreach (var cable in cables)
        {
            var look = LookOfLamp(cable.points[0]);
            var lookOfOtherLamp = LookOfLamp(cable.points[^1]);
            Assert.Equal(look, lookOfOtherLamp);
            looks.Add(look);
        }
        Assert.Distinct(looks);

        // Lamps of the same colour differ in their shape or in their centre: only a square lamp fills its corner.
        (Color Side, Color Corner, Color Centre) LookOfLamp(Cell cell)
        {
            var centre = PathConnectPlayer.ScreenPositionOf(cell, board);
            var leftSide = centre + new Vector2(-26, 0);
            var upperLeftCorner = centre + new Vector2(-33, 33);
            return (ColorAt(leftSide), ColorAt(upperLeftCorner), ColorAt(centre));
        }

        Color ColorAt(Vector2 point)
        {
            var rowFromTop = screenshot.Height - point.Y;
            return screenshot[(int)point.X, (int)rowFromTop];
        }
    }
}
