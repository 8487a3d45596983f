using Whale.PlacementPuzzles.GravityTiles;
using Whale.Tests.Puzzles;

namespace Whale.Tests.Games;

/// <summary>Tests the built-in levels. <see cref="GravityEditorTests"/> tests the levels that children draw themselves.</summary>
public class GravityTilesTests
{
    /// <summary>The first level where the child has to turn the room.</summary>
    const int FirstTurningLevel = zltxGameManager.LastWalkingLevel + 1;

    /// <summary>Enough for a rotation and a fall.</summary>
    const float SecondsPerMove = 1.9f;

    static readonly int LevelCount = LevelShelf.BuiltInCount;

    readonly Play play = Play.Open(new GravityTilesScene()).Tap("开始").Wait(0.5f);

    zltxGameUI Ui => play.Get<zltxGameUI>();
    zltxGameManager Game => play.Get<zltxGameManager>();
    zltxPlayer Player => play.Get<zltxPlayer>();
    bool IsWon => play.Texts.Contains("走到小旗那里啦！");

    static IEnumerable<Level> AllLevels => Enumerable.Range(1, LevelCount).Select(GravityTilesLevels.Load);

    // ---- Levels ----

    [Fact]
    public void Each_level_is_won_by_its_shortest_path()
    {
        play.Wait(1);
        for (var number = 1; number <= LevelCount; number++)
        {
            Assert.Contains($"关卡 {number}", play.Texts);
            var shortestPath = GravityTilesLevels.Load(number).Solve()!;
            foreach (var move in shortestPath)
            {
                Assert.False(IsWon);
                play.Tap(Ui.ButtonFor(move)).Wait(SecondsPerMove);
            }
            play.Wait(2);
            Assert.True(Game.levels.IsWon(number));

            var isLast = number == LevelCount;
            play.Tap(isLast ? "全部过关！" : "下一关").Wait(1);
        }
        Assert.Contains("选择关卡", play.Texts);
    }

    [Fact]
    public void The_first_levels_can_be_won_by_walking_but_the_next_one_cant()
    {
        var walkingLevels = AllLevels.TakeWhile(CanWalkToFlag);
        Assert.Equal(zltxGameManager.LastWalkingLevel, walkingLevels.Count());

        static bool CanWalkToFlag(Level level) => level.SolveByWalking(level.Start!.Value, gravity: Cell.Down) != null;
    }

    /// <summary>Two rooms with the same blocks count as the same room, even if their spikes differ.</summary>
    [Fact]
    public void No_room_appears_twice()
    {
        var rooms = AllLevels.Select(BlocksOf).ToArray();
        Assert.Distinct(rooms);

        static string BlocksOf(Level level)
        {
            var blocks = level.Tiles.Where(tile => tile.Type == TileType.Block);
            return string.Join(' ', blocks.Select(block => block.Cell));
        }
    }

    [Fact]
    public void The_player_never_falls_past_the_flag()
    {
        foreach (var level in AllLevels)
        {
            foreach (var gravity in new[] { Cell.Down, Cell.Left, Cell.Up, Cell.Right })
            {
                var cellAboveFlag = level.Flag!.Value - gravity; // "above" as seen by the player
                if (!level.CanEnter(cellAboveFlag)) continue;
                var landingCell = level.Fall(cellAboveFlag, gravity);
                Assert.Equal(level.Flag, landingCell);
            }
        }
    }

    [Fact]
    public void A_fall_ends_on_a_block_in_spikes_or_outside_the_board()
    {
        var level = new Level();
        level.Put(new(3, 4), TileType.Block);
        level.Put(new(5, 2), TileType.Spike);

        var landingOnBlock = level.Fall(new(3, 8), Cell.Down);
        Assert.Equal(new Cell(3, 5), landingOnBlock);

        var landingInSpikes = level.Fall(new(5, 8), Cell.Down);
        Assert.True(level.IsDeadly(landingInSpikes));

        var fallOffBoard = level.Fall(new(3, 8), Cell.Up);
        Assert.True(level.IsDeadly(fallOffBoard));
    }

    // ---- Playing ----

    [Fact]
    public void The_guide_hand_shows_the_first_rotation()
    {
        Game.levels.Play(FirstTurningLevel);
        play.Wait(1);
        var firstMove = GravityTilesLevels.Load(FirstTurningLevel).Solve()![0];
        Assert.Equal(Ui.ButtonFor(firstMove).Node, play.World.Find<GuideHand>()?.Target);
    }

    /// <summary>While an arrow is held, the character takes another step every half second.</summary>
    [Theory]
    [InlineData(0.4f, 1)]
    [InlineData(0.9f, 2)]
    public void A_held_arrow_keeps_walking_and_a_slow_tap_is_one_step(float seconds, int expectedSteps)
    {
        Game.levels.Play(2); // In this level, the character has room for two steps to the left.
        play.Wait(1);
        var startX = Player.cell.X;
        play.Down(Ui.moveLeftButton).Wait(seconds).Up();
        var steps = startX - Player.cell.X;
        Assert.Equal(expectedSteps, steps);
    }

    [Fact]
    public void No_button_works_while_the_character_falls()
    {
        Game.levels.Play(FirstTurningLevel);
        play.Wait(1);
        var firstMove = Player.level.Solve()![0];
        play.Tap(Ui.ButtonFor(firstMove));
        play.Wait(0.6f); // The room has turned, and the character has begun to fall.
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
    public void The_mouse_wheel_enlarges_the_room_around_the_character_until_the_next_level()
    {
        const int level = 23; // one of the largest rooms, like the next level
        Game.levels.Play(level);
        play.Wait(1);
        var camera = play.Get<Camera>();
        var wholeRoom = camera.HalfHeight;
        play.World.Input.TurnWheel(100);
        play.Wait(2);
        Assert.InRange(camera.HalfHeight, 1, wholeRoom / 1.5f);
        foreach (var move in GravityTilesLevels.Load(level).Solve()!.SkipLast(1))
        {
            play.Tap(Ui.ButtonFor(move)).Wait(SecondsPerMove);
            var offsetInView = Player.Node.Position2D - camera.Node.Position2D;
            Assert.InRange(MathF.Abs(offsetInView.X), 0, camera.HalfHeight);
            Assert.InRange(MathF.Abs(offsetInView.Y), 0, camera.HalfHeight);
        }

        Game.levels.Play(level + 1);
        play.Wait(0.1f);
        Assert.Equal(wholeRoom, camera.HalfHeight);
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

    /// <summary>The game has no points, so the number of the next level is the child's score.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Wait(1);
        return new(play, Act: TapNextMove, Score: () => Game.levels.Next);
    }
}
