namespace Whale.Tests.Engine;

/// <summary>The centre of a screenshot. By default, a screenshot has 2400 x 1080 pixels, one for each screen point.</summary>
static class ScreenshotCenter
{
    public const int X = 1200;
    public const int Y = 540;
}
