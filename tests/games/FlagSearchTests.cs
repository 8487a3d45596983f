using Whale.Dichoptic.FlagSearch;

namespace Whale.Tests.Games;

public class FlagSearchTests
{
    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new FlagSearchScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(1);

    FtfGameManager Game => play.Get<FtfGameManager>();
    List<FtfFlag> Flags => play.World.FindAll<FtfFlag>();

    /// <summary>The flags that the child still has to find.</summary>
    List<FtfFlag> WantedFlags => Flags.FindAll(flag => flag.isTargetFlag && !flag.hasBeenClicked);

    /// <summary>The number of wanted flags that the game shows, as in "剩余数量: 7".</summary>
    int RemainingCount => int.Parse(Game.remainingFlagsText.Text.Split(' ')[1]);

    [Fact]
    public void A_child_finds_the_eight_flags_of_each_round()
    {
        var child = new SimulatedChild(play);
        for (var round = 0; round < 10; round++)
        {
            Assert.Equal(50, Flags.Count);
            Assert.Equal(8, WantedFlags.Count);
            // All wanted flags are alike, and so are all others.
            var wantedArt = Assert.Single(ArtOf(Flags.Where(flag => flag.isTargetFlag)));
            var otherArt = Assert.Single(ArtOf(Flags.Where(flag => !flag.isTargetFlag)));
            Assert.NotSame(wantedArt, otherArt);
            Assert.Same(Game.targetFlagImage.Flag, wantedArt);

            var seconds = child.Play(90, () => child.Tap(WantedFlags.FirstOrDefault()), until: () => WantedFlags.Count == 0);
            Assert.InRange(seconds, 6, 20);
            play.Wait(2.6f); // until the next round has begun
        }

        // Returns each picture once.
        static IEnumerable<Art?> ArtOf(IEnumerable<FtfFlag> flags) => flags.Select(flag => flag.Node.Get<FlagPicture>()!.Flag).Distinct();
    }

    [Fact]
    public void Only_a_wanted_flag_counts()
    {
        var wrongFlag = Flags.Find(flag => !flag.isTargetFlag)!;
        play.Tap(wrongFlag);
        play.Tap(WantedFlags[0]); // The child needn't wait after a mistake.
        Assert.Equal(7, RemainingCount);
    }

    [Fact]
    public void Another_round_begins_when_the_time_is_up()
    {
        play.Tap(WantedFlags[0]);
        play.Wait(89.5f); // until the time limit of 90 s has passed
        Assert.Contains("0s", play.Texts);
        play.Tap(WantedFlags[0]); // comes too late to count
        Assert.Contains("剩余数量: 7", play.Texts);

        play.Wait(3);
        Assert.Contains("剩余数量: 8", play.Texts);
        Assert.Equal(8, WantedFlags.Count);
    }

    [Fact]
    public void The_back_key_ends_the_round_for_good()
    {
        // The child leaves after finding all flags, when the next round is already due.
        play.Until(() => WantedFlags.Count == 0, () => play.Tap(WantedFlags[0]));
        play.Tap(Key.Escape).Wait(100);
        Assert.Empty(Flags);
        Assert.Contains("开始", play.Texts);
    }

    /// <summary>The score is negative, so that it rises with each flag that the child finds.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: child => child.Tap(WantedFlags.FirstOrDefault()), Score: () => -RemainingCount);
}
