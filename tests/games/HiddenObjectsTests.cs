using Whale.PlacementPuzzles.HiddenObjects;

namespace Whale.Tests.Games;

public class HiddenObjectsTests
{
    readonly Play play = Play.Open(new HiddenObjectsScene());

    List<HOGHiddenObject> Things => play.World.FindAll<HOGHiddenObject>();
    HOGHiddenObject? Wanted => play.The<HOGGameController>().isPaused ? null : Things.Find(thing => thing.isHidden && !thing.isClicked);
    string Asked => play.Texts.First(text => text.StartsWith("找出"));

    [Fact]
    public void A_child_finds_round_after_round_while_the_heap_gets_denser()
    {
        play.Tap("困难").Wait(1);
        var child = new Beginner(play);
        var count = 0;
        for (var round = 1; round <= 14; round++)
        {
            Assert.True(Things.Count > count || round > 11);
            count = Things.Count;
            Assert.InRange(count, 150, 900);
            var wanted = Things.FindAll(thing => thing.isHidden);
            Assert.InRange(wanted.Count, 1, 3);
            Assert.Equal(wanted.Count, Things.Count(thing => thing.Node.Name == wanted[0].Node.Name));
            Assert.Equal(wanted.Count > 1 ? $"找出 {wanted.Count} 个 {wanted[0].Node.Name}" : $"找出 {wanted[0].Node.Name}", Asked);
            Assert.InRange(child.Play(30, () => child.Tap(Wanted), until: () => !Wanted), 0.5f, 12);
            play.Wait(5);
        }
    }

    [Fact]
    public void A_break_holds_the_time()
    {
        play.Tap("简单").Wait(3).Tap(Key.Escape).Wait(60).Tap("继续").Wait(1);
        Assert.Contains("26", play.Texts);
        play.Tap(Key.Escape).Wait(1).Tap("换一个").Wait(1);
        Assert.Empty(Things);
    }

    [Fact]
    public void Wrong_taps_cost_time_and_the_end_shows_the_score_and_leads_to_another_game()
    {
        play.Tap("看图找").Wait(1);
        new Beginner(play).Play(60, () => play.Tap(new Vector2(1200, 30)).Wait(0.2f), until: () => play.The<HOGGameController>().isPaused);
        Assert.InRange(play.World.Time.Now, 3, 20);
        play.Tap(Things.Find(thing => thing.isHidden)!).Wait(2.5f);
        Assert.Contains("0", play.Texts);
        play.Tap("再玩一次").Wait(1);
        while (Wanted) play.Tap(Wanted!);
        play.Wait(1);
        Assert.Contains("+2900", play.Texts);
        play.Tap(Key.Escape).Wait(8);
        Assert.Empty(Things);
        Assert.Contains("简单", play.Texts);
    }
}
