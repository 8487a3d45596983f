using Whale.Engine.Storage;
using Whale.PlacementPuzzles.GravityTiles;

namespace Whale.Tests.Games;

public class GravityTilesTests
{
    const string FlagReached = "走到小旗那里啦！";
    const string LevelSaved = "关卡保存成功！";
    const string SavingFailed = "保存失败";
    const string StartMissing = "无法保存关卡：缺少玩家起始点！";

    const Key BlockTool = Key.Digit1;
    const Key PlayerTool = Key.Digit2;
    const Key FlagTool = Key.Digit4;

    /// <summary>The first level where the child has to turn the room.</summary>
    const int FirstTurningLevel = LevelMaker.LastWalkingLevel + 1;

    static readonly int BuiltInCount = LevelMaker.Seeds.Length;

    readonly Play play = Play.Open(new GravityTilesScene()).Tap("开始").Wait(0.5f);

    /// <summary>The game has no points, so the number of the next level is the child's score.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Wait(1), Act: TapNextMove, Score: () => Game.levels.Next);

    zltxGameUI Ui => play.Get<zltxGameUI>();
    zltxGameManager Game => play.Get<zltxGameManager>();
    zltxPlayer Player => play.Get<zltxPlayer>();
    bool IsWon => play.Texts.Contains(FlagReached);

    static IEnumerable<Level> BuiltInLevels => Enumerable.Range(1, BuiltInCount).Select(LevelMaker.Make);

    // ---- Built-in levels ----

    [Fact]
    public void Each_level_is_won_by_its_shortest_path()
    {
        play.Wait(1);
        for (var number = 1; number <= BuiltInCount; number++)
        {
            Assert.Contains($"关卡 {number}", play.Texts);
            foreach (var move in LevelMaker.Make(number).Solve()!)
            {
                Assert.False(IsWon);
                play.Tap(Ui.ButtonFor(move)).Wait(1.9f); // long enough for a rotation and a fall
            }
            play.Wait(2);
            Assert.True(Game.levels.IsWon(number));
            play.Tap(number < BuiltInCount ? "下一关" : "全部过关！").Wait(1);
        }
        Assert.Contains("选择关卡", play.Texts);
    }

    [Fact]
    public void The_first_levels_can_be_won_by_walking_but_the_next_one_cant()
    {
        var walkingLevels = BuiltInLevels.TakeWhile(level => level.SolveByWalking(level.Start!.Value, Cell.Down) != null);
        Assert.Equal(LevelMaker.LastWalkingLevel, walkingLevels.Count());
    }

    /// <summary>Two rooms with the same blocks count as the same room, even if their spikes differ.</summary>
    [Fact]
    public void No_room_appears_twice()
    {
        var rooms = BuiltInLevels.Select(BlocksOf).ToArray();
        Assert.Equal(rooms.Distinct(), rooms);

        static string BlocksOf(Level level)
        {
            var blocks = level.Tiles.Where(tile => tile.Type == TileType.Block);
            return string.Join(' ', blocks.Select(block => block.Cell));
        }
    }

    [Fact]
    public void The_player_never_falls_past_the_flag()
    {
        foreach (var level in BuiltInLevels)
        {
            foreach (var gravity in new[] { Cell.Down, Cell.Left, Cell.Up, Cell.Right })
            {
                var cellBeforeFlag = level.Flag!.Value - gravity;
                if (level.CanEnter(cellBeforeFlag)) Assert.Equal(level.Flag, level.Fall(cellBeforeFlag, gravity));
            }
        }
    }

    // ---- Playing ----

    [Fact]
    public void The_guide_hand_shows_the_first_rotation()
    {
        Game.levels.Play(FirstTurningLevel);
        play.Wait(1);
        var firstMove = LevelMaker.Make(FirstTurningLevel).Solve()![0];
        Assert.Equal(Ui.ButtonFor(firstMove).Node, play.World.Find<GuideHand>()?.Target);
    }

