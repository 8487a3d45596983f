using Whale.LinePuzzles.PathConnect;

namespace Whale.Tests.Games;

/// <summary>Tests the built-in levels. <see cref="PathConnectEditorTests"/> tests the levels that children draw themselves.</summary>
public class PathConnectTests
{
    // Some tests use a small level with two pairs of lamps, a and b:
    //     b . b
    //     a . .
    //     a . .
    static readonly Cell[] CableBetweenB = [new(0, 2), new(1, 2), new(2, 2)];
    static readonly Cell[] ShortCableBetweenA = [new(0, 0), new(0, 1)];

    readonly Play play = Play.Open(new PathConnectScene()).Tap("开始").Wait(0.5f);

    jgdLevelManager Game => play.Get<jgdLevelManager>();
    jgdGameBoard Board => play.Get<jgdGameBoard>();

    [Fact]
    public void Every_level_is_covered_by_connected_paths()
    {
        foreach (var group in LevelGroup.All)
        {
            for (var number = 1; number <= group.LevelCount; number++)
            {
                var level = group.Level(number);
                var coveredCells = level.paths.SelectMany(path => path.points).ToArray();
                Assert.Distinct(coveredCells);
                Assert.Equal(level.grid * level.grid, coveredCells.Length);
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
    [InlineData(false, "Level 2")]
    [InlineData(true, "Congratulations!")]
    public void A_child_who_joins_all_lamps_over_all_cells_wins(bool isVeryLastLevel, string nextText)
    {
        var group = isVeryLastLevel ? LevelGroup.All.Count - 1 : 0;
        var level = isVeryLastLevel ? LevelGroup.All[group].LevelCount : 1;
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
    public void A_level_isnt_won_while_cells_are_free()
    {
        OpenSmallLevel();
        Draw(CableBetweenB);
        AssertLit(a: false, b: true);

        Draw(ShortCableBetweenA);
        AssertLit(a: true, b: true);
        Assert.False(Board.IsCompleted);
    }

    [Fact]
    public void A_new_cable_cuts_others_in_its_way_and_can_be_undone()
    {
        OpenSmallLevel();
        Draw(CableBetweenB);
        Draw(ShortCableBetweenA);

        // Begins at a lamp a, and touches the cable between the lamps b.
        Draw(new(0, 0), new(1, 0), new(1, 1), new(1, 2));
        AssertLit(a: false, b: false);

        play.Tap(Game.undoButton);
        AssertLit(a: true, b: true);
        play.Tap(Game.undoButton);
        AssertLit(a: false, b: true);
    }

    /// <summary>Otherwise, the cable that returns and the new one would lie on the same cells.</summary>
    [Fact]
    public void Nothing_can_be_undone_while_another_finger_draws_a_cable()
    {
        OpenSmallLevel();
        Draw(CableBetweenB);
        Cell[] fromAAcrossTheCable = [new(0, 0), new(1, 0), new(1, 1), new(1, 2)];
        Draw(fromAAcrossTheCable);
        AssertLit(a: false, b: false);

        foreach (var cell in fromAAcrossTheCable) play.Touch(1, PathConnectPlayer.ScreenPositionOf(cell, Board));
        play.Touch(2, Game.undoButton).Lift(2);
        AssertLit(a: false, b: false);

        play.Lift(1).Tap(Game.undoButton);
        AssertLit(a: false, b: true);
    }

    [Fact]
    public void The_finger_can_go_back_and_a_win_cant_be_undone()
    {
        OpenSmallLevel();
        Draw(CableBetweenB);

        Cell[] toRightEdge = [new(0, 0), new(1, 0), new(2, 0)];
        Cell[] backAndToEdgeAgain = [new(1, 0), new(2, 0)];
        Cell[] toOtherLamp = [new(2, 1), new(1, 1), new(0, 1)];
        Draw([.. toRightEdge, .. backAndToEdgeAgain, .. toOtherLamp]);
        Assert.True(Board.IsCompleted);
        Assert.False(Board.HasUndo);
    }

    void OpenSmallLevel()
    {
        const string longCableBetweenA = "0,0,1,0,2,0,2,1,1,1,0,1"; // x and y of each cell
        const string cableBetweenB = "0,2,1,2,2,2";
        var level = Level.Parse($"3:{longCableBetweenA};{cableBetweenB}")!; // 3 is the number of rows and columns.
        Board.SetUp(level);
    }

    /// <summary>Checks which lamps of the small level are lit.</summary>
    void AssertLit(bool a, bool b)
    {
        Assert.Equal(a, IsLit(new(0, 0)));
        Assert.Equal(a, IsLit(new(0, 1)));
        Assert.Equal(b, IsLit(new(0, 2)));
        Assert.Equal(b, IsLit(new(2, 2)));
    }

    bool IsLit(Cell cell) => Board.LampAt(cell)!.IsLit;

    void Draw(params Cell[] cells) => PathConnectPlayer.DrawCable(play, Board, cells);

    /// <summary>The game has no points, but the number of the next level rises with each win.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new PathConnectPlayer(play).ConnectLamps, Score: () => Game.groups.Levels.Next);
}
