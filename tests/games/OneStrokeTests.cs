using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.Games;

public class OneStrokeTests
{
    const int InitialHints = 20;

    readonly Play play = Play.Open(new OneStrokeScene());
    readonly OneStrokePlayer player;

    public OneStrokeTests() => player = new(play);

    ybhcGameManager Game => play.Get<ybhcGameManager>();
    bool IsWon => play.Texts.Contains("走完了！");

    [Fact]
    public void Each_path_visits_no_cell_twice()
    {
        for (var pack = 0; pack < ybhcGameManager.PackNames.Length; pack++)
        {
            var levelCount = ybhcGameManager.LevelCounts[pack];
            for (var number = 1; number <= levelCount; number++)
            {
                var (columns, rows, path) = ybhcGameManager.LoadLevel(pack, number);
                Assert.Distinct(path);
                Assert.All(path, cell => Assert.InRange(cell.X, 0, columns - 1));
                Assert.All(path, cell => Assert.InRange(cell.Y, 0, rows - 1));
                var steps = path.Zip(path.Skip(1));
                Assert.All(steps, step => Assert.True(step.First.IsBeside(step.Second)));
            }
        }
    }

    [Fact]
    public void A_child_wins_one_level_after_another()
    {
        play.Tap("开始").Wait(1);
        for (var level = 1; level <= 5; level++)
        {
            Assert.Contains($"初级 {level}", play.Texts);
            var child = new SimulatedChild(play);
            child.Play(20, () => player.LeadAnimal(child), until: () => IsWon);
            Assert.True(IsWon);
            Assert.True(Game.packs.Levels.IsWon(level));

            play.Wait(0.5f);
            play.Tap("下一关").Wait(0.5f);
        }
    }

    [Fact]
    public void Random_moves_get_stuck()
    {
        const int maxMoves = 200;
        Key[] arrows = [Key.Left, Key.Right, Key.Up, Key.Down];
        var dice = new Dice(1);
        var wins = 0;
        for (var level = 11; level <= 20; level++)
        {
            Game.packs.Play(pack: 1, level);
            for (var move = 0; move < maxMoves && !IsWon; move++)
            {
                var arrow = dice.Pick(arrows);
                play.Tap(arrow);
            }
            play.Wait(1.5f);
            if (IsWon) wins++;
        }
        Assert.InRange(wins, 0, 1);
    }

    [Fact]
    public void The_guide_hand_appears_only_in_the_very_first_level()
    {
        OpenLevel(pack: 3, level: 1);
        Assert.Null(play.World.Find<GuideHand>());

        OpenLevel(pack: 0, level: 1);
        Assert.NotNull(play.World.Find<GuideHand>());
    }

    [Fact]
    public void The_guide_hand_leads_through_the_whole_path()
    {
        OpenLevel(pack: 0, level: 1);
        var path = ybhcGameManager.LoadLevel(pack: 0, number: 1).Path;
        foreach (var (cell, nextCell) in path.Zip(path.Skip(1)))
        {
            var step = nextCell - cell;
            var shownDirection = Vector2.Normalize(Game.gameplay.NextDrag);
            Assert.Equal(step.X, shownDirection.X, tolerance: 0.01f);
            Assert.Equal(step.Y, shownDirection.Y, tolerance: 0.01f);
            Draw(cell, nextCell);
        }
        Assert.True(Game.packs.Levels.IsWon(1));
    }

    [Fact]
    public void In_the_very_first_level_the_animal_has_only_one_way()
    {
        var path = ybhcGameManager.LoadLevel(pack: 0, number: 1).Path;
        for (var i = 0; i < path.Count - 1; i++)
        {
            var laterCells = path.Skip(i + 1);
            var nextCell = Assert.Single(laterCells, cell => cell.IsBeside(path[i]));
            Assert.Equal(path[i + 1], nextCell);
        }
    }

    [Fact]
    public void A_path_grows_only_from_its_head_and_can_be_shortened()
    {
        OpenLevel(pack: 0, level: 30);
        var path = ybhcGameManager.LoadLevel(pack: 0, number: 30).Path;

        // The animal stands on the first cell, so a drag from the second one has no effect.
        Draw(path[1], path[2]);
        Assert.Equal(1, player.FilledCells);

        // The finger moves forwards by three cells and back by two.
        Draw(path[0], path[1], path[2], path[3], path[2], path[1]);
        Assert.Equal(2, player.FilledCells);

        // The animal now stands on the second cell, so a drag from the first one has no effect.
        Draw(path[0], path[1], path[2]);
        Assert.Equal(2, player.FilledCells);

        Draw(path[1], path[2], path[3]);
        Assert.Equal(4, player.FilledCells);
    }

    /// <summary>Moves the finger through these cells.</summary>
    void Draw(params ReadOnlySpan<Cell> cells)
    {
        play.Down(player.ScreenPositionOf(cells[0]));
        foreach (var cell in cells[1..]) play.MoveTo(player.ScreenPositionOf(cell));
        play.Up();
    }

    [Fact]
    public void Each_hint_shows_three_more_steps()
    {
        OpenLevelWithSixCells();
        UseHint();
        Assert.Equal(4, player.FilledCells);
        UseHint();
        Assert.Equal(6, player.FilledCells); // The path has only two more cells.
        Assert.Equal(InitialHints - 2, Game.hintCount);
    }

