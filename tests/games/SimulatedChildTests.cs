using Whale.Dichoptic.CrowdedFruit;
using Whale.Kit.Showcase;

namespace Whale.Tests.Games;

public class SimulatedChildTests
{
    /// <summary>The countdown at the start of a round takes 3 s.</summary>
    const float CountdownSeconds = 3.2f;

    [Fact]
    public void A_child_searches_much_faster_than_blind_taps()
    {
        var lookingSeconds = Search((child, wantedFruit) => child.Tap(wantedFruit));
        var blindSeconds = Search((child, _) => child.TapBlindly());
        Assert.InRange(lookingSeconds, 4, 12);
        Assert.InRange(blindSeconds, 60, 180);
    }

    /// <summary>Returns how many seconds a simulated child needs for the first level.</summary>
    static float Search(Action<SimulatedChild, yjzsgFruit?> act)
    {
        var play = Play.Open(new CrowdedFruitScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(1);
        var child = new SimulatedChild(play);
        var wantedPicture = play.Get<yjzsgGameManager>().targetFruitImage!;
        return child.Play(180, () => act(child, FindWantedFruit()), until: () => play.Texts.Contains("下一关"));

        yjzsgFruit? FindWantedFruit() =>
            play.World.FindAll<yjzsgFruit>().Find(fruit => fruit.Node.Get<Picture>()!.Art == wantedPicture.Art);
    }

    [Fact]
    public void Planned_movements_catch_more_apples_than_late_corrections()
    {
        var plannedCatches = AverageCatches(MoveByDistance);
        var lateCatches = AverageCatches(HoldTowardsApple);
        Assert.InRange(plannedCatches, 10, 30);
        Assert.InRange(lateCatches, 0, 5);

        // The child knows how long the basket needs to the apple, and holds the button for this time.
        static void MoveByDistance(SimulatedChild child, Button button, float distance) =>
            child.Tap(button, seconds: distance / Basket.Speed);

        // The child releases the button when the apple is no longer on this side. Because of the reaction time, that is too late.
        static void HoldTowardsApple(SimulatedChild child, Button button, float distance) => child.Hold(button);
    }

    /// <summary>Returns the average of many rounds, because some apples fall too far away to be caught.</summary>
    static double AverageCatches(Action<SimulatedChild, Button, float> move) =>
        Enumerable.Range(0, 20).Average(seed => CatchApples(seed, move));

    /// <summary>Plays a round and returns the number of caught apples.</summary>
    /// <param name="move">Takes the child, the button that moves the basket towards the apple, and the distance to the apple.</param>
    static int CatchApples(int seed, Action<SimulatedChild, Button, float> move)
    {
        var play = Play.WithSeed(seed, () => Play.Open(new CatchScene())).Tap("开始").Wait(CountdownSeconds);
        var child = new SimulatedChild(play);
        var basket = play.Get<Basket>();
        child.Play(60, MoveToApple, until: () => play.Texts.Contains("游戏结束"));
        return int.Parse(play.Get<CatchGame>().scoreText!.Text);

        void MoveToApple()
        {
            var apple = play.World.FindNode("Apple");
            if (!apple) return;
            var offset = apple.Position2D.X - basket.Node.Position2D.X;
            var button = offset < 0 ? basket.leftButton! : basket.rightButton!;
            move(child, button, MathF.Abs(offset));
        }
    }
}
