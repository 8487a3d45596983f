using Whale.Dichoptic.Wolves;

namespace Whale.Tests.Games;

public class WolvesTests
{
    readonly Play play = Play.Open(new WolvesScene()).Tap("开始").Wait(0.5f);

    List<yqzdlSheep> Flock => play.World.FindAll<yqzdlSheep>();

    /// <summary>The sheep that are wolves in disguise, except those that the child has already found.</summary>
    List<yqzdlSheep> Wolves => Flock.FindAll(sheep => sheep.pattern == play.Get<yqzdlGameManager>().hintPatternImage.Art && !sheep.showsFace);

    int Stars => play.Get<Stars>().Count;

    internal GameTrial GameTrial => new(play.Tap("简单").Wait(1.2f), child => child.Tap(Wolves.FirstOrDefault()), () => play.Texts.Contains("狼都找到了！") ? Stars : 0);

    [Theory]
    [InlineData("简单", 15, 2, 3)]
    [InlineData("中等", 24, 3, 4)]
    [InlineData("困难", 40, 4, 6)]
    public void A_child_who_looks_at_the_sign_finds_the_wolves_and_blind_taps_dont(string flock, int animals, int fewest, int most)
    {
        play.Tap(flock).Wait(1.2f);
        for (var round = 0; round < 3; round++)
        {
            Assert.Equal(animals, Flock.Count);
            Assert.InRange(Wolves.Count, fewest, most);
            Assert.Contains($"剩余狼：{Wolves.Count} 只", play.Texts);
            var child = new SimulatedChild(play);
            Assert.InRange(child.Play(60, () => child.Tap(Wolves.FirstOrDefault()), until: () => Wolves.Count == 0), 1, 10);
            play.Wait(1.5f);
            Assert.Equal(3, Stars);
            play.Tap("再玩一次").Wait(1.2f);
        }
        var blind = new SimulatedChild(play);
        blind.Play(70, blind.TapBlindly, until: () => play.Texts.Contains("换一群"));
        Assert.True(Stars == 1 || play.Texts.Contains("时间到了"));
    }

    [Fact]
    public void A_tapped_sheep_stays_and_a_lost_flock_can_be_exchanged()
    {
        play.Tap("简单").Wait(1.2f);
        play.Tap(Flock.Except(Wolves).First()).Wait(56);
        Assert.Equal(15, Flock.Count);
        play.Wait(5);
        Assert.Contains("时间到了", play.Texts);
        play.Tap("换一群").Wait(70);
        Assert.Empty(Flock);
        play.Tap("困难").Wait(1.2f);
        Assert.Equal(40, Flock.Count);
        Assert.Contains("59s", play.Texts);
    }
}
