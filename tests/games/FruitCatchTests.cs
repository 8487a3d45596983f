using Whale.TapGames.Catching;
using Whale.TapGames.FruitCatch;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FruitCatchTests
{
    readonly Play play = Play.Open(new FruitCatchScene()).Tap("开始");

    CfGameManager Game => play.Get<CfGameManager>();
    Catcher Monster => play.Get<Catcher>();
    List<CfFruit> Items => play.World.FindAll<CfFruit>();

    internal GameTrial GameTrial => new(play, PointBelowFruit, () => Game.score) { Seconds = 60, IsChase = true };

    [Fact]
    public void A_child_catches_far_more_with_the_finger_or_the_buttons_than_blind_taps()
    {
        var pointing = PlayMinute(PointBelowFruit);
        var pressing = PlayMinute(child =>
        {
            var distance = Next(child.Reaction) is { } fruit ? fruit.Node.Position2D.X - Monster.Node.Position2D.X : 0;
            if (MathF.Abs(distance) > 0.7f) child.Tap(distance < 0 ? Key.Left : Key.Right, MathF.Abs(distance) / Catcher.Speed);
        });
        var guessing = PlayMinute(child => child.TapBlindly());
        Assert.InRange(pointing, 200, 500);
        Assert.InRange(pressing, 200, 500);
        Assert.InRange(guessing, 0, pointing * 2 / 3);
        Assert.True(BlindPlayerList.IsBeaten("Left and Right alternating every 1 s", "FruitCatch"));
    }

    [Fact]
    public void A_bomb_costs_nothing_and_each_object_counts_once()
    {
        Game.spawnReach = 0;
        for (var seconds = 0; seconds < 40; seconds++)
        {
            Game.bombSpawnChance = seconds < 20 ? 1 : 0;
            play.Wait(1);
            Assert.Equal(0, Game.score % 10);
            if (seconds < 20) Assert.Equal(0, Game.score);
        }
        Assert.InRange(Game.score, 100, 250);
    }

    /// <summary>Returns the next fruit that the child has time to catch.</summary>
    CfFruit? Next(float reaction)
    {
        return Items.Where(item => !item.isBomb && SecondsLeft(item) > reaction).MinBy(SecondsLeft);

        static float SecondsLeft(CfFruit item) => (item.Node.Position2D.Y + 3) / item.fallSpeed;
    }

    void PointBelowFruit(SimulatedChild child)
    {
        if (Next(child.Reaction) is { } fruit) child.Hold(play.World.Pointer.WorldToScreen(new(fruit.Node.Position2D.X, -2, 0)));
    }

    int PlayMinute(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => want(child));
        var score = Game.score;
        play.Tap(Key.Escape).Wait(1);
        Assert.Empty(Items);
        play.Tap("开始");
        return score;
    }
}
