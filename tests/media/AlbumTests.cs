using Whale.Media.ColouringBook;
using Whale.Tests.Flashes;

namespace Whale.Tests.Media;

/// <summary>Tests the album of the colouring book, from which the child chooses a page to colour.</summary>
public class AlbumTests
{
    const string LastPage = "4/4";

    readonly Play play = Play.Open(new AlbumScene());

    [Fact]
    public void An_album_can_end_at_its_last_page()
    {
        var album = play.World.Find<ScrollSlider>(includeHidden: true)!;
        album.loop = false;
        play.Tap("开始").Wait(1);
        for (var page = 1; page <= 5; page++) play.Tap(Key.Right).Wait(1);
        Assert.Contains(LastPage, play.Texts);
        Assert.False(album.nextButton.IsInteractable);

        SwipeToTheLeft();
        Assert.Contains(LastPage, play.Texts);
        Assert.Equal(0, album.groups[^1].LocalPosition2D.X);
    }

    /// <summary>The window hides flashes by holding parts of the picture. In a calm swipe, the drawings would look torn.</summary>
    [Fact]
    public void A_calm_swipe_is_shown_exactly_as_it_was_drawn()
    {
        List<Screenshot> drawnFrames;
        List<Screenshot> shownFrames = [];
        lock (Display.WindowLock)
        {
            drawnFrames = RecordSwipes();
            Display.WithCrossfade(() => shownFrames = RecordSwipes());
        }
        var tornFrames = drawnFrames.Zip(shownFrames).Count(frame => !frame.First.Pixels.SequenceEqual(frame.Second.Pixels));
        Assert.Equal(0, tornFrames);
    }

    /// <summary>Swipes to the left three times, and returns a screenshot of each frame.</summary>
    static List<Screenshot> RecordSwipes()
    {
        const int swipeFrames = 40;
        const int framesBetweenSwipes = 50;
        const float distancePerFrame = 20; // 1200 points per second
        var play = Play.Open(new AlbumScene()).Tap("开始").Wait(1.5f);
        var frames = new List<Screenshot>();
        for (var swipe = 1; swipe <= 3; swipe++)
        {
            var finger = Screen.Size / 2 + new Vector2(400, 0);
            play.Down(finger);
            for (var frame = 0; frame < swipeFrames; frame++)
            {
                finger.X -= distancePerFrame;
                play.World.Input.MoveMouse(finger);
                frames.Add(play.Screenshot(FlashDetector.WindowSize));
            }
            play.World.Input.ReleaseMouse();
            for (var frame = 0; frame < framesBetweenSwipes; frame++) frames.Add(play.Screenshot(FlashDetector.WindowSize));
        }
        return frames;
    }

    void SwipeToTheLeft()
    {
        const int step = 20;
        var start = Screen.Size / 2;
        play.Down(start);
        for (var distance = 0; distance <= 800; distance += step) play.MoveTo(start - new Vector2(distance, 0));
        play.Up().Wait(1);
    }
}
