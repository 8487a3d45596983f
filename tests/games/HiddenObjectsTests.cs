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

    [Fact]
    public void A_child_finds_the_objects_of_each_round_while_the_pile_gets_denser()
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
            play.Wait(5); // until the next round
        }
    }

    /// <summary>The task names the kind and the number of the wanted objects, and the pile has no others of this kind.</summary>
    void AssertTaskIsRight()
    {
        var wantedObjects = Objects.FindAll(IsWanted);
        Assert.InRange(wantedObjects.Count, 1, 3);
        var kind = wantedObjects[0].Node.Name;
        var objectsOfKind = Objects.FindAll(item => item.Node.Name == kind);
        Assert.Equal(wantedObjects, objectsOfKind);

        var task = play.Texts.First(text => text.StartsWith("找出"));
        var expectedTask = wantedObjects.Count > 1 ? $"找出 {wantedObjects.Count} 个 {kind}" : $"找出 {kind}";
        Assert.Equal(expectedTask, task);
    }

    /// <summary>At least half of each object is clearly lighter or darker than the background, whichever colour this has.</summary>
    [Fact]
    public void Each_object_stands_out_from_the_background()
    {
        foreach (var kind in ObjectKind.All)
        {
            using var picture = SKBitmap.Decode(kind.Art.ToPng(64));
            var opaquePixels = picture.Pixels.Where(pixel => pixel.Alpha > 200);
            var contrasts = opaquePixels.Select(ContrastWithBackground).Order().ToList();
            var median = contrasts[contrasts.Count / 2];
            Assert.True(median > 3, $"The contrast of {kind.Name} with the background is only {median}.");
        }

        static float ContrastWithBackground(SKColor pixel)
        {
            var color = new Color(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f);
            return HiddenObjectsScene.GroundColors.Min(ground => Contrast.Between(color, ground));
        }
    }

    [Fact]
    public void Without_a_loop_the_background_keeps_its_last_colour()
    {
        var animation = play.Get<HOGAnimateColors>();
        animation.isLooping = false;
        var secondsUntilLoopWouldBegin = animation.changeTime * animation.colorList.Length;
        play.Wait(secondsUntilLoopWouldBegin + 5);
        var lastColor = animation.colorList[^1];
        Assert.Equal(lastColor.R, play.Get<Backdrop>().Scenery.TopColor.R, tolerance: 0.01f);
    }

    /// <summary>At this difficulty, other objects lie under the found one.</summary>
    [Fact]
    public void Tapping_a_found_object_until_it_has_disappeared_costs_no_time()
    {
        play.Tap(HardDifficulty).Wait(1);
        // The first tap must not end the round, so the child plays until a round has several wanted objects.
        play.Until(() => Objects.Count(IsWanted) > 1, act: () => play.Tap(WantedObject!).Wait(5));

        var position = play.World.Viewport.ScreenPositionOf(WantedObject!.Node);
        var secondsLeft = Clock.SecondsLeft;
        const int taps = 4;
        const float secondsBetweenTaps = 0.3f;
        for (var tap = 0; tap < taps; tap++) play.Tap(position).Wait(secondsBetweenTaps);
        Assert.Equal(secondsLeft - taps * secondsBetweenTaps, Clock.SecondsLeft, tolerance: 0.2f);
    }

    [Fact]
    public void A_double_tap_on_a_wrong_object_costs_only_one_second()
    {
        play.Tap(PictureDifficulty).Wait(2);
        var wrongObject = Objects.MaxBy(DistanceToWantedObject)!;
        var secondsLeft = Clock.SecondsLeft;
        play.Tap(wrongObject).Tap(wrongObject);
        Assert.Equal(secondsLeft - 1, Clock.SecondsLeft, tolerance: 0.2f);
    }

    [Fact]
    public void An_object_can_be_found_while_another_finger_is_down()
    {
        play.Tap(EasyDifficulty).Wait(1);
        var wantedObject = WantedObject!;
        var edgeOfScreen = new Vector2(1200, 5);
        play.Touch(1, edgeOfScreen);
        play.Touch(2, wantedObject).Lift(2);
        Assert.True(IsFound(wantedObject));
    }

    [Fact]
    public void A_pause_stops_the_clock_and_a_confirmed_restart_resets_it()
    {
        play.Tap(EasyDifficulty).Wait(3);
        play.Tap(Key.Escape).Wait(60);
        play.Tap("继续").Wait(1);
        Assert.Contains("26", play.Texts); // 30 seconds minus 3 before the pause and 1 after it

        play.Tap(Key.Escape).Wait(1);
        play.Tap("重新开始").Wait(1); // only asks for the confirmation
        Assert.Contains("26", play.Texts);
        play.Tap("重新开始").Wait(1);
        Assert.Contains("29", play.Texts);
    }

    [Fact]
    public void Wrong_taps_cost_time_and_a_find_after_the_end_doesnt_count()
    {
        play.Tap(PictureDifficulty).Wait(1);
        var wrongObject = Objects.MaxBy(DistanceToWantedObject)!;
        play.Until(() => !Game.isSearching, act: () => play.Tap(wrongObject).Wait(0.2f));
        Assert.InRange(play.World.Time.Now, 3, 20); // Without wrong taps, the round would last 30 s.

        var missedObject = Objects.Find(IsWanted)!;
        play.Tap(missedObject);
        Assert.False(IsFound(missedObject));
        play.Wait(2.5f); // until the result page has opened
        const string score = "0";
        Assert.Contains(score, play.Texts);

        play.Tap("再玩一次").Wait(1);
        Assert.NotNull(WantedObject);
    }

    float DistanceToWantedObject(HOGHiddenObject item)
    {
        var wantedObjects = Objects.FindAll(IsWanted);
        return wantedObjects.Min(wanted => Vector2.Distance(wanted.Node.Position2D, item.Node.Position2D));
    }

    [Fact]
    public void A_tap_beside_all_objects_costs_no_time()
    {
        play.Tap(EasyDifficulty).Wait(1);
        var secondsLeft = Clock.SecondsLeft;
        var gapBelowTask = new Vector2(960, 890);
        play.Tap(play.Get<Screens>().topBar).Tap(gapBelowTask);
        Assert.Equal(secondsLeft, Clock.SecondsLeft, tolerance: 0.2f);
    }

    [Fact]
    public void Seconds_that_are_left_bring_points_and_the_next_round_lasts_longer()
    {
        play.Tap(PictureDifficulty).Wait(1);
        FindAllWantedObjects();
        Assert.Contains("+2900", play.Texts); // 100 points for each of the 29 seconds that are left
        Assert.Contains("29 +5", play.Texts); // The child gains 5 seconds for the next round.
    }

    [Fact]
    public void A_child_can_pause_between_two_rounds()
    {
        play.Tap(PictureDifficulty).Wait(1);
        FindAllWantedObjects();
        play.Tap(Key.Escape).Wait(8);
        play.Tap("继续").Wait(4);
        Assert.NotNull(WantedObject);
    }

    void FindAllWantedObjects()
    {
        play.Until(() => !WantedObject, act: () => play.Tap(WantedObject!));
        play.Wait(1);
    }

    [Fact]
    public void A_paused_round_can_be_left_to_choose_another_difficulty()
    {
        play.Tap(PictureDifficulty).Wait(1);
        play.Tap(Key.Escape).Wait(1);
        play.Tap("换一个").Wait(1); // only asks for the confirmation
        Assert.NotEmpty(Objects);
        play.Tap("换一个").Wait(1);
        Assert.Empty(Objects);
        Assert.Contains(EasyDifficulty, play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap(EasyDifficulty);
        return new(play, Act: child => child.Tap(WantedObject), Score: ReadScore) { IsOver = () => !Game.IsPlaying };
    }

    /// <summary>Returns the total score, or 0 before the end of the first round.</summary>
    float ReadScore() => int.TryParse(play.Get<Screens>().totalScore.Text, out var score) ? score : 0;
}
