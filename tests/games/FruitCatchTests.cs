using Whale.TapGames.Catching;
using Whale.TapGames.FruitCatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FruitCatchTests
{
    readonly Play play = Play.Open(new FruitCatchScene()).Tap("开始");

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: PointBelowNextFruit, Score: () => Game.score)
    {
        Seconds = 60,
        // These players don't look, but are told where all objects are. They would play as well as the child, because the only task is to
        // reach falling fruit.
        ExcludesPlayersWhoKnowObjects = true,
    };

    CfGameManager Game => play.Get<CfGameManager>();
    Catcher Monster => play.Get<Catcher>();

    /// <summary>The falling fruit and bombs.</summary>
    List<CfFruit> Items => play.World.FindAll<CfFruit>();

    [Fact]
    public void A_child_catches_far_more_with_the_finger_or_the_buttons_than_blind_taps()
    {
        var pointingScore = PlayMinute(PointBelowNextFruit);
        var pressingScore = PlayMinute(RunToNextFruit);
        var blindScore = PlayMinute(child => child.TapBlindly());
        Assert.InRange(pointingScore, 200, 500);
        Assert.InRange(pressingScore, 200, 500);
        Assert.InRange(blindScore, 0, pointingScore * 2 / 3);
        BlindPlayerList.PlayAndAssertChildWins(game: "FruitCatch", againstBlindPlayer: "Left and Right alternating every 1 s");
    }

    int PlayMinute(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child));
        var score = Game.score;
        play.Tap(Key.Escape).Wait(1);
        Assert.Empty(Items);
        play.Tap("开始");
        return score;
    }

    void PointBelowNextFruit(SimulatedChild child)
    {
        var fruit = NextFruit(child.Reaction);
        if (fruit) child.Hold(play.World.Pointer.WorldToScreen(new(fruit.Node.Position2D.X, -2, 0)));
    }

    /// <summary>Holds an arrow key for as long as the monster needs to get below the next fruit.</summary>
    void RunToNextFruit(SimulatedChild child)
    {
        var fruit = NextFruit(child.Reaction);
        if (!fruit) return;
        var offset = fruit.Node.Position2D.X - Monster.Node.Position2D.X;
        var distance = MathF.Abs(offset);
        var isBelowFruit = distance <= 0.7f;
        if (!isBelowFruit) child.Tap(offset < 0 ? Key.Left : Key.Right, distance / Catcher.Speed);
    }

    /// <summary>Returns the next fruit that the child has time to catch.</summary>
    CfFruit? NextFruit(float reactionSeconds)
    {
        var catchableFruits = Items.Where(item => !item.isBomb && SecondsLeft(item) > reactionSeconds);
        return catchableFruits.MinBy(SecondsLeft);
    }

    /// <summary>Returns the seconds until a fruit reaches the monster's mouth.</summary>
    static float SecondsLeft(CfFruit fruit)
    {
        const float mouthY = -3;
        return (fruit.Node.Position2D.Y - mouthY) / fruit.fallSpeed;
    }

    [Fact]
    public void A_bomb_costs_nothing_and_each_fruit_counts_once()
    {
        Game.maxSpawnDistance = 0; // Everything falls into the monster's mouth.
        Game.bombSpawnChance = 1;
        for (var second = 0; second < 20; second++)
        {
            play.Wait(1);
            Assert.Equal(0, Game.score);
        }

        Game.bombSpawnChance = 0;
        var fruits = new HashSet<CfFruit>();
        for (var second = 0; second < 20; second++)
        {
            play.Wait(1);
            fruits.UnionWith(Items.Where(item => !item.isBomb));
        }
        var caughtCount = fruits.Count(fruit => fruit.IsDestroyed);
        Assert.InRange(caughtCount, 10, 25);
        Assert.Equal(caughtCount * CfFruit.scoreValue, Game.score);
    }
}
