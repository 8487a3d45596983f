using Whale.TapGames.CoinsStars;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CoinsStarsTests
{
    /// <summary>Vertical position at which the chest catches coins and stars.</summary>
    const float ChestY = -3;

    Play play = OpenRound();

    pxelGameManager Game => play.Get<pxelGameManager>();
    List<pxelFallingItem> Items => play.World.FindAll<pxelFallingItem>();

    static Play OpenRound() => Play.Open(new CoinsStarsScene()).Tap("开始");

    [Fact]
    public void A_child_who_looks_catches_several_times_as_much_as_blind_taps()
    {
        var lookingScore = PlayMinute(PointBelowNextItem);
        var blindScore = PlayMinute(child => child.TapBlindly());
        Assert.InRange(lookingScore, 250, 1200);
        Assert.InRange(blindScore, 0, lookingScore / 2);
    }

    /// <summary>Plays for a minute, returns the score and opens the game again for the next player.</summary>
    int PlayMinute(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child));
        var score = Game.score;
        play = OpenRound();
        return score;
    }

    [Fact]
    public void A_finger_that_moves_in_circles_catches_little() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "CoinsStars", againstBlindPlayer: "a finger in circles in 1 s");

    [Fact]
    public void The_number_of_falling_items_grows_every_eight_seconds_up_to_five()
    {
        // The number grows after 8 s, 16 s and so on. The counts leave out this much time before and after these moments.
        const float margin = 0.1f;
        play.Wait(margin);
        Game.catcher.Node.Hide(); // so that no item is caught
        // Even if five are allowed, there may be only four, because the time between two items is random.
        (int Min, int Max)[] expectedCounts = [(1, 1), (2, 2), (3, 3), (4, 4), (4, 5), (4, 5)];
        foreach (var (min, max) in expectedCounts)
        {
            var highestCount = HighestItemCountWithin(seconds: 8 - 2 * margin);
            Assert.InRange(highestCount, min, max);
            play.Wait(2 * margin);
        }
    }

    int HighestItemCountWithin(float seconds)
    {
        const float interval = 0.1f;
        var highestCount = 0;
        for (var i = 0; i < MathF.Round(seconds / interval); i++)
        {
            play.Wait(interval);
            highestCount = Math.Max(highestCount, Items.Count);
        }
        return highestCount;
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: PointBelowNextItem, Score: () => Game.score)
    {
        // A blind player who knows where all objects are would play as well as the child, because the only task is to reach falling items.
        ExcludesPlayersWhoKnowObjects = true,
    };

    /// <summary>Leads the chest below the lowest coin or star that the child has time to catch.</summary>
    void PointBelowNextItem(SimulatedChild child)
    {
        var next = Items.Where(IsCatchable).MinBy(item => item.Node.Position2D.Y);
        if (next) child.Hold(play.World.Viewport.WorldToScreen(new(next.Node.Position2D.X, ChestY, 0)));

        bool IsCatchable(pxelFallingItem item)
        {
            var distanceInReactionTime = item.pxelFallSpeed * child.Reaction;
            return item.Node.Position2D.Y - distanceInReactionTime > ChestY;
        }
    }
}
