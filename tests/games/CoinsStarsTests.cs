using Whale.TapGames.CoinsStars;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CoinsStarsTests
{
    Play play = Play.Open(new CoinsStarsScene()).Tap("开始");

    pxelGameManager Game => play.Get<pxelGameManager>();
    Node Chest => Game.catcher.Node;
    List<pxelFallingItem> Items => play.World.FindAll<pxelFallingItem>();

    internal GameTrial GameTrial => new(play, PointBelowNext, () => Game.score) { IsChase = true };

    [Fact]
    public void A_child_who_looks_catches_several_times_as_much_as_blind_taps()
    {
        var looking = Catch(PointBelowNext);
        var blind = Catch(child => child.TapBlindly());
        Assert.InRange(looking, 250, 1200);
        Assert.InRange(blind, 0, looking / 2);
        Assert.True(BlindPlayerList.IsBeaten("a finger in circles in 1 s", "CoinsStars"));
    }

    [Fact]
    public void The_number_of_falling_items_grows_every_eight_seconds_up_to_five()
    {
        play.Wait(0.1f);
        Chest.Hide();
        for (var allowed = 1; allowed <= 6; allowed++)
        {
            var most = 0;
            for (var i = 0; i < 78; i++)
            {
                play.Wait(0.1f);
                most = Math.Max(most, Items.Count);
            }
            Assert.InRange(most, Math.Min(allowed, 4), Math.Min(allowed, 5));
            play.Wait(0.2f);
        }
    }

    void PointBelowNext(SimulatedChild child)
    {
        var next = Items.Where(item => item.Node.Position2D.Y - pxelFallingItem.pxelFallSpeed * child.Reaction > -3).MinBy(item => item.Node.Position2D.Y);
        if (next) child.Hold(play.World.Pointer.WorldToScreen(new(next.Node.Position2D.X, -3, 0)));
    }

    int Catch(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => want(child));
        var score = Game.score;
        play = Play.Open(new CoinsStarsScene()).Tap("开始");
        return score;
    }
}
