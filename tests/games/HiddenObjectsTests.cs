using SkiaSharp;
using Whale.PlacementPuzzles.HiddenObjects;

namespace Whale.Tests.Games;

public class HiddenObjectsTests
{
    readonly Play play = Play.Open(new HiddenObjectsScene());

    internal GameTrial GameTrial => new(play.Tap("简单"), child => child.Tap(Wanted), () => int.TryParse(play.Get<Screens>().totalScore.Text, out var score) ? score : 0) { IsOver = () => !Game.IsPlaying };

    HOGGameController Game => play.Get<HOGGameController>();
    List<HOGHiddenObject> Things => play.World.FindAll<HOGHiddenObject>();
    HOGHiddenObject? Wanted => !Game.isSearching ? null : Things.Find(hidden => hidden.isHidden && !hidden.isClicked);
    string Asked => play.Texts.First(text => text.StartsWith("找出"));

    [Fact]
    public void A_child_finds_the_objects_of_each_round_while_the_heap_gets_denser()
    {
        play.Tap("困难").Wait(1);
        var child = new SimulatedChild(play);
        var count = 0;
        for (var round = 1; round <= 14; round++)
        {
            Assert.True(Things.Count > count || round > 11);
            count = Things.Count;
            Assert.InRange(count, 100, 700);
            var wanted = Things.FindAll(hidden => hidden.isHidden);
            Assert.InRange(wanted.Count, 1, 3);
            Assert.Equal(wanted.Count, Things.Count(hidden => hidden.Node.Name == wanted[0].Node.Name));
            Assert.Equal(wanted.Count > 1 ? $"找出 {wanted.Count} 个 {wanted[0].Node.Name}" : $"找出 {wanted[0].Node.Name}", Asked);
            Assert.InRange(child.Play(30, () => child.Tap(Wanted), until: () => !Wanted), 0.5f, 12);
            play.Wait(5);
        }
    }

    /// <summary>At least half of each object is clearly lighter or darker than the background.</summary>
    [Fact]
    public void Each_object_stands_out_from_the_background()
    {
        var ground = Light(HiddenObjectsScene.Ground);
        foreach (var kind in ObjectKind.All)
        {
            using var picture = SKBitmap.Decode(kind.Art.ToPng(64));
            var lights = picture.Pixels.Where(pixel => pixel.Alpha > 200).Select(pixel => Light(new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f)));
            var contrasts = lights.Select(light => (MathF.Max(light, ground) + 0.05f) / (MathF.Min(light, ground) + 0.05f)).Order().ToList();
            Assert.True(contrasts[contrasts.Count / 2] > 3, $"The contrast of {kind.Name} with the background is only {contrasts[contrasts.Count / 2]}.");
        }

        static float Light(Color color) => MathF.Pow(color.R, 2.2f) * 0.2126f + MathF.Pow(color.G, 2.2f) * 0.7152f + MathF.Pow(color.B, 2.2f) * 0.0722f;
    }

    [Fact]
    public void A_double_tap_on_a_found_object_costs_no_time()
    {
        play.Tap("简单").Wait(1);
        play.Until(() => Things.Count(hidden => hidden.isHidden) != 1, () => play.Tap(Wanted!).Wait(5));
        var (position, clock) = (play.World.Pointer.ScreenPositionOf(Wanted!.Node), play.Get<Screens>().clock);
        var left = clock.SecondsLeft;
        play.Tap(position).Tap(position);
        Assert.Equal(left, clock.SecondsLeft, 0.2f);
    }

    [Fact]
    public void An_object_can_be_found_while_another_finger_is_down()
    {
        play.Tap("简单").Wait(1);
        var wanted = Wanted!;
        play.Touch(1, new Vector2(1200, 5)).Touch(2, wanted).Lift(2);
        Assert.True(wanted.isClicked);
    }

    [Fact]
    public void A_pause_stops_the_clock()
    {
        play.Tap("简单").Wait(3).Tap(Key.Escape).Wait(60).Tap("继续").Wait(1);
        Assert.Contains("26", play.Texts);
        play.Tap(Key.Escape).Wait(1).Tap("换一个").Wait(1);
        Assert.Empty(Things);
    }

    [Fact]
    public void Wrong_taps_cost_time_and_the_last_page_shows_the_score()
    {
        play.Tap("看图找").Wait(1);
        new SimulatedChild(play).Play(60, () => play.Tap(new Vector2(1200, 30)).Wait(0.2f), until: () => !Game.isSearching);
        Assert.InRange(play.World.Time.Now, 3, 20);
        play.Tap(Things.Find(hidden => hidden.isHidden)!).Wait(2.5f);
        Assert.Contains("0", play.Texts);
        play.Tap("再玩一次").Wait(1);
        play.Until(() => !Wanted, () => play.Tap(Wanted!));
        play.Wait(1);
        Assert.Contains("+2900", play.Texts);
        Assert.Contains("29 +5", play.Texts);
        play.Tap(Key.Escape).Wait(8).Tap("继续").Wait(4); // A pause before the next round costs no time.
        Assert.NotNull(Wanted);
        play.Tap(Key.Escape).Tap("换一个").Wait(1);
        Assert.Empty(Things);
        Assert.Contains("简单", play.Texts);
    }
}
