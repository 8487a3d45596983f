using Whale.PlacementPuzzles.FindPictures;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FindPicturesTests
{
    readonly Play play = Play.Open(new FindPicturesScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(2.5f);

    internal GameTrial GameTrial => new(play, child => child.TapNext(Wanted), () => play.Get<FiGameManager>().currentLevel);

    List<FiPicture> Pictures => play.World.FindAll<FiPicture>();
    List<FiPicture> Wanted => Pictures.FindAll(picture => picture.isTarget && !picture.isFound);

    [Fact]
    public void A_child_finds_all_pictures_in_each_level_and_blind_taps_find_fewer()
    {
        var child = new SimulatedChild(play);
        foreach (var (level, pictures, targets, size) in new[]
            { (1, 12, 3, 168), (2, 14, 4, 157), (3, 16, 5, 146), (4, 18, 6, 135), (5, 20, 6, 124), (6, 20, 6, 113), (7, 20, 6, 112), (8, 20, 6, 112) })
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            Assert.Equal((pictures, targets), (Pictures.Count, Wanted.Count));
            Assert.All(Pictures, picture => Assert.Equal(size, picture.Node.Get<Box>()!.Size.X));
            var positions = Pictures.Select(picture => picture.Node.LocalPosition2D).ToList();
            Assert.All(positions, position => Assert.All(positions, other => Assert.True(position == other || Vector2.Distance(position, other) > size)));
            Assert.InRange(child.Play(60, () => child.Tap(Wanted.FirstOrDefault()), until: () => Wanted.Count == 0), 1.5f, 20);
            play.Wait(3.6f);
        }
        child.Play(20, child.TapBlindly);
        Assert.Contains("第 9 关", play.Texts);
    }

    [Fact]
    public void Only_a_wanted_picture_counts_and_only_once()
    {
        var other = Pictures.Find(picture => !picture.isTarget)!;
        play.Tap(other).Tap(Wanted[0]);
        Assert.Contains("还剩余3个", play.Texts);
        play.Wait(2.1f).Tap(Wanted[0]);
        Assert.Contains("还剩余2个", play.Texts);
        play.Tap(Pictures.Find(picture => picture.isFound)!).Wait(0.5f);
        Assert.Contains("还剩余2个", play.Texts);
        Assert.Equal(11, Pictures.Count);
    }

    [Fact]
    public void Tapping_all_pictures_finds_few() => Assert.True(BlindPlayerList.IsBeaten("all objects in turn", "FindPictures"));

    [Fact]
    public void A_lost_level_can_be_repeated()
    {
        play.Until(() => Wanted.Count == 0, () => play.Tap(Wanted[0]));
        play.Wait(3.6f);
        Assert.Contains("1:59", play.Texts);
        play.Wait(121).Tap("再试一次").Wait(2.2f);
        Assert.Contains("第 2 关", play.Texts);
        play.Tap(Key.Escape).Wait(1.5f);
        Assert.Contains("再试一次", play.Texts);
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Pictures);
    }
}