    /// <summary>While an arrow is held, the character takes another step every half second.</summary>
    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(0.9f, 2)]
    public void A_held_arrow_keeps_walking_and_a_slow_tap_is_one_step(float seconds, int steps)
    {
        Game.levels.Play(2); // In this level, the character has room for two steps to the left.
        play.Wait(1);
        var start = Player.cell;
        play.Down(Ui.moveLeftButton).Wait(seconds).Up();
        Assert.Equal(steps, start.X - Player.cell.X);
    }

    [Fact]
    public void No_button_works_while_the_character_falls()
    {
        Game.levels.Play(FirstTurningLevel);
        play.Wait(1);
        var firstMove = Player.level.Solve()![0];
        play.Tap(Ui.ButtonFor(firstMove)).Wait(0.6f);
        var landingCell = Player.cell; // The cell already changes when the fall begins.
        var gravity = Player.gravity;

        foreach (var move in Enum.GetValues<Move>()) play.Tap(Ui.ButtonFor(move));
        AssertUnchanged();
        Assert.True(Player.isBusy, "The character has landed too early.");

        play.Until(() => !Player.isBusy);
        AssertUnchanged();

        void AssertUnchanged()
        {
            Assert.Equal(landingCell, Player.cell);
            Assert.Equal(gravity, Player.gravity);
        }
    }

    [Fact]
    public void A_child_reaches_the_flag_despite_slow_reactions()
    {
        play.Wait(1);
        var child = new SimulatedChild(play);
        child.Play(30, () => TapNextMove(child), until: () => IsWon);
        Assert.True(IsWon);
    }

    void TapNextMove(SimulatedChild child)
    {
        if (!Game.IsPlaying || Player.isBusy) return;
        var solution = Player.level.Solve(Player.cell, Player.gravity);
        if (solution is [var nextMove, ..]) child.Tap(Ui.ButtonFor(nextMove));
    }

    // ---- Drawn levels ----

    [Fact]
    public void A_level_skips_invalid_lines_and_a_fall_ends_at_spikes_or_outside()
    {
        // Each line contains x, y and the type of a tile: 0 is a block, 1 the player, 2 spikes and 3 the flag. Spikes also have a rotation.
        string[] lines =
        [
            "3,4,0",
            "3,8,1\r",
            "5,2,2,1",
            "5,0,2,x", // The spikes get no rotation.
            "", // An empty line doesn't count as skipped.
            "19,2,0", // outside the board
            "-1,2,0", // outside the board
            "2,2,4", // unknown type
            "a,2,0", // no number
            "2,2", // no type
            "8,8,3",
        ];
        var skippedCount = 0;
        play.World.Log.Written += entry =>
        {
            if (entry.Text.Contains("跳过行")) skippedCount++;
        };

        var level = Level.Read(string.Join('\n', lines), play.World.Log);
        Assert.Equal(5, level.Tiles.Count());
        Assert.Equal(5, skippedCount);
        Assert.Equal("3,4,0\n3,8,1\n5,0,2,0\n5,2,2,1\n8,8,3\n", level.ToText());

        var landingOnBlock = level.Fall(new(3, 8), Cell.Down);
        var landingInSpikes = level.Fall(new(5, 8), Cell.Down);
        var fallOffBoard = level.Fall(new(3, 8), Cell.Up);
        Assert.Equal(new Cell(3, 5), landingOnBlock);
        Assert.True(level.IsDeadly(landingInSpikes));
        Assert.True(level.IsDeadly(fallOffBoard));
    }

    [Fact]
    public void A_drawn_level_becomes_the_last_one_and_restarts_after_a_fall()
    {
        var editor = Play.Open(new GravityEditorScene());
        Save(editor);
        Assert.Contains(StartMissing, editor.Texts);
        Draw(editor, BlockTool, new(4, 3), new(5, 3), new(6, 3));
        Draw(editor, PlayerTool, new(4, 4), new(5, 4));
        Assert.Contains("只能放置一个玩家起始点！", editor.Texts);
        Draw(editor, FlagTool, new Cell(6, 4));
        Save(editor);
        Assert.Contains(LevelSaved, editor.Texts);
        Save(editor);
        Assert.Contains("文件已存在", editor.Texts);

        var fileName = $"Level{BuiltInCount}.txt"; // the first level after the built-in ones, because files are numbered from 0
        var file = Path.Combine(LevelFolderOf(editor), fileName);
        Assert.Equal("4,3,0\n4,4,1\n5,3,0\n6,3,0\n6,4,3\n", File.ReadAllText(file));

        Directory.CreateDirectory(LevelFolderOf(play));
        File.Copy(file, Path.Combine(LevelFolderOf(play), fileName));
        Game.levels.Play(BuiltInCount + 1);
        play.Wait(1);
        play.Tap(Key.Left).Wait(3); // The character falls off the board.
        Assert.Equal(new Vector2(4, 4), Player.Node.Position2D);
        play.Tap(Key.Right).Wait(0.5f).Tap(Key.Right).Wait(3);
        Assert.True(IsWon);
    }

    [Fact]
    public void A_drawn_level_stays_in_the_editor_until_it_is_saved()
    {
        var file = new MemorySettings();
        var editor = Play.Open(new GravityEditorScene(), new Settings(file));
        Draw(editor, BlockTool, new(4, 3), new(5, 3), new(6, 3));
        Draw(editor, PlayerTool, new Cell(4, 4));

        // The app opens again, as if it had crashed.
        editor = Play.Open(new GravityEditorScene(), new Settings(file)).Wait(0.5f);
        Draw(editor, FlagTool, new Cell(6, 4));

        Directory.CreateDirectory(editor.World.Folder);
        File.WriteAllText(LevelFolderOf(editor), "A file lies where the folder should be.");
        Assert.Throws<LoggedError>(() => editor.Tap("保存"));
        Assert.Contains(SavingFailed, editor.Texts);

        editor.World.Reload();
        File.Delete(LevelFolderOf(editor));
        Save(editor.Wait(2));
        Assert.Contains(LevelSaved, editor.Texts);

        // The editor is empty now.
        editor.World.Reload();
        Save(editor.Wait(0.5f));
        Assert.Contains(StartMissing, editor.Texts);
    }

    [Fact]
    public void Each_child_has_their_own_drawn_levels_and_shares_the_older_ones()
    {
        var world = play.World;
        SaveNewLevels(1); // No child has been chosen yet, so that all children share this level.
        world.PlayerId = 1;
        SaveNewLevels(2);
        world.PlayerId = 2;
        SaveNewLevels(1);

        Assert.Equal(BuiltInCount + 2, LevelShelf.CountOf(world));
        world.PlayerId = 1;
        Assert.Equal(BuiltInCount + 3, LevelShelf.CountOf(world));

        void SaveNewLevels(int count)
        {
            for (var i = 0; i < count; i++)
            {
                var number = LevelShelf.CountOf(world) + 1;
                Assert.True(LevelShelf.Save(world, number, LevelMaker.Make(1)));
            }
        }
    }

    static string LevelFolderOf(Play play) => Path.Combine(play.World.Folder, "Levels");

    static void Save(Play editor) => editor.Tap("保存").Wait(0.2f);

    static void Draw(Play editor, Key tool, params Cell[] cells)
    {
        editor.Tap(tool);
        foreach (var cell in cells)
        {
            var cellPosition = new Vector3(cell.X, cell.Y, 0);
            editor.Tap(editor.World.Pointer.WorldToScreen(cellPosition));
        }
    }
}
