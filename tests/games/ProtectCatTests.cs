using Whale.TapGames.ProtectCat;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ProtectCatTests
{
    /// <summary>Seconds after which a round is stopped, even if the cat is still asleep.</summary>
    const float LongestRound = 3600;

    /// <summary>Fruit that falls this far from the middle misses the cat.</summary>
    const float CatHalfWidth = 3.6f;

    // The first fruit appears at once, but waits above the cat until the child has dragged the umbrella below it.
    readonly Play play = Play.Open(new ProtectCatScene()).Tap("开始");

    xiaomaokongzhiqi Game => play.Get<xiaomaokongzhiqi>();
    Shield Umbrella => play.Get<Shield>();
    List<Fruit> Fruits => play.World.FindAll<Fruit>();

    [Fact]
    public void A_child_who_looks_protects_the_cat_much_longer_than_blind_taps()
    {
        var looking = new List<float>();
        var guessing = new List<float>();
        for (var round = 0; round < 10; round++)
        {
            looking.Add(PlayRound(Protect));
            play.Tap("再试一次");
            guessing.Add(PlayRound(child => child.TapBlindly()));
            play.Tap("再试一次");
        }
        Assert.InRange(looking.Average(), 60, LongestRound - 1);
        Assert.InRange(guessing.Average(), 4, looking.Average() / 3);
    }

    /// <summary>Plays until the result page is open, and returns the seconds for which the cat was protected.</summary>
    float PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(LongestRound, () => act(child), until: () => !Game.IsPlaying);
        var seconds = Game.gameTime;
        play.Wait(2);
        return seconds;
    }

    [Fact]
    public void Waving_the_umbrella_doesnt_protect_the_cat() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "ProtectCat", againstBlindPlayer: "a finger in circles in 1.5 s");

    [Fact]
    public void Only_the_third_quick_turn_folds_the_umbrella()
    {
        var dome = Umbrella.Node.Get<Collider>()!;
        play.Down(PointAt(x: 4)).Wait(0.4f);
        play.MoveTo(PointAt(x: -4)).Wait(0.4f);
        play.MoveTo(PointAt(x: 4)).Wait(0.4f);
        Assert.True(dome.IsEnabled);

        play.MoveTo(PointAt(x: -4)).Wait(0.2f);
        Assert.False(dome.IsEnabled);

        Vector2 PointAt(float x) => play.World.Viewport.WorldToScreen(new(x, 0, 0));
    }

    [Fact]
    public void The_first_fruit_waits_until_the_child_has_dragged_the_umbrella_below_it()
    {
        play.Tap(Umbrella).Wait(20);
        Assert.Single(Fruits);
        Assert.Equal(0, Game.gameTime);
        Assert.NotNull(play.World.FindNode("Hand"));

        DeflectFirstFruit();
        Assert.Null(play.World.FindNode("Hand"));
    }

    [Fact]
    public void A_deflected_fruit_flies_up_and_falls_again_beside_the_cat()
    {
        const float maxFlightSpeed = 5;
        var fruit = Fruits.Single();
        var body = fruit.Node.Get<Body2D>()!;
        DeflectFirstFruit();
        Assert.Equal(maxFlightSpeed, body.Velocity.Length(), tolerance: 0.01f);

        play.Wait(1.1f); // The fruit flies for a second.
        Assert.Equal(-fruit.speed, body.Velocity.Y, tolerance: 0.01f);

        // Until the fruit has left the screen, the umbrella protects the cat from the next ones.
        play.Until(() => fruit.IsDestroyed, act: () => play.Down(BelowNextFruit()));
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_fruit_that_hits_the_umbrella_beside_the_cat_flies_over_the_cat()
    {
        var fruit = Fruits.Single();
        Umbrella.Node.Position2D = Umbrella.Node.Position2D with { X = 3 };
        fruit.Node.Position2D = new(1.86f, 2); // The umbrella's edge is below the fruit.
        fruit.IsEnabled = true; // The fruit falls.
        play.Until(() => fruit.IsDestroyed || !Game.IsPlaying);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void The_umbrella_never_throws_a_fruit_down_onto_the_cat()
    {
        const float besideFruitX = 3.6f;
        var fruit = Fruits.Single();
        Umbrella.Node.Position2D = Umbrella.Node.Position2D with { X = besideFruitX };
        fruit.Node.Position2D = new(-0.5f, 2);
        fruit.IsEnabled = true; // The fruit falls.
        play.Until(() => fruit.Node.Position2D.Y < -1); // It has almost passed the umbrella when the child drags the umbrella there.
        play.Down(play.World.Viewport.ScreenPositionOf(fruit.Node)).Wait(2);
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void Fruits_that_collide_soon_fall_again()
    {
        const float besideCat = 4;
        var lower = Fruits.Single();
        var upper = Game.spawner.HangFirst(besideCat);
        lower.Node.Position2D = new(besideCat, 1);
        lower.IsEnabled = true;
        upper.IsEnabled = true;
        play.Wait(0.1f); // Both fall.
        lower.KnockAway(new(0, 1.8f));
        play.Until(() => VelocityY(upper) > 0); // The lower fruit has pushed the upper one.

        play.Wait(1.1f); // They fly for a second at most.
        Assert.Equal(-upper.speed, VelocityY(upper), tolerance: 0.01f);
        Assert.Equal(-lower.speed, VelocityY(lower), tolerance: 0.01f);

        static float VelocityY(Fruit fruit) => fruit.Node.Get<Body2D>()!.Velocity.Y;
    }

    /// <param name="x">Position at which the fruit falls.</param>
    /// <param name="catY">Height of the cat's picture there.</param>
    [Theory]
    [InlineData(0.2f, -2.7f)] // the middle of the cat's back
    [InlineData(2, -3.1f)] // its hip, which is lower
    public void A_fruit_wakes_the_cat_only_when_it_touches_the_picture(float x, float catY)
    {
        var fruit = Fruits.Single().Node;
        fruit.Position2D = new(x, -1.9f); // below the umbrella
        fruit.Get<Body2D>()!.Velocity = new(0, -1);
        play.Until(() => !Game.IsPlaying);
        var undersideOfFruit = fruit.Get<CircleCollider>()!.Bounds.Min.Y;
        Assert.InRange(undersideOfFruit, catY - 0.3f, catY);
    }

    [Fact]
    public void Nothing_falls_after_the_child_has_left_the_round()
    {
        DeflectFirstFruit();
        play.Tap(Key.Escape).Wait(3); // During a round, the next fruit would fall within this time.
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Fruits);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1000)]
    public void Only_a_better_score_is_saved(int previousBest)
    {
        play.World.Settings.Set("BestScore", previousBest);
        DeflectFirstFruit();
        var seconds = (int)PlayRound(_ => { });
        var best = Math.Max(previousBest, seconds);
        Assert.Contains($"本局得分: {seconds}秒", play.Texts);
        Assert.Contains($"最高分: {best}秒", play.Texts);
        Assert.Equal(best, play.World.Settings.GetInt("BestScore"));
    }

    [Fact]
    public void A_record_is_saved_even_if_the_child_goes_back_before_it_is_shown()
    {
        DeflectFirstFruit();
        play.Until(() => !Game.IsPlaying);
        var seconds = (int)Game.gameTime;

        play.Tap(Key.Escape).Tap(Key.Escape).Wait(3);
        Assert.Contains("开始", play.Texts);
        Assert.Equal(seconds, play.World.Settings.GetInt("BestScore"));
    }

    /// <summary>Drags the umbrella under the first fruit, and waits until the fruit has bounced off.</summary>
    void DeflectFirstFruit()
    {
        var fruit = NextFruit()!.Get<Body2D>()!;
        play.Down(BelowNextFruit());
        play.Until(() => fruit.Velocity.Y < 0); // The fruit falls.
        play.Until(() => fruit.Velocity.Y >= 0); // The fruit has bounced off.
        play.Up();
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Protect, Score: () => Game.gameTime)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };

    void Protect(SimulatedChild child) => child.Hold(BelowNextFruit());

    /// <summary>Returns the screen point to which the umbrella has to be dragged next. Without fruit, this is the middle.</summary>
    Vector2 BelowNextFruit()
    {
        var x = NextFruit()?.Position2D.X ?? 0;
        return play.World.Viewport.WorldToScreen(new(x, 0, 0));
    }

    /// <summary>Returns the fruit that will hit the cat next, or null.</summary>
    Node? NextFruit()
    {
        var umbrellaY = Umbrella.Node.Position2D.Y;
        var dangerousFruits = Fruits.Select(fruit => fruit.Node).Where(IsDangerous);
        return dangerousFruits.MinBy(fruit => fruit.Position2D.Y);

        bool IsDangerous(Node fruit)
        {
            var isAboveCat = MathF.Abs(fruit.Position2D.X) < CatHalfWidth;
            var isAboveUmbrella = fruit.Position2D.Y > umbrellaY;
            return isAboveCat && isAboveUmbrella;
        }
    }
}
