using Whale.Engine.Storage;
using Whale.PlacementPuzzles.GravityTiles;

namespace Whale.Tests.Games;

public class GravityTilesTests
{
    readonly Play play = Play.Open(new GravityTilesScene()).Tap("开始").Wait(0.5f);

    zltxGameUI Ui => play.Get<zltxGameUI>();
    zltxGameManager Game => play.Get<zltxGameManager>();

    internal GameTrial GameTrial => new(play.Wait(1), Walk, () => Game.levels.Next);

    void Walk(SimulatedChild child)
    {
        var player = play.Get<zltxPlayer>();
        if (Game.IsPlaying && !player.isBusy && player.level.Solve(player.cell, player.gravity) is [var next, ..]) child.Tap(Ui.ButtonFor(next));
    }

    bool IsWon => play.Texts.Contains("走到小旗那里啦！");

    [Fact]
    public void Each_level_is_won_by_its_shortest_path()
    {
        play.Wait(1);
        for (var number = 1; number <= LevelMaker.Seeds.Length; number++)
        {
            Assert.Contains($"关卡 {number}", play.Texts);
            foreach (var move in LevelMaker.Make(number).Solve()!)
            {
                Assert.False(IsWon);
                play.Tap(Ui.ButtonFor(move)).Wait(1.9f);
            }
            play.Wait(2);
            Assert.True(Game.levels.IsWon(number));
            play.Tap(number < LevelMaker.Seeds.Length ? "下一关" : "全部过关！").Wait(1);
        }
        Assert.Contains("选择关卡", play.Texts);
    }

    [Fact]
    public void Only_the_first_levels_can_be_won_by_walking() =>
        Assert.Equal(LevelMaker.LastWalked, Enumerable.Range(1, LevelMaker.Seeds.Length).TakeWhile(number =>
            LevelMaker.Make(number) is var level && level.Walk(level.Start!.Value, Cell.Down) != null).Count());

    [Fact]
    public void The_guide_hand_shows_the_first_rotation()
    {
        Game.levels.Play(LevelMaker.LastWalked + 1);
        play.Wait(1);
        Assert.Equal(Ui.ButtonFor(LevelMaker.Make(LevelMaker.LastWalked + 1).Solve()![0]).Node, play.World.Find<GuideHand>()?.Target);
    }

    /// <summary>Two rooms with the same blocks count as the same room, even if their spikes differ.</summary>
    [Fact]
    public void No_room_appears_twice()
    {
        var rooms = Enumerable.Range(1, LevelMaker.Seeds.Length).Select(number => string.Join(' ', from tile in LevelMaker.Make(number).Tiles where tile.Type == TileType.Block select tile.Cell)).ToArray();
        Assert.Equal(rooms.Distinct(), rooms);
    }

