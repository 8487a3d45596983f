using Whale.TapGames.Catching;
using Whale.TapGames.FruitCatch;

namespace Whale.Tests.Games;

/// <summary>Leads the monster below the next fruit that the child has time to catch.</summary>
sealed class FruitCatchPlayer(Play play)
{
    public void PointBelowNextFruit(SimulatedChild child)
    {
        var fruit = NextFruit(child.Reaction);
        if (fruit) child.Hold(play.World.Viewport.WorldToScreen(new(fruit.Node.Position2D.X, -2, 0))); // The height doesn't matter.
    }

    /// <summary>Holds an arrow key for as long as the monster needs to get below the next fruit.</summary>
    public void RunToNextFruit(SimulatedChild child)
    {
        var fruit = NextFruit(child.Reaction);
        if (!fruit) return;
        var monster = play.Get<Catcher>();
        var offset = fruit.Node.Position2D.X - monster.Node.Position2D.X;
        var distance = MathF.Abs(offset);
        var isBelowFruit = distance <= 0.7f;
        if (isBelowFruit) return;
        var key = offset < 0 ? Key.Left : Key.Right;
        child.Tap(key, seconds: distance / monster.moveSpeed);
    }

    /// <summary>Returns the next fruit that the child has time to catch.</summary>
    CfFruit? NextFruit(float reactionSeconds)
    {
        var catchableFruits = play.World.FindAll<CfFruit>().Where(item => !item.isBomb && SecondsLeft(item) > reactionSeconds);
        return catchableFruits.MinBy(SecondsLeft);
    }

    /// <summary>Returns the seconds until a fruit reaches the monster's mouth.</summary>
    static float SecondsLeft(CfFruit fruit)
    {
        const float mouthY = -3;
        return (fruit.Node.Position2D.Y - mouthY) / fruit.fallSpeed;
    }
}
