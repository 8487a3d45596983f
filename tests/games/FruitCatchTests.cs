using Whale.TapGames.FruitCatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FruitCatchTests
{
    readonly Play play = Play.Open(new FruitCatchScene()).Tap("开始");
    readonly FruitCatchPlayer player;

    public FruitCatchTests() => player = new(play);

    CfGameManager Game => play.Get<CfGameManager>();

    /// <summary>The falling fruit and bombs.</summary>
    List<CfFruit> Items => play.World.FindAll<CfFruit>();

    [Fact]
    public void A_child_catches_far_more_with_the_finger_or_the_buttons_than_blind_taps()
    {
        var pointingScore = PlayMinute(player.PointBelowNextFruit);
        var pressingScore = PlayMinute(player.RunToNextFruit);
        var blindScore = PlayMinute(child => child.TapBlindly());
        Assert.InRange(pointingScore, 200, 500);
        Assert.InRange(pressingScore, 200, 500);
        Assert.InRange(blindScore, 0, pointingScore * 2 / 3);
    }

    int PlayMinute(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child));
        var score = Game.score;
        play.Tap(Key.Escape).Wait(1).Tap("重新开始");
        Assert.Empty(Items);
        return score;
    }

    [Fact]
    public void Fruit_hangs_in_the_air_during_a_pause_and_falls_on_afterwards()
    {
        play.Until(() => Items.Count > 0);
        var fruit = Items[0].Node;
        play.Tap(Key.Escape).Wait(0.5f);
        var pausedPosition = fruit.Position2D;
        play.Wait(5);
        Assert.Equal(pausedPosition, fruit.Position2D);

        play.Tap("继续").Wait(0.5f);
        Assert.True(fruit.Position2D.Y < pausedPosition.Y);
    }

    [Fact]
    public void Running_left_and_right_without_looking_scores_little() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "FruitCatch", againstBlindPlayer: "Left and Right alternating every 1 s");

    [Fact]
    public void A_bomb_costs_nothing()
    {
        Game.bombSpawnChance = 1;
        var caughtBombs = CatchEverything();
        Assert.InRange(caughtBombs, 10, 25);
        Assert.Equal(0, Game.score);
    }

    [Fact]
    public void Each_caught_fruit_counts_once()
    {
        Game.bombSpawnChance = 0;
        var caughtFruits = CatchEverything();
        Assert.InRange(caughtFruits, 10, 25);
        const int pointsPerFruit = 10;
        Assert.Equal(caughtFruits * pointsPerFruit, Game.score);
    }

    /// <summary>Lets everything fall into the monster's mouth for 20 seconds. Returns how many items it has caught.</summary>
    int CatchEverything()
    {
        Game.maxSpawnDistance = 0; // Everything falls in the middle, where the monster waits.
        var items = new HashSet<CfFruit>();
        for (var second = 0; second < 20; second++)
        {
            play.Wait(1);
            items.UnionWith(Items);
        }
        return items.Count(item => item.IsDestroyed);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.PointBelowNextFruit, Score: () => Game.score)
    {
        Seconds = 60,
        // Some blind players know where all objects are. They would play as well as the child, because the only task is to
        // reach falling fruit.
        ExcludesPlayersWhoKnowObjects = true,
    };
}
