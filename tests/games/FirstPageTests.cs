namespace Whale.Tests.Games;

/// <summary>Tests the page that each scene shows when it opens.</summary>
public class FirstPageTests
{
    const int TenMinutes = 600;

    /// <summary>Updates per second while the page is only waiting. A low rate makes the test fast.</summary>
    const int WaitingUpdateRate = 10;

    public static TheoryData<string> Games => ScenesOfGames.Games;

    [Theory]
    [MemberData(nameof(Games))]
    public void No_picture_has_drifted_out_of_the_first_page_after_ten_minutes(string game)
    {
        foreach (var scene in ScenesOfGames.Of(game))
        {
            var play = Play.Open(scene.Create());
            var visiblePictures = play.World.FindAll<Picture>().FindAll(IsInWindow);

            play.UpdateRate = WaitingUpdateRate;
            play.Wait(TenMinutes);

            // A picture that the page has hidden or removed, as in a demo, is no longer running.
            var driftedPictures = visiblePictures.FindAll(picture => picture.IsRunning && !IsInWindow(picture));
            Assert.Empty(driftedPictures.Select(picture => $"{picture.Node} in {scene.Name}"));
        }
    }

    static bool IsInWindow(Picture picture)
    {
        var window = Rect.Around(default, picture.World.WindowSize);
        return VisibleArea.OnCanvas(picture.Node).Overlaps(window);
    }
}
