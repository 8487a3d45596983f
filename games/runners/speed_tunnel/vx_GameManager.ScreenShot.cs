namespace Whale.Runners.SpeedTunnel;

/// <summary>Takes a screenshot at the end of a run. The child can save the picture.</summary>
public sealed partial class vx_GameManager
{
    const float ScreenshotWidth = 350;

    /// <summary>The screenshot and its button on the result page.</summary>
    public Node ScreenShotPanel;

    public Picture ScreenShotImage;
    public Button shareButton;

    Screenshot? cacheScreenShot;

    IEnumerator<Wait> TakeScreenShot()
    {
        ScreenShotPanel.Hide();
        cacheScreenShot = null;
        World.TakeScreenshot(screenshot => cacheScreenShot = screenshot);
        yield return Wait.Seconds(6);
        if (MenuAnim.IsActiveInTree && cacheScreenShot != null) ShowScreenShot(cacheScreenShot);
    }

    void ShowScreenShot(Screenshot screenshot)
    {
        ScreenShotImage.Art = screenshot.Art;
        ScreenShotImage.Sized(ScreenshotWidth, ScreenshotWidth * screenshot.Height / screenshot.Width);
        shareButton.SetText("保存图片");
        ScreenShotPanel.Show();
        ScreenShotPanel.GetOrAdd<Group>().Alpha = 0;
        ScreenShotPanel.FadeTo(1, 0.5f).InRealTime();
    }

    /// <summary>Saves the screenshot in the player's gallery.</summary>
    public void ShareScreenshot() => shareButton.SetText(World.Gallery.Save(cacheScreenShot!.Art, "极速隧道"));
}
