using Whale.Dichoptic.CrowdedFruit;
using Whale.Kit.Showcase;

namespace Whale.Tests.Games;

public class SimulatedChildTests
{
    [Fact]
    public void A_child_searches_much_faster_than_blind_taps()
    {
        Assert.InRange(Search((child, wanted) => child.Tap(wanted)), 4, 12);
        Assert.InRange(Search((child, _) => child.TapBlindly()), 60, 180);

        static float Search(Action<SimulatedChild, yjzsgFruit?> want)
        {
            var play = Play.Open(new CrowdedFruitScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(1);
            var child = new SimulatedChild(play);
            var sought = play.Get<yjzsgGameManager>().targetFruitImage!;
            return child.Play(180,
                () => want(child, play.World.FindAll<yjzsgFruit>().Find(fruit => fruit.Node.Get<Picture>()!.Art == sought.Art)),
                until: () => play.Texts.Contains("下一关"));
        }
    }

    [Fact]
    public void Planned_movements_catch_more_apples_than_late_corrections()
    {
        Assert.InRange(Catch((child, distance, button) => child.Tap(button, distance / Basket.Speed)), 10, 30);
        Assert.InRange(Catch((child, _, button) => child.Hold(button)), 0, 5);

        // Some apples fall too far away to be caught, so this returns the average of many rounds.
        static double Catch(Action<SimulatedChild, float, Button> want) => Enumerable.Range(0, 20).Average(seed => CatchInRound(seed, want));

        static int CatchInRound(int seed, Action<SimulatedChild, float, Button> want)
        {
            var play = Play.WithSeed(seed, () => Play.Open(new CatchScene())).Tap("开始").Wait(3.2f);
            var (child, basket) = (new SimulatedChild(play), play.Get<Basket>());
            child.Play(60, () =>
            {
                if (play.World.FindNode("Apple") is not { } apple) return;
                var offset = apple.Position2D.X - basket.Node.Position2D.X;
                want(child, MathF.Abs(offset), offset < 0 ? basket.leftButton! : basket.rightButton!);
            }, until: () => play.Texts.Contains("游戏结束"));
            return int.Parse(play.Get<CatchGame>().scoreText!.Text);
        }
    }
}
