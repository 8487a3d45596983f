namespace Whale.Tests.Flashes;

public class FlashGuardTests
{
    [Theory]
    [InlineData(30, 5, true)]
    [InlineData(60, 5, true)]
    [InlineData(144, 5, true)]
    [InlineData(60, 1, false)] // If the screen flashes while the child is calm, the scene itself is at fault.
    public void Flashes_are_hidden_if_the_child_hammers(int framesPerSecond, int tapsPerSecond, bool isHidden)
    {
        const int flashesPerSecond = 5;
        const int seconds = 2;
        var guard = new FlashGuard();
        var colors = new Vector3[ScreenCell.Count];
        var isAnyHidden = false;
        for (var frame = 1; frame <= framesPerSecond * seconds; frame++)
        {
            var time = frame / (double)framesPerSecond;
            var taps = Math.Floor(time * tapsPerSecond);
            var pressTime = taps / tapsPerSecond;
            var isWhite = time * flashesPerSecond % 1 >= 0.5;
            Array.Fill(colors, isWhite ? Vector3.One : Vector3.Zero);
            guard.CheckFrame(colors, opacities: new float[ScreenCell.Count], pressTime, time);
            isAnyHidden |= guard.HeldCells.Count > 0;
        }
        Assert.Equal(isHidden, isAnyHidden);
    }
}
