using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.Games;

public class LiquidSortTests
{
    /// <summary>Seconds that a tube takes to rise.</summary>
    const float RiseSeconds = 0.3f;

    /// <summary>Seconds that a tube takes to pour and to return.</summary>
    const float PourSeconds = 2.3f;

    readonly Play play = Play.Open(new LiquidSortScene());

    dspLevelManager Game => play.Get<dspLevelManager>();

    /// <summary>The levels of the easy mode, which come first in the scene.</summary>
    Levels EasyLevels => play.Get<Levels>();
    bool IsWon => play.Texts.Contains("下一关");

    /// <summary>
    /// The tubes on the shelf and then those on the table, from left to right. This is the order of <see cref="Level.Map"/>.
    /// </summary>
    dspHolder[] Tubes =>
    [
        .. from tube in play.World.FindAll<dspHolder>()
           orderby tube.OriginalPoint.Y descending, tube.OriginalPoint.X
           select tube,
    ];

    float TotalWater => Tubes.Sum(tube => tube.CurrentTotal);

    [Theory]
    [InlineData(GameMode.Easy)]
    [InlineData(GameMode.Normal)]
    [InlineData(GameMode.Hard)]
    public void Each_level_can_be_won(GameMode mode)
    {
        var levelCount = dspResourceManager.CountLevels(mode);
        for (var number = 1; number <= levelCount; number++)
        {
            var level = dspResourceManager.GetLevel(mode, number);
            foreach (var (from, to) in level.Solve()!)
            {
                Assert.True(level.CanPour(from, to));
                var pouredAmount = level.Pour(from, to);
                Assert.True(pouredAmount > 0);
            }
            Assert.True(level.IsSorted);
        }
    }

    [Theory]
    [InlineData("[0,0,1]", true)]
    [InlineData("[0,0,1,1,1]", false)] // too much water
    [InlineData("[0,0,6]", false)] // an unknown colour
    [InlineData("[0,0,1", false)]
    public void A_file_with_an_impossible_tube_is_refused(string tube, bool isValid)
    {
        var json = $$$"""{"levels":[{"no":1,"map":[{"values":{{{tube}}}},{"values":[]}]}]}""";
        if (isValid) Assert.Equal(["001", ""], dspResourceManager.LevelIn(json, no: 1).Map);
        else Assert.ThrowsAny<Exception>(() => dspResourceManager.LevelIn(json, no: 1));
    }

    [Fact]
    public void A_child_wins_one_level_after_another()
    {
        play.Tap("开始").Wait(0.5f);
        for (var level = 1; level <= 4; level++)
        {
            Assert.Contains($" 等级\n {level}", play.Texts);
            var child = new SimulatedChild(play);
            child.Play(90, () => PourNext(child), until: () => IsWon);
            Assert.True(EasyLevels.IsWon(level));

            play.Wait(0.5f);
            play.Tap("下一关").Wait(0.5f);
        }
    }

    [Fact]
    public void Blind_taps_get_stuck()
    {
        const int maxTaps = 60;
        var wins = 0;
        foreach (var level in new[] { 5, 10, 15, 20 })
        {
            Game.packs.Play(pack: (int)GameMode.Easy, level);
            var dice = new Dice(seed: level);
            for (var tap = 0; tap < maxTaps && !IsWon; tap++)
            {
                var tube = dice.Pick(Tubes);
                Tap(tube);
                play.Wait(0.8f);
            }
            if (EasyLevels.IsWon(level)) wins++;
        }
        Assert.InRange(wins, 0, 1);
    }

    [Fact]
    public void Seven_tubes_stand_in_two_rows_and_can_pour_between_them()
    {
        Game.packs.Play(pack: (int)GameMode.Hard, level: 1);
        play.Wait(0.5f);
        var rowLengths = Tubes.GroupBy(tube => tube.OriginalPoint.Y).Select(row => row.Count());
        Assert.Equal([4, 3], rowLengths);

        var shownAmounts = Tubes.Select(tube => tube.CurrentTotal);
        var amountsOfLevel = Game.Level.Map.Select(tube => (float)tube.Length);
        Assert.Equal(amountsOfLevel, shownAmounts);

        // The empty tubes are in the lower row.
        var fullTube = Tubes[0];
        var emptyTube = Array.Find(Tubes, tube => tube.CurrentTotal == 0)!;
        var initialAmount = fullTube.CurrentTotal;
        Pour(fullTube, emptyTube);
        Assert.InRange(emptyTube.CurrentTotal, 1, Level.Capacity);
        Assert.Equal(initialAmount, fullTube.CurrentTotal + emptyTube.CurrentTotal);
    }

