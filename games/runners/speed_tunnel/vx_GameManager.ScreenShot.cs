namespace Whale.Runners.SpeedTunnel;

/// <summary>The picture of the last run's result.</summary>
public sealed partial class vx_GameManager
{
    const string PictureFile = "MyRecordImage.png";

    public Picture? ScreenShotImage;
    public Button? shareButton;

    Photo? cacheScreenShot;

    /// <summary>Takes it when all of the result is on the screen, and shows it.</summary>
    IEnumerator<Wait> TakeScreenShot()
    {
        cacheScreenShot = null;
        if (ScreenShotImage) ScreenShotImage.Node.Hide();
        yield return Wait.Seconds(6);
        World.Photograph(photo => cacheScreenShot = photo);
        yield return Wait.While(() => cacheScreenShot == null);
        if (!ScreenShotImage) yield break;
        ScreenShotImage.Art = cacheScreenShot!.Art;
    }

    /// <summary>Saves it among the app's files.</summary>
    public void ShareScreenshot()
    {
        if (cacheScreenShot == null) return;
        var path = Path.Combine(World.Folder, PictureFile);
        cacheScreenShot.Save(path);
        Log.Info($"File exits: {File.Exists(path)} --- {path}");
    }
}
