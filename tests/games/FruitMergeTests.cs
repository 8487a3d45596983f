using Whale.MatchPuzzles.FruitMerge;

namespace Whale.Tests.Games;

public class FruitMergeTests
{
    readonly Play play = Play.Open(new FruitMergeScene());

    HdGameManager Game => play.Get<HdGameManager>();
    IEnumerable<HdFruit> Fruits => play.World.FindAll<HdFruit>().Where(fruit => fruit != Game.GetCurrentFruit());

    internal GameTrial GameTrial => new(play.Tap("开始"), DropOnLike, () => Game.currentScore) { IsOver = () => !Game.IsPlaying, Seconds = 600 };

    void DropOnLike(SimulatedChild child)
    {
        if (Game.GetCurrentFruit() is { } held) child.Tap(play.World.Pointer.WorldToScreen(new(BestPositionFor(held), 1, 0)));
    }

    HdFruit Put(FruitType type, float x, float y) =>
        Game.fruitPrefabs[(int)type].Instantiate(play.World.SceneRoot, new(x, y, 0)).Get<HdFruit>()!;

    void StartWith(params FruitType[] kinds)
    {
        Game.initialFruitTypes = kinds;
        play.Tap("开始");
    }

    [Fact]
    public void A_fruit_dropped_on_an_equal_one_merges_into_a_larger_one()
    {
        StartWith(FruitType.Grape);
        play.Tap(Key.Down).Wait(1.5f).Tap(Key.Down).Wait(1.5f);
        Assert.Equal(FruitType.Cherry, Assert.Single(Fruits).fruitType);
        Assert.Contains("分数: 2", play.Texts);
        play.Tap(Key.Escape);
        Assert.Contains("最高分数: 2", play.Texts);
    }

    [Fact]
    public void Each_merge_in_a_streak_doubles_the_points_until_a_miss()
    {
        StartWith(FruitType.Grape);
        Assert.Equal([2, 4, 8, 8], Enumerable.Range(0, 4).Select(_ => Gain(FruitType.Grape)));
        Assert.Equal(0, Gain(FruitType.Cherry));
        Assert.Equal(2, Gain(FruitType.Grape));

        int Gain(FruitType below)
        {
            foreach (var fruit in Fruits.ToArray()) fruit.Node.Destroy();
            Put(below, 0, -2.9f);
            var before = Game.currentScore;
            play.Wait(0.6f).Tap(Key.Down).Wait(1.5f);
            return Game.currentScore - before;
        }
    }

    [Fact]
    public void Held_buttons_move_the_fruit_up_to_the_edge_of_the_box()
    {
        StartWith(FruitType.Grape);
        var held = Game.GetCurrentFruit()!.Node;
        play.Down(play.Get<HdInputController>().leftButton).Wait(1).Up();
        Assert.Equal(-3, held.Position2D.X, 0.1f);
        play.Down(play.Get<HdInputController>().leftButton).Wait(1).Up();
        Assert.Equal(-4.5f, held.Position2D.X, 0.001f);
    }

    [Fact]
    public void A_tap_drops_the_fruit_there_and_a_held_finger_can_still_move_it()
    {
        StartWith(FruitType.Grape);
        play.Tap(Spot(-3)).Wait(1.2f);
        Assert.Equal(-3, Assert.Single(Fruits).Node.Position2D.X, 0.1f);
        play.Down(Spot(2)).Wait(0.5f).MoveTo(Spot(5)).Wait(0.5f);
        Assert.Single(Fruits);
        play.Up().Wait(0.3f).Tap(Spot(0)).Wait(2);
        Assert.Collection(Fruits.Select(fruit => fruit.Node.Position2D.X).Order(), x => Assert.Equal(-3, x, 0.1f), x => Assert.Equal(4.5f, x, 0.1f));

        Vector2 Spot(float x) => play.World.Pointer.WorldToScreen(new(x, 1, 0));
    }

    [Fact]
    public void Fruits_dropped_at_one_position_roll_off_each_other()
    {
        StartWith(FruitType.Grape, FruitType.Cherry, FruitType.Orange);
        for (var i = 0; i < 12; i++) play.Tap(Key.Down).Wait(1.3f);
        Assert.True(Fruits.Max(fruit => fruit.Node.Position2D.Y) < 0);
        Assert.True(Fruits.Max(fruit => MathF.Abs(fruit.Node.Position2D.X)) > 0.8f);
    }