    [Fact]
    public void The_player_never_falls_past_the_flag()
    {
        foreach (var level in Enumerable.Range(1, LevelMaker.Seeds.Length).Select(LevelMaker.Make))
            foreach (var gravity in new[] { Cell.Down, Cell.Left, Cell.Up, Cell.Right })
                if (level.Flag!.Value - gravity is var before && level.CanEnter(before)) Assert.Equal(level.Flag, level.Fall(before, gravity));
    }

    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(0.9f, 2)]
    public void A_held_arrow_keeps_walking_and_a_slow_tap_is_one_step(float seconds, int steps)
    {
        Game.levels.Play(2);
        play.Wait(1);
        var player = play.Get<zltxPlayer>();
        var start = player.cell;
        play.Down(Ui.moveLeftButton).Wait(seconds).Up();
        Assert.Equal(steps, start.X - player.cell.X);
    }

    [Fact]
    public void No_button_works_while_the_character_falls()
    {
        Game.levels.Play(LevelMaker.LastWalked + 1);
        play.Wait(1);
        var player = play.Get<zltxPlayer>();
        play.Tap(Ui.ButtonFor(player.level.Solve()![0])).Wait(0.6f);
        var pose = (player.cell, player.gravity);
        foreach (var move in Enum.GetValues<Move>()) play.Tap(Ui.ButtonFor(move));
        Assert.Equal(pose, (player.cell, player.gravity));
        Assert.True(player.isBusy, "The character has landed too early.");
        play.Until(() => !player.isBusy);
        Assert.Equal(pose, (player.cell, player.gravity));
    }

    [Fact]
    public void A_child_reaches_the_flag_despite_slow_reactions()
    {
        play.Wait(1);
        var child = new SimulatedChild(play);
        child.Play(30, () => Walk(child), until: () => IsWon);
        Assert.True(IsWon);
    }

    [Fact]
    public void A_level_skips_invalid_lines_and_a_fall_ends_at_spikes_or_outside()
    {
        var skipped = 0;
        play.World.Log.Written += entry => skipped += entry.Text.Contains("跳过行") ? 1 : 0;
        var level = Level.Read("3,4,0\n3,8,1\r\n5,2,2,1\n5,0,2,x\n\n19,2,0\n-1,2,0\n2,2,4\na,2,0\n2,2\n8,8,3", play.World.Log);
        Assert.Equal(5, level.Tiles.Count());
        Assert.Equal(5, skipped);
        Assert.Equal(new Cell(3, 5), level.Fall(new(3, 8), Cell.Down));
        Assert.True(level.IsDeadly(level.Fall(new(5, 8), Cell.Down)));
        Assert.True(level.IsDeadly(level.Fall(new(3, 8), Cell.Up)));
        Assert.Equal("3,4,0\n3,8,1\n5,0,2,0\n5,2,2,1\n8,8,3\n", level.ToText());
    }

    [Fact]
    public void A_drawn_level_becomes_the_last_one_and_restarts_after_a_fall()
    {
        var editor = Play.Open(new GravityEditorScene());
        editor.Tap("保存").Wait(0.2f);
        Assert.Contains("无法保存关卡：缺少玩家起始点！", editor.Texts);
        Draw(Key.Digit1, new(4, 3), new(5, 3), new(6, 3));
        Draw(Key.Digit2, new(4, 4), new(5, 4));
        Assert.Contains("只能放置一个玩家起始点！", editor.Texts);
        Draw(Key.Digit4, new Cell(6, 4));
        editor.Tap("保存").Wait(0.2f);
        Assert.Contains("关卡保存成功！", editor.Texts);
        editor.Tap("保存").Wait(0.2f);
        Assert.Contains("文件已存在", editor.Texts);

        editor.World.Load("Test");
        var id = LevelMaker.Seeds.Length;
        var file = Path.Combine(editor.World.Folder, "Levels", $"Level{id}.txt");
        Assert.Equal("4,3,0\n4,4,1\n5,3,0\n6,3,0\n6,4,3\n", File.ReadAllText(file));
        Directory.CreateDirectory(Path.Combine(play.World.Folder, "Levels"));
        File.Copy(file, Path.Combine(play.World.Folder, "Levels", $"Level{id}.txt"));
        Game.levels.Play(id + 1);
        play.Wait(1).Tap(Key.Left).Wait(3);
        Assert.Equal(new Vector2(4, 4), play.Get<zltxPlayer>().Node.Position2D);
        play.Tap(Key.Right).Wait(0.5f).Tap(Key.Right).Wait(3);
        Assert.True(IsWon);

        void Draw(Key kind, params Cell[] cells) => DrawIn(editor, kind, cells);
    }

    [Fact]
    public void A_drawn_level_stays_in_the_editor_until_it_is_saved()
    {
        var file = new MemorySettings();
        var editor = Play.Open(new GravityEditorScene(), new Settings(file));
        DrawIn(editor, Key.Digit1, new(4, 3), new(5, 3), new(6, 3));
        DrawIn(editor, Key.Digit2, new Cell(4, 4));
        editor = Play.Open(new GravityEditorScene(), new Settings(file)); // as if the app had crashed
        DrawIn(editor.Wait(0.5f), Key.Digit4, new Cell(6, 4));
        var levels = Path.Combine(editor.World.Folder, "Levels");
        Directory.CreateDirectory(editor.World.Folder);
        File.WriteAllText(levels, "A file lies where the folder should be.");
        Assert.Throws<LoggedError>(() => editor.Tap("保存"));
        Assert.Contains("保存失败", editor.Texts);
        editor.World.Reload();
        File.Delete(levels);
        editor.Wait(2).Tap("保存").Wait(0.2f);
        Assert.Contains("关卡保存成功！", editor.Texts);
        editor.World.Reload();
        editor.Wait(0.5f).Tap("保存").Wait(0.2f);
        Assert.Contains("无法保存关卡：缺少玩家起始点！", editor.Texts);
    }

    [Fact]
    public void Each_child_has_their_own_drawn_levels_and_shares_the_older_ones()
    {
        var world = play.World;
        var (level, count) = (LevelMaker.Make(1), LevelMaker.Seeds.Length);
        Assert.True(LevelShelf.Save(world, count + 1, level));
        foreach (var (child, levels) in new[] { (1, 2), (2, 1) })
        {
            world.PlayerId = child;
            for (var i = 1; i <= levels; i++) Assert.True(LevelShelf.Save(world, LevelShelf.CountOf(world) + 1, level));
        }
        Assert.Equal(count + 2, LevelShelf.CountOf(world));
        world.PlayerId = 1;
        Assert.Equal(count + 3, LevelShelf.CountOf(world));
    }

    static void DrawIn(Play editor, Key kind, params Cell[] cells)
    {
        editor.Tap(kind);
        foreach (var cell in cells) editor.Tap(editor.World.Pointer.WorldToScreen(new Vector3(cell.X, cell.Y, 0)));
    }
}
