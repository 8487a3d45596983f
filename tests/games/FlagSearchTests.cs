using Whale.Dichoptic.FlagSearch;

namespace Whale.Tests.Games;

public class FlagSearchTests
{
    readonly Play play = Play.Open(new FlagSearchScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(1);

    List<FtfFlag> Flags => play.World.FindAll<FtfFlag>();
    List<FtfFlag> Wanted => Flags.FindAll(flag => flag.isTargetFlag && !flag.hasBeenClicked);

    internal GameTrial GameTrial => new(play, child => child.Tap(Wanted.FirstOrDefault()), () => -int.Parse(play.Get<FtfGameManager>().remainingFlagsText.Text.Split(' ')[1]));

    [Fact]
    public void A_child_finds_the_eight_flags_of_each_round()
    {
        var child = new SimulatedChild(play);
        for (var round = 0; round < 10; round++)
        {
            Assert.Equal((50, 8), (Flags.Count, Wanted.Count));
            var looks = Flags.Select(flag => (flag.isTargetFlag, flag.Node.Get<FlagPicture>()!.Flag)).Distinct().ToList();
            Assert.Equal(2, looks.Count);
            Assert.NotSame(looks[0].Flag, looks[1].Flag);
            Assert.Same(play.Get<FtfGameManager>().targetFlagImage.Flag, looks.Single(look => look.isTargetFlag).Flag);
            Assert.InRange(child.Play(90, () => child.Tap(Wanted.FirstOrDefault()), until: () => Wanted.Count == 0), 6, 20);
            play.Wait(2.6f);
        }
    }

    [Fact]
    public void Another_round_begins_when_the_time_is_up()
    {
        play.Tap(Wanted[0]).Tap(Flags.Find(flag => !flag.isTargetFlag)!);
        Assert.Contains("剩余数量: 7", play.Texts);
        play.Wait(89.5f);
        Assert.Contains("0s", play.Texts);
        play.Tap(Wanted[0]);
        Assert.Contains("剩余数量: 7", play.Texts);
        play.Wait(3);
        Assert.Contains("剩余数量: 8", play.Texts);
        Assert.Equal(8, Wanted.Count);
    }

    [Fact]
    public void The_back_key_ends_the_round_for_good()
    {
        play.Until(() => Wanted.Count == 0, () => play.Tap(Wanted[0]));
        play.Tap(Key.Escape).Wait(100);
        Assert.Empty(Flags);
        Assert.Contains("开始", play.Texts);
    }
}
