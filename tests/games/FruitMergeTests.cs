using Whale.MatchPuzzles.FruitMerge;

namespace Whale.Tests.Games;

public class FruitMergeTests
{
    const float LineY = FruitMergePlayer.LineY;
    const float MaxSecondsAboveLine = 1;

    /// <summary>Greatest distance of a grape from the middle of the box.</summary>
    const float MaxGrapeX = 4.5f;

    readonly Play play = Play.Open(new FruitMergeScene());
    readonly FruitMergePlayer player;

    public FruitMergeTests() => player = new(play);

    HdGameManager Game => play.Get<HdGameManager>();

    /// <summary>All fruits in the box, without the one that the player holds.</summary>
    IEnumerable<HdFruit> Fruits => play.World.FindAll<HdFruit>().Where(fruit => fruit != Game.GetCurrentFruit());

    [Fact]
    public void A_fruit_dropped_on_an_equal_one_merges_into_a_larger_one()
    {
        StartWith(FruitType.Grape);
        play.Tap(Key.Down).Wait(1.5f); // drops a grape
        play.Tap(Key.Down).Wait(1.5f);
        var mergedFruit = Assert.Single(Fruits);
        Assert.Equal(FruitType.Cherry, mergedFruit.fruitType);
        Assert.Contains("分数: 2", play.Texts);
    }

    [Fact]
    public void The_first_page_shows_the_best_score()
    {
        StartWith(FruitType.Grape);
        play.Tap(Key.Down).Wait(1.5f);
        play.Tap(Key.Down).Wait(1.5f); // merges with the first grape, which scores 2 points
        play.Tap(Key.Escape);
        Assert.Contains("最高分: 2", play.Texts);
    }

    [Fact]
    public void Each_merge_in_a_streak_doubles_the_points_until_a_miss()
    {
        StartWith(FruitType.Grape);
        DropGrapeOn(FruitType.Grape, expectedPoints: 2);
        DropGrapeOn(FruitType.Grape, expectedPoints: 4);
        DropGrapeOn(FruitType.Grape, expectedPoints: 8);
        DropGrapeOn(FruitType.Grape, expectedPoints: 8); // the maximum
        DropGrapeOn(FruitType.Cherry, expectedPoints: 0);
        DropGrapeOn(FruitType.Grape, expectedPoints: 2);

        void DropGrapeOn(FruitType lyingType, int expectedPoints)
        {
            // The grape falls on the only other fruit in the box.
            foreach (var fruit in Fruits.ToArray()) fruit.Node.Destroy();
            Put(lyingType, 0, -2.9f);
            var oldScore = Game.currentScore;
            play.Wait(0.6f).Tap(Key.Down).Wait(1.5f);
            Assert.Equal(expectedPoints, Game.currentScore - oldScore);
        }
    }

    [Fact]
    public void Held_buttons_move_the_fruit_up_to_the_edge_of_the_box()
    {
        StartWith(FruitType.Grape);
        var leftButton = play.Get<HdInputController>().leftButton;
        var heldFruit = Game.GetCurrentFruit()!.Node;
        play.Down(leftButton).Wait(1).Up();
        Assert.Equal(-3, heldFruit.Position2D.X, 0.1f); // The fruit moves by 3 units per second.
        play.Down(leftButton).Wait(1).Up();
        Assert.Equal(-MaxGrapeX, heldFruit.Position2D.X, 0.001f);
    }

    [Fact]
    public void A_tap_drops_the_fruit_there_and_a_held_finger_can_still_move_it()
    {
        StartWith(FruitType.Grape);
        play.Tap(player.ScreenPositionAt(-3)).Wait(1.2f);
        var firstFruit = Assert.Single(Fruits);
        Assert.Equal(-3, firstFruit.Node.Position2D.X, 0.1f);

        play.Down(player.ScreenPositionAt(2)).Wait(0.5f);
        play.MoveTo(player.ScreenPositionAt(5)).Wait(0.5f); // beyond the edge of the box
        Assert.Single(Fruits); // The player still holds the second fruit.

        // The second fruit falls at this edge. The next tap has no effect, because the player has no third fruit yet.
        play.Up().Wait(0.3f);
        play.Tap(player.ScreenPositionAt(0)).Wait(2);
        var positions = Fruits.Select(fruit => fruit.Node.Position2D.X).Order().ToArray();
        Assert.Equal(2, positions.Length);
        Assert.Equal(-3, positions[0], 0.1f);
        Assert.Equal(MaxGrapeX, positions[1], 0.1f);
    }

    [Fact]
    public void Fruits_dropped_at_one_position_roll_off_each_other()
    {
        StartWith(FruitType.Grape, FruitType.Cherry, FruitType.Orange);
        for (var i = 0; i < 12; i++) play.Tap(Key.Down).Wait(1.3f);
        var highestY = Fruits.Max(fruit => fruit.Node.Position2D.Y);
        var farthestX = Fruits.Max(fruit => MathF.Abs(fruit.Node.Position2D.X));
        Assert.True(highestY < 0);
        Assert.True(farthestX > 0.8f);
    }

