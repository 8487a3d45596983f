using Whale.Dichoptic.CrowdedFruit;

namespace Whale.Tests.Games;

public class CrowdedFruitTests
{
    readonly Play play = Play.Open(new CrowdedFruitScene()).Tap("简单").Wait(0.5f);

    List<yjzsgFruit> Crate => play.World.FindAll<yjzsgFruit>();

    /// <summary>The fruits in the crate that look like the sample picture. The child has to find them.</summary>
    List<yjzsgFruit> Wanted => [.. Crate.Where(fruit => fruit.Node.Get<Picture>()!.Art == play.Get<yjzsgGameManager>().targetFruitImage!.Art)];

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), child => child.TapNext(Wanted), () => play.Get<yjzsgGameManager>().Level);

    [Fact]
    public void Each_level_has_more_fruit_to_find_among_more_kinds()
    {
        play.Tap("开始");
        foreach (var (level, targets, kinds) in new[] { (1, 5, 4), (2, 7, 4), (3, 9, 6), (4, 11, 6), (5, 13, 8), (6, 15, 8), (7, 15, 8) })
        {
            play.Wait(1);
            Assert.Contains($"第 {level} 关", play.Texts);
            Assert.Equal((200, targets, kinds), (Crate.Count, Wanted.Count, Crate.Select(fruit => fruit.fruitType).Distinct().Count()));
            for (var left = targets; left > 0; left--)
            {
                Assert.Contains($"剩余: {left}", play.Texts);
                play.Tap(Wanted[0]);
            }
            play.Wait(1.2f).Tap("下一关");
        }
    }

    [Fact]
    public void A_level_can_be_repeated_when_its_time_is_up()
    {
        play.Tap("开始").Wait(1);
        play.Until(() => Wanted.Count == 0, () => play.Tap(Wanted[0]));
        play.Wait(1.2f).Tap("下一关").Wait(149);
        var clock = play.Get<RoundTimer>().Node.Get<Label>()!;
        Assert.Equal(("00:30", Theme.White), (clock.Text, clock.Tint));
        play.Tap(Crate.Except(Wanted).First()).Wait(1.5f);
        Assert.Equal(("00:29", Theme.Red), (clock.Text, clock.Tint));
        Assert.Contains("剩余: 7", play.Texts);
        Assert.Equal(200, Crate.Count);
        play.Wait(30);
        Assert.Equal("00:00", clock.Text);
        play.Wait(2).Tap("再试一次").Wait(1);
        Assert.Contains("第 2 关", play.Texts);
        Assert.Equal(7, Wanted.Count);
    }
}
