using Whale.App;

namespace Whale.Tests.Games;

/// <summary>Tests the page that each scene shows when it opens.</summary>
public class FirstPageTests
{
    const int TenMinutes = 600;

    /// <summary>Updates per second while the page is only waiting. A low rate makes the test fast.</summary>
    const int WaitingUpdateRate = 10;

    public static TheoryData<string> Names => [.. Scenes.All.Select(scene => scene.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void No_picture_has_drifted_out_of_the_first_page_after_ten_minutes(string name)
    {
        var entry = Scenes.All.First(scene => scene.Name == name);
        var play = Play.Open(entry.Create());
        var pictures = play.World.FindAll<Picture>().FindAll(IsInWindow);

        play.UpdateRate = WaitingUpdateRate;
        play.Wait(TenMinutes);

        // A picture that the page has hidden or removed, as in a demo, is no longer running.
        var shownPictures = pictures.FindAll(picture => picture.IsRunning);
        var driftedPictures = shownPictures.FindAll(picture => !IsInWindow(picture));
        Assert.Empty(driftedPictures.Select(picture => $"{picture.Node}"));
    }

    static bool IsInWindow(Picture picture)
    {
        var window = Rect.Around(default, picture.World.WindowSize);
        return VisibleArea.OnCanvas(picture.Node).Overlaps(window);
    }
}