    [Fact]
    public void Two_fruits_that_touch_too_early_merge_as_soon_as_they_may()
    {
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
        StartWith(FruitType.Grape);
        Put(FruitType.HalfWatermelon, -1.6f, -1.6f);
        Put(FruitType.HalfWatermelon, 1.6f, -1.6f);
        Put(FruitType.Cherry, -4.9f, -2.9f);
        play.Wait(0.6f);
        Fruits.First().Node.Get<Body2D>()!.Velocity = new(4, 0);
        play.Wait(2);
        Assert.False(Game.IsPlaying);
        Assert.Contains("你合成了大西瓜！", play.Texts);
        Put(FruitType.Cherry, -4.9f, -1.5f);
        play.Wait(2);
        Assert.Equal(80, Game.currentScore);

        play.Tap("再玩一次");
        Assert.Empty(Fruits);
        Assert.Contains("分数: 0", play.Texts);
        Assert.Equal(0, Game.currentScore);
    }

    [Fact]
    public void A_fruit_that_stays_above_the_line_ends_the_game()
    {
        StartWith(FruitType.Grape);
        var fruit = Put(FruitType.Peach, 3, 7);
        fruit.Node.Get<Body2D>()!.GravityScale = 0;
        play.Wait(0.5f);
        Assert.True(Game.IsPlaying);
        fruit.Node.Position2D = new(3, 7.01f);
        play.Wait(0.9f);
        fruit.Node.Position2D = new(3, 7);
        play.Wait(0.3f);
        fruit.Node.Position2D = new(3, 7.01f);
        play.Wait(0.9f);
        Assert.True(Game.IsPlaying);
        play.Wait(0.4f);
        Assert.False(Game.IsPlaying);
        play.Wait(1.3f).Tap("再玩一次");
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void The_back_key_leads_to_the_first_page_and_stops_the_game()
    {
        StartWith(FruitType.Grape);
        play.Tap(Key.Down).Tap(Key.Escape).Wait(2);
        Assert.False(Game.IsPlaying);
        Assert.Empty(play.World.FindAll<HdFruit>());
        play.Tap("开始");
        Assert.NotNull(Game.GetCurrentFruit());
    }

    [Fact]
    public void No_fruit_comes_more_than_four_times_in_a_row_and_larger_ones_need_a_score()
    {
        StartWith(FruitType.Grape, FruitType.Cherry);
        var kinds = new List<FruitType>();
        for (var i = 0; i < 400; i++)
        {
            Game.Play();
            kinds.Add(Game.GetCurrentFruit()!.fruitType);
        }
        var row = kinds.Select((kind, i) => kinds.Skip(i).TakeWhile(next => next == kind).Count());
        Assert.Equal(4, row.Max());
        Assert.Equal([FruitType.Grape, FruitType.Cherry], kinds.Distinct().Order());
    }

    /// <summary>The simulated player drops each fruit on a matching one if possible, and otherwise where there is room.</summary>
    [Fact]
    public void A_careful_player_sometimes_makes_a_watermelon()
    {
        var isWon = false;
        for (var games = 0; games < 8 && !isWon; games++)
        {
            Game.Play();
            play.Until(() => !Game.IsPlaying, () =>
            {
                if (Game.GetCurrentFruit() is { } held)
                {
                    var goal = BestPositionFor(held);
                    play.Until(() => !Game.IsPlaying || MathF.Abs(held.Node.Position2D.X - goal) < 0.06f, () => Steer(goal - held.Node.Position2D.X));
                    Steer(0);
                    play.Tap(Key.Down);
                }
                play.Frames(1);
            });
            isWon = play.Wait(2).Texts.Contains("你合成了大西瓜！");
        }
        Assert.True(isWon);
    }

    void Steer(float distance)
    {
        play.Hold(Key.Left, distance < 0);
        play.Hold(Key.Right, distance > 0);
        play.Frames(1);
    }

    float BestPositionFor(HdFruit held) => Enumerable.Range(-9, 19).Select(step => step / 2f).MaxBy(x => Promise(held.fruitType, x));

    float Promise(FruitType type, float x)
    {
        var radius = FruitKind.Of(type).Radius * 0.9f;
        var ground = new[] { x - radius, x, x + radius }
            .Select(from => play.World.Physics2D.Raycast(new(from, 6.9f), -Vector2.UnitY)!.Value).MinBy(hit => hit.Distance);
        var room = ground.Distance * 0.4f - x * 0.05f;
        if (ground.Collider.Node.Get<HdFruit>() is not { } below) return room;
        if (below.fruitType == type) return room + 20 - MathF.Abs(below.Node.Position2D.X - x);
        return room + (below.fruitType == type + 1 ? 3 : below.fruitType < type ? -2 : 0);
    }
}
