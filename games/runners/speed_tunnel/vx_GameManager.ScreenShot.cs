namespace Whale.Runners.SpeedTunnel;

/// <summary>A picture of the result, to be kept.</summary>
public sealed partial class vx_GameManager
{
    const float PhotoWidth = 320;

    /// <summary>Holds the picture and its button on the panel at the end of a run.</summary>
    public Node ScreenShotPanel;

    public Picture ScreenShotImage;
    public Button shareButton;

    Photo? cacheScreenShot;

    IEnumerator<Wait> TakeScreenShot()
    {
        ScreenShotPanel.Hide();
        yield return Wait.Seconds(6);
        World.Photograph(ShowScreenShot);
    }

    void ShowScreenShot(Photo photo)
    {
        if (!MenuAnim.IsShown) return;
        (cacheScreenShot, ScreenShotImage.Art) = (photo, photo.Art);
        ScreenShotImage.Sized(PhotoWidth, PhotoWidth * photo.Height / photo.Width);
        shareButton.SetText("保存照片");
        ScreenShotPanel.Show();
        ScreenShotPanel.GetOrAdd<Group>().Alpha = 0;
        ScreenShotPanel.FadeTo(1, 0.5f).InRealTime();
    }

    /// <summary>Saves it for the player.</summary>
    public void ShareScreenshot() => shareButton.SetText(World.Gallery.Save(cacheScreenShot!.Art, "极速隧道"));
}