    [Fact]
    public void Two_fruits_that_touch_too_early_merge_as_soon_as_they_may()
    {
        // A fruit may merge half a second after its drop. This kiwi touches another one earlier, because the pile below is high.
        StartWith(FruitType.Kiwi);
        Put(FruitType.Pineapple, 0, -2.1f);
        Put(FruitType.Tomato, 0, 0.2f);
        Put(FruitType.Kiwi, 0, 2.1f);
        play.Wait(0.6f).Tap(Key.Down);

        play.Wait(0.45f);
        Assert.Equal(2, Fruits.Count(fruit => fruit.fruitType == FruitType.Kiwi));
        play.Wait(0.2f);
        Assert.DoesNotContain(Fruits, fruit => fruit.fruitType == FruitType.Kiwi);
    }

    [Fact]
    public void The_first_watermelon_wins_and_ends_the_scoring()
    {
        // Two halves of a watermelon lie side by side, and a cherry in the corner. Then the left half rolls against the right one.
        StartWith(FruitType.Grape);
        var half = Put(FruitType.HalfWatermelon, -1.6f, -1.6f);
        Put(FruitType.HalfWatermelon, 1.6f, -1.6f);
        Put(FruitType.Cherry, -4.9f, -2.9f);
        play.Wait(0.6f);
        half.Node.Get<Body2D>()!.Velocity = new(4, 0);
        play.Wait(2);
        Assert.False(Game.IsPlaying);
        Assert.Contains("你合成了大西瓜！", play.Texts);

        // Another cherry falls onto the first one, but they don't merge any more.
        Put(FruitType.Cherry, -4.9f, -1.5f);
        play.Wait(2);
        const int pointsForTwoHalves = 80;
        Assert.Equal(pointsForTwoHalves, Game.currentScore);

        play.Tap("再玩一次");
        Assert.Empty(Fruits);
        Assert.Contains("分数: 0", play.Texts);
        Assert.Equal(0, Game.currentScore);
    }

    [Fact]
    public void A_fruit_that_stays_above_the_line_ends_the_game()
    {
        // This fruit floats, so that it stays where the test puts it.
        StartWith(FruitType.Grape);
        var fruit = Put(FruitType.Peach, 3, LineY);
        fruit.Node.Get<Body2D>()!.GravityScale = 0;
        play.Wait(0.5f);
        Assert.True(Game.IsPlaying);

        // The fruit is above the line twice, but each time for less than a second.
        MoveTo(LineY + 0.01f);
        play.Wait(MaxSecondsAboveLine - 0.1f);
        MoveTo(LineY);
        play.Wait(0.3f);
        MoveTo(LineY + 0.01f);
        play.Wait(MaxSecondsAboveLine - 0.1f);
        Assert.True(Game.IsPlaying);

        // Now it stays there for too long.
        play.Wait(0.4f);
        Assert.False(Game.IsPlaying);

        play.Wait(1.3f).Tap("再玩一次");
        Assert.True(Game.IsPlaying);

        void MoveTo(float y) => fruit.Node.Position2D = new(3, y);
    }

    [Fact]
    public void The_back_key_leads_to_the_first_page_and_stops_the_game()
    {
        StartWith(FruitType.Grape);
        play.Tap(Key.Down); // drops a fruit
        play.Tap(Key.Escape).Wait(2);
        Assert.False(Game.IsPlaying);
        Assert.Empty(play.World.FindAll<HdFruit>());

        play.Tap("开始");
        Assert.NotNull(Game.GetCurrentFruit());
    }

    [Fact]
    public void No_fruit_comes_more_than_four_times_in_a_row_and_larger_ones_need_a_score()
    {
        StartWith(FruitType.Grape, FruitType.Cherry);
        var types = new List<FruitType>();
        for (var i = 0; i < 400; i++)
        {
            // A new round is the quickest way to the next fruit. The limit also applies to fruits of successive rounds.
            Game.Play();
            types.Add(Game.GetCurrentFruit()!.fruitType);
        }
        Assert.Equal(4, LongestStreak(types));
        // The score stays 0, so no other kinds are unlocked.
        Assert.Equal([FruitType.Grape, FruitType.Cherry], types.Distinct().Order());
    }

    /// <summary>Returns how many equal fruits follow each other at most.</summary>
    static int LongestStreak(List<FruitType> types)
    {
        var longest = 1;
        var current = 1;
        for (var i = 1; i < types.Count; i++)
        {
            current = types[i] == types[i - 1] ? current + 1 : 1;
            longest = Math.Max(longest, current);
        }
        return longest;
    }

    [Fact]
    public void A_careful_player_sometimes_makes_a_watermelon()
    {
        var hasWon = false;
        for (var round = 0; round < 8 && !hasWon; round++)
        {
            Game.Play();
            play.Until(() => !Game.IsPlaying, player.SteerAndDrop);
            play.Wait(2);
            hasWon = play.Texts.Contains("你合成了大西瓜！");
        }
        Assert.True(hasWon);
    }

    /// <summary>Starts a round in which the player gets only these kinds of fruit.</summary>
    void StartWith(params FruitType[] types)
    {
        Game.initialFruitTypes = types;
        play.Tap("开始");
    }

    HdFruit Put(FruitType type, float x, float y) =>
        Game.fruitPrefabs[(int)type].Instantiate(play.World.SceneRoot, new(x, y, 0)).Get<HdFruit>()!;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.DropAtBestPosition, Score: () => Game.currentScore)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 600,
    };
}
