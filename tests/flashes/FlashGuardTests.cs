namespace Whale.Tests.Flashes;

public class FlashGuardTests
{
    [Theory]
    [InlineData(30, 5, true)]
    [InlineData(60, 5, true)]
    [InlineData(144, 5, true)]
    [InlineData(60, 1, false)] // If the screen flashes while the child is calm, the scene itself is at fault.
    public void Flashes_are_hidden_on_every_display_if_the_child_hammers(int framesPerSecond, int tapsPerSecond, bool isHeld)
    {
        const int flashesPerSecond = 5;
        var guard = new FlashGuard();
        var pressTime = 0.0;
        var colors = new Vector3[ScreenCell.Count];
        var isAnyHeld = false;
        for (var frame = 1; frame <= framesPerSecond * 2; frame++)
        {
            var time = frame / (double)framesPerSecond;
            var wasPressed = IsSecondHalf(time - 1.0 / framesPerSecond, tapsPerSecond);
            if (IsSecondHalf(time, tapsPerSecond) && !wasPressed) pressTime = time;
            Array.Fill(colors, IsSecondHalf(time, flashesPerSecond) ? Vector3.One : Vector3.Zero);
            guard.See(colors, opacities: new float[ScreenCell.Count], pressTime, time);
            isAnyHeld |= guard.HeldCells.Count > 0;
        }
        Assert.Equal(isHeld, isAnyHeld);

        // Whether the second half of a period has begun.
        static bool IsSecondHalf(double time, int periodsPerSecond) => time * periodsPerSecond % 1 >= 0.5;
    }
}
