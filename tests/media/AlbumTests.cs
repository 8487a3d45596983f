using Whale.Media.ColouringBook;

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

    void SwipeToTheLeft()
    {
        const int step = 20;
        var start = Screen.Size / 2;
        play.Down(start);
        for (var distance = 0; distance <= 800; distance += step) play.MoveTo(start - new Vector2(distance, 0));
        play.Up().Wait(1);
    }
}
