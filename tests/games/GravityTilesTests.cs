using Whale.PlacementPuzzles.GravityTiles;

namespace Whale.Tests.Games;

public class GravityTilesTests
{
    readonly Play play = Play.Open(new GravityTilesScene()).Tap("开始").Wait(0.5f);

    zltxGameUI Ui => play.The<zltxGameUI>();

    Button ButtonFor(Move move) => move switch
    {
        Move.WalkLeft => Ui.moveLeftButton,
        Move.WalkRight => Ui.moveRightButton,
        Move.TurnLeft => Ui.gravityLeftButton,
        Move.TurnRight => Ui.gravityRightButton,
        _ => Ui.gravityUpButton,
    };

    bool IsWon => play.Texts.Contains("到小旗了！");

    [Fact]
    public void Each_level_is_won_by_its_shortest_way_and_is_a_little_harder()
    {
        play.Tap("Level 1").Wait(1);
        var last = 0;
        for (var id = 0; id < Plan.All.Length; id++)
        {
            Assert.Contains($"关卡 {id + 1}", play.Texts);
            var way = Plan.All[id].Make().Solve()!;
            Assert.InRange(way.Length, id < 2 ? 2 : last, last + 3);
            last = way.Length;
            foreach (var move in way)
            {
                Assert.False(IsWon);
                play.Tap(ButtonFor(move)).Wait(1.9f);
            }
            play.Wait(2);
            Assert.Equal(3, Ui.levels.StarsOf(id + 1));
            if (id + 1 < Plan.All.Length) play.Tap("下一关").Wait(1);
        }
        Assert.DoesNotContain("下一关", play.Texts);
        Assert.Empty(play.Errors);
    }

    [Fact]
    public void A_child_gets_there_with_slow_hands_and_more_stars_than_a_blind_one()
    {
        play.Tap("Level 1").Wait(1);
        var (child, player, way) = (new Beginner(play), play.The<zltxPlayer>(), Plan.All[0].Make().Solve()!);
        child.Play(30, () => { if (!player.isBusy) child.Tap(ButtonFor(way[player.moves])); }, until: () => IsWon);
        Assert.True(IsWon);
        play.Tap("下一关").Wait(1);
        for (var id = 4; id < 9; id++)
        {
            play.The<zltxGameUI>().StartLevel(id);
            var dice = new Dice(id);
            for (var press = 0; press < 60 && !IsWon; press++) play.Tap(ButtonFor((Move)dice.Range(0, 5))).Wait(0.8f);
        }
        Assert.InRange(Enumerable.Range(5, 5).Sum(Ui.levels.StarsOf), 0, 9);
    }

    [Fact]
    public void Who_tries_one_way_after_the_other_gets_there_too()
    {
        foreach (var plan in Plan.All[..15])
            Assert.InRange(Enumerable.Range(1, 15).Select(seed => Explore(plan.Make(), new Dice(seed))).Order().ElementAt(7), 2, 100);

        // Does what it has done least in this place, and never again what hurt.
        static int Explore(Level level, Dice dice)
        {
            var tried = new Dictionary<(Cell, Cell, Move), int>();
            var start = level.Fall(level.Start!.Value, Cell.Down);
            var (cell, pull) = (start, Cell.Down);
            for (var moves = 0; moves < 500; moves++)
            {
                var ways = Enum.GetValues<Move>();
                dice.Shuffle(ways);
                var move = ways.Where(way => way > Move.WalkRight || level.CanEnter(StepTo(way))).MinBy(way => tried.GetValueOrDefault((cell, pull, way)));
                var before = (cell, pull, move);
                if (move <= Move.WalkRight) cell = StepTo(move);
                if (cell == level.Flag) return moves + 1;
                pull = Level.PullAfter(move, pull);
                cell = level.Fall(cell, pull);
                if (cell == level.Flag) return moves + 1;
                var hurts = level.IsDeadly(cell);
                if (hurts) (cell, pull) = (start, Cell.Down);
                tried[before] = tried.GetValueOrDefault(before) + (hurts ? 1000 : 1);
            }
            return int.MaxValue;

            Cell StepTo(Move way) => cell + Level.SideOf(pull, way == Move.WalkLeft);
        }
    }

    [Fact]
    public void Spikes_and_the_depth_end_a_fall()
    {
        var level = Level.Read("3,4,0\n3,8,1\r\n5,2,2,1\n5,0,2,x\n\n19,2,0\n-1,2,0\n2,2,4\na,2,0\n2,2\n8,8,3", play.World.Log);
        Assert.Equal(5, level.Tiles.Count());
        Assert.Equal(5, play.World.Log.Entries.Count(entry => entry.Text.Contains("跳过行")));
        Assert.Equal(new Cell(3, 5), level.Fall(new(3, 8), Cell.Down));
        Assert.True(level.IsDeadly(level.Fall(new(5, 8), Cell.Down)));
        Assert.True(level.IsDeadly(level.Fall(new(3, 8), Cell.Up)));
        Assert.Equal("3,4,0\n3,8,1\n5,0,2,0\n5,2,2,1\n8,8,3\n", level.ToText());
    }

    [Fact]
    public void A_drawn_level_becomes_the_last_one_and_who_falls_out_of_it_begins_again()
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
        var id = Plan.All.Length;
        var file = Path.Combine(editor.World.Folder, "Levels", $"Level{id}.txt");
        Assert.Equal("4,3,0\n4,4,1\n5,3,0\n6,3,0\n6,4,3\n", File.ReadAllText(file));
        Directory.CreateDirectory(Path.Combine(play.World.Folder, "Levels"));
        File.Copy(file, Path.Combine(play.World.Folder, "Levels", $"Level{id}.txt"));
        Ui.StartLevel(id);
        play.Wait(1).Tap(Key.Left).Wait(3);
        Assert.Equal(new Vector2(4, 4), play.The<zltxPlayer>().Node.Position2D);
        play.Tap(Key.Right).Wait(0.5f).Tap(Key.Right).Wait(3);
        Assert.True(IsWon);

        void Draw(Key kind, params Cell[] cells)
        {
            editor.Tap(kind);
            foreach (var cell in cells) editor.Tap(editor.World.Pointer.ToScreen(new Vector3(cell.X, cell.Y, 0)));
        }
    }
}
