using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.Games;

public class OneStrokeTests
{
    static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    readonly Play play = Play.Open(new OneStrokeScene());

    /// <summary>Number of the level that the simulated child is solving.</summary>
    int trialLevel;

    /// <summary>Number of calls of <see cref="LeadAnimal"/> since the child began the path.</summary>
    int trialCalls;

    ybhcGameManager Game => play.Get<ybhcGameManager>();
    bool IsWon => play.Texts.Contains("走完了！");
    int FilledCells => play.World.FindAll<ybhcOneLineBlock>().Count(block => block.isFilled);

    // The game has no points, but the number of the next level rises with each win.
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始").Wait(1), Act: LeadAnimal, Score: () => Game.packs.Levels.Next);

    /// <summary>Moves the finger to the next cell every 0.3 s. Starts the level again if a cell was missed.</summary>
    void LeadAnimal(SimulatedChild child)
    {
        const int callsPerCell = 3;
        const int callsUntilRestart = 20;
        var level = Game.packs.Levels.Current;
        if (trialLevel != level)
        {
            trialLevel = level;
            trialCalls = 0;
        }
        if (!Game.IsPlaying) return;

        var path = Level.Make(Game.packs.PackIndex, level).Path;
        var callsForPath = path.Count * callsPerCell;
        var call = trialCalls;
        trialCalls++;
        if (call < callsForPath)
        {
            // The finger isn't exactly in the middle of the cell.
            child.Hold(ScreenPositionOf(path[call / callsPerCell]) + new Vector2(20, -25));
            return;
        }
        // The finger has missed a cell. The child waits a little, taps the restart button, and begins the path again when the board is
        // empty.
        var isBoardEmpty = FilledCells == 1; // The animal stands on the first cell.
        var hasWaited = call > callsForPath + callsUntilRestart;
        if (isBoardEmpty) trialCalls = 0;
        else if (hasWaited) child.Tap(Game.gameplay.restartButton);
    }

    [Fact]
    public void Each_path_visits_no_cell_twice_and_paths_get_gradually_longer()
    {
        for (var pack = 0; pack < ybhcGameManager.PackNames.Length; pack++)
        {
            var previousLength = Level.Make(pack, 1).Path.Count;
            for (var number = 1; number <= Level.LevelsPerPack; number++)
            {
                var (columns, rows, path) = Level.Make(pack, number);
                var samePath = Level.Make(pack, number).Path;
                Assert.Equal(path, samePath);
                Assert.Equal(path.Count, path.Distinct().Count());
                Assert.All(path, cell => Assert.InRange(cell.X, 0, columns - 1));
                Assert.All(path, cell => Assert.InRange(cell.Y, 0, rows - 1));
                Assert.All(path.Zip(path.Skip(1)), step => Assert.True(step.First.IsBeside(step.Second)));
                Assert.InRange(path.Count, previousLength, previousLength + 1);
                previousLength = path.Count;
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
            child.Play(20, () => LeadAnimal(child), until: () => IsWon);
            Assert.True(IsWon);
            Assert.True(Game.packs.Levels.IsWon(level));
            play.Wait(0.5f).Tap("下一关").Wait(0.5f);
        }
    }

    [Fact]
    public void Random_moves_get_stuck()
    {
        const int maxMoves = 200;
        var dice = new Dice(1);
        var wins = 0;
        for (var level = 11; level <= 20; level++)
        {
            Game.packs.Play(pack: 1, level);
            for (var move = 0; move < maxMoves && !IsWon; move++) play.Tap(dice.Pick(Arrows));
            play.Wait(1.5f);
            if (IsWon) wins++;
        }
        Assert.InRange(wins, 0, 1);
    }

    [Fact]
    public void The_guide_hand_leads_only_through_the_very_first_level()
    {
        Game.packs.Play(pack: 3, level: 1);
        play.Wait(0.5f);
        Assert.Null(play.World.Find<GuideHand>());

        Game.packs.Play(pack: 0, level: 1);
        play.Wait(0.5f);
        Assert.NotNull(play.World.Find<GuideHand>());
        var path = Level.Make(0, 1).Path;
        for (var i = 1; i < path.Count; i++)
        {
            var animalCell = path[i - 1];
            var nextCell = path[i];
            var laterCells = path.Skip(i + 1);
            Assert.DoesNotContain(laterCells, cell => cell.IsBeside(animalCell)); // The animal has no choice.
            Assert.Equal(nextCell - animalCell, DirectionOf(Game.gameplay.NextDrag));
            Draw(animalCell, nextCell);
        }
        Assert.True(Game.packs.Levels.IsWon(1));

        static Cell DirectionOf(Vector2 offset) => new(Math.Sign(MathF.Round(offset.X)), Math.Sign(MathF.Round(offset.Y)));
    }

    [Fact]
    public void A_path_grows_only_from_its_head_and_can_be_shortened()
    {
        Game.packs.Play(pack: 0, level: 30);
        play.Wait(0.5f);
        var path = Level.Make(0, 30).Path;

        // Doesn't begin at the animal.
        Draw(path[1], path[2]);
        Assert.Equal(1, FilledCells);

        // Goes back.
        Draw(path[0], path[1], path[2], path[3], path[2], path[1]);
        Assert.Equal(2, FilledCells);

        // Begins where the animal was before.
        Draw(path[0], path[1], path[2]);
        Assert.Equal(2, FilledCells);

        Draw(path[1], path[2], path[3]);
        Assert.Equal(4, FilledCells);
    }

    [Fact]
    public void Each_hint_shows_three_more_steps()
    {
        const int initialHints = 20;
        const int level = 5;
        const int pathLength = 6;
        Assert.Equal(pathLength, Level.Make(0, level).Path.Count);
        Game.packs.Play(pack: 0, level);
        play.Wait(0.5f);
        UseHint();
        Assert.Equal(4, FilledCells);
        UseHint();
        Assert.Equal(pathLength, FilledCells);
        Assert.Equal(initialHints - 2, Game.hintCount);
        play.Wait(2);
        Assert.True(Game.packs.Levels.IsWon(level));

        // The child looks at the finished board, and then plays again without a hint.
        play.Tap("Look at board").Wait(0.5f);
        Assert.DoesNotContain("再玩一次", play.Texts);
        Assert.Equal(pathLength, FilledCells);
        play.Tap("Back to popup").Wait(0.5f);
        play.Tap("再玩一次").Wait(0.5f);
        play.Tap("Hint").Wait(0.5f);
        play.Tap("自己想").Wait(0.5f);
        Assert.Equal(1, FilledCells);
        Assert.Equal(initialHints - 2, Game.hintCount);

        void UseHint()
        {
            play.Tap("Hint").Wait(0.5f);
            play.Tap("看提示").Wait(0.5f);
        }
    }

    [Fact]
    public void The_colours_change_together_and_in_a_cycle()
    {
        const int themeCount = 4;
        Game.packs.Play(pack: 0, level: 5);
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

    /// <summary>Moves the finger through these cells.</summary>
    void Draw(params ReadOnlySpan<Cell> cells)
    {
        play.Down(ScreenPositionOf(cells[0]));
        foreach (var cell in cells[1..]) play.MoveTo(ScreenPositionOf(cell));
        play.Up();
    }

    Vector2 ScreenPositionOf(Cell cell)
    {
        var block = play.Get<Board<ybhcOneLineBlock>>().PieceAt(cell)!;
        return play.World.Pointer.ScreenPositionOf(block.Node);
    }
}
