using SkiaSharp;
using Whale.Media.Web;

namespace Whale.Tests.Media;

/// <summary>Tests how the app receives the pictures of a web page. It has to acknowledge each one, so that the browser sends others.</summary>
public class ScreencastTests
{
    [Fact]
    public async Task A_picture_is_decoded_before_it_is_acknowledged()
    {
        using var picture = new SKBitmap(Screencast.Width, Screencast.Height);
        var file = picture.Encode(SKEncodedImageFormat.Jpeg, 85).ToArray();
        var screencast = new Screencast();
        uint[]? pixelsAtAcknowledgement = null;
        await screencast.Receive(file, Acknowledge, restart: () => Task.CompletedTask);
        Assert.NotNull(pixelsAtAcknowledgement);

        Task Acknowledge()
        {
            pixelsAtAcknowledgement = screencast.Take();
            return Task.CompletedTask;
        }
    }

    /// <summary>
    /// While three pictures aren't acknowledged, the browser skips all others, and with them perhaps the page's last change. A restart
    /// makes it send the current picture.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    public async Task The_browser_sends_the_picture_again_if_it_may_have_skipped_the_last_change(int waitingPictures, int expectedRestarts)
    {
        byte[] damagedPicture = [0]; // The contents don't matter, because damaged pictures are acknowledged, too.
        var screencast = new Screencast();
        var acknowledgement = new TaskCompletionSource();
        var restarts = 0;
        var receiving = new List<Task>();
        for (var i = 0; i < waitingPictures; i++)
        {
            receiving.Add(screencast.Receive(damagedPicture, acknowledge: () => acknowledgement.Task, Restart));
        }

        acknowledgement.SetResult();
        await Task.WhenAll(receiving);
        Assert.Equal(expectedRestarts, restarts);

        Task Restart()
        {
            restarts++;
            return Task.CompletedTask;
        }
    }
}
