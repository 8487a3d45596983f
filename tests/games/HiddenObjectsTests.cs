using SkiaSharp;
using Whale.PlacementPuzzles.HiddenObjects;

namespace Whale.Tests.Games;

public class HiddenObjectsTests
{
    const string EasyDifficulty = "简单";
    const string HardDifficulty = "困难";

    /// <summary>Difficulty where the object to find is shown only as a picture.</summary>
    const string PictureDifficulty = "看图找";

    readonly Play play = Play.Open(new HiddenObjectsScene());

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap(EasyDifficulty);
        return new(play, Act: child => child.Tap(WantedObject), Score: ReadScore) { IsOver = () => !Game.IsPlaying };
    }

    HOGGameController Game => play.Get<HOGGameController>();
    RoundClock Clock => play.Get<Screens>().clock;
    List<HOGHiddenObject> Objects => play.World.FindAll<HOGHiddenObject>();

    /// <summary>An object that the child still has to find in this round, or null. Between two rounds it is null too.</summary>
    HOGHiddenObject? WantedObject
    {
        get
        {
            if (!Game.isSearching) return null;
            return Objects.Find(item => IsWanted(item) && !IsFound(item));
        }
    }

    static bool IsFound(HOGHiddenObject item) => item.isClicked;

    /// <summary>
    /// Returns whether an object is one of those that the child has to find in this round, even if it has been found already. All others in
    /// the pile only distract the child.
    /// </summary>
    static bool IsWanted(HOGHiddenObject item) => item.isHidden;

    /// <summary>Returns the total score, or 0 before the end of the first round.</summary>
    float ReadScore() => int.TryParse(play.Get<Screens>().totalScore.Text, out var score) ? score : 0;

    [Fact]
    public void A_child_finds_the_objects_of_each_round_while_the_heap_gets_denser()
    {
        // The distance between the objects falls from 1 in the first round to 0.45, in 11 steps of 0.05.
        const int lastDenserRound = 12;

        play.Tap(HardDifficulty).Wait(1);
        var child = new SimulatedChild(play);
        var previousCount = 0;
        for (var round = 1; round <= 14; round++)
        {
            if (round <= lastDenserRound) Assert.True(Objects.Count > previousCount);
            Assert.InRange(Objects.Count, 100, 700);
            previousCount = Objects.Count;
            AssertTaskIsRight();

            var seconds = child.Play(30, () => child.Tap(WantedObject), until: () => !WantedObject);
            Assert.InRange(seconds, 0.5f, 12);
            play.Wait(5);
        }
    }

    /// <summary>The task names the kind and the number of the wanted objects, and the pile has no others of this kind.</summary>
    void AssertTaskIsRight()
    {
        var wantedObjects = Objects.FindAll(IsWanted);
        Assert.InRange(wantedObjects.Count, 1, 3);
        var kind = wantedObjects[0].Node.Name;
        Assert.Equal(wantedObjects.Count, Objects.Count(item => item.Node.Name == kind));

        var task = play.Texts.First(text => text.StartsWith("找出"));
        Assert.Equal(wantedObjects.Count > 1 ? $"找出 {wantedObjects.Count} 个 {kind}" : $"找出 {kind}", task);
    }

    /// <summary>At least half of each object is clearly lighter or darker than the background.</summary>
    [Fact]
    public void Each_object_stands_out_from_the_background()
    {
        var backgroundLuminance = LuminanceOf(HiddenObjectsScene.Ground);
        foreach (var kind in ObjectKind.All)
        {
            using var picture = SKBitmap.Decode(kind.Art.ToPng(64));
            var opaquePixels = picture.Pixels.Where(pixel => pixel.Alpha > 200);
            var contrasts = opaquePixels.Select(ContrastWithBackground).Order().ToList();
            var median = contrasts[contrasts.Count / 2];
            Assert.True(median > 3, $"The contrast of {kind.Name} with the background is only {median}.");
        }

        // The contrast ratio of the Web Content Accessibility Guidelines.
        float ContrastWithBackground(SKColor pixel)
        {
            var luminance = LuminanceOf(new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f));
            return (MathF.Max(luminance, backgroundLuminance) + 0.05f) / (MathF.Min(luminance, backgroundLuminance) + 0.05f);
        }

        static float LuminanceOf(Color color) =>
            MathF.Pow(color.R, 2.2f) * 0.2126f + MathF.Pow(color.G, 2.2f) * 0.7152f + MathF.Pow(color.B, 2.2f) * 0.0722f;
    }

    [Fact]
    public void A_double_tap_on_a_found_object_costs_no_time()
    {
        play.Tap(EasyDifficulty).Wait(1);
        // The first tap must not end the round, so the child plays until a round has several wanted objects.
        play.Until(condition: () => Objects.Count(IsWanted) > 1, act: () => play.Tap(WantedObject!).Wait(5));
        var position = play.World.Pointer.ScreenPositionOf(WantedObject!.Node);
        var secondsLeft = Clock.SecondsLeft;
        play.Tap(position).Tap(position);
        Assert.Equal(secondsLeft, Clock.SecondsLeft, 0.2f);
    }

    [Fact]
    public void An_object_can_be_found_while_another_finger_is_down()
    {
        play.Tap(EasyDifficulty).Wait(1);
        var wantedObject = WantedObject!;
        play.Touch(1, new Vector2(1200, 5)).Touch(2, wantedObject).Lift(2);
        Assert.True(IsFound(wantedObject));
    }

    [Fact]
    public void A_pause_stops_the_clock()
    {
        play.Tap(EasyDifficulty).Wait(3);
        play.Tap(Key.Escape).Wait(60);
        play.Tap("继续").Wait(1);
        Assert.Contains("26", play.Texts); // 30 seconds minus 3 before the pause and 1 after it

        play.Tap(Key.Escape).Wait(1).Tap("换一个").Wait(1);
        Assert.Empty(Objects);
    }

    [Fact]
    public void Wrong_taps_cost_time_and_the_last_page_shows_the_score()
    {
        // Without wrong taps, the time would be up after 30 seconds.
        play.Tap(PictureDifficulty).Wait(1);
        var child = new SimulatedChild(play);
        var wrongPosition = new Vector2(1200, 30);
        child.Play(60, () => play.Tap(wrongPosition).Wait(0.2f), until: () => !Game.isSearching);
        Assert.InRange(play.World.Time.Now, 3, 20);

        // A find after the end doesn't count.
        var missedObject = Objects.Find(IsWanted)!;
        play.Tap(missedObject).Wait(2.5f);
        Assert.Contains("0", play.Texts); // the score

        play.Tap("再玩一次").Wait(1);
        play.Until(condition: () => !WantedObject, act: () => play.Tap(WantedObject!));
        play.Wait(1);
        Assert.Contains("+2900", play.Texts); // 100 points for each of the 29 seconds that are left
        Assert.Contains("29 +5", play.Texts); // The child gains 5 seconds for the next round.

        // A pause before the next round costs no time.
        play.Tap(Key.Escape).Wait(8).Tap("继续").Wait(4);
        Assert.NotNull(WantedObject);
        play.Tap(Key.Escape).Tap("换一个").Wait(1);
        Assert.Empty(Objects);
        Assert.Contains(EasyDifficulty, play.Texts);
    }
}
