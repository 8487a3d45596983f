namespace Whale.Runners.SpeedTunnel;

/// <summary>Takes a screenshot at the end of a run. The child can save the picture.</summary>
public sealed partial class vx_GameManager
{
    /// <summary>Seconds until the result page shows the screenshot.</summary>
    const float ScreenshotDelay = 6;

    /// <summary>Width of the screenshot on the result page, in points.</summary>
    const float ScreenshotWidth = 350;

    /// <summary>The screenshot and its button on the result page.</summary>
    public Node ScreenShotPanel;

    public Picture ScreenShotImage;

    /// <summary>The button that saves the screenshot.</summary>
    public Button shareButton;

    /// <summary>The latest screenshot, or null while it isn't ready.</summary>
    Screenshot? cacheScreenShot;

    IEnumerator<Wait> TakeScreenShot()
    {
        ScreenShotPanel.Hide();
        cacheScreenShot = null;
        World.TakeScreenshot(screenshot => cacheScreenShot = screenshot);
        yield return Wait.Seconds(ScreenshotDelay);
        var isResultVisible = MenuAnim.IsActiveInTree;
        if (isResultVisible && cacheScreenShot != null) ShowScreenShot(cacheScreenShot);
    }

    void ShowScreenShot(Screenshot screenshot)
    {
        var height = ScreenshotWidth * screenshot.Height / screenshot.Width;
        ScreenShotImage.Art = screenshot.Art;
        ScreenShotImage.Sized(ScreenshotWidth, height);
        // After an earlier run, the button may still say where the picture was saved.
        shareButton.SetText("保存图片");
        ScreenShotPanel.Show();
        ScreenShotPanel.GetOrAdd<FadeGroup>().Alpha = 0;
        ScreenShotPanel.FadeTo(1, seconds: 0.5f).InRealTime();
    }

    /// <summary>Despite its name, this doesn't send the screenshot anywhere. It saves the screenshot in the player's gallery.</summary>
    public void ShareScreenshot()
    {
        var message = World.Gallery.SaveAndDescribe(cacheScreenShot!.Art, "极速隧道");
        shareButton.SetText(message);
    }
}