    [Fact]
    public void A_declined_hint_isnt_used_up()
    {
        OpenLevelWithSixCells();
        play.Tap("Hint").Wait(0.5f);
        play.Tap("自己想").Wait(0.5f);
        Assert.Equal(1, player.FilledCells);
        Assert.Equal(InitialHints, Game.hintCount);
    }

    [Fact]
    public void After_a_win_the_child_can_look_at_the_board_and_play_again()
    {
        OpenLevelWithSixCells();
        UseHint();
        UseHint();
        play.Wait(2);
        Assert.True(IsWon);

        play.Tap("Look at board").Wait(0.5f);
        Assert.DoesNotContain("再玩一次", play.Texts);
        Assert.Equal(6, player.FilledCells);

        play.Tap("Back to popup").Wait(0.5f);
        play.Tap("再玩一次").Wait(0.5f);
        Assert.Equal(1, player.FilledCells);
    }

    [Fact]
    public void The_first_page_counts_the_won_levels_of_all_packs()
    {
        OpenLevel(pack: 0, level: 1);
        Game.packs.Levels.SaveWin();
        OpenLevel(pack: 3, level: 1);
        Game.packs.Levels.SaveWin();
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains($"2/{Game.packs.LevelCount}", play.Texts);
    }

    [Fact]
    public void Another_child_who_signs_in_doesnt_see_the_drawn_levels()
    {
        play.World.PlayerId = 1;
        Game.ownLevels.Store.Add("3,2,0,1,2,5,4,3");
        play.Tap("我画的").Wait(0.5f);
        Assert.Contains("1", play.Texts);

        play.Tap(Key.Escape);
        play.World.PlayerId = 2;
        play.Tap("我画的").Wait(0.5f);
        Assert.DoesNotContain("1", play.Texts);
    }

    [Fact]
    public void A_drawn_path_becomes_a_level_even_if_the_child_takes_a_break()
    {
        Cell[] path = [new(2, 1), new(3, 1), new(3, 2), new(2, 2), new(1, 2), new(1, 1)];
        play.Tap("我画的").Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);
        Draw(path[..4]);
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);
        Draw(path[3..]);
        play.Tap("Save").Wait(0.5f);

        play.Tap("1").Wait(0.5f);
        Assert.Equal(1, player.FilledCells);
        Draw(path);
        play.Wait(2);
        Assert.True(IsWon);
        Assert.DoesNotContain("下一关", play.Texts);

        // The drawn level isn't one of the built-in ones, and the next drawing begins on an empty board.
        play.Tap("选关").Wait(0.5f);
        play.Tap("画一关").Wait(0.5f);
        Assert.Equal(1, player.FilledCells);
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains($"0/{Game.packs.LevelCount}", play.Texts);
    }

    /// <summary>
    /// A level is stored as its numbers of columns and rows, followed by the cells of its path. The cells are numbered row by row.
    /// </summary>
    [Theory]
    [InlineData("3,2,0,1,2,5,4,3", true)]
    [InlineData("3,2,0,1,2,5", false)] // only four cells
    [InlineData("3,2,0,1,2,3,4,5", false)] // The cells 2 and 3 aren't neighbours.
    [InlineData("3,2,0,1,2,1,0,3", false)] // visits two cells twice
    [InlineData("3,2,3,4,5,8,7,6", false)] // outside the board
    [InlineData("0,2,0,1,2,5,4,3", false)] // no columns
    [InlineData("1000000,2,0,1,2,3,4,5", false)] // too large to build
    [InlineData("3,2,0,1,2,5,4,x", false)]
    public void Only_connected_paths_are_levels(string text, bool isPlayable)
    {
        Assert.Equal(isPlayable, Level.IsPlayable(text));
        if (isPlayable) Assert.Equal(text, $"{Level.Parse(text)}");
    }

    void OpenLevelWithSixCells()
    {
        var levels = Enumerable.Range(1, ybhcGameManager.LevelCounts[0]);
        var levelWithSixCells = levels.First(level => ybhcGameManager.LoadLevel(pack: 0, level).Path.Count == 6);
        OpenLevel(pack: 0, levelWithSixCells);
    }

    void OpenLevel(int pack, int level)
    {
        Game.packs.Play(pack, level);
        play.Wait(0.5f);
    }

    void UseHint()
    {
        play.Tap("Hint").Wait(0.5f);
        play.Tap("看提示").Wait(0.5f);
    }

    [Fact]
    public void The_colours_change_together_and_in_a_cycle()
    {
        const int themeCount = 4;
        OpenLevel(pack: 0, level: 5);
        var themes = new List<(Scenery Background, Color Board, Color Path)>();
        for (var i = 0; i <= themeCount; i++)
        {
            var background = play.Get<Backdrop>().Scenery;
            var board = play.Get<Board<ybhcOneLineBlock>>().Color;
            var path = play.World.FindAll<ybhcOneLineBlock>()[0].fillObj.Tint;
            themes.Add((background, board, path));
            play.Get<ybhcGameColorManager>().ChangeColor();
        }
        Assert.Equal(themeCount, themes.Distinct().Count());
        Assert.Equal(themes[0], themes[^1]);
    }

    /// <summary>The game has no points, but the number of the next level rises with each win.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("开始").Wait(1);
        return new(play, Act: player.LeadAnimal, Score: () => Game.packs.Levels.Next);
    }
}