    [Fact]
    public void Pours_can_be_undone()
    {
        OpenNormalLevel();
        var initialMap = Game.Level.Map.ToArray();
        var initialWater = TotalWater;
        var firstTwoPours = Game.Level.Solve()!.Take(2);
        foreach (var (from, to) in firstTwoPours) Pour(Tubes[from], Tubes[to]);
        Assert.NotEqual(initialMap, Game.Level.Map);

        play.Tap(Game.undoButton).Wait(PourSeconds);
        play.Tap(Game.undoButton).Wait(PourSeconds);
        AssertInitialState();

        // Nothing is left to undo.
        play.Tap(Game.undoButton).Wait(PourSeconds);
        AssertInitialState();

        void AssertInitialState()
        {
            Assert.Equal(initialMap, Game.Level.Map);
            Assert.Equal(initialWater, TotalWater);
        }
    }

    [Fact]
    public void A_tap_on_a_pouring_tube_has_no_effect()
    {
        OpenNormalLevel();
        var (from, to) = Game.Level.Solve()![0];
        var initialWater = TotalWater;
        Tap(Tubes[from]);
        play.Wait(RiseSeconds);
        Tap(Tubes[to]);
        var mapAfterPour = Game.Level.Map.ToArray(); // The map has already changed, and the animation follows.

        Tap(Tubes[from]);
        play.Wait(PourSeconds);
        Assert.False(Tubes[from].IsPending);
        Assert.Equal(mapAfterPour, Game.Level.Map);
        Assert.Equal(initialWater, TotalWater);
    }

    [Fact]
    public void A_tube_that_has_no_room_for_the_water_is_chosen_instead()
    {
        OpenNormalLevel();
        var fullTubes = Array.FindAll(Tubes, tube => tube.CurrentTotal == Level.Capacity);
        foreach (var tube in fullTubes)
        {
            Tap(tube);
            var chosenTube = Assert.Single(Tubes, other => other.IsPending);
            Assert.Equal(tube, chosenTube);
        }
    }

    [Fact]
    public void A_level_can_be_left_while_a_tube_is_pouring()
    {
        OpenNormalLevel();
        var (from, to) = Game.Level.Solve()![0];
        Tap(Tubes[from]);
        Tap(Tubes[to]);
        play.Wait(1);
        play.Tap(Key.Escape).Wait(0.5f); // only pauses the level
        Assert.NotEmpty(Tubes);
        play.Tap("选关").Wait(0.5f);
        Assert.Empty(Tubes);

        // When the level begins again, tubes can be chosen as usual.
        play.Tap("Level 1").Wait(0.5f);
        Tap(Tubes[from]);
        Assert.True(Tubes[from].IsPending);
    }

    /// <summary>Opens the first level of the second mode.</summary>
    void OpenNormalLevel()
    {
        play.Tap("开始").Wait(0.5f); // opens the first easy level at once
        play.Tap(Key.Escape).Wait(0.5f); // pauses the level
        play.Tap("选关").Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f); // leads to the choice of the mode
        play.Tap("普通").Wait(0.5f);
    }

    [Fact]
    public void The_last_level_leads_back_to_the_choice_of_difficulty()
    {
        const int secondToLastLevel = 29;
        Game.packs.Play(pack: (int)GameMode.Hard, secondToLastLevel);
        play.Wait(0.5f);
        SkipLevel();
        SkipLevel();
        Assert.Contains("Congratulations!", play.Texts);

        play.Tap("Ok").Wait(0.5f);
        Assert.Contains("2/30", play.Texts);

        void SkipLevel()
        {
            play.Tap("跳过").Wait(0.6f); // The first tap only asks for confirmation.
            play.Tap("跳过").Wait(1);
        }
    }

    [Fact]
    public void A_double_tap_skips_only_one_level()
    {
        Game.packs.Play(pack: (int)GameMode.Easy, level: 4);
        play.Wait(0.5f);
        play.Tap("跳过").Wait(0.6f); // This tap only asks for confirmation.
        play.Tap("跳过").Tap("跳过").Wait(0.5f);
        Assert.Contains(" 等级\n 5", play.Texts);
        Assert.True(EasyLevels.IsWon(4));
        Assert.False(EasyLevels.IsWon(5));
    }

    void Pour(dspHolder from, dspHolder to)
    {
        Tap(from);
        play.Wait(RiseSeconds);
        Tap(to);
        play.Wait(PourSeconds);
    }

    void Tap(dspHolder tube) => play.Tap(MiddleOf(tube));

    Vector2 MiddleOf(dspHolder tube)
    {
        // The position of a tube is that of its bottom.
        var bottomToMiddle = new Vector3(0, 2, 0);
        return play.World.Viewport.WorldToScreen(tube.Node.Position + bottomToMiddle);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("开始").Wait(0.5f);
        return new(play, Act: PourNext, Score: () => Game.Level.IsSorted ? 1 : 0);
    }

    /// <summary>Taps the tube from which to pour next, or if it has risen already, the one into which to pour.</summary>
    void PourNext(SimulatedChild child)
    {
        var isTubePouring = Game.IsTransfer;
        if (!Game.IsPlaying || isTubePouring) return;
        if (Game.Level.Solve() is not [var nextPour, ..]) return;

        var (from, to) = nextPour;
        var hasRisen = Tubes[from].IsPending;
        var nextTube = hasRisen ? Tubes[to] : Tubes[from];
        child.Tap(MiddleOf(nextTube));
    }
}
